import { Component } from '@angular/core';
import { MenuTile } from '../../core/ui/tiles.component';
import { CourseHubComponent } from './course-hub.component';

/** The hub of the courses. */
@Component({
  selector: 'app-my-courses',
  imports: [CourseHubComponent],
  template: `
    <app-course-hub heading="My Courses Dashboard" backTo="/tabs/dashboard" [tiles]="tiles" />
  `,
})
export default class MyCoursesPage {
  protected readonly tiles: readonly MenuTile[] = [
    { menu: 'Spoken English', image: 'mycourses/Mandatory.svg', url: '/tabs/spokenenglish-dashboard' },
    { menu: 'Optional', image: 'mycourses/Optional.svg', url: '/tabs/coming-soon' },
    { menu: 'Resource Materials', image: 'mycourses/Resource.svg', url: '/tabs/coming-soon' },
    { menu: 'Register for activity', image: 'mycourses/Register.svg', url: '/tabs/coming-soon' },
  ];
}
