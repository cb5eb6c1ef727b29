import { TestBed } from '@angular/core/testing';
import { provideHttpClient } from '@angular/common/http';
import { provideIonicAngular } from '@ionic/angular/provide';
import { testEnvironment } from '../../../testing/environment';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { UserSessionService } from '../../core/session/user-session.service';
import LeaveApprovalDetailsPage from './leave-approval-details.page';

it('A decided request rests until a list has come that was asked for afterwards', async () => {
  const questions: ((answer: object) => void)[] = [];
  const asked = (count: number) => expect.poll(() => questions).toHaveLength(count);
  const ulor = {
    getTchrsLeaveListHm: () => new Promise((resolve) => questions.push(resolve)),
    leaveApproveHm: vi.fn(async () => ({ status: 200 })),
  };
  TestBed.configureTestingModule({
    providers: [
      testEnvironment,
      provideHttpClient(),
      provideIonicAngular({ mode: 'md' }),
      { provide: UlorService, useValue: ulor },
      { provide: AlertService, useValue: { success: () => undefined, saidSince: () => () => undefined } },
    ],
  });
  TestBed.inject(UserSessionService).create({ ulor_username: 'head', teacher_id: 1, teacher_type: 26 });
  const fixture = TestBed.createComponent(LeaveApprovalDetailsPage);
  const answer = (question: number, ...statuses: number[]) => {
    const result = statuses.map((ApprStatus, i) => ({ IndxId: i + 1, LeaveTypeId: 2, ApprStatus }));
    return vi.waitFor(() => questions[question - 1]({ dataStatus: true, result }), 20_000); // once it was asked
  };
  const sanctions = () =>
    [...fixture.nativeElement.querySelectorAll('app-action ion-button')].filter((_, i) => i % 2 === 0);
  const rests = (...states: boolean[]) =>
    expect.poll(() => sanctions().map((button) => button.disabled)).toEqual(states);

  fixture.componentInstance.ionViewWillEnter();
  fixture.detectChanges();
  await answer(1, 1, 1);
  await rests(false, false);

  sanctions()[0].click();
  await answer(2, 1, 1); // right before the decision
  await asked(3);
  await rests(true, false);
  sanctions()[1].click();
  await answer(4, 4, 1);
  await expect.poll(() => ulor.leaveApproveHm).toHaveBeenCalledTimes(2);
  await answer(3, 4, 1);
  await asked(5);
  await rests(true, true);
  await answer(5, 4, 3);
  await rests(true, false);
});
