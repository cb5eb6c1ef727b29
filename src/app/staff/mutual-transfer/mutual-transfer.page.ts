import { Component, computed, inject, resource, signal } from '@angular/core';
import type { Counselling, MutualPartner, MutualTransfer } from '../../core/api/staff';
import { UlorService } from '../../core/api/ulor.service';
import { Code, rowsOf, sameCode } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { dayText } from '../../core/ui/day';
import { UI } from '../../core/ui/ui';
import { isApproved, isRejected } from '../counselling/approval';
import { CounsellingPickerComponent } from '../counselling/counselling-picker.component';
import { CounsellingService } from '../counselling/counselling.service';

const MUTUAL = 8;

/** How the teacher came to the present school. */
const REASONS: Record<string, string> = {
  1: 'நேரடி நியமனம்',
  2: 'பதவி உயர்வு',
  3: 'பணி நிரவல்',
  4: 'விருப்ப மாறுதல்',
  5: 'நிர்வாக மாறுதல்',
  6: 'அலகு மாறுதல்',
  7: 'மனமொத்த மாறுதல்',
};

/** Dates and reason are those of the first record. */
const linesOf = (row: MutualTransfer, first: MutualTransfer): [label: string, value: Code][] => [
  ['ஆசிரியரின் பெயர்:', row.TchNme],
  ['கைபேசி எண்:', row.MblNum],
  ['பாலினம்:', sameCode(row.Gen, 1) ? 'Male' : 'Female'],
  ['பதவியின் பெயர் மற்றும் பாடம்:', `${row.TchType ?? ''} ${row.SubNme ?? ''}`],
  ['ஆசிரியரின் அடையாள எண்:', row.TchId],
  ['தற்போது பணிபுரியும் பள்ளியின் பெயர் முகவரி,(முகவரி, மாவட்டம், அஞ்சல் எண்):', `${row.Addresss ?? ''} ${row.SchlNme ?? ''}`],
  ['தற்போது பணிபுரியும் பள்ளியின் UDISE No:', row.Udise],
  ['பிறந்த நாள்:', dayText(first.Dob)],
  ['ஓய்வு பெறும் நாள்:', dayText(first.RetDate)],
  ['தற்போதைய பதவியில் பணி வரன்முறைசெய்யப்பட்ட நாள்:', dayText(first.DeptDoj)],
  ['தற்போது பணிபுரியும் பள்ளியில் பணியேற்ற நாள்:', dayText(first.DojDept)],
  ['தற்போதைய பள்ளிக்கு எவ்வகையில் மாறுதல் பெற்றார்?:', REASONS[String(first.TransRsnType)]],
  ['மாறுதல் கோருவதற்கான காரணம்:', row.TransRsn],
];

/** What became of the teacher's application to change places with a colleague. */
@Component({
  selector: 'app-mutual-transfer',
  imports: [UI, CounsellingPickerComponent],
  templateUrl: './mutual-transfer.page.html',
  styleUrl: '../counselling/application-card.css',
})
export default class MutualTransferPage {
  private readonly ulorService = inject(UlorService);
  private readonly counselling = inject(CounsellingService);
  private readonly teacher_id = inject(UserSessionService).teacher_id();

  protected readonly saved = resource({ loader: () => this.ulorService.GetMutualtransfer(this.teacher_id) });
  private readonly rows = computed(() => rowsOf(this.saved.value()));
  private readonly first = computed<MutualTransfer | undefined>(() => this.rows()[0]);

  protected readonly partner = resource({
    params: this.first,
    loader: ({ params: { TransTchId, TchId } }) =>
      this.ulorService.mutualtransferapplteacherpost({ records: { TchId: TransTchId, TransTeacherId: TchId } }),
  });
  protected readonly teacher_B = computed<MutualPartner | undefined>(() => {
    const answer = this.partner.value();
    return answer?.message === 'No Data Found' ? undefined : answer?.result?.[0];
  });

  private readonly lists = resource({ params: this.first, loader: () => this.ulorService.GetConcelling() });
  private readonly application = resource({
    params: this.first,
    loader: ({ params }) => this.applicationOf(params),
  });

  protected readonly offered = computed<Counselling[] | undefined>(() => {
    if (this.saved.value() && !this.first()) return [];
    const id = this.first()?.CnsId;
    const answer = this.lists.value();
    return (
      answer && rowsOf(answer).filter((row) => sameCode(row.counsellingType, MUTUAL) && sameCode(row.CounsellingId, id))
    );
  });
  protected readonly cnsling = signal<Counselling | undefined>(undefined);

  protected readonly records = computed(() =>
    this.rows().map((row) => ({ lines: linesOf(row, this.first()!), status: statusOf(row) })),
  );
  protected readonly hasOrder = computed(() => sameCode(this.first()?.HMAprSts, 7));

  protected readonly retrySaved = () => this.saved.reload();
  protected readonly retryLists = () => this.lists.reload();
  protected readonly retryPartner = () => this.partner.reload();

  protected readonly downloadPage = async () => {
    const known = this.application.value();
    const answer = known?.dataStatus ? known : await this.applicationOf(this.first()!);
    const [application] = [answer?.dataStatus ? answer.result : undefined].flat();
    await this.counselling.openOrderCopy(application, this.cnsling());
  };

  private applicationOf(saved: MutualTransfer) {
    return this.ulorService.GetTeacherTransAll(this.teacher_id, saved.CnsId);
  }
}

/** Without a partner there is nothing to decide. */
function statusOf({ TransTchId, HMAprSts }: MutualTransfer): { value: string; mark: string } | undefined {
  if (!TransTchId) return undefined;
  if (!HMAprSts || sameCode(HMAprSts, 0)) return { value: 'Pending', mark: 'red' };
  if (isApproved(HMAprSts)) return { value: 'Approved', mark: 'green' };
  return isRejected(HMAprSts) ? { value: 'Rejected', mark: 'red' } : undefined;
}
