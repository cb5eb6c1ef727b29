import { Component, input } from '@angular/core';
import { MenuTile } from '../../core/ui/tiles.component';
import { UI } from '../../core/ui/ui';

/** A page of tiles over the courses' picture. Without an address to go back to it has no arrow. */
@Component({
  selector: 'app-course-hub',
  imports: [UI],
  template: `
    <app-page [heading]="heading()" [backTo]="backTo()">
      <app-tiles [perRow]="perRow()" [tiles]="tiles()" />
      <footer><img src="assets/images/leave/bg.svg" alt="" /></footer>
    </app-page>
  `,
  styles: `
    :host {
      display: contents;
    }
    footer img {
      display: block;
      width: 100%;
      margin-top: 24px;
    }
  `,
})
export class CourseHubComponent {
  readonly heading = input.required<string>();
  readonly backTo = input<string>();
  readonly perRow = input(3);
  readonly tiles = input.required<readonly MenuTile[]>();
}
