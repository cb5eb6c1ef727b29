import { Component, computed, inject, input } from '@angular/core';
import { MenuTile } from '../../core/ui/tiles.component';
import { ViewerService } from '../../core/viewers/viewer.service';
import { CourseHubComponent } from './course-hub.component';

/** By the page's heading: the videos, with their numbers in the course. */
const VIDEOS: Record<string, Record<number, string>> = {
  'Class 4 to 5 Videos': {
    3: 'Commencement Activity - Singular - Plural',
    4: 'Transaction Activity- Framing sentences on friends',
    5: 'Transaction Activity - Robo Activity',
    6: 'Transaction Activity - Picture Description',
  },
  'Class 6 to 9 Videos': {
    7: 'Commencement Activity - Spinning the Yarn (Story Building)',
    8: 'Commencement Activity - Subject Predicate',
    9: 'Commencement Activity - General Conversations on the Weather',
    10: 'Commencement Activity - Memory Game',
    11: 'Commencement Activity - Conversation on Modes of Transport',
    12: 'Transaction Activity - Abbreviations and Acronyms',
  },
};

/** The videos of the course for some classes. */
@Component({
  selector: 'app-videos',
  imports: [CourseHubComponent],
  template: `
    <app-course-hub backTo="/tabs/video-dashboard" [heading]="heading()" [perRow]="2" [tiles]="tiles()" />
  `,
})
export default class VideosPage {
  private readonly viewer = inject(ViewerService);

  /** Given by the route. */
  readonly heading = input.required<string>();
  protected readonly tiles = computed(() =>
    Object.entries(VIDEOS[this.heading()]).map(([id, menu]): MenuTile => ({
      menu,
      image: 'mycourses/Video.svg',
      action: () => this.viewer.video(id),
    })),
  );
}
