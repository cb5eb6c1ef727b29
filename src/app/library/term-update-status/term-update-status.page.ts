import { Component, computed, inject, signal } from '@angular/core';
import type { TermStatusRow } from '../../core/api/library';
import { UlorService } from '../../core/api/ulor.service';
import { rowsOf } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { UI } from '../../core/ui/ui';

/** How far the teacher's reading records stand: term by term, and class by class in the term that was tapped. */
@Component({
  selector: 'app-term-update-status',
  imports: [UI],
  templateUrl: './term-update-status.page.html',
  styles: `
    table {
      margin-top: 12px;
    }
    td.class {
      padding-inline-end: 12px;
      white-space: nowrap;
    }
    td button {
      width: 100%;
      min-height: 48px;
      padding: 0;
      font: inherit;
      color: var(--ion-color-primary);
      text-align: start;
      white-space: nowrap;
      background: none;
    }
  `,
})
export default class TermUpdateStatusPage {
  private readonly ulorService = inject(UlorService);
  private readonly teacher = inject(UserSessionService).ulor_username();

  protected readonly terms = signal<TermStatusRow[]>([]);
  protected readonly open = signal<TermStatusRow | undefined>(undefined);
  protected readonly heading = computed(() => {
    const term = this.open();
    return term ? `${this.teacher} (${term.level})` : String(this.teacher);
  });
  protected readonly close = () => this.open.set(undefined);

  protected readonly list = new SavedRecord(
    () => this.ulorService.TermlyUpdateStatus({ TchrId: this.teacher }),
    (answer) => answer.dataStatus && this.terms.set(rowsOf(answer)),
  );

  ionViewWillEnter() {
    return this.list.read();
  }
}
