import { Component, computed, inject, input } from '@angular/core';
import { MenuTile } from '../../core/ui/tiles.component';
import { ViewerService } from '../../core/viewers/viewer.service';
import { CourseHubComponent } from './course-hub.component';

/** The videos of a group of classes, by their numbers in the course. */
const VIDEOS: Record<string, Record<number, string>> = {
  '4 to 5': {
    3: 'Commencement Activity - Singular - Plural',
    4: 'Transaction Activity- Framing sentences on friends',
    5: 'Transaction Activity - Robo Activity',
    6: 'Transaction Activity - Picture Description',
  },
  '6 to 9': {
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
    <app-course-hub
      backTo="/tabs/video-dashboard"
      [heading]="'Class ' + classes() + ' Videos'"
      [perRow]="2"
      [tiles]="tiles()"
    />
  `,
})
export default class VideosPage {
  private readonly viewer = inject(ViewerService);

  /** Given by the route. */
  readonly classes = input.required<string>();
  protected readonly tiles = computed(() =>
    Object.entries(VIDEOS[this.classes()]).map(([id, menu]): MenuTile => ({
      menu,
      image: 'mycourses/Video.svg',
      action: () => this.viewer.video(id),
    })),
  );
}
