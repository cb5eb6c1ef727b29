import { Component, inject, input, output, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AlertService } from '../../core/feedback/alert.service';
import { Row } from '../../core/http/envelope';
import { inView } from '../../core/ui/in-view';
import { UI } from '../../core/ui/ui';
import { MappedSectionsService } from './mapped-sections.service';

/** The whole page that asks for one of the teacher's schools. It calls `checkLocalData` whenever it is entered. */
@Component({
  selector: 'app-mapped-schools',
  imports: [UI],
  template: `
    <app-page heading="PET School List" [backTo]="backTo()">
      <div class="app-choices">
        @for (school of schools(); track school['Id']) {
          <app-choice-row image="sports/School.svg" (picked)="picked.emit(school)">
            {{ school['AssiSchlName'] }}
          </app-choice-row>
        }
      </div>
    </app-page>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class MappedSchoolsComponent {
  private readonly mapped = inject(MappedSectionsService);
  private readonly alertService = inject(AlertService);
  private readonly nav = inject(NavController);
  private readonly isInView = inView();

  readonly backTo = input.required<string>();
  readonly picked = output<Row>();
  protected readonly schools = signal<readonly Row[]>([]);

  async checkLocalData() {
    this.schools.set([]);
    if ((await this.mapped.schools()).length) await this.mapped.renewSchools();
    this.schools.set(await this.mapped.schools());
    if (!this.schools().length && this.isInView()) await this.toSettings();
  }

  private async toSettings() {
    await this.nav.navigateForward('/tabs/attendance/sync-settings', { replaceUrl: true });
    this.alertService.error('Please Sync PET School List');
  }
}
