import { Component, computed, inject, linkedSignal, resource, signal } from '@angular/core';
import type { Counselling, TransferApplication, TransferStaff } from '../../core/api/staff';
import { UlorService } from '../../core/api/ulor.service';
import { UploadService } from '../../core/files/upload.service';
import { Code, rowsOf, sameCode } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { UI } from '../../core/ui/ui';
import { isApproved } from '../counselling/approval';
import { CounsellingPickerComponent } from '../counselling/counselling-picker.component';
import { CounsellingService } from '../counselling/counselling.service';
import { detailsOf } from './transfer-details';

/** Transfers, and those to another department. */
const KINDS = ['2', '9'];
/** Its applications came with a transfer order in place of the proof of a priority. */
const WITH_TRANSFER_ORDER = 85;

/** What became of the teacher's transfer applications, one counselling at a time. */
@Component({
  selector: 'app-teacher-transfer',
  imports: [UI, CounsellingPickerComponent],
  templateUrl: './teacher-transfer.page.html',
  styleUrl: '../counselling/application-card.css',
})
export default class TeacherTransferPage {
  private readonly ulorService = inject(UlorService);
  private readonly uploadService = inject(UploadService);
  private readonly counselling = inject(CounsellingService);
  private readonly session = inject(UserSessionService);
  private readonly teacher_id = this.session.teacher_id();

  private readonly entry = signal(0);
  protected readonly lists = resource({
    params: () => this.entry() || undefined,
    loader: async () => {
      const [counsellings, staff] = await Promise.all([
        this.ulorService.GetConcelling(),
        this.ulorService.GetStaffTranNew(this.teacher_id),
      ]);
      if (!counsellings || !staff) return undefined;
      const [record, applied] = rowsOf(staff);
      return { staff: record, offered: offered(rowsOf(counsellings), applied?.CnsId) };
    },
  });
  /** While the lists come anew, the card keeps what it says. */
  private readonly staff = linkedSignal<TransferStaff | undefined, TransferStaff | undefined>({
    source: () => this.lists.value()?.staff,
    computation: (staff, previous) => staff ?? previous?.value,
  });

  protected readonly cnsling = signal<Counselling | undefined>(undefined);
  protected readonly answer = resource({
    params: () => this.cnsling()?.CounsellingId as Code,
    loader: ({ params }) => this.ulorService.GetTeacherTransAll(this.teacher_id, params),
  });
  protected readonly application = computed<TransferApplication | undefined>(() => rowsOf(this.answer.value())[0]);

  private readonly panels = resource({ loader: () => this.ulorService.getPanelJSON() });
  private readonly posts = resource({ loader: () => this.ulorService.getBloodgroupJSON() });
  private readonly blocks = resource({ params: this.application, loader: () => this.ulorService.getallBlock() });
  private readonly priorities = resource({
    params: () => this.application() && this.cnsling(),
    loader: ({ params }) => this.ulorService.GetCnsnPriority(params.CounsellingId),
  });

  protected readonly details = computed(() =>
    detailsOf({
      application: this.application() ?? {},
      staff: this.staff(),
      counselling: this.cnsling()?.CounsellingId,
      designation: this.session.teacher_type(),
      category: this.session.catty_id(),
      panels: this.panels.value()?.['Panel'],
      posts: this.posts.value()?.['firstJoinDesination'],
      blocks: rowsOf(this.blocks.value()),
      priorities: rowsOf(this.priorities.value()),
    }),
  );
  /** The teacher's own part at the counselling. */
  protected readonly status = computed(() => String(this.application()?.teacher_status));
  protected readonly hasOrder = computed(
    () => isApproved(this.application()?.HmApproveStatus) && this.status() === '1',
  );

  ionViewWillEnter() {
    this.entry.update((count) => count + 1);
  }

  protected readonly retryLists = () => this.lists.reload();
  protected readonly retryApplication = () => this.answer.reload();

  protected viewImage() {
    const isOrder = sameCode(this.cnsling()?.CounsellingId, WITH_TRANSFER_ORDER);
    const key = this.application()?.[isOrder ? 'TransferUpOrderCopy' : 'PriorityUpOrderCopy'];
    return this.uploadService.openStored(key, 'Error in getting image file');
  }

  protected readonly downloadPage = () => this.counselling.openOrderCopy(this.application(), this.cnsling());
}

/** In the order in which the teacher applied. */
const offered = (counsellings: readonly Counselling[], applied: Code) =>
  String(applied ?? '')
    .split(',')
    .flatMap((id) =>
      counsellings.filter((row) => KINDS.includes(String(row.counsellingType)) && sameCode(row.CounsellingId, id)),
    );
