import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import type { AllocatedGroup } from '../../core/api/art';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { FileRule } from '../../core/ui/file-rule';
import { showFirstGap } from '../../core/ui/first-gap';
import { leadBack } from '../../core/ui/lead-back';
import { today } from '../../core/ui/day';
import { onOpened } from '../../core/ui/on-opened';
import { PageComponent } from '../../core/ui/page.component';
import { UI } from '../../core/ui/ui';
import { ArtSchoolService } from '../common/art-school.service';
import { batchNumbers, batchOptions, groupsOfBatch } from '../common/groups';
import { isToday } from '../session/art-session';
import { ArtSessionsService, LEFT_AT_THAT } from '../session/art-sessions.service';

/** The anchor of an art group proves its session of today with two photos and a video. */
@Component({
  selector: 'app-group-anchor',
  imports: [UI],
  templateUrl: './group-anchor.page.html',
  styleUrl: './group-anchor.page.css',
})
export default class GroupAnchorPage {
  private readonly ulorService = inject(UlorService);
  private readonly school = inject(ArtSchoolService);
  private readonly sessions = inject(ArtSessionsService);
  private readonly session = inject(UserSessionService);
  private readonly alertService = inject(AlertService);
  private readonly leadBack = leadBack();

  protected readonly day = signal(today());
  private readonly groups = signal<readonly AllocatedGroup[]>([]);
  protected readonly batch = signal<Code>(undefined);
  /** Each group keeps its own until they are accepted, or the day ends. */
  protected readonly proofs = signal<readonly Proof[]>([]);
  /** Of the group whose session is being recorded. */
  protected readonly open = signal<Proof | undefined>(undefined);

  protected readonly batches = computed(() => batchOptions(batchNumbers(this.groups())));
  protected readonly shown = computed(() => groupsOfBatch(this.groups(), this.batch()));

  protected readonly list = new SavedRecord<void, AllocatedGroup[]>(
    () => this.school.groups(),
    (groups) => this.groups.set(groups),
  );

  protected readonly photo: FileRule = { size: { width: 900, height: 600, quality: 100 } };
  protected readonly video: FileRule = {
    limit: 1_000_000_000,
    tooLarge: 'File Can`t uploaded because Image size should not exceed 1GB',
    types: ['mp4'],
    smallLetters: true,
    firstDot: true,
  };

  readonly ionViewWillEnter = onOpened(today, (day) => {
    this.day.set(day);
    this.proofs.set([]);
    this.open.set(undefined);
    this.batch.set(undefined);
    return this.list.read();
  });

  private readonly page = viewChild.required(PageComponent);
  protected readonly isUnsaved = () => this.proofs().some(({ form }) => Object.values(form.value).some((key) => key));

  /** Only the anchor, on the group's day, and once it has a resource person. */
  protected mayUpload({ anchor_id, day, teacher_name }: AllocatedGroup): boolean {
    return sameCode(anchor_id, this.session.ulor_username()) && isToday(day) && !!teacher_name;
  }

  protected formEdit(group: AllocatedGroup) {
    const begun = this.proofs().find((proof) => sameCode(proof.group.group_id, group.group_id));
    const proof: Proof = begun ?? { group, form: proofForm(), submit: () => this.onupload(proof) };
    if (!begun) this.proofs.update((proofs) => [...proofs, proof]);
    this.open.set(proof);
  }

  protected readonly toList = computed(() => this.open() && (() => this.open.set(undefined)));

  /** Another group may be open by now: a film takes its time. */
  private async onupload(proof: Proof) {
    const { group, form } = proof;
    if (form.invalid) {
      form.markAllAsTouched();
      if (this.open() !== proof) return; // of this one it would be wrong
      this.alertService.error('Please Upload the File');
      showFirstGap();
      return;
    }
    const records = {
      IndxId: '',
      SchlId: this.school.id(),
      BatchId: group.batch_id,
      GroupId: group.group_id,
      ArpId: this.session.ulor_username(),
      ...form.getRawValue(),
    };
    const answer = await this.sessions.prove(group.group_id, this.day(), records);
    if (answer === LEFT_AT_THAT) return;
    if (!answer?.dataStatus) return this.alertService.refused(answer);
    this.alertService.success('Uploaded Successfully');
    this.proofs.update((proofs) => proofs.filter((other) => other !== proof));
    if (this.open() !== proof) return;
    this.open.set(undefined);
    if (!this.page().isUnsaved()) await this.leadBack('/tabs/art-culture');
  }
}

interface Proof {
  group: AllocatedGroup;
  form: ReturnType<typeof proofForm>;
  submit: () => unknown;
}

const proofForm = () =>
  new FormGroup({
    Photo: new FormControl('', Validators.required),
    Photo1: new FormControl('', Validators.required),
    Video: new FormControl('', Validators.required),
  });
