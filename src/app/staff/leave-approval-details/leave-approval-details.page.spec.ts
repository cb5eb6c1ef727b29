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
  const asked = (count: number) => vi.waitFor(() => expect(questions).toHaveLength(count), { timeout: 3000 });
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
      { provide: AlertService, useValue: { success: () => undefined } },
    ],
  });
  TestBed.inject(UserSessionService).create({ ulor_username: 'head', teacher_id: 1, teacher_type: 26 });
  const fixture = TestBed.createComponent(LeaveApprovalDetailsPage);
  const list = (...statuses: number[]) => {
    const result = statuses.map((ApprStatus, i) => ({ IndxId: i + 1, LeaveTypeId: 2, ApprStatus }));
    questions.at(-1)!({ dataStatus: true, result });
    return fixture.whenStable();
  };
  const sanctions = () =>
    [...fixture.nativeElement.querySelectorAll('app-action ion-button')].filter((_, i) => i % 2 === 0);
  const resting = () => sanctions().map((button) => button.disabled);

  fixture.componentInstance.ionViewWillEnter();
  fixture.detectChanges();
  await asked(1);
  await list(1, 1);
  expect(resting()).toEqual([false, false]);

  sanctions()[0].click();
  await asked(2);
  await vi.waitFor(() => expect(resting()).toEqual([true, false]));
  sanctions()[1].click();
  await vi.waitFor(() => expect(ulor.leaveApproveHm).toHaveBeenCalledTimes(2));
  await list(4, 1);
  expect(resting()).toEqual([true, true]);
  await asked(3);
  await list(4, 3);
  expect(resting()).toEqual([true, false]);
});
