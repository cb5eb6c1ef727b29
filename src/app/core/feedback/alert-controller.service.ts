import { inject, Injectable } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { NavigateService } from './navigate.service';

/** Information that the user has to confirm before going on. */
@Injectable({ providedIn: 'root' })
export class AlertControllerService {
  private readonly alertCtrl = inject(AlertController);
  private readonly navigate = inject(NavigateService);

  async confirmationAlert(text: string, path: string) {
    if (await this.confirmationAlerts(text)) this.navigate.navigatePage(path);
  }

  /** True once "OK" is tapped; a logout closes the alert without. */
  async confirmationAlerts(text: string): Promise<boolean> {
    const alert = await this.alertCtrl.create({
      header: 'Information',
      subHeader: text,
      buttons: [{ text: 'OK', role: 'ok' }],
      backdropDismiss: false,
    });
    await alert.present();
    return (await alert.onDidDismiss()).role === 'ok';
  }
}
