import { Component, computed, inject, signal } from '@angular/core';
import type { AllocatedGroup } from '../../core/api/art';
import { Code } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { onLateSave } from '../../core/ui/on-late-save';
import { UI } from '../../core/ui/ui';
import { ArtSchoolService } from '../common/art-school.service';
import { batchNumbers, batchOptions, groupsOfBatch } from '../common/groups';

/** The groups of a batch, with who teaches them which art. */
@Component({
  selector: 'app-art-groups',
  imports: [UI],
  template: `
    <app-page heading="Art Groups" backTo="/tabs/art-culture">
      <app-saved [of]="list">
        <div class="app-inset">
          <app-field label="Please Select">
            <app-picker
              codes
              placeholder="Select Batch"
              [options]="batches()"
              [ngModel]="batch()"
              (ngModelChange)="batch.set($event)"
            />
          </app-field>
        </div>
        @if (rows().length) {
          <table class="app-table">
            <thead>
              <tr>
                <th>Group Name</th>
                <th>ARP Name</th>
                <th>Art Form</th>
              </tr>
            </thead>
            <tbody>
              @for (group of rows(); track group.group_id) {
                <tr>
                  <td class="group">{{ group.group_name }}</td>
                  <td class="person">{{ group.teacher_name }}</td>
                  <td>{{ group.key_art_form }}</td>
                </tr>
              }
            </tbody>
          </table>
        } @else if (batch() || !batches().length) {
          <p class="app-empty">No Data Found</p>
        }
      </app-saved>
    </app-page>
  `,
})
export default class ArtGroupsPage {
  private readonly school = inject(ArtSchoolService);

  private readonly groups = signal<readonly AllocatedGroup[]>([]);
  protected readonly list = new SavedRecord<void, AllocatedGroup[]>(
    () => this.school.groups(),
    (groups) => this.groups.set(groups),
  );
  protected readonly batch = signal<Code>(undefined);
  protected readonly batches = computed(() => batchOptions(batchNumbers(this.groups())));
  protected readonly rows = computed(() => (this.batch() ? groupsOfBatch(this.groups(), this.batch()) : []));

  constructor() {
    onLateSave(this.list.read);
  }

  ionViewWillEnter() {
    this.batch.set(undefined);
    return this.list.read();
  }
}
