import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { Counselling, TransferApplication } from '../../core/api/staff';
import { AlertService } from '../../core/feedback/alert.service';
import { AuthenticationService } from '../../core/session/authentication.service';

@Injectable({ providedIn: 'root' })
export class CounsellingService {
  private readonly authentication = inject(AuthenticationService);
  private readonly alertService = inject(AlertService);
  private readonly nav = inject(NavController);

  /** The order copy is made of an application and of the counselling that it belongs to. */
  async openOrderCopy(application: TransferApplication | undefined, counselling: Counselling | undefined) {
    if (!application || !counselling) {
      this.alertService.error('The order copy is not available yet. Please try again');
      return;
    }
    this.authentication.rowDataVal(application);
    this.authentication.dropdwonValue(counselling);
    await this.nav.navigateForward('/tabs/order-copy-pdf');
  }
}
