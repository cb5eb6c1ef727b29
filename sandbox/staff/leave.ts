/*
 * Answers the leave endpoints of the sandbox from data held in memory: what balance a teacher has
 * for each kind of leave, which applications were sent, and what was decided on them. The data
 * step builds balances and applications for the staff of the first school; the open step then
 * registers handlers that share that one object, so what one endpoint changes shows in the answers
 * of the others. An application is saved without touching a balance. Its days are taken when a
 * decision with status 4 arrives, and a cancellation with Sts 2 gives days back.
 */
import type { Code } from '../../src/app/core/http/envelope.ts';
import type {
  BalanceApplicant,
  LeaveApplicant,
  LeaveApplication,
  LeaveBalance,
  LeaveBalances,
  LeaveBalanceSave,
  LeaveCancellation,
  LeaveDecision,
  LeaveRequest,
  PastLeave,
  SavedLeave,
  TeacherPost,
} from '../../src/app/core/api/staff.ts';
import settings from '../../src/assets/settings.json' with { type: 'json' };
import { schools, type Staff } from '../core/school.ts';
import { day } from '../department/dates.ts';
import { pdf } from '../department/pdf.ts';
import { newId, ok, refuse, room, save } from '../department/room.ts';

/** What the department has of each kind of leave: its names, the most that a teacher can have, and for whom it is. */
type Kind = [id: number, name: string, tamil: string, short: string, limit: number, gender?: Staff['gender']];

/**
 * Being in this list is what makes a kind yearly: TchrAvailLeaveGet looks up the ids here and puts
 * the rows of other kinds under Service. Ids must be unique across both lists, because kindOf
 * takes the first match.
 */
const yearly: Kind[] = [
  [2, 'Casual Leave', 'தற்செயல் விடுப்பு', 'CL', 12],
  [3, 'Restricted Holiday', 'வரையறுக்கப்பட்ட விடுப்பு', 'RH', 3],
  [4, 'Compensatory Leave', 'ஈடுசெய் விடுப்பு', 'COL', 10],
];

/**
 * A sixth entry limits a kind to one gender, and balancesOf then leaves it out for other staff.
 * The last kind has no such limit, so it ends the list for both genders; balancesOf relies on that
 * for its waiting row.
 */
const service: Kind[] = [
  [1, 'Permission', 'அனுமதி', 'PER', 2],
  [5, 'Earned Leave', 'ஈட்டிய விடுப்பு', 'EL', 240],
  [6, 'Unearned Leave on Medical Certificate', 'மருத்துவச் சான்றின் பேரில் ஈட்டா விடுப்பு', 'UEL-MC', 540],
  [7, 'Maternity Leave', 'மகப்பேறு விடுப்பு', 'ML', 365, 'Female'],
  [8, 'Unearned Leave on Private Affairs', 'சொந்தக் காரணங்களுக்கான ஈட்டா விடுப்பு', 'UEL-PA', 180],
  [9, 'Special Casual Leave', 'சிறப்புத் தற்செயல் விடுப்பு', 'SCL', 90],
  [10, 'Hospital Leave', 'மருத்துவமனை விடுப்பு', 'HL', 90],
  [11, 'Study Leave', 'கல்வி விடுப்பு', 'SL', 730],
  [12, 'Extraordinary Leave without Pay', 'ஊதியமில்லா அசாதாரண விடுப்பு', 'EOL', 180],
  [13, 'Adoption Leave', 'தத்தெடுப்பு விடுப்பு', 'AL', 270, 'Female'],
  [14, 'Special Disability Leave', 'சிறப்பு இயலாமை விடுப்பு', 'SDL', 120],
  [15, 'Paternity Leave', 'தந்தைமை விடுப்பு', 'PL', 15, 'Male'],
  [16, 'Tuberculosis Leave', 'காசநோய் விடுப்பு', 'TBL', 365],
];

/**
 * The yearly kinds come first, so the first two rows of a teacher are Casual Leave and Restricted
 * Holiday, the two that balancesOf marks as challenged.
 */
const kinds = [...yearly, ...service];
/**
 * Converts the id first, so '5' and 5 both find Earned Leave. An unknown id gives undefined, which
 * callers must allow for.
 */
const kindOf = (id: unknown) => kinds.find(([known]) => known === Number(id));

/** With the day of the last change. */
type KeptBalance = LeaveBalance & { LeaveBalance: number; UpdtDate?: string };

/** Of balances: not entered, waiting for verification, verified, challenged. */
const NEW = 0;
/**
 * These statuses belong to balance rows. Applications have a numbering of their own, in which 8
 * still waits for an approver (see WAITS), so the two sets must not be mixed.
 */
