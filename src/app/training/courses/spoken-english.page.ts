import { Component } from '@angular/core';
import { MenuTile } from '../../core/ui/tiles.component';
import { CourseHubComponent } from './course-hub.component';

/** Whose documents are wanted. */
@Component({
  selector: 'app-spoken-english',
  imports: [CourseHubComponent],
  template: `
    <app-course-hub heading="Spoken English" backTo="/tabs/spokenenglish-dashboard" [tiles]="tiles" />
  `,
})
export default class SpokenEnglishPage {
  protected readonly tiles: readonly MenuTile[] = ['4', '5', '6', '7', '8', '9'].map((grade) => ({
    menu: `Grade ${grade}`,
    image: 'mycourses/Grade.svg',
    url: '/tabs/unit-list',
    query: { id: grade },
  }));
}
