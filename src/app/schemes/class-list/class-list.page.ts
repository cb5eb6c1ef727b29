import { Component, computed, inject, OnInit, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { BusPassApplicant, BusPassClassRow } from '../../core/api/schemes';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { withQuery } from '../../core/http/address';
import { rowsWithin, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { onLateSave } from '../../core/ui/on-late-save';
import { UI } from '../../core/ui/ui';
import { withoutClass } from '../section-lists';
import { applicantsOf, ApprovalLine, approvalLines } from './approval-lines';

const RECEIVED = 2;

/** Where the head master approves the bus-pass applications of each class section. */
@Component({
  selector: 'app-class-list',
  imports: [UI],
  templateUrl: './class-list.page.html',
  styleUrl: './class-list.page.css',
})
export default class ClassListPage implements OnInit {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);
  private readonly nav = inject(NavController);

  private readonly school = this.session.schoolKey();
  /** Of head masters and of the school itself. */
  private readonly mayApprove = [8, 1].some((type) => sameCode(type, this.session.ulor_usertype()));

  private readonly answer = signal<{ details: BusPassClassRow[]; studentlist: BusPassApplicant[] } | undefined>(
    undefined,
  );
  protected readonly lines = computed(() => {
    const answer = this.answer();
    return (
      answer &&
      approvalLines(answer.details).map((line) => this.withButton(line, applicantsOf(line, answer.studentlist)))
    );
  });

  protected readonly list = new SavedRecord(
    () => this.ulorService.getPassBusclasslist(this.school),
    (answer) => {
      if (!answer.dataStatus) this.alertService.refused(answer);
      this.answer.set(
        answer.dataStatus
          ? { details: rowsWithin(answer.result?.details), studentlist: rowsWithin(answer.result?.studentlist) }
          : undefined,
      );
    },
  );

  constructor() {
    onLateSave(this.list.again);
  }

  ngOnInit() {
    this.list.read();
  }

  private withButton(line: ApprovalLine, applicants: readonly BusPassApplicant[]) {
    const isLocked = line.isApproved || !this.mayApprove || !applicants.length;
    return { ...line, isLocked, approve: () => this.approve(line, applicants) };
  }

  private approve({ classId, section }: ApprovalLine, applicants: readonly BusPassApplicant[]) {
    const records = applicants.map(({ IndexId }) => ({ IndexId, SchoolId: this.school, AppliRecieved: RECEIVED }));
    return this.list.save(async () => {
      const stored = await this.list.stored();
      if (!stored?.dataStatus) return this.alertService.outcome(stored);
      const line = approvalLines(rowsWithin(stored.result?.details)).find(
        (own) => own.classId === classId && own.section === section,
      );
      if (!line || line.isApproved) {
        this.list.show(stored);
        this.alertService.warning('Already Data Saved');
        return false;
      }
      const answer = await this.ulorService.SchemesBusPassHMSave({ records });
      return this.alertService.outcome(
        answer && { ...answer, ...(answer.dataStatus && { message: 'saved successfully' }) },
      );
    });
  }

  protected readonly openForms = () =>
    this.nav.navigateForward(['/tabs/studentApplForm'], { queryParams: { cls: '', sec: '' } });

  protected readonly before = withQuery('/tabs/scheme', {
    dataCollection: JSON.stringify(withoutClass(this.school)),
  });
}
