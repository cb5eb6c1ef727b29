/*
 * Answers the endpoints for transfer counselling: the counsellings on offer, one teacher's
 * applications, a mutual transfer with a partner, and the transfer order with its template. The
 * samples are tied together by counselling id and by the two teacher ids below, so a change to one
 * of these must be made in each place that names it. Opening the room stores the files that the
 * samples refer to, then registers handlers that read the room's data as they answer. Schools come
 * from the shared data of another room.
 */
import { readFileSync } from 'node:fs';
import type {
  Counselling,
  MutualPartner,
  MutualTransfer,
  OrderTemplate,
  TransferApplication,
  TransferOrder,
  TransferStaff,
} from '../../src/app/core/api/staff.ts';
import settings from '../../src/assets/settings.json' with { type: 'json' };
import { schools } from '../core/school.ts';
import { day } from '../department/dates.ts';
import { pdf } from '../department/pdf.ts';
import { ok, refuse, room } from '../department/room.ts';

/**
 * The teacher who has the sample applications; for other ids the application endpoint answers with
 * an empty list.
 */
const CLASS_TEACHER = 1002;
/**
 * The other side of the mutual transfer, named both in application 140 and in the mutual transfer
 * itself.
 */
const PARTNER = 2010;

/** Type 2 is a transfer, 3 a promotion, 8 a mutual transfer, 9 a transfer to another department. */
const counsellings: Counselling[] = [
  [85, '2', 'General transfer counselling 2022', 1],
  [115, '2', 'City corporation transfer counselling', 4],
  [120, 2, 'General transfer counselling - Secondary Grade Teachers (within the district)', 1],
  [125, '3', 'Promotion counselling', 1],
  [131, '9', 'Transfer to other departments', 1],
  [140, '8', 'Mutual transfer 2023-24', 1],
].map(([CounsellingId, counsellingType, Title, Directorate]) => ({
  CounsellingId,
  counsellingType,
  Title,
  Directorate,
  DesigId: '11',
  Desg: 'பட்டதாரி ஆசிரியர்',
}));

/**
 * The base for the sample applications. Application 120 is this very object, while the others are
 * copies with some fields replaced, so a change here reaches all of them unless they override the
 * field. Several codes are numbers in one sample and texts in another, for example HmApproveStatus
 * '7' and 5, so a reader has to cope with both.
 */
const application: TransferApplication = {
  CnsType: '2',
  Directorate: 1,
  HmApproveStatus: '7',
  teacher_status: '1',
  TeacherId: CLASS_TEACHER,
  TchNme: 'Kavitha R',
  Gender: 2,
  Mobile: '9000001002',
  TeacherDesg: 'Graduate Teacher',
  TeacherSub: 'கணிதம்',
  Management: 'School Education Department',
  StaffJoin: '2009-08-17',
  Dob: '1984-02-29',
  DojPr: '2012-06-01',
  DojPrSchol: '2015-06-01T00:00:00',
  DateRetirement: '2044-02-29',
  DojDept: '2011-08-17',
  EndTrmDoj: '2011-08-16',
  dojBlock: '2015-06-01',
  JoinReason: 1,
  TransRsnType: '9',
  PriorityClaimed: '6',
  PanelType: 16,
  firstBlock: 21,
  firstDesignation: '4',
  specialPriority: '2',
  SpouseDistance: 42,
  parentBlockMaintain: '2',
  PriorityUpOrderCopy: 'service-certificate.png',
  District: 1,
  Location: '2',
  Subject: 3,
};

/** The class teacher's applications by counselling. */
const sampleApplications = (): Record<string, TransferApplication> => ({
  85: {
    ...application,
    HmApproveStatus: 0,
    teacher_status: null,
    PriorityClaimed: 3,
    TransferUpOrderCopy: 'transfer-order.pdf',
  },
  115: { ...application, Directorate: '4', HmApproveStatus: '4', teacher_status: '', PriorityClaimed: '' },
  120: application,
  131: {
    ...application,
    CnsType: 9,
    HmApproveStatus: 5,
    teacher_status: 2,
    TransferReason: 'Family reasons',
    DscSts: '1',
    DscRmks: 'Enquiry closed in 2019',
  },
  140: { ...application, CnsType: '8', TransTchId: PARTNER, TransTchNme: 'Hema D' },
});

/**
 * Belongs with application 140: the same counselling, the same teacher and the same partner. Each
 * call makes a new list, so changes to one set of data stay there.
 */
