import { Component } from '@angular/core';
import { MenuTile } from '../../core/ui/tiles.component';
import { CourseHubComponent } from './course-hub.component';

/** Leads to the courses. */
@Component({
  selector: 'app-training-dashboard',
  imports: [CourseHubComponent],
  template: `
    <app-course-hub heading="My Courses" [tiles]="tiles" />
  `,
})
export default class TrainingDashboardPage {
  protected readonly tiles: readonly MenuTile[] = [
    { menu: 'My Courses', image: 'mycourses/My Courses.svg', url: '/tabs/my-courses' },
  ];
}
