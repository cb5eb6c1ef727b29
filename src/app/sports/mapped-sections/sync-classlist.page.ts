import { Component, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Code, Row } from '../../core/http/envelope';
import { UI } from '../../core/ui/ui';
import { MappedSectionsService } from './mapped-sections.service';

/** Which section takes the battery test. */
@Component({
  selector: 'app-sync-classlist',
  imports: [UI],
  template: `
    <app-class-section
      heading="PET Class List"
      backTo="/tabs/sync-schoollist"
      asGiven
      [rows]="rows()"
      [(chosen)]="chosen"
      (picked)="getStudentList($event)"
    >
      <p>
        School Name
        <b>{{ name() }}</b>
      </p>
    </app-class-section>
  `,
})
export default class SyncClasslistPage {
  private readonly mapped = inject(MappedSectionsService);
  private readonly nav = inject(NavController);

  readonly schoolid = input<string>();

  protected readonly rows = signal<readonly Row[] | undefined>(undefined);
  protected readonly name = signal<Code>('');
  protected readonly chosen = signal<Code>(undefined);

  async ionViewWillEnter() {
    this.chosen.set(undefined);
    this.rows.set(await this.mapped.sections(this.schoolid()));
    this.name.set(await this.mapped.nameOf(this.schoolid()));
  }

  protected getStudentList({ class: classId, section }: Row) {
    const queryParams = { class: classId, section, mappedSchoolid: this.schoolid() };
    return this.nav.navigateForward(['/tabs/sports-games'], { queryParams });
  }
}
