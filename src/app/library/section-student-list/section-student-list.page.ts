import { Component, computed, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { PupilReadingRow } from '../../core/api/library';
import { ResponseEnvelope, rowsOf, sameCode } from '../../core/http/envelope';
import { KeptList } from '../../core/http/kept-list';
import { ofSession } from '../../core/session/of-session';
import { oneAtATime } from '../../core/session/one-at-a-time';
import { UserSessionService } from '../../core/session/user-session.service';
import { DialogController } from '../../core/ui/dialog-controller';
import { onLateSave } from '../../core/ui/on-late-save';
import { UI } from '../../core/ui/ui';
import { SectionReadingsService, TermSection } from '../campaign/section-readings.service';

/** The pupils of a class section, and whose reading record of the term is there. */
@Component({
  selector: 'app-section-student-list',
  imports: [UI],
  templateUrl: './section-student-list.page.html',
  styles: `
    table {
      margin-top: 12px;
    }
    tr {
      cursor: pointer;
    }
    th:last-child,
    td:last-child {
      width: 84px;
      text-align: center;
    }
    .status {
      white-space: pre-line;
    }
  `,
})
export default class SectionStudentListPage {
  private readonly readings = inject(SectionReadingsService);
  private readonly dialogCtrl = inject(DialogController);
  private readonly nav = inject(NavController);
  private readonly teacher = inject(UserSessionService).ulor_username();

  readonly Term = input<string>();
  readonly Section = input<string>();
  readonly Class = input<string>();
  readonly Edit = input<string>();
  private readonly query = computed(() => ({
    Term: this.Term(),
    Section: this.Section(),
    Class: this.Class(),
    Edit: this.Edit(),
  }));

  protected readonly heading = computed(() => `${this.teacher} ( ${this.Class() ?? ''} - ${this.Section() ?? ''} )`);
  protected readonly isUpdated = ({ Status }: PupilReadingRow) => sameCode(Status, 1);

  protected readonly list = new KeptList<[TermSection], ResponseEnvelope<PupilReadingRow[]>, PupilReadingRow>(
    ([section]) => this.readings.read(section),
    (answer) => (answer.dataStatus ? rowsOf(answer) : undefined),
  );
  protected readonly pupils = this.list.rows;

  private readonly read = () => this.list.read(this.query());
  readonly ionViewWillEnter = this.read;

  constructor() {
    onLateSave(this.read);
  }

  protected open(pupil: PupilReadingRow) {
    this.tapped = pupil;
    return this.openTapped();
  }

  private tapped?: PupilReadingRow;
  private readonly openTapped = oneAtATime(async () => {
    const { default: component } = await ofSession(import('../book-reading/book-reading.page'));
    const { id, name } = this.tapped!;
    const componentProps = { ...this.query(), View: JSON.stringify(this.tapped), Student: id, StudName: name };
    const modal = await this.dialogCtrl.create({
      component,
      componentProps,
      cssClass: 'fullscreen',
      backdropDismiss: false,
    });
    await modal.present();
    const { role, data } = await modal.onDidDismiss();
    if (role !== 'submit') return;
    this.list.enter((rows) => rows.map((row) => (row.id === id ? { ...row, ...data, Status: 1 } : row)));
    void this.read();
  });

  protected readonly goBack = () => this.nav.navigateBack(['/tabs/student-status'], { queryParams: this.query() });
}
