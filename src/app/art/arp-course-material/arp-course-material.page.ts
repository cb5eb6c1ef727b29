import { Component, computed, inject, signal } from '@angular/core';
import type { ArtCourseMaterial } from '../../core/api/art';
import { rowsOf } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { AppEnvironment } from '../../core/settings/app-environment';
import { UI } from '../../core/ui/ui';
import { CourseFilmComponent } from '../session/course-film.component';
import { ArtSessionsService } from '../session/art-sessions.service';

/** This week's film for the art sessions, and what it is to teach. */
@Component({
  selector: 'app-arp-course-material',
  imports: [UI, CourseFilmComponent],
  template: `
    <app-page heading="Course Materials" backTo="/tabs/art-culture">
      <app-saved [of]="materials">
        @if (material(); as material) {
          <app-course-film
            [address]="address()"
            [heading]="material.learning_plan"
            [objectives]="material.learning_obj"
            [outcomes]="material.learning_outcomes"
          />
        } @else {
          <p class="app-empty">No Data Found</p>
        }
      </app-saved>
    </app-page>
  `,
})
export default class ArpCourseMaterialPage {
  private readonly sessions = inject(ArtSessionsService);
  private readonly environment = inject(AppEnvironment);

  protected readonly material = signal<ArtCourseMaterial | undefined>(undefined);
  protected readonly address = computed(() => {
    const film = this.material()?.['video_1'];
    return film ? this.environment.artVideoUrl + film : undefined;
  });
  protected readonly materials = new SavedRecord(
    () => this.sessions.material(),
    (answer) => this.material.set(rowsOf(answer)[0]),
  );

  ionViewWillEnter() {
    return this.materials.read();
  }
}
