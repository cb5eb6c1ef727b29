import { Component, inject } from '@angular/core';
import { MenuTile } from '../../core/ui/tiles.component';
import { ViewerService } from '../../core/viewers/viewer.service';
import { CourseHubComponent } from './course-hub.component';

/** Videos 7 to 12 of the course. */
@Component({
  selector: 'app-video2',
  imports: [CourseHubComponent],
  template: `
    <app-course-hub heading="Class 6 to 9 Videos" backTo="/tabs/video-dashboard" [perRow]="2" [tiles]="tiles" />
  `,
})
export default class Video2Page {
  private readonly viewer = inject(ViewerService);

  protected readonly tiles: readonly MenuTile[] = [
    'Commencement Activity - Spinning the Yarn (Story Building)',
    'Commencement Activity - Subject Predicate',
    'Commencement Activity - General Conversations on the Weather',
    'Commencement Activity - Memory Game',
    'Commencement Activity - Conversation on Modes of Transport',
    'Transaction Activity - Abbreviations and Acronyms',
  ].map((menu, i) => ({ menu, image: 'mycourses/Video.svg', action: () => this.viewer.video(String(i + 7)) }));
}
