import { Component, inject } from '@angular/core';
import { MenuTile } from '../../core/ui/tiles.component';
import { ViewerService } from '../../core/viewers/viewer.service';
import { CourseHubComponent } from './course-hub.component';

/** Videos 3 to 6 of the course. */
@Component({
  selector: 'app-video1',
  imports: [CourseHubComponent],
  template: `
    <app-course-hub heading="Class 4 to 5 Videos" backTo="/tabs/video-dashboard" [perRow]="2" [tiles]="tiles" />
  `,
})
export default class Video1Page {
  private readonly viewer = inject(ViewerService);

  protected readonly tiles: readonly MenuTile[] = [
    'Commencement Activity - Singular - Plural',
    'Transaction Activity- Framing sentences on friends',
    'Transaction Activity - Robo Activity',
    'Transaction Activity - Picture Description',
  ].map((menu, i) => ({ menu, image: 'mycourses/Video.svg', action: () => this.viewer.video(String(i + 3)) }));
}
