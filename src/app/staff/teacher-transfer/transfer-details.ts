import type { TransferApplication, TransferStaff } from '../../core/api/staff';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { dayText } from '../../core/ui/day';
import { approvalLine } from '../counselling/approval';

const JOIN_REASONS: Record<string, string> = {
  1: 'விருப்ப மாறுதல்',
  2: 'மனமொத்த மாறுதல்',
  3: 'நேரடி நியமனம்',
  4: 'பதவி உயர்வு',
  5: 'நிர்வாக மாறுதல்',
  6: 'அலகு மாறுதல்',
  7: 'பணிநிரவல்',
  8: 'மலைசுழற்சி',
};

const PRIORITY_KINDS: Record<string, string> = {
  1: 'முற்றிலும் கண் பார்வையற்றவர்',
  2: 'இருதய/சிறுநீரக மாற்று அறுவை சிகிச்சை டயாலிசிஸ் சிகிச்சை',
  3: 'கடுமையாக பாதிக்கப்பட்ட புற்றுநோயாளிகள்',
  4: 'இராணுவத்தில் பணிபுரிவோரின் மனைவி',
  5: 'விதவை/40 வயதைக் கடந்த முதிர் கன்னியர்',
  6: 'மாற்றுத்திறனாளிகள்',
  7: 'மனவளர்ச்சி குன்றிய / மாற்றுத்திறனாளி குழந்தை உள்ள பெற்றோர்',
  8: 'ஒரே இடத்தில் 3 ஆண்டும் அதற்கு மேலும் பணிபுரிந்தார்',
  9: 'கணவன் மனைவி பணி முன்னுரிமை',
  10: 'முன்னுரிமை ஏதும் இன்றி',
};

/** Since when the teacher holds the present post in the block, asked by designation. */
const POSTING_QUESTIONS: Record<string, string> = {
  41: 'தற்போதைய வட்டாரத்தில் (BLOCK LEVEL) இடைநிலை ஆசிரியராக பணியில் சேர்ந்த நாள்',
  11: 'பட்டதாரி ஆசிரியராக   நேரடி நியமனம் மூலமோ அல்லது பதவி உயர்வு மூலமோ  பணியில் சேர்ந்த நாள் BLOCK-LEVEL',
  36: 'முதுகலை  பட்டதாரி ஆசிரியராக   நேரடி நியமனம் மூலமோ அல்லது பதவி உயர்வு மூலமோ  பணியில் சேர்ந்த நாள் BLOCK-LEVEL',
};

const DISABILITY_PROOF = 'மாற்றுத்திறனாளிகளுக்கான மாவட்ட மறுவாழ்வு அலுவலர் சான்று';

/** The document behind the claimed priority. */
const PROOFS: Record<string, string> = {
  1: DISABILITY_PROOF,
  2: DISABILITY_PROOF,
  8: DISABILITY_PROOF,
  3: 'அரசு/தனியார் மருத்துவரால் (சிவில் Surgeon) வழங்கப்பட்ட மருத்துவ ஆவணம்',
  5: 'வருவாய் கோட்டாட்சியர் சான்றிதழ்',
  6: 'ஒன்றிய அரசு / மாநில அரசு / பொதுத்துறை அலுவலகம் - உரிய அலுவலரால் வழங்கப்படும் பணிச்சான்று',
};

const yesNo = (yes: boolean) => (yes ? 'ஆம்' : 'இல்லை');

/** What the page knows of one application. A list that hasn't come yet leaves its label empty. */
export interface TransferSources {
  application: TransferApplication;
  /** The staff record. */
  staff?: TransferStaff;
  counselling: Code;
  /** Of the login. */
  designation: Code;
  category: Code;
  panels?: Row[];
  blocks?: Row[];
  posts?: Row[];
  priorities?: Row[];
}

