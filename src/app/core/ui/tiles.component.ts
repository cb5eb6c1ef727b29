import { Component, computed, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Code } from '../http/envelope';
import { UserSessionService } from '../session/user-session.service';
import { IONIC } from './ionic';

/** A tile opens its route or runs its own action. With a module id it shows only to those who were granted it. */
export interface MenuTile {
  menu: string;
  /** Under assets/images/. */
  image: string;
  mod1?: number;
  url?: string;
  /** What has no value yet is left out. */
  query?: Record<string, Code>;
  action?: () => unknown;
}

@Component({
  selector: 'app-tiles',
  imports: [IONIC],
  template: `
    @for (tile of granted(); track $index + tile.menu) {
      <button type="button" class="ion-activatable" (click)="open(tile)">
        <img [src]="'assets/images/' + tile.image" alt="" />
        <span>{{ tile.menu }}</span>
        <ion-ripple-effect />
      </button>
    } @empty {
      <p class="app-empty">No Data Found</p>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(var(--app-tiles, 3), minmax(0, 1fr));
      gap: 12px;
      padding: 12px;
    }
    button {
      position: relative;
      display: flex;
      flex-direction: column;
      gap: 8px;
      align-items: center;
      min-height: 116px;
      padding: 14px 6px 10px;
      overflow: hidden;
      font-size: min(0.8125rem, 4.1vw);
      font-weight: 500;
      line-height: 1.25;
      color: var(--ion-text-color);
      background: #fff;
      border-radius: var(--app-radius);
      box-shadow: var(--app-shadow);
    }
    .app-empty {
      grid-column: 1 / -1;
    }
    img {
      width: 48px;
      height: 48px;
    }
    span {
      display: flex;
      flex: 1;
      align-items: center;
      overflow-wrap: anywhere;
    }
  `,
  host: { '[style.--app-tiles]': 'perRow()' },
})
export class TilesComponent {
  private readonly nav = inject(NavController);
  private readonly session = inject(UserSessionService);

  readonly tiles = input.required<readonly MenuTile[]>();
  readonly perRow = input(3);
  protected readonly granted = computed(() => grantedTiles(this.tiles(), this.session.mod1()));

  protected open(tile: MenuTile) {
    return tile.action ? tile.action() : this.nav.navigateForward([tile.url!], { queryParams: tile.query });
  }
}

/** In the order of the table; a tile shows once for every time that the session's module list names its id. */
export function grantedTiles(tiles: readonly MenuTile[], modules: Code): MenuTile[] {
  const ids = modules ? String(modules).split(',').map(Number) : [];
  return tiles.flatMap((tile) =>
    tile.mod1 === undefined ? [tile] : ids.filter((id) => id === tile.mod1).map(() => tile),
  );
}
