import { Component, inject } from '@angular/core';
import { AppEnvironment } from '../../core/settings/app-environment';
import { UI } from '../../core/ui/ui';
import { CourseFilmComponent } from '../session/course-film.component';

/** A sample of what the course offers. */
@Component({
  selector: 'app-course-material',
  imports: [UI, CourseFilmComponent],
  template: `
    <app-page heading="Course Material" backTo="/tabs/art-culture">
      <app-course-film
        heading="Visual Arts - Mask Making"
        note="20k views"
        objectives="Different aspect of colors-Usage, understanding of pigment, effective use of brush & space utilization"
        outcomes="Improves concentration, better understanding of the human face, knowledge to use materials"
        [address]="vidUrl"
      />
    </app-page>
  `,
})
export default class CourseMaterialPage {
  protected readonly vidUrl = inject(AppEnvironment).artSampleUrl;
}