/** The application's answers, and what decides which of them show. */
function factsOf({ application, staff, counselling, designation, category, ...lists }: TransferSources) {
  const code = (field: keyof TransferApplication) => String(application[field] ?? '').trim();
  /** The label of the row that one of the fields names. */
  const named = (
    rows: Row[] | undefined,
    fields: (keyof TransferApplication)[],
    key = 'value',
    label = 'label',
  ): string | undefined =>
    rows?.findLast((row) => fields.some((field) => code(field) && sameCode(row[key], code(field))))?.[label];
  const claimed = code('PriorityClaimed');
  const type9 = code('CnsType') === '9';
  const corporation = code('Directorate') === '4';
  return {
    application,
    staff: staff ?? {},
    code,
    date: (field: keyof TransferApplication) => dayText(application[field]),
    type9,
    standard: !type9,
    corporation,
    /** The block-level counsellings of the city corporation. */
    blockLevel: ['114', '115', '116'].includes(String(counselling)),
    /** A primary or middle school. */
    union: ['2', '3'].includes(String(category)),
    special: ['37', '38', '39'].includes(String(designation)),
    post: String(designation),
    claimed,
    hasPriority: !['', '0', '7'].includes(claimed),
    medium: named(lists.panels, ['PanelType', 'Medium']),
    firstBlock: named(lists.blocks, ['firstBlock'], 'id', 'block_name'),
    firstPost: named(lists.posts, ['firstDesignation']),
    priority: named(lists.priorities, ['PriorityClaimed'], 'PriorityId', 'priority'),
  };
}

type Facts = ReturnType<typeof factsOf>;

interface Detail {
  /** Left away, the row always shows. */
  when?: (f: Facts) => boolean;
  label: string | ((f: Facts) => string);
  value?: (f: Facts) => Code;
  /** In place of a value: a button that opens the document, or the approval status. */
  kind?: 'document' | 'status';
}

