import { inject, Injectable } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { AlertService } from '../../core/feedback/alert.service';
import { Code } from '../../core/http/envelope';
import { showFirstGap } from '../../core/ui/first-gap';

export type SkipReason = 'Absent_today' | 'Long_Absent' | 'CWSN_student';

const REASONS: [SkipReason, string][] = [
  ['Absent_today', 'Absent today'],
  ['Long_Absent', 'Long Absent'],
  ['CWSN_student', 'CWSN student'],
];

/** What every assessment page asks and tells about the pupil at hand. */
@Injectable({ providedIn: 'root' })
export class PupilDialogs {
  private readonly alertCtrl = inject(AlertController);
  private readonly alertService = inject(AlertService);

  /** The reason for skipping the pupil; undefined when nobody is skipped. */
  async presentAlertConfirm(pupil: { name?: Code; user_id: Code }, cwsn = true): Promise<SkipReason | undefined> {
    const reasons = REASONS.filter(([value]) => cwsn || value !== 'CWSN_student');
    const alert = await this.alertCtrl.create({
      header: 'Skip student?',
      message: `Select the reason for skipping the student ${pupil.name ?? ''} (${pupil.user_id})`,
      inputs: reasons.map(([value, label]) => ({ type: 'radio', value, label })),
      buttons: [
        { text: 'Cancel', role: 'cancel' },
        { text: 'Submit', role: 'submit' },
      ],
    });
    await alert.present();
    const { data, role } = await alert.onDidDismiss();
    if (role !== 'submit') return undefined;
    if (!data?.values) this.alertService.error('Please select options');
    return data?.values;
  }

  /** Asks with the total, large, since it can't be corrected later. */
  async confirmTotal(total: number): Promise<boolean> {
    const alert = await this.alertCtrl.create({
      header: 'Confirmation',
      subHeader: String(total),
      message: 'Please check the score before submitting. This score cannot be changed after submission',
      cssClass: 'app-total',
      buttons: [
        { text: 'Cancel', role: 'cancel' },
        { text: 'Submit', role: 'submit' },
      ],
    });
    await alert.present();
    return (await alert.onDidDismiss()).role === 'submit';
  }

  /** Leads to the first question without an answer once it is closed. */
  async presentAlert() {
    const message = 'Please fill all answers';
    const alert = await this.alertCtrl.create({ message, buttons: ['OK'], htmlAttributes: { 'aria-label': message } });
    await alert.present();
    await alert.onDidDismiss();
    showFirstGap();
  }
}
