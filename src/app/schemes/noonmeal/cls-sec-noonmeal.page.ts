import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Code, Row } from '../../core/http/envelope';
import { OwnClasses } from '../tracking/own-classes';
import { OwnSectionsComponent } from '../tracking/own-sections.component';

/** Asks for the class section whose noon meal is to be marked. Back from there its sections show again. */
@Component({
  selector: 'app-cls-sec-noonmeal',
  imports: [OwnSectionsComponent],
  template: `
    <app-own-sections backTo="/tabs/dashboard" [own]="own" [(chosen)]="chosen" (picked)="open($event)" />
  `,
})
export default class ClsSecNoonmealPage {
  private readonly nav = inject(NavController);

  protected readonly own = new OwnClasses();
  protected readonly chosen = signal<Code>(undefined);

  ionViewWillEnter() {
    return this.own.read();
  }

  protected open(section: Row) {
    const queryParams = { dataCollection: JSON.stringify(section) };
    return this.nav.navigateForward(['/tabs/noonmeal-attendance'], { queryParams });
  }
}