const WAITING = 1;
const VERIFIED = 8;
const CHALLENGED = 10;

/**
 * Makes one row for a kind. A new row has no days yet; otherwise Casual Leave gets 7.5 and other
 * kinds get half their limit, rounded down, plus a half day: 3 gives 1.5 and 240 gives 120.5. The
 * halves make sure that fractions of a day occur in the samples.
 */
const balance = (
  [LeaveTypeId, LeaveType, LeaveTypeTamil, , YearlyLimit]: Kind,
  ApprovalStatus: number,
): KeptBalance => ({
  IndxId: ApprovalStatus === NEW ? '' : newId(),
  LeaveTypeId,
  LeaveType,
  LeaveTypeTamil,
  LeaveBalance: ApprovalStatus === NEW ? 0 : LeaveTypeId === 2 ? 7.5 : Math.floor(YearlyLimit / 2) + 0.5,
  YearlyLimit,
  ApprovalStatus,
  ChlgFlag: 0,
  ChlgLimit: ApprovalStatus === CHALLENGED ? 0 : 1,
  // The rules of permission were never written down, and those of study leave have got lost.
  document_name: LeaveTypeId === 1 ? null : `leave_rules_${LeaveTypeId}.pdf`,
});

/**
 * Filters by gender before it maps, so the index and the length below count the kinds that this
 * teacher can have, not the whole list.
 */
function balancesOf({ teacher_id, gender }: Staff): KeptBalance[] {
  // The fallback has to be ?? because NEW is 0: with || teacher 1003 would count as verified.
  const status = { 1003: NEW, 1004: WAITING, 1005: CHALLENGED }[teacher_id] ?? VERIFIED;
  return kinds
    .filter(([, , , , , only]) => !only || only === gender)
    .map((kind, i, { length }) => {
      const challenged = status === CHALLENGED && i < 2;
      const entered = status === NEW && i === length - 1; // before the other types came
      // For 1003 the last row waits and the others stay new. For 1005 the first two stay
      // challenged and the others become verified. Other teachers have one status throughout.
      const row = balance(kind, entered ? WAITING : status === CHALLENGED && !challenged ? VERIFIED : status);
      // Replaces what balance() chose for the challenged teacher: the flag is 1 on the two
      // challenged rows and 0 on the rest, and the limit is 0 even on verified rows, which would
      // otherwise have 1.
      return status === CHALLENGED ? { ...row, ChlgFlag: Number(challenged), ChlgLimit: 0 } : row;
    });
}

/** An application as it is sent, and what became of it. */
type KeptLeave = { IndxId: Code } & Omit<
  LeaveApplication,
  'TchrType' | 'LeaveDayType' | 'LvelimitId' | 'LveChgFlag' | 'LveChgDays'
> &
  Partial<LeaveApplication> &
  Pick<PastLeave, 'VerifiedUserName' | 'ApproverUserName' | 'reject_reason'>;

/**
 * Takes the dates as offsets for day() and counts both ends, so -40 to -36 is 5 days. The day of
 * applying is the one before the leave, but capped at offset 0: a leave from 9 gives 0, one from
 * -40 gives -41. Whatever is in more is spread last and so replaces these values.
 */
const application = (
  TchrId: number,
  LeaveTypeId: number,
  ApplicationStatus: number,
  [from, to]: [number, number],
  more: Partial<KeptLeave> = {},
): KeptLeave => ({
  IndxId: newId(),
  TchrId,
  SchlId: 4101,
  LeaveTypeId,
  LeaveFromDate: day(from),
  LeaveToDate: day(to),
  LeaveSession: LeaveTypeId === 2 ? '1' : '',
  LeaveSession2: LeaveTypeId === 2 ? '2' : '',
  LeaveDays: to - from + 1,
  AppliedDate: day(Math.min(from - 1, 0)),
  Remarks: 'Family function at Aatrangarai',
  file: '',
  ApplicationStatus,
  ...more,
});

/**
 * Builds new rows at each call, so decisions and cancellations in one set of data do not reach
 * another. The order within a teacher counts, because TchrLeaveApprByHmCnt shows the applied date
 * of the last row. Teacher 1002 has one waiting row, 1003 has two and 1005 has three. The leave
 * from 9 to 10 begins with session 2, hence 1.5 days in place of the 2 that would be counted.
 */
