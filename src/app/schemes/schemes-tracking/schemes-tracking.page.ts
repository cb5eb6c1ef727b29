import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Code, Row } from '../../core/http/envelope';
import { AlertService } from '../../core/feedback/alert.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { inView } from '../../core/ui/in-view';
import { MenuTile } from '../../core/ui/tiles.component';
import { UI } from '../../core/ui/ui';
import { OWN_STAFF } from '../section-lists';
import { OwnClasses } from '../tracking/own-classes';
import { OwnSectionsComponent } from '../tracking/own-sections.component';
import {
  getsMagazine,
  isHeadMaster,
  isTeacher,
  MAGAZINE,
  QV_KIT,
  tilesFor,
  TrackingTile,
} from '../tracking/tracking-tiles';

/** What a school may confirm to have received. A teacher first says for which class. */
@Component({
  selector: 'app-schemes-tracking',
  imports: [UI, OwnSectionsComponent],
  template: `
    @if (picking()) {
      <app-own-sections [own]="own" [leave]="toTiles" [(chosen)]="chosen" (picked)="secSelected($event)" />
    } @else {
      <app-page heading="Schemes Tracking" backTo="/tabs/dashboard">
        <app-tiles [tiles]="tiles()" />
      </app-page>
    }
  `,
})
export default class SchemesTrackingPage {
  private readonly session = inject(UserSessionService);
  private readonly alertService = inject(AlertService);
  private readonly nav = inject(NavController);
  private readonly isInView = inView();

  /** From a receipt, by its arrow: its class. */
  readonly back = input<string>();
  /** When a receipt was saved: it leads to the tiles. */
  readonly saved = input<string>();
  private readonly entry = computed(() => ({ back: this.back(), saved: this.saved() }));

  protected readonly own = new OwnClasses(getsMagazine, OWN_STAFF);
  protected readonly tiles = signal<MenuTile[]>([]);
  /** A class and its sections show; they stay while a receipt is open. */
  protected readonly picking = linkedSignal(() => !!this.entry().back);
  protected readonly chosen = linkedSignal<Code>(() => this.entry().back);

  ionViewWillEnter() {
    const { session } = this;
    const login = { usertype: session.ulor_usertype(), catty_id: session.catty_id(), cate_id: session.cate_id() };
    this.tiles.set(tilesFor(login).map((tile) => ({ ...tile, action: () => this.navigatePage(tile) })));
    return this.own.read();
  }

  protected readonly toTiles = () => this.picking.set(false);

  private async navigatePage({ type, menu: trackName }: TrackingTile) {
    const usertype = this.session.ulor_usertype();
    if (isTeacher(usertype)) {
      this.chosen.set(undefined);
      return this.picking.set(true);
    }
    if (type >= QV_KIT) return this.open('qv-tracking', { type });
    if (!isHeadMaster(usertype)) return this.open('schemes-tracking-pages', { type, trackName, check: 1 });
    if (!this.own.rows()) await this.own.read();
    if (!this.isInView()) return;
    const own = this.own.rows();
    if (!own) return this.alertService.refused(undefined);
    return own.length
      ? this.open('hm-teachertracking')
      : this.open('schemes-tracking-pages', { type, trackName, check: 1 });
  }

  protected secSelected({ class_id, section: sec }: Row) {
    return this.open('schemes-tracking-pages', {
      type: MAGAZINE,
      trackName: 'Magazine Delivery',
      class_id,
      sec,
      check: 2,
    });
  }

  private async open(page: string, queryParams?: Record<string, Code>) {
    await this.nav.navigateForward([`/tabs/${page}`], { queryParams });
  }
}