const DETAILS: Detail[] = [
  {
    when: (f) => f.standard && !f.special,
    label: 'ஆசிரியர் நியமனம் பெற்ற பயிற்றுமொழி வகை:',
    value: (f) => f.medium,
  },
  { label: 'ஆசிரியரின் அடையாள எண் (ULOR ID No.):', value: (f) => f.application.TeacherId },
  { label: 'ஆசிரியரின் பெயர்:', value: (f) => f.application.TchNme },
  { label: 'பாலினம்:', value: (f) => (f.code('Gender') === '1' ? 'ஆண்' : 'பெண்') },
  { label: 'கைபேசி எண்:', value: (f) => f.application.Mobile },
  { label: 'பதவியின் பெயர்:', value: (f) => f.application.TeacherDesg },
  { label: 'நியமிக்கப்பட்ட பாடம்:', value: (f) => f.application.TeacherSub },
  { label: 'பிறந்தநாள்:', value: (f) => f.date('Dob') },
  { when: (f) => f.type9, label: 'மேலாண்மை(Management):', value: (f) => f.application.Management },
  { label: 'தற்போது பணிபுரியும் பள்ளியின் UDISE No:', value: (f) => f.staff.UdiseCode },
  { when: (f) => f.type9, label: 'பயிற்றுமொழி (Medium)', value: (f) => f.medium },
  {
    when: (f) => f.standard,
    label: (f) => (f.corporation ? 'முதல் முதலில் அரசு பணியில் சேர்ந்த நாள்:' : 'பணியில் சேர்ந்த நாள் :'),
    value: (f) => f.date('StaffJoin'),
  },
  {
    label: (f) => {
      if (f.type9) return 'தற்போது பணிபுரியும் பள்ளியின் பெயர் (முழு விலாசம், மாவட்டம், பின்கோடுடன்) மற்றும் பள்ளி நிர்வாகம்';
      return f.corporation
        ? 'தற்போது பணிபுரியும் பள்ளியின் பெயர் (முகவரி, அஞ்சல் எண்):'
        : 'தற்போது பணிபுரியும் பள்ளியின் பெயர் (முகவரி,மாவட்டம், அஞ்சல் எண்) மற்றும் பள்ளி நிர்வாகம்:';
    },
    value: (f) => f.staff.Address,
  },
  {
    when: (f) => !f.blockLevel,
    label: (f) => {
      if (!f.corporation) return 'தற்போதைய பதவியில் முதன் முதலில் நியமனம் செய்யப்பட்ட நாள்:';
      return f.standard ? 'தற்போதைய பதவியில் முதன் முதலில் VMQயில் நியமனம் செய்யப்பட்ட நாள்:' : '';
    },
    value: (f) => f.date('DojPr'),
  },
  {
    when: (f) => f.standard,
    label: (f) => (f.corporation ? 'ஆசிரியரின் குடியிருப்பு முகவரி:' : 'ஆசிரியரின் முகவரி:'),
    value: (f) => f.staff.TeacherAddress,
  },
  {
    when: (f) => !f.blockLevel,
    label: (f) => {
      if (!f.corporation) return 'தற்போது பணிபுரியும் பள்ளியில் பணியேற்ற நாள்:';
      return f.standard ? 'தற்போது பணிபுரியும் VMQ பள்ளியில் பணியேற்ற நாள்:' : '';
    },
    value: (f) => {
      if (f.type9 || f.corporation) return dayText(f.staff.PsJoin);
      return f.code('CnsType') === '2' ? f.date('DojPrSchol') : '';
    },
  },
  {
    when: (f) => f.standard,
    label: 'சிறப்பு முன்னுரிமை பணியின் போது இறந்த இராணுவ வீரரின் மனைவி:',
    value: (f) => yesNo(f.code('specialPriority') === '1'),
  },
  {
    when: (f) => f.type9,
    label: 'தற்போதைய பதவியில் பணிவரன் முறை செய்யப்பட்ட நாள்',
    value: (f) => f.date('DojDept'),
  },
  {
    when: (f) => f.type9,
    label: 'தற்போதைய பதவியில் தகுதிகாண் பருவம் முடிக்கப் பெற்ற நாள்',
    value: (f) => f.date('EndTrmDoj'),
  },
  { when: (f) => f.type9, label: 'ஓய்வு பெறும் நாள்', value: (f) => f.date('DateRetirement') },
  { when: (f) => f.type9, label: 'மாறுதல் கோருவதற்கான காரணம்', value: (f) => f.application.TransferReason },
  {
    when: (f) => f.type9,
    label:
      'துறைரீதியான ஒழுங்கு நடவடிக்கை / குற்றவியல்நடவடிக்கை / துறைக்கு / அரசுக்கு செலுத்த வேண்டிய நிலுவைத் தொகை ஏதும் இல்லை என்பவற்றை உள்ளடக்கிய தடையின்மைச்சான்று (NOC) சார்ந்த துறைத் தலைமை அலுவலரிடம் பெற்று இணைக்கப்பட்டுள்ளதா ஆம் எனில் அதன் விவரங்களை குறிப்பிடுக',
    value: (f) => (f.code('DscSts') === '1' ? 'YES' : 'NO'),
  },
  {
    when: (f) => f.type9 && f.code('DscSts') === '1',
    label: 'ஒழுங்கு நடவடிக்கையின் விவரங்கள்',
    value: (f) => f.application.DscRmks,
  },
  {
    when: (f) => f.standard && f.corporation && f.blockLevel,
    label: (f) => `${POSTING_QUESTIONS[f.post] ?? ''}:`,
    value: (f) => f.date('DojPrSchol'),
  },
  {
    when: (f) => f.standard && f.corporation && f.blockLevel,
    label: 'Date of Regularisation in the Present Post:',
    value: (f) => f.date('DojDept'),
  },
  {
    when: (f) => f.standard && f.corporation && f.blockLevel && f.post === '36',
    label: 'தற்போதைய வட்டாரத்தில் (BLOCK LEVEL) முதுகலை ஆசிரியராக பணியில் சேர்ந்த நாள்:',
    value: (f) => f.date('DojPrSchol'),
  },
  {
    when: (f) => f.standard && f.corporation && f.blockLevel && f.post === '11',
    label: 'தற்போதைய வட்டாரத்தில் (BLOCK LEVEL ) பட்டதாரி ஆசிரியராக பணியில் சேர்ந்த நாள்',
    value: (f) => f.date('DojPrSchol'),
  },
  {
    when: (f) => f.standard && !f.corporation && f.union,
    label: 'தற்போது பணிபுரியும் ஒன்றியத்தில் பணியேற்ற நாள்:',
    value: (f) => f.date('dojBlock'),
  },
  {
    when: (f) => f.standard && f.code('specialPriority') === '2',
    label: 'மாறுதல் முன்னுரிமை ஏதேனும் உள்ளதா ? :',
    value: (f) => yesNo(f.hasPriority),
  },
  { when: (f) => f.hasPriority, label: 'மாறுதல் முன்னுரிமை:', value: (f) => f.priority },
  {
    when: (f) => f.hasPriority && f.claimed !== '9',
    label: (f) => PROOFS[f.claimed] ?? 'மாறுதல் முன்னுரிமை ஆவணம்',
    kind: 'document',
  },
  {
    when: (f) => f.standard && f.claimed === '6',
    label:
      'விண்ணப்பதாரர் பணிபுரியும் இடத்திலிருந்து கணவன் /மனைவி பணிபுரியும் இடத்தின் தூரம்(கி.மீ) (கணவன், மனைவி இருவரும் பணிபுரிபவர் எனில்):',
    value: (f) => f.application.SpouseDistance,
  },
  {
    when: (f) => f.standard && !f.corporation && f.union,
    label: 'முதன் முதலில் பணியில் சேர்ந்த ஒன்றியம்:',
    value: (f) => f.firstBlock,
  },
  {
    when: (f) => f.standard && f.union,
    label: (f) =>
      f.corporation && !f.blockLevel ? 'VMQயில் முதன் முதலில் பணியில் சேர்ந்த பதவி:' : 'முதன் முதலில் பணியில் சேர்ந்த பதவி:',
    value: (f) => f.firstPost,
  },
  {
    when: (f) => f.standard && f.union,
    label: 'இப்பள்ளிக்கு மாறுதல் பெற்ற வகை:',
    value: (f) => JOIN_REASONS[f.code('JoinReason')],
  },
  {
    when: (f) => f.standard && f.union && f.code('JoinReason') === '1',
    label: 'இப்பள்ளிக்கு மாறுதல் பெற்ற வகை பொது மாறுதல் எனில் எந்த முன்னுரிமையில் மாறுதல் பெறப்பட்டது?:',
    value: (f) => PRIORITY_KINDS[f.code('TransRsnType')],
  },
  {
    when: (f) => f.standard && !f.corporation && f.union,
    label: 'பணி நிரவல் செய்யப்பட்ட ஆசிரியரின் முன்னுரிமைப் பட்டியல்/ பேணல் தாய் ஒன்றியத்தில் பராமரிக்க விருப்பம் தெரிவிக்கப்பட்டுள்ளதா:',
    value: (f) => yesNo(f.code('parentBlockMaintain') === '1'),
  },
  { label: 'Status :', kind: 'status' },
];

export interface TransferLine {
  label: string;
  value?: Code;
  mark?: string;
  kind?: Detail['kind'];
}

/** The lines that show for an application. */
export function detailsOf(sources: TransferSources): TransferLine[] {
  const facts = factsOf(sources);
  return DETAILS.filter(({ when }) => when?.(facts) ?? true).map(({ label, value, kind }) => ({
    label: typeof label === 'string' ? label : label(facts),
    kind,
    ...(kind === 'status' ? approvalLine(facts.code('HmApproveStatus'), facts) : { value: value?.(facts) }),
  }));
}
