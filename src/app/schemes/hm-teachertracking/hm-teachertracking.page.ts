import { Component, inject, input, linkedSignal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Code, Row } from '../../core/http/envelope';
import { MenuTile } from '../../core/ui/tiles.component';
import { UI } from '../../core/ui/ui';
import { OWN_STAFF } from '../section-lists';
import { OwnClasses } from '../tracking/own-classes';
import { OwnSectionsComponent } from '../tracking/own-sections.component';
import { getsMagazine, MAGAZINE } from '../tracking/tracking-tiles';

/** A head master who teaches confirms the magazine for the school, or for a class. */
@Component({
  selector: 'app-hm-teachertracking',
  imports: [UI, OwnSectionsComponent],
  template: `
    @if (picking()) {
      <app-own-sections [own]="own" [leave]="toTiles" [(chosen)]="chosen" (picked)="secSelected($event)" />
    } @else {
      <app-page heading="HM With Teacher Tracking" backTo="/tabs/schemes-tracking">
        <app-tiles [tiles]="magazine" />
      </app-page>
    }
  `,
})
export default class HmTeachertrackingPage {
  private readonly nav = inject(NavController);

  /** From a receipt, by its arrow: its class. */
  readonly cls = input<string>();

  protected readonly own = new OwnClasses(getsMagazine, OWN_STAFF);
  /** A class and its sections show; they stay while a receipt is open. */
  protected readonly picking = linkedSignal(() => !!this.cls());
  protected readonly chosen = linkedSignal<Code>(() => this.cls());
  protected readonly magazine: MenuTile[] = [
    {
      menu: 'HeadMaster Tracking',
      image: 'dashboard/SCHEMES.svg',
      action: () => this.open({ trackName: 'HeadMaster Tracking', hmTeach: 1, check: 1 }),
    },
    { menu: 'Teacher Tracking', image: 'dashboard/SCHEMES.svg', action: () => this.pick() },
  ];

  ionViewWillEnter() {
    return this.own.read();
  }

  protected readonly toTiles = () => this.picking.set(false);

  private pick() {
    this.chosen.set(undefined);
    this.picking.set(true);
  }

  protected secSelected({ class_id, section: sec }: Row) {
    return this.open({ trackName: 'Magazine Delivery', class_id, sec, teachHm: 1, check: 2 });
  }

  private open(query: Record<string, Code>) {
    return this.nav.navigateForward(['/tabs/schemes-tracking-pages'], { queryParams: { type: MAGAZINE, ...query } });
  }
}
