import { Component, computed, inject, input, signal } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import type { ArtGroupEdit, StudListEntry } from '../../core/api/art';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, rowsWithin, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UnansweredService } from '../../core/http/unanswered.service';
import { inSteps } from '../../core/ui/in-steps';
import { leadBack } from '../../core/ui/lead-back';
import { onOpened } from '../../core/ui/on-opened';
import { PickerOption } from '../../core/ui/picker-dialog.component';
import { UI } from '../../core/ui/ui';
import { ArtSchoolService } from '../common/art-school.service';
import { arrivedGroup, isInBatch } from './arrived-group';

const CLASSES = [
  { id: 6, label: 'Class VI' },
  { id: 7, label: 'Class VII' },
  { id: 8, label: 'Class VIII' },
  { id: 9, label: 'Class IX' },
];

/** The `status` of a pupil who is ticked. */
const CHOSEN = 1;

const person = (value: Code, name: Code): PickerOption | null =>
  value ? { value, label: String(name ?? value) } : null;

/**
 * One group: its name, who looks after it, and its pupils. No page leads here: it is opened by its address, with the group
 * in `data`.
 */
@Component({
  selector: 'app-edit-art-groups',
  imports: [UI],
  templateUrl: './edit-art-groups.page.html',
  styleUrl: './edit-art-groups.page.css',
})
export default class EditArtGroupsPage {
  private readonly ulorService = inject(UlorService);
  private readonly school = inject(ArtSchoolService);
  private readonly alertService = inject(AlertService);
  private readonly unanswered = inject(UnansweredService);
  private readonly leadBack = leadBack();

  /** A `GroupData`, as JSON. */
  readonly data = input<string>();
  protected readonly group = computed(() => groupOf(this.data()));

  protected readonly form = new FormGroup({
    group_name: new FormControl<Code>(''),
    art_form: new FormControl<Code>(''),
    arp_name: new FormControl<Code>(''),
    art_facilitator: new FormControl<PickerOption | null>(null),
    group_anchor: new FormControl<PickerOption | null>(null),
  });

  protected readonly teachers = signal<readonly PickerOption[] | undefined>(undefined);
  protected readonly teacherList = new SavedRecord(
    () => this.ulorService.ArtspltecherSchl(this.school.id()),
    (answer) =>
      this.teachers.set(rowsWithin(answer.result).map(({ Id, TechName }) => ({ value: Id, label: TechName }))),
  );

  protected readonly classes = CLASSES;
  protected readonly cls = signal(6);
  protected readonly picksPupils = signal(false);
  protected readonly backToForm = () => this.picksPupils.set(false);
  private readonly pupils = signal<readonly StudListEntry[]>([]);
  private readonly listed = computed(() =>
    this.pupils().filter((row) => parseInt(String(row.Class), 10) === this.cls()),
  );
  protected readonly shown = inSteps(this.listed, this.cls);
  /** Somebody was ticked or unticked since the list was read. */
  private readonly hasNewTicks = signal(false);
  protected readonly pupilList = new SavedRecord<void, StudListEntry[]>(
    () => this.school.members(),
    (pupils) => this.pupils.set(pupils),
  );
  protected readonly isChosen = ({ status }: StudListEntry) => sameCode(status, CHOSEN);

  protected readonly isUnsaved = () => this.form.dirty || this.hasNewTicks();
  readonly ionViewWillEnter = onOpened(this.data, () => {
    const group = this.group();
    if (!group) return;
    this.picksPupils.set(false);
    this.pupils.set([]); // ticked for another group
    this.hasNewTicks.set(false);
    const hasStaff = !!group.artFacilitator;
    this.form.reset({
      group_name: group.group ?? '',
      art_form: group.key_art_form ?? '',
      arp_name: group.teacher_name ?? '',
      art_facilitator: hasStaff ? person(group.artFacilitator, group.artFacilitatorName) : null,
      group_anchor: hasStaff ? person(group.arpAnchor, group.arpAnchorName) : null,
    });
    void this.teacherList.read();
  });

  /** Opens the list of pupils. It is read anew, unless ticks would go that the user wants to keep. */
  protected async onAdd() {
    const text = 'The pupils that you have ticked are not submitted yet.';
    const isKept = this.hasNewTicks() && !(await this.alertService.confirm('Read the pupils again?', text));
    this.picksPupils.set(true);
    if (isKept) return;
    this.hasNewTicks.set(false);
    await this.pupilList.read();
  }

  /** Puts a pupil into the group, or takes one out. */
  protected formEdit(pupil: StudListEntry, isTicked: boolean) {
    const status = isTicked ? CHOSEN : 0;
    this.hasNewTicks.set(true);
    this.pupils.update((pupils) => pupils.map((row) => (row === pupil ? { ...row, status } : row)));
  }

  protected readonly onSave = async () => {
    const chosen = this.pupilList.isKnown() ? this.pupils().filter(this.isChosen) : [];
    if (!chosen.length) return this.alertService.error('Please add students');
    const group = this.group();
    const SchlId = this.school.id();
    const { group_name, art_facilitator, group_anchor } = this.form.getRawValue();
    const body: ArtGroupEdit = {
      studen_list: chosen.map(({ studId }) => ({ IndxId: '', SchlId, StudenId: studId })),
      group_detial: {
        IndxId: '',
        ARPid: group?.teach,
        SchlId,
        GroupName: group_name,
        ArpArtFacilitator: art_facilitator?.value,
        ArpAnchor: group_anchor?.value,
      },
    };
    const answer = await this.unanswered.sendOnce(
      `artGroup ${group?.group} ${group?.teach}`,
      body,
      (sent) => this.hasArrived(sent),
      () => this.ulorService.SchlGroupsSave(body),
    );
    if (!answer?.dataStatus) return this.alertService.refused(answer);
    this.form.markAsPristine();
    this.hasNewTicks.set(false);
    this.alertService.success('Insert Successfully');
    await this.leadBack('/tabs/art-groups');
  };

  /** Undefined when that can't be known. */
  private async hasArrived(sent: ArtGroupEdit): Promise<boolean | undefined> {
    const [groups, members] = await Promise.all([this.school.groups(), this.school.members()]);
    if (!groups || !members) return undefined;
    const found = arrivedGroup(sent, groups, members);
    if (!found) return false;
    const batch = await this.ulorService.SchlGroupsList({ school_id: this.school.id(), batch_id: found.batch_id });
    return batch && isInBatch(sent, rowsWithin(batch.result));
  }
}

/** A group as it is handed over. */
interface GroupData {
  group?: string;
  key_art_form?: string;
  teacher_name?: string;
  /** Who teaches it. */
  teach?: Code;
  /** How many pupils it has. */
  stud?: Code;
  artFacilitator?: Code;
  artFacilitatorName?: string;
  arpAnchor?: Code;
  arpAnchorName?: string;
}

/** Nothing when the page was opened without a group. */
function groupOf(data: string | undefined): GroupData | undefined {
  try {
    const group = JSON.parse(data ?? '');
    return typeof group === 'object' ? (group ?? undefined) : undefined;
  } catch {
    return undefined;
  }
}