const sampleMutualTransfers = (): MutualTransfer[] => [
  {
    TchId: CLASS_TEACHER,
    TransTchId: PARTNER,
    CnsId: 140,
    HMAprSts: '7',
    TransRsnType: 4,
    TransRsn: 'To be near my parents',
    TchNme: 'Kavitha R',
    MblNum: '9000001002',
    Gen: 2,
    TchType: 'Graduate Teacher',
    SubNme: 'Mathematics',
    Addresss: '12, School Street, Poonthottam, Kurinji 600001',
    SchlNme: 'Government Higher Secondary School, Poonthottam',
    Udise: '90010200301',
    Dob: '1984-02-29',
    RetDate: '2044-02-29',
    DeptDoj: '2011-08-17',
    DojDept: '2015-06-01',
  },
];

/** An order as the department writes it: some of its texts are HTML. */
const order: TransferOrder = {
  header: '<p><b>முதன்மைக் கல்வி அலுவலரின் செயல்முறைகள்</b></p>',
  tamil_name: 'குறிஞ்சி',
  officerNme: 'திரு. இரா. செந்தில்நாதன், எம்.எஸ்சி., எம்.எட்.',
  RCNum: 'ந.க.எண். 2451/அ1/2026',
  counselling_id: '120',
  FromDate: day(-20),
  reference:
    '<p style="text-align: justify">பள்ளிக் கல்வி - பட்டதாரி ஆசிரியர்கள் - பொது மாறுதல் கலந்தாய்வு - மாறுதல் ஆணை வழங்குதல் - சார்பு.</p>',
  counsellingType: '3',
  seniority_number: 214,
  designation: '11',
  new_designation: 11,
  oldSub: 'கணிதம்',
  OldSchool: 'அரசு மேல்நிலைப் பள்ளி, பூந்தோட்டம்',
  oldUdise: '90010200301',
  oldBlockName: 'தென்மலை',
  oldEduDistrictName: 'குறிஞ்சி',
  oldDistrictName: 'குறிஞ்சி',
  NewSchl: 'அரசு உயர்நிலைப் பள்ளி, அருவியூர்',
  NewUdise: '90010300712',
  NewBlockName: 'அருவியூர்',
  NewEduDistrictName: 'குறிஞ்சி',
  NewDistrictName: 'குறிஞ்சி',
  content_after:
    '<p>மேற்காண் ஆசிரியர் உடனடியாக பணிவிடுவிக்கப்பட்டு, புதிய பணியிடத்தில் சேர வேண்டும். பணியில் சேர்ந்த அறிக்கையை இவ்வலுவலகத்திற்கு அனுப்பி வைக்குமாறு தலைமையாசிரியர் கேட்டுக்கொள்ளப்படுகிறார்.</p><p>இந்த ஆணை பெறப்பட்டதற்கான ஒப்புதலை உடன் அனுப்பவும்.</p>',
  Signature: 'signature.png',
  sign_auth: 'முதன்மைக் கல்வி அலுவலர்',
  Location: '2',
  teacher_id: CLASS_TEACHER,
  name: 'Kavitha R',
  copy_to: '<p><b>நகல்:</b><br>1. மாவட்டக் கல்வி அலுவலர், குறிஞ்சி<br>2. தலைமையாசிரியர்கள், சார்ந்த பள்ளிகள்</p>',
};

/**
 * Both texts are HTML, like some of those in the order. The template has an endpoint of its own,
 * so a client asks for it separately from the order.
 */
const template: OrderTemplate = {
  Reference2: '<ol><li>பள்ளிக் கல்வி ஆணையரின் செயல்முறைகள், நாள். 12.05.2026</li><li>ஆசிரியரின் இணையவழி விண்ணப்பம்</li></ol>',
  ContentBefore:
    '<p>பார்வை 1-இல் காணும் செயல்முறைகளின்படி நடைபெற்ற கலந்தாய்வில், கீழ்க்காணும் ஆசிரியருக்கு அவரின் விருப்பத்தின்பேரில் மாறுதல் அளித்து ஆணையிடப்படுகிறது.</p>',
};

