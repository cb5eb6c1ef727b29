/*
 * Lists the pupils of one batch with their group and art form. Groups, pupils and members are
 * loaded as one record into `all`; the batch choices and the table rows are derived from it and
 * from the chosen batch. Each time the page is entered the choice is cleared and the record read
 * again.
 */
import { Component, computed, inject, signal } from '@angular/core';
import type { AllocatedGroup, StudListEntry } from '../../core/api/art';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { inSteps } from '../../core/ui/in-steps';
import { UI } from '../../core/ui/ui';
import { ArtSchoolService } from '../common/art-school.service';

interface School {
  groups: AllocatedGroup[];
  pupils: Row[];
  members: StudListEntry[];
}

/** The pupils of a batch, with their groups. */
@Component({
  selector: 'app-art-students',
  imports: [UI],
  template: `
    <app-page heading="Student List" backTo="/tabs/art-culture">
      <app-saved [of]="list">
        <div class="app-inset">
          <app-field label="Select Batch">
            <app-picker codes [options]="batches()" [ngModel]="batch()" (ngModelChange)="batch.set($event)" />
          </app-field>
        </div>
        <table class="app-table fixed">
          <thead>
            <tr>
              <th>
                Student Name
                <br />
                Class
              </th>
              <th>Group Name</th>
              <th>Art Form</th>
            </tr>
          </thead>
          <tbody>
            @for (row of rows(); track row.pupil['id']) {
              <tr>
                <td>
                  {{ row.pupil['name'] }}
                  <small>{{ row.pupil['class_studying_id'] }} - {{ row.pupil['class_section'] }}</small>
                </td>
                <td class="group">{{ row.group }}</td>
                <td>{{ row.artForm }}</td>
              </tr>
            }
          </tbody>
        </table>
        @if (!batches().length || (batch() && !rows().length)) {
          <p class="app-empty">No Data Found</p>
        }
      </app-saved>
    </app-page>
  `,
})
export default class ArtStudentsPage {
  private readonly school = inject(ArtSchoolService);

  private readonly all = signal<School>({ groups: [], pupils: [], members: [] });
  protected readonly list = new SavedRecord<void, School>(
    async () => {
      const { school } = this;
      // The three requests run side by side. If one gives nothing, the && passes on that empty
      // value instead of a partly filled record; an empty array is truthy, so a school without
      // groups still counts as answered.
      const [groups, pupils, members] = await Promise.all([school.groups(), school.pupils(), school.members()]);
      return groups && pupils && members && { groups, pupils, members };
    },
    (school) => this.all.set(school),
  );
  protected readonly batch = signal<Code>(undefined);
  /**
   * Groups without a batch are dropped, and the ids become strings before the Set sees them, so
   * that 3 and '3' merge: 3, '3', null and 4 give the options '3' and '4', in order of first
   * appearance.
   */
  protected readonly batches = computed(() =>
    [...new Set(this.all().groups.flatMap(({ batch_id }) => (batch_id ? String(batch_id) : [])))].map((value) => ({
      label: value,
      value,
    })),
  );
  private readonly pupils = computed(() => (this.batch() ? pupilsOfBatch(this.all(), this.batch()) : []));
  protected readonly rows = inSteps(this.pupils, this.batch);

  ionViewWillEnter() {
    this.batch.set(undefined);
    return this.list.read();
  }
}

/** By their groups, and in these by name. */
function pupilsOfBatch({ groups, pupils, members }: School, batch: Code) {
  // Both maps are keyed by strings because an id may be a number in one list and text in another.
  // If an id occurs twice, the later entry wins.
  const placeOf = new Map(members.map((member) => [String(member.id), member]));
  const groupOf = new Map(groups.map((group) => [String(group.group_id), group]));
  // Gives -1, 0 or 1 by plain string comparison, so 'Group 10' comes before 'Group 2'. The 0 for
  // equal groups is what lets the sort go on to the names.
  const order = (a: string, b: string) => Number(a > b) - Number(a < b);
  return pupils
    .flatMap((pupil) => {
      const place = placeOf.get(String(pupil['id']));
      // A pupil without a membership, or with one in another batch, yields an empty array and so
      // vanishes from the result.
      if (!place || !sameCode(place.batch_id, batch)) return [];
      const group = groupOf.get(String(place.group_id));
      // A membership whose group is unknown keeps the pupil in the table with empty texts; the
      // empty group name sorts first.
      return { pupil, group: String(group?.group_name ?? ''), artForm: group?.key_art_form ?? '' };
    })
    .sort((a, b) => order(a.group, b.group) || order(a.pupil['name'], b.pupil['name']));
}
