import { Component, computed, inject, input, signal } from '@angular/core';
import type { ArtOtpEnd, ArtOtpStart, ArtSessionGroup } from '../../core/api/art';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { sameCode } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { leadBack } from '../../core/ui/lead-back';
import { UI } from '../../core/ui/ui';
import { groupTitle, isEnded, isStarted } from '../session/art-session';
import { ArtSessionsService } from '../session/art-sessions.service';

/** The password that the head master has told starts the session or, once it is started, ends it. */
@Component({
  selector: 'app-otp-submission',
  imports: [UI],
  template: `
    <app-page heading="Session Details" [under]="about()" backTo="/tabs/my-session-detail">
      <div class="entry">
        <app-field label="Please enter the OTP">
          <ion-input
            #otp
            autocomplete="one-time-code"
            [maxlength]="10"
            [value]="otpdata()"
            (ionInput)="otpdata.set('' + (otp.value ?? ''))"
          />
        </app-field>
      </div>
      <ion-footer>
        <app-action [run]="otpSave">Submit</app-action>
      </ion-footer>
    </app-page>
  `,
  styles: `
    .entry {
      padding: 8vh 16px 0;
    }
    ion-input {
      font-size: 1.5rem;
      font-weight: 600;
      text-align: center;
      letter-spacing: 0.1em;
    }
  `,
})
export default class OtpSubmissionPage {
  private readonly ulorService = inject(UlorService);
  private readonly sessions = inject(ArtSessionsService);
  private readonly session = inject(UserSessionService);
  private readonly alertService = inject(AlertService);
  private readonly leadBack = leadBack();

  /** The group's row, as the page before has it. */
  readonly data = input<string>();
  private readonly row = computed<ArtSessionGroup | undefined>(() => JSON.parse(this.data() ?? 'null') ?? undefined);
  protected readonly about = computed(() => this.data() && groupTitle(this.row()!));
  protected readonly otpdata = signal('');

  ionViewWillEnter() {
    this.otpdata.set('');
  }

  protected readonly otpSave = async () => {
    const row = this.row();
    if (!row) return void this.toSessions();
    const answer = await this.ulorService.ArpVerifyOtp({ records: this.record(row) });
    // Without an answer the server may have taken it all the same; then it refuses the second try.
    const hasArrived = !answer?.dataStatus && (await this.hasArrived(row));
    if (this.alertService.outcome(hasArrived ? { dataStatus: true } : answer)) await this.toSessions();
  };

  private record(row: ArtSessionGroup): ArtOtpStart | ArtOtpEnd {
    if (isStarted(row)) return { IndexId: row.IndexId, EndOtp: this.otpdata() };
    return {
      IndexId: '',
      SchlId: row.school_id,
      ArpId: this.session.ulor_username(),
      BatchId: row.batch_id,
      GroupId: row.id,
      Session: row.session,
      StartOtp: this.otpdata(),
    };
  }

  private async hasArrived(row: ArtSessionGroup): Promise<boolean> {
    const now = (await this.sessions.groups())?.find(({ id }) => sameCode(id, row.id));
    return !!now && (isStarted(row) ? isEnded(now) : isStarted(now));
  }

  private toSessions() {
    return this.leadBack('/tabs/my-session-detail');
  }
}
