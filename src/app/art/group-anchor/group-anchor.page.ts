import { Component, computed, inject, signal, viewChildren } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { NavController } from '@ionic/angular/nav-controller';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, Row, rowsOf, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { showFirstGap } from '../../core/ui/first-gap';
import { inView } from '../../core/ui/in-view';
import { today } from '../../core/ui/day';
import { PhotoComponent } from '../../core/ui/photo.component';
import { UI } from '../../core/ui/ui';
import { batchNumbers, batchOptions, groupsOfBatch } from '../common/groups';
import { isToday } from '../session/art-session';

/** The anchor of an art group proves its session of today with two photos and a video. */
@Component({
  selector: 'app-group-anchor',
  imports: [UI],
  templateUrl: './group-anchor.page.html',
  styleUrl: './group-anchor.page.css',
})
export default class GroupAnchorPage {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
  private readonly alertService = inject(AlertService);
  private readonly nav = inject(NavController);
  private readonly isInView = inView();

  protected readonly day = signal(today());
  private readonly groups = signal<readonly Row[]>([]);
  protected readonly batch = signal<Code>(undefined);
  /** The group whose session is being recorded. */
  protected readonly group = signal<Row | undefined>(undefined);
  /** Whose files the form holds: they stay when the user looks at the list, or at another page, in between. */
  private filled: Code;

  protected readonly batches = computed(() => batchOptions(batchNumbers(this.groups())));
  protected readonly shown = computed(() => groupsOfBatch(this.groups(), this.batch()));

  protected readonly list = new SavedRecord(
    () => this.ulorService.AllocateSchlGroups({ school_id: this.session.school_key_id() }),
    (answer) => this.groups.set(rowsOf(answer)),
  );

  protected readonly form = new FormGroup({
    Photo: new FormControl('', Validators.required),
    Photo1: new FormControl('', Validators.required),
    Video: new FormControl('', Validators.required),
  });
  protected readonly video = {
    limit: 1_000_000_000,
    tooLarge: 'File Can`t uploaded because Image size should not exceed 1GB',
    types: ['mp4'],
    smallLetters: true,
    firstDot: true,
  };

  ionViewWillEnter() {
    if (this.day() !== today()) this.filled = undefined;
    this.day.set(today());
    this.batch.set(undefined);
    this.group.set(undefined);
    return this.list.read();
  }

  /** Only the anchor, on the group's day, and once it has a resource person. */
  protected mayUpload({ anchor_id, day, teacher_name }: Row): boolean {
    return sameCode(anchor_id, this.session.ulor_username()) && isToday(day) && !!teacher_name;
  }

  protected formEdit(group: Row) {
    const { group_id } = group;
    if (!sameCode(group_id, this.filled)) this.form.reset();
    this.filled = group_id;
    this.group.set(group);
  }

  protected readonly toList = () => this.group.set(undefined);

  private readonly photos = viewChildren(PhotoComponent);

  async mayLeave(): Promise<boolean> {
    const hasFiles =
      Object.values(this.form.value).some((key) => key) ||
      this.photos().some((photo) => photo.busy() || photo.unsent());
    return this.alertService.mayLeave(hasFiles && this.filled !== undefined);
  }

  protected readonly leave = async () => {
    if (await this.mayLeave()) await this.nav.navigateBack('/tabs/art-culture');
  };

  protected readonly onupload = async () => {
    const group = this.group();
    if (!group) return; // left while a file was still on its way
    if (this.form.invalid) {
      this.form.markAllAsTouched();
      this.alertService.error('Please Upload the File');
      showFirstGap();
      return;
    }
    const records = {
      IndxId: '',
      SchlId: this.session.school_key_id(),
      BatchId: this.batch(),
      GroupId: group['group_id'],
      ArpId: this.session.ulor_username(),
      ...this.form.getRawValue(),
    };
    const answer = await this.ulorService.ArpFileUploads({ records });
    if (!answer?.dataStatus) return this.alertService.refused(answer);
    this.filled = undefined;
    this.alertService.success('Uploaded Successfully');
    if (this.isInView()) await this.nav.navigateBack('/tabs/art-culture');
  };
}
