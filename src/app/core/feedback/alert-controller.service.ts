import { inject, Injectable } from '@angular/core';
import { AlertController } from '@ionic/angular';
import { NavigateService } from './navigate.service';

/** Information that the user has to confirm before going on. */
@Injectable({ providedIn: 'root' })
export class AlertControllerService {
  private readonly alertCtrl = inject(AlertController);
  private readonly navigate = inject(NavigateService);

  async confirmationAlert(text: string, path: string) {
    await this.confirmationAlerts(text);
    this.navigate.navigatePage(path);
  }

  async confirmationAlerts(text: string) {
    const alert = await this.alertCtrl.create({
      header: 'Information',
      subHeader: text,
      buttons: ['OK'],
      backdropDismiss: false,
    });
    await alert.present();
    await alert.onDidDismiss();
  }
}
