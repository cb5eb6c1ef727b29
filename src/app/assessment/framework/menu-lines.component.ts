import { Component, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Code } from '../../core/http/envelope';
import { UI } from '../../core/ui/ui';

/** A line opens its page or runs its own action. */
export interface MenuLine {
  name: string;
  /** Under assets/images/pelvar-drosket/. */
  image: string;
  url?: string;
  query?: Record<string, Code>;
  action?: () => unknown;
}

@Component({
  selector: 'app-menu-lines',
  imports: [UI],
  template: `
    <ion-card>
      <ion-list lines="full">
        @for (line of lines(); track line.name) {
          <ion-item button detail (click)="open(line)">
            <img slot="start" [src]="'assets/images/pelvar-drosket/' + line.image" alt="" />
            <ion-label>{{ line.name }}</ion-label>
          </ion-item>
        }
      </ion-list>
    </ion-card>
  `,
  styles: `
    ion-list {
      padding: 0;
    }
    ion-item {
      --min-height: 64px;
    }
    ion-item:last-child {
      --border-width: 0;
    }
    img {
      width: 36px;
      height: 36px;
    }
  `,
})
export class MenuLinesComponent {
  private readonly nav = inject(NavController);
  readonly lines = input.required<readonly MenuLine[]>();

  protected open(line: MenuLine) {
    return line.action ? line.action() : this.nav.navigateForward([line.url!], { queryParams: line.query });
  }
}
