import { Component, inject } from '@angular/core';
import { MenuTile } from '../../core/ui/tiles.component';
import { ViewerService } from '../../core/viewers/viewer.service';
import { CourseHubComponent } from './course-hub.component';

/** The videos of the spoken-English course: two to begin with, the others by class. */
@Component({
  selector: 'app-video-dashboard',
  imports: [CourseHubComponent],
  template: `
    <app-course-hub heading="Video Dashboard" backTo="/tabs/spokenenglish-dashboard" [perRow]="2" [tiles]="tiles" />
  `,
})
export default class VideoDashboardPage {
  private readonly viewer = inject(ViewerService);

  protected readonly tiles: readonly MenuTile[] = [
    { menu: 'Introduction to Programme', image: 'mycourses/Mandatory.svg', action: () => this.viewer.video('1') },
    { menu: 'Introduction to the Template', image: 'mycourses/Optional.svg', action: () => this.viewer.video('2') },
    { menu: 'Class 4 to 5', image: 'mycourses/Optional.svg', url: '/tabs/video1' },
    { menu: 'Class 6 to 9', image: 'mycourses/Optional.svg', url: '/tabs/video2' },
  ];
}
