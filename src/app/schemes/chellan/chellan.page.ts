import { Component, inject, signal } from '@angular/core';
import type { BusPassChallan } from '../../core/api/schemes';
import { UlorService } from '../../core/api/ulor.service';
import { rowsWithin } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { today } from '../../core/ui/day';
import { UI } from '../../core/ui/ui';
import { ChallanComponent } from './challan.component';

/** The delivery notes for the school's bus passes. */
@Component({
  selector: 'app-chellan',
  imports: [UI, ChallanComponent],
  template: `
    <app-page heading="Generate Delivery Challan" back="/tabs/dashboard">
      <app-saved [of]="list">
        @for (challan of challans(); track $index) {
          <app-challan [challan]="challan" [date]="date()" />
        } @empty {
          <p class="app-empty">No Data Found</p>
        }
      </app-saved>
    </app-page>
  `,
})
export default class ChellanPage {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);

  protected readonly date = signal('');
  protected readonly challans = signal<readonly BusPassChallan[]>([]);
  protected readonly list = new SavedRecord(
    () => this.ulorService.getbuspasschellan(this.session.schoolKey()),
    ({ result }) => this.challans.set(rowsWithin(result)),
  );

  ionViewWillEnter() {
    this.date.set(today('dd-MM-yyyy'));
    return this.list.read();
  }
}
