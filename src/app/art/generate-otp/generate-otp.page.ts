import { Component, inject, signal } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { UI } from '../../core/ui/ui';

/** The head master gets the password with which a resource person starts or ends a session. */
@Component({
  selector: 'app-generate-otp',
  imports: [UI],
  template: `
    <app-page heading="Generate OTP" backTo="/tabs/art-culture">
      <div class="otp">
        <img src="assets/images/art-culture/otpimg.svg" alt="" />
        <p>{{ otp() === undefined ? 'Generate Your OTP' : 'Your OTP Is' }}</p>
        @if (otp() !== undefined) {
          <output>{{ otp() }}</output>
        }
      </div>
      <ion-footer>
        @if (otp() === undefined) {
          <div class="buttons">
            <app-action [run]="generateOtp">Start Session</app-action>
            <app-action fill="outline" [run]="generateOtp">End Session</app-action>
          </div>
        }
      </ion-footer>
    </app-page>
  `,
  styles: `
    .otp {
      padding: 8vh 24px 24px;
      text-align: center;
    }
    img {
      width: 160px;
    }
    p {
      margin: 20px 0;
      font-size: 1.125rem;
    }
    output {
      display: block;
      padding: 16px;
      font-size: 2.5rem;
      font-weight: 700;
      letter-spacing: 0.1em;
      overflow-wrap: anywhere;
      background: #fff;
      border-radius: var(--app-radius);
      box-shadow: var(--app-shadow);
    }
    .buttons {
      display: grid;
      gap: 8px;
    }
  `,
})
export default class GenerateOtpPage {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
  private readonly alertService = inject(AlertService);

  protected readonly otp = signal<Code>(undefined);

  ionViewWillEnter() {
    this.otp.set(undefined);
  }

  /** Whether it starts or ends a session is decided where it is entered. */
  protected readonly generateOtp = async () => {
    const records = { IndexId: '', SchlId: this.session.school_key_id(), TeachId: this.session.teacher_id() };
    const answer = await this.ulorService.ArpHmOtpGenerate({ records });
    if (answer?.dataStatus) this.otp.set(answer['OTP'] ?? '');
    else this.alertService.refused(answer);
  };
}