const applications = (): KeptLeave[] => [
  application(1002, 5, 4, [-40, -36], { ApproverUserName: '1001' }),
  application(1002, 2, 2, [-20, -20], { reject_reason: 'Public examination on that day' }),
  application(1002, 6, 6, [-6, 3], { file: 'medical_certificate.pdf', VerifiedUserName: '1028' }),
  application(1002, 2, 4, [5, 6], { ApproverUserName: '1001' }),
  application(1002, 2, 1, [9, 10], { LeaveSession: '2', LeaveDays: 1.5 }),
  application(1003, 3, 5, [-12, -12]),
  application(1003, 8, 3, [12, 15]),
  application(1003, 4, 7, [3, 3]),
  application(1005, 10, 8, [2, 8], { file: 'hospital.jpg' }),
  application(1005, 9, 9, [20, 22]),
  application(1005, 7, 1, [30, 210], { Remarks: 'Maternity' }),
];

/** Statuses that wait for an approver. */
const WAITS = [1, 3, 7, 8, 9];

/** Balances, applications and what becomes of them. */
export const leave = room({
  // Balances are keyed by teacher id, which becomes a text as an object key; balanceOf therefore
  // converts the id before it looks there.
  data: (of) => {
    const [{ staff }] = of(schools);
    return {
      staff,
      balances: Object.fromEntries(staff.map((member) => [member.teacher_id, balancesOf(member)])),
      applications: applications(),
      /** Days by kind of calendar: 1 public holidays, 2 restricted ones. */
      holidays: { 1: ['01-26', '05-01', '08-15', '10-02', '12-25'], 2: ['01-01', '03-04', '11-15', '12-24'] } as Record<
        string,
        string[]
      >,
    };
  },
  open({ ulor, storage }, data) {
    const store = (name: string, type: string, content: unknown) =>
      storage.set(name, { bucket: settings.uploadsBucket, type, content });
    for (const [id, name] of kinds) {
      // Kind 11 is skipped, though its balance row names leave_rules_11.pdf, so nothing is stored
      // here under that name.
      if (id !== 11) store(`leave_rules_${id}.pdf`, 'application/pdf', pdf(name, ['Rules for those who apply.']));
    }
    store('medical_certificate.pdf', 'application/pdf', pdf('Medical certificate', ['Rest for ten days.']));
    // The content is SVG, which the type states although the name ends in .jpg. The constant
    // stands below room(), so this step must run after the module has loaded.
    store('hospital.jpg', 'image/svg+xml', hospitalSlip);

    const person = (id: unknown) => data.staff.find(({ teacher_id }) => teacher_id === Number(id));
    // Gives undefined for an unknown teacher, and also for a kind that the teacher's gender rules
    // out.
    const balanceOf = ({ TchrId, LeaveTypeId }: Pick<KeptLeave, 'TchrId' | 'LeaveTypeId'>) =>
      data.balances[String(TchrId)]?.find((row) => row.LeaveTypeId === Number(LeaveTypeId));
    // Compares as texts, so that 12 and '12' name the same application.
    const found = (IndxId: Code) => data.applications.find((row) => String(row.IndxId) === String(IndxId));
    // Takes days from the balance that the application draws on, or gives them back if days is
    // negative: 7.5 less 2 leaves 5.5. Without a matching balance it does nothing.
    const use = (row: KeptLeave, days: number) => {
      const balance = balanceOf(row);
      if (balance) balance.LeaveBalance -= days;
    };

    // The category and the school come from the signed-in user, while post and gender come from
    // the teacher asked for. An unknown teacher gets an empty list, not a refusal.
    ulor.get('/TchlAprvlGetlveLmt', ({ query, user }) => {
      const member = person(query['TchId']);
      if (!member) return ok([]);
      // Teacher 1004 exists but is refused, which lets a client meet the failing answer with a
      // known id.
      if (member.teacher_id === 1004) return refuse('No post is known');
      const post: TeacherPost = {
        Desgn: member.Designation_id,
        SchCat: user['cate_id'],
        SchlId: user['school_key_id'],
        gender: member.gender === 'Male' ? 1 : 2,
      };
      return ok([post]);
    });

    ulor.get('/TchrAvailLeaveGet', ({ query }) => {
      const rows = data.balances[query['TchrId']] ?? [];
      const isYearly = (row: LeaveBalance) => yearly.some(([id]) => id === row.LeaveTypeId);
      // Inside this handler the name found hides the helper that looks up applications. A row goes
      // into exactly one of the two lists.
      const found: LeaveBalances = { yearly: rows.filter(isYearly), Service: rows.filter((row) => !isYearly(row)) };
      return ok(found);
    });

    ulor.post('/TchrAvailLeave', ({ body }) => {
      for (const {
        LeaveTypeId,
        TchrId,
        LeaveBalance,
        AppStatus,
        ChlgFlag,
        ChlgLimit,
      } of body.records as LeaveBalanceSave[]) {
        // The record must name a teacher and a kind that have a row, since the next line reads
        // from it at once.
        const row = balanceOf({ TchrId, LeaveTypeId })!;
        // A row that has an id keeps it, so saving again changes the same entry; a row without one
        // gets its id at the first save.
        Object.assign(row, { IndxId: row.IndxId || newId(), LeaveBalance, ApprovalStatus: AppStatus });
        Object.assign(row, { ChlgFlag, ChlgLimit, UpdtDate: day() });
      }
      return ok([], { message: 'Leave balance saved successfully' });
    });

    // Covers this year and the next, so a leave can be planned past December: the five public
    // holidays give ten dates. Another kind of calendar gives an empty list.
    ulor.get('/TchrLeaveCalender', ({ query }) => {
      const thisYear = new Date().getFullYear();
      const days = data.holidays[query['LeavTyp']] ?? [];
      return ok([thisYear, thisYear + 1].flatMap((year) => days.map((date) => ({ date_yr: `${year}-${date}` }))));
    });

    // Derives the id from Src, so 3 gives 13. TrapplyLeave below refuses a record that carries no
    // LvelimitId.
    ulor.get('/TchlAprvlGetlveLmtLvl', ({ query }) => ok([{ lvelimitId: 10 + Number(query['Src']) }]));

    // Reads the first record of the request and leaves the balance alone; days are counted off at
    // approval.
    ulor.post('/TchrApplyLeave', ({ body }) => {
      const [record] = body.records as LeaveApplication[];
      if (!record.LvelimitId) return refuse('No approver is known for this leave');
      save(data.applications, record, 'IndxId');
      return ok([], { message: 'Leave applied successfully' });
    });

    ulor.get('/TchrLeaveAplctnDtls', ({ query }) => {
      const row = found(query['IndxId']);
      if (!row) return refuse('No such application');
      const saved: SavedLeave = {
        LeaveTypeId: row.LeaveTypeId,
        from_date: row.LeaveFromDate,
        session1: row.LeaveSession,
        to_date: row.LeaveToDate,
        session2: row.LeaveSession2,
        suptFile: row.file,
        reasonVal: row.Remarks,
        LeaveDays: row.LeaveDays,
        ApplicationStatus: row.ApplicationStatus,
      };
      return ok([saved]);
    });

    ulor.get('/TchrLeaveHistory', ({ query }) => {
      // Pads the month to two digits, as the dates have it: '3' becomes '03'. With an empty month
      // the prefix ends after the year and its dash, so the whole year matches.
      const period = `${query['Year']}-${query['Month'] && query['Month'].padStart(2, '0')}`;
      // One of the three dates must fall in the period. A month that a long leave merely passes
      // through does not match.
      const touches = (row: KeptLeave) =>
        [row.AppliedDate, row.LeaveFromDate, row.LeaveToDate].some((date) => date?.startsWith(period));
      const rows = data.applications.filter((row) => String(row.TchrId) === query['TchrId'] && touches(row));
      // Takes file and Remarks out so that the spread does not send them, and sends the status
      // under the name ApprovalStatus. The names of teacher and leave are looked up afresh for
      // each answer.
      return {
        result: rows.map(({ ApplicationStatus, file, Remarks, ...row }): PastLeave => ({
          ...row,
          TchrName: person(row.TchrId)?.teacher_name,
          LeaveType: kindOf(row.LeaveTypeId)?.[1],
          ApprovalStatus: ApplicationStatus,
        })),
      };
    });

    ulor.post('/TchrLeaveDelete', ({ body }) => {
      const records: LeaveCancellation = body.records;
      const row = found(records.IndxId);
      if (!row) return refuse('This leave has been cancelled already');
      // The negative sign turns use() into giving back, by the days named in the request. Removing
      // the row afterwards means that a second cancellation is refused and cannot return the days
      // twice.
      if (records.Sts === 2) use(row, -Number(records.LeaveDays));
      data.applications.splice(data.applications.indexOf(row), 1);
      return ok([], { message: 'Leave cancelled successfully' });
    });

    // Converts the status because a posted one may be a text. The count, the list and the approval
    // share this test, so they agree on what is still open.
    const waiting = (row: KeptLeave) => WAITS.includes(Number(row.ApplicationStatus));

    ulor.get('/TchrLeaveApprByHmCnt', ({ user }) => {
      // Groups by the numeric id, so rows with '1002' and 1002 belong together. A group has at
      // least one row, which is why the last one can be read without a check. Teachers with
      // nothing waiting are listed too, with a count of 0.
      const byTeacher = Map.groupBy(data.applications, (row) => Number(row.TchrId));
      return ok(
        [...byTeacher].map(([TchrId, rows]): LeaveApplicant => ({
          TchrId,
          TchrName: person(TchrId)?.teacher_name,
          SchlName: user['school_name'],
          LeaveCount: rows.filter(waiting).length,
          AppliedDate: rows.at(-1)!.AppliedDate,
        })),
      );
    });

    // One row with the status is enough to list a teacher, once per list. From the sample
    // balances, 1003 and 1004 are in progress and 1005 is in challenge.
    ulor.get('/TchrAprvlBlcHstGet', ({ user }) => {
      const withStatus = (status: number) =>
        data.staff
          .filter(({ teacher_id }) => data.balances[teacher_id].some((row) => row.ApprovalStatus === status))
          .map(({ teacher_id, teacher_name, Designation_id, gender }): BalanceApplicant => ({
            TchrId: teacher_id,
            TchrType: Designation_id,
            TchrName: teacher_name,
            Gender: gender === 'Male' ? 1 : 2,
            SchlNme: user['school_name'],
            UpdtDate: day(-3),
          }));
      return ok({ progress: withStatus(WAITING), challenge: withStatus(CHALLENGED) });
    });

    // Fun '1' selects the waiting applications; another value selects the decided ones.
    ulor.get('/TchrLeaveApprByHm', ({ query }) => {
      const rows = data.applications.filter(
        (row) => String(row.TchrId) === query['TchrId'] && waiting(row) === (query['Fun'] === '1'),
      );
      return ok(
        rows.map((row): LeaveRequest => {
          const member = person(row.TchrId);
          // An application without an end date is shown as ending on the day it starts, and the
          // verifier's type is sent only if there is a verifier.
          return {
            IndxId: row.IndxId,
            TchrId: row.TchrId,
            TchrName: member?.teacher_name,
            TchrTypeName: member?.Designation,
            TchrType: member?.Designation_id,
            Gender: member?.gender === 'Male' ? 1 : 2,
            MblNum: member?.mbl_nmbr,
            LeaveTypeId: row.LeaveTypeId,
            LeaveShortName: kindOf(row.LeaveTypeId)?.[3],
            LeaveFrmDate: row.LeaveFromDate,
            LeaveToDate: row.LeaveToDate ?? row.LeaveFromDate,
            LeaveSession: row.LeaveSession,
            LeaveSession2: row.LeaveSession2,
            LeaveDays: row.LeaveDays,
            AppliedDate: row.AppliedDate,
            Remarks: row.Remarks,
            File: row.file,
            ApprStatus: row.ApplicationStatus,
            ApprUserName: '1001',
            ApprTchrType: 26,
            verifiedUserName: row.VerifiedUserName ?? null,
            VerifiedTchrType: row.VerifiedUserName ? 28 : null,
            LveChgFlag: row.LveChgFlag ?? 0,
            LveChgDays: row.LveChgDays ?? '',
          };
        }),
      );
    });

    ulor.post('/TchrLeaveApprove', ({ body }) => {
      const records: LeaveDecision = body.records;
      const row = found(records.IndxId);
      // Must come before the change below: an approved row has status 4 and no longer waits, so a
      // repeated approval stops here and takes no days a second time. The status is set after the
      // spread so that 409 wins.
      if (!row || !waiting(row)) return { ...refuse('This request has been decided already'), status: 409 };
      Object.assign(row, {
        ApplicationStatus: records.ApprovalStatus,
        ApproverUserName: records.ApproverUsername,
        VerifiedUserName: records.VerifyUsername,
        reject_reason: records.RjctRsn,
      });
      // Counts the days of the decision, not those of the application. Hospital leave of 1005
      // starts at 45.5, so approving 7 days leaves 38.5.
      if (records.ApprovalStatus === 4) use(row, Number(records.LeaveDays));
      return { status: 200, message: 'Success' };
    });
  },
});

const hospitalSlip = `<svg xmlns="http://www.w3.org/2000/svg" width="480" height="640" font-family="sans-serif" font-size="26">
<rect width="480" height="640" fill="#fbfaf5"/><text x="40" y="80" font-weight="bold">Government Hospital</text>
<text x="40" y="140">Chitra P is to rest for a week.</text><path d="M300 560q30-60 50 0t60-20" fill="none" stroke="#225"/></svg>`;
