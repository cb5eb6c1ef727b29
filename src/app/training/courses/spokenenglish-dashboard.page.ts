import { Component } from '@angular/core';
import { MenuTile } from '../../core/ui/tiles.component';
import { CourseHubComponent } from './course-hub.component';

/** The spoken-English course: its documents and its videos. */
@Component({
  selector: 'app-spokenenglish-dashboard',
  imports: [CourseHubComponent],
  template: `
    <app-course-hub heading="Spoken English Dashboard" backTo="/tabs/my-courses" [tiles]="tiles" />
  `,
})
export default class SpokenenglishDashboardPage {
  protected readonly tiles: readonly MenuTile[] = [
    { menu: 'Activity', image: 'mycourses/Mandatory.svg', url: '/tabs/spoken-english' },
    { menu: 'Video Materials', image: 'mycourses/Optional.svg', url: '/tabs/video-dashboard' },
  ];
}
