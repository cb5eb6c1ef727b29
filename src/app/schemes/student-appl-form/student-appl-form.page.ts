import { Component, computed, inject, signal } from '@angular/core';
import type { BusPassForm, BusPassSchool } from '../../core/api/schemes';
import { UlorService } from '../../core/api/ulor.service';
import { Code, rowsWithin, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { AppEnvironment } from '../../core/settings/app-environment';
import { inSteps } from '../../core/ui/in-steps';
import { UI } from '../../core/ui/ui';
import { BusPassFormComponent } from './bus-pass-form.component';

/** The school's bus-pass applications, class by class, as the forms that go to the transport corporation. */
@Component({
  selector: 'app-student-appl-form',
  imports: [UI, BusPassFormComponent],
  templateUrl: './student-appl-form.page.html',
  styleUrls: ['./paper-table.css', './student-appl-form.page.css'],
})
export default class StudentApplFormPage {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
  protected readonly corporation = inject(AppEnvironment).busCorporation;

  private readonly forms = signal<readonly BusPassForm[]>([]);
  private readonly school = signal<Partial<BusPassSchool>>({});
  protected readonly chosen = signal<Code>(undefined);
  protected readonly hasClass = computed(() => !!this.chosen());
  private readonly ofClass = computed(() => this.forms().filter((form) => sameCode(form.Class, this.chosen())));
  protected readonly shown = inSteps(this.ofClass, this.chosen);
  protected readonly classes = computed(() => {
    const classes = new Set(this.forms().map((form) => Number(form.Class)));
    return [...classes].toSorted((a, b) => a - b).map((value) => ({ value, label: String(value) }));
  });
  protected readonly schoolLines = computed(() => [
    ['District', this.school().district_name],
    ['UDISE CODE', this.school().udise_code],
    ['School Name', this.school().school_name],
    ['Address', this.school().address],
    ['Phone No', this.school().office_mobile],
  ]);

  protected readonly list = new SavedRecord(
    () => this.ulorService.getschoollist(this.session.schoolKey(), '', ''),
    ({ result }) => {
      this.forms.set(rowsWithin(result?.ApplicationDetails));
      this.school.set(rowsWithin(result?.SchoolDetails)[0] ?? {});
    },
  );

  ionViewWillEnter() {
    this.chosen.set(undefined);
    return this.list.read();
  }
}
