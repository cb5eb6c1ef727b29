import { Component, computed, inject, input, signal } from '@angular/core';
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
      <button type="button" class="ion-activatable" [attr.aria-busy]="running() === tile.menu" (click)="open(tile)">
        <img [src]="'assets/images/' + tile.image" alt="" />
        <span>{{ tile.menu }}</span>
        @if (running() === tile.menu) {
          <ion-spinner name="crescent" aria-hidden="true" />
        }
        <ion-ripple-effect />
      </button>
    } @empty {
      <p class="app-empty">No Data Found</p>
    }
  `,
  styles: `
    :host {
      display: grid;
      /* Fewer in a row where the letters are so large that their words would break. */
      --tile: calc((100% - 12px * (var(--app-tiles, 3) - 1)) / var(--app-tiles, 3) - 1px);
      grid-template-columns: repeat(auto-fill, minmax(max(var(--tile), 9ch), 1fr));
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
    ion-spinner {
      position: absolute;
      inset: 8px 8px auto auto;
      width: 22px;
      height: 22px;
      color: var(--ion-color-primary);
      animation: app-appear 0.2s 0.4s both;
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

  /** The tile whose action is under way: it runs once at a time. */
  protected readonly running = signal<string | undefined>(undefined);

  protected async open({ menu, action, url, query }: MenuTile) {
    if (!action) return void this.nav.navigateForward([url!], { queryParams: query });
    if (this.running() === menu) return;
    this.running.set(menu);
    try {
      await action();
    } finally {
      if (this.running() === menu) this.running.set(undefined);
    }
  }
}

/** In the order of the table; a tile shows once for every time that the session's module list names its id. */
export function grantedTiles(tiles: readonly MenuTile[], modules: Code): MenuTile[] {
  const ids = modules ? String(modules).split(',').map(Number) : [];
  return tiles.flatMap((tile) =>
    tile.mod1 === undefined ? [tile] : ids.filter((id) => id === tile.mod1).map(() => tile),
  );
}