export const transfers = room({
  // The order and the template are copied, so replacing a field in the data leaves the constants
  // as they are. The list of counsellings is passed on as it is and shared.
  data: () => ({
    counsellings,
    /** What the class teacher applied for. */
    applied: '120,85,115,131,140',
    applications: sampleApplications(),
    mutualTransfers: sampleMutualTransfers(),
    order: { ...order },
    template: { ...template },
  }),
  open({ ulor, storage, of }, data) {
    // The names must equal those in the samples: the order names signature.png, the base
    // application service-certificate.png, and application 85 transfer-order.pdf.
    const file = (name: string, type: string, content: Buffer) =>
      storage.set(name, { bucket: settings.uploadsBucket, type, content });
    // Resolves the path from this module, so it does not matter in which directory the process was
    // started. A missing picture throws here, when the room opens.
    const picture = (name: string) => readFileSync(new URL(`../media/${name}`, import.meta.url));
    file('signature.png', 'image/png', picture('signature.png'));
    file('service-certificate.png', 'image/png', picture('film-poster.png'));
    file('transfer-order.pdf', 'application/pdf', pdf('Transfer order', ['Of 2015']));

    // Converts the id because it comes from a query as text.
    const isClassTeacher = (id: string) => Number(id) === CLASS_TEACHER;

    ulor.get('/CounsellingDrpDwn', () => ok(data.counsellings));
    ulor.get('/GetStaffTranDetNew', ({ query }) => {
      const id = query['UlorId'];
      // Searches the staff of all schools and compares ids as texts. The school found supplies the
      // code and the address; the joining date and the teacher's own address are the same for
      // everyone.
      const school = of(schools).find(({ staff }) => staff.some(({ teacher_id }) => String(teacher_id) === id));
      if (!school) return refuse('No Data Found');
      const staff: TransferStaff = {
        PsJoin: '2015-06-01',
        UdiseCode: school.udise,
        Address: `${school.name}, ${school.block_name}, ${school.district_name} 600001`,
        TeacherAddress: '12, School Street, Poonthottam',
      };
      // The class teacher gets a second entry with the ids of the counsellings applied for, joined
      // by commas. Others get the first entry alone.
      return ok(isClassTeacher(id) ? [staff, { CnsId: data.applied }] : [staff]);
    });
    ulor.get('/GetTeacherTransAppDet', ({ query }) => {
      // For another teacher this is false, and for a counselling without an application, such as
      // 125, it is undefined; both lead to an empty list. A hit is copied before the counselling
      // id is added, so the stored application does not change.
      const found = isClassTeacher(query['UlorId']) && data.applications[query['cns_id']];
      return ok(found ? [{ ...found, Counselling: query['cns_id'] }] : []);
    });
    // The ids are those that the sample applications claim: 3 in application 85, 6 in the base.
    // The number shown can differ from the id, as with 6 and 9, so the two must not be swapped.
    ulor.get('/GetPriorityList', () =>
      ok([
        { PriorityId: 3, PriorityNo: 3, priority: 'கடுமையாக பாதிக்கப்பட்ட புற்றுநோயாளிகள்' },
        { PriorityId: 6, PriorityNo: 9, priority: 'கணவன் மனைவி பணி முன்னுரிமை' },
      ]),
    );

    // Lists the transfers that the teacher started; the partner's id does not match here.
    ulor.get('/MutTransDetSveGet', ({ query }) =>
      ok(data.mutualTransfers.filter(({ TchId }) => String(TchId) === query['TchId'])),
    );
    ulor.post('/MutTrnsGetTchDet', ({ body: { records } }) => {
      // Compares without conversion, so the id in the request must have the same type as
      // teacher_id.
      const school = of(schools).find(({ staff }) => staff.some(({ teacher_id }) => teacher_id === records.TchId));
      const partner = school?.staff.find(({ teacher_id }) => teacher_id === records.TchId);
      // An unknown partner is answered with ok, an empty list and a message, unlike the refusal
      // for an unknown teacher above. A client has to look at the list to tell the cases apart.
      if (!school || !partner) return ok([], { message: 'No Data Found' });
      const { teacher_id, teacher_name, Designation } = partner;
      const colleague: MutualPartner = {
        Tch2Id: teacher_id,
        TchName: teacher_name,
        TchType: Designation,
        Subject: 'Mathematics',
        School: school.name,
      };
      return ok([colleague]);
    });

    // Sends the same order for whichever counselling is asked, with the id put into a copy so that
    // the stored order keeps its own.
    ulor.get('/CnslPdfDwnGet', ({ query }) => ok([{ ...data.order, counselling_id: query['CnslId'] }]));
    ulor.get('/CnslOrderCopyGet', () => ok([data.template]));
  },
});
