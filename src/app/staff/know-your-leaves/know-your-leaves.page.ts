import { Component, inject, input, signal } from '@angular/core';
import type { LeaveBalance } from '../../core/api/staff';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { UploadService } from '../../core/files/upload.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { UI } from '../../core/ui/ui';
import { LEAVE_TILES } from '../leave-request';
import { NameCardComponent } from '../name-card.component';

/** The types of leave that are open to a teacher, each with its rules. */
@Component({
  selector: 'app-know-your-leaves',
  imports: [UI, NameCardComponent],
  template: `
    <app-page heading="Know Your Leaves" [person]="teacher_id" [backTo]="back">
      <app-name-card [name]="teacher_name" [number]="teacher_id" />
      @for (list of lists(); track list.title) {
        <h2 class="app-heading">{{ list.title }}</h2>
        <table class="app-table">
          <tr>
            <th></th>
            <th>Balance</th>
          </tr>
          @for (type of list.types; track $index) {
            <tr>
              <td>{{ $index + 1 }}. {{ type.LeaveType }}</td>
              <td>
                <ion-button
                  fill="clear"
                  [attr.aria-label]="'View ' + type.LeaveType"
                  (click)="viewPdf(type.document_name)"
                >
                  <img src="assets/images/leave/Pdf.svg" alt="" />
                </ion-button>
              </td>
            </tr>
          }
        </table>
      } @empty {
        @if (hasFailed()) {
          <app-retry [run]="getFirstAppliedLeaveBalanceList" />
        }
      }
    </app-page>
  `,
  styles: `
    th:last-child,
    td:last-child {
      width: 88px;
      text-align: center;
    }
    img {
      width: 32px;
      height: 32px;
    }
  `,
})
export default class KnowYourLeavesPage {
  private readonly ulorService = inject(UlorService);
  private readonly uploadService = inject(UploadService);
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);

  readonly Gender = input<string>();

  protected readonly back = LEAVE_TILES;
  protected readonly teacher_id = this.session.teacher_id();
  protected readonly teacher_name = this.session.teacher_name();
  protected readonly lists = signal<{ title: string; types: LeaveBalance[] }[]>([]);
  protected readonly hasFailed = signal(false);

  ionViewWillEnter() {
    return this.getFirstAppliedLeaveBalanceList();
  }

  protected readonly getFirstAppliedLeaveBalanceList = async () => {
    const answer = await this.ulorService.getTchrLeaveBalanceList(this.teacher_id, this.Gender() ?? '');
    this.hasFailed.set(!answer);
    if (!answer?.dataStatus) {
      if (answer || this.lists().length) this.alertService.refused(answer);
      return;
    }
    const { yearly, Service } = answer.result ?? {};
    if (!Service?.length) return;
    this.lists.set(
      [
        { title: 'Yearly leaves', types: yearly ?? [] },
        { title: 'Service Leaves', types: Service },
      ].filter(({ types }) => types.length),
    );
  };

  protected viewPdf(document: string | null | undefined) {
    return this.uploadService.openStored(document, 'Error in getting image file');
  }
}
