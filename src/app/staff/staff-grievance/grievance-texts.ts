/** The languages by the names that the page's toggle gives them. */
export type Language = 'English' | 'தமிழ்';

/** English, then Tamil. An empty text shows nothing. */
type Pair = readonly [english: string, tamil: string];
type Option = readonly [value: string, ...label: Pair];

const LABELS = {
  StaffGrievance: ['Staff Service Grievance Application', 'பணியாளர் பணிப்பலன் சார்ந்த விண்ணப்பம்'],
  ViewGrievance: ['Staff Service Grievance Application', 'பணியாளர் பணிப்பலன் சார்ந்த விண்ணப்பம்'],
  RaiseNewGrievance: ['Raise New Grievance', 'புதிய விண்ணப்பம்'],
  Language: ['Select Language', 'மொழியை தேர்ந்தெடுங்கள்'],
  Search: ['Search', 'தேடு'],
  NoData: ['No Data Found', 'எந்த பதிவுகளும் கண்டறியப்படவில்லை'],
  Grno: ['Application ID', 'விண்ணப்ப எண்'],
  TypeofGrievance: ['Type of Application', 'விண்ணப்ப வகை'],
  GrievanceCategory: ['Application Category', 'விண்ணப்ப பிரிவு'],
  GrievanceStatus: ['Application Status', 'விண்ணப்ப நிலை'],
  Reopened: ['Reopened', 'சரிசெய்யப்படவில்லை'],

  PERSONALINFORMATION: ['PERSONAL INFORMATION', 'விண்ணப்பதாரரின் விவரம்'],
  Note: ['Note:', 'குறிப்பு:'],
  MobileNote: [
    'Application related information will be sent through SMS to given mobile number. ' +
      'Please confirm that the given mobile number is correct.',
    'விண்ணப்பம் தொடர்பான தகவல்கள் கொடுக்கப்பட்ட கைப்பேசி எண்ணிற்கு குறுஞ்செய்தி மூலம் அனுப்பப்படும். ' +
      'கொடுக்கப்பட்ட கைப்பேசி எண் சரியானது என்பதை உறுதி செய்யவும்.',
  ],
  StaffId: ['Staff ID', 'ULOR அடையாள எண்'],
  StaffName: ['Staff Name', 'பெயர்'],
  StaffDistrict: ['Staff District', 'மாவட்டம்'],
  StaffBlock: ['Staff Block', 'வட்டாரம்'],
  StaffDesignation: ['Staff Designation', 'பதவி'],
  CurrentlyWorkingIn: ['Currently Working In', 'தற்போது பணிபுரியும் பள்ளி/அலுவலகம்'],
  StaffStatus: ['Staff Status', 'தற்போதைய நிலை'],
  StaffMobile: ['Staff Mobile', 'கைப்பேசி எண்'],

  GRIEVANCEDETAILS: ['GRIEVANCE DETAILS', 'விண்ணப்ப விவரம்'],
  TypeNote: [
    'Select "Existing Application" if you have applied and have not received the relevant resolution from the department.',
    'நீங்கள் ஏற்கனவே விண்ணப்பித்து, துறையிடமிருந்து உரிய தீர்வு பெறவில்லை எனில் ' + '"நிலுவையிலுள்ள விண்ணப்பம்" என்பதைத் தேர்ந்தெடுக்கவும்.',
  ],
  Issue: ['Issue', 'விண்ணப்ப விவரம்'],
  OtherIssue: ['Other Issue', 'இதர விண்ணப்ப விவரம்'],
  GrievanceFileNo: ['Application R.C. No.', 'விண்ணப்ப ந.க. எண்'],
  GrievanceFileSubmittedDate: ['Application File Submitted Date', 'விண்ணப்பிக்கும் நாள்'],
  GrievanceFileSubmittedDate1: ['Application File Submitted Date', 'விண்ணபித்த நாள்'],
  PendingDays: ['Pending Days', 'நிலுவையிலுள்ள நாட்கள்'],

  ISSUEDETAILS: ['ISSUE DETAILS', 'விண்ணப்பம் சார்ந்த ஆவணங்கள்'],
  DocumentNote: [
    '1. Upload documents relevant to this application.\n' +
      '2. Only PNG, JPEG, JPG, PDF files with a maximum size of 5MB.\n' +
      '3. Use + button to add upto 5 additional files.\n' +
      '4. Explain the Issue in max 1000 characters.',
    '1. இந்த விண்ணப்பம் தொடர்பான ஆவணங்களைப் பதிவேற்றவும்.\n' +
      '2. அதிகபட்சம் 5MB அளவுள்ள PNG, JPEG, JPG, PDF கோப்புகள் மட்டும்.\n' +
      '3. கூடுதலாக 5 கோப்புகள் வரை சேர்க்க + பொத்தானைப் பயன்படுத்தவும்.\n' +
      '4. விண்ணப்பத்தின் விவரங்களை அதிகபட்சம் 1000 எழுத்துகளில் விளக்கவும்.',
  ],
  Uploadproof: ['Upload proof', 'ஆவண நகலை பதிவேற்றவும்'],
  ExplaintheIssue: ['Explain the Issue', 'விண்ணப்பம் சார்ந்த விவரங்களை விரிவாக குறிப்பிடவும்'],
  UpdatedDocuments: ['Updated Documents', 'புதுப்பிக்கப்பட்ட ஆவணங்கள்'],

  Remark: ['Please Enter The Issue in Detail', ''],
  PleaseEnter: ['Please Enter', ''],
  SelectText: ['Select', ''],
  SelectDate: ['Select Date', ''],
  Required: ['Field is Required', 'அவசியமானது'],
  VaildMobileNo: ['Please Enter Valid Mobile Number', 'சரியான கைபேசி எண்ணை உள்ளிடவும்'],
  InvalidFormat: ['Invalid Format', 'தவறான வடிவம்'],
  Submit: ['Submit', 'சமர்ப்பிக்க'],
  Update: ['Update', 'சமர்ப்பிக்க'],

  Declaration: ['Declaration', 'உறுதிமொழி'],
  DeclarationText: [
    'I certify that all the details given above are true. I understand that departmental action may be taken ' +
      'against me if it is later discovered that I have furnished false or untrue information.',
    'மேலே அளிக்கபட்டுள்ள விவரங்கள் அனைத்தும் உண்மை என்று சான்று அளிக்கிறேன். நான் தவறான அல்லது உண்மைக்கு மாறான ' +
      'தகவல்கள் அளித்திருப்பதாக பிற்காலத்தில் தெரிய வந்தால் என் மீது துறைரீதியான நடவடிக்கை எடுக்கப்படும் என்பதை அறிவேன்.',
  ],
  Confirmation: ['Confirmation', 'உறுதிப்படுத்தல்'],
  /** The reference number follows, and a full stop. */
  ConfirmationText: [
    'Your Grievance has been recorded. Grievance Ref no. is ',
    'உங்களது விண்ணப்பம் சமர்ப்பிக்கப்பட்டது. விண்ணப்ப எண் ',
  ],
  Cancel: ['CANCEL', 'இல்லை'],
  Ok: ['OK', 'ஆம்'],
} satisfies Record<string, Pair>;

/** A grievance that is raised now, or an application that was made before and has brought nothing. */
const TYPES: Option[] = [
  ['1', 'New Entry', 'புதிய விண்ணப்பம்'],
  ['2', 'Existing Grievance', 'நிலுவையிலுள்ள விண்ணப்பம்'],
];

const CATEGORIES: Option[] = [['1', 'Service - Based', 'பணிப்பலன் தொடர்பானது']];

/** By category, in the order in which they are offered. */
const ISSUES: Record<string, Option[]> = {
  '1': [
    ['3', 'Selection grade', 'தேர்வு நிலை'],
    ['4', 'Special grade', 'சிறப்பு நிலை'],
    ['1', 'Regularisation', 'பணிவரன்முறை'],
    ['2', 'Probation', 'தகுதிகாண் பருவம்'],
    ['5', 'Higher Education Permission', 'உயர்கல்வி அனுமதி'],
    ['8', 'Promotion Panel Error', 'பதவி உயர்வு பட்டியல் திருத்தம் '],
    ['12', 'Service Record Updation / Correction', 'பணிப்பதிவேட்டில் பதிவிடுதல் / திருத்தம்'],
    ['11', 'VORMEX Issues', 'VORMEX இடர்பாடுகள்'],
    ['7', 'NOC for Foreign Trip', 'வெளிநாடு செல்வதற்கான தடையின்மைச் சான்று'],
    ['6', 'NOC for Passport', 'கடவுசீட்டிற்கான தடையின்மைச் சான்று'],
    ['99', 'Other', 'பிற / இதர'],
  ],
};

const STATUSES: Option[] = [
  ['1', 'Submitted', 'சமர்ப்பிக்கப்பட்டது'],
  ['2', 'In Progress', 'பரிசீலனையில் உள்ளது'],
  ['3', 'Forwarded to relevant dept', 'சார்ந்த அலுவலகத்திற்கு மனு அனுப்பப்பட்டது'],
  ['4', 'Resolved', 'மனுவின் குறை தீர்க்கப்பட்டது'],
  ['5', 'Reopened', 'சரிசெய்யப்படவில்லை'],
];

/** All labels and lists in one language. */
export function textsIn(language: Language) {
  const side = language === 'English' ? 0 : 1;
  const list = (options: Option[]) => options.map(([value, ...label]) => ({ value, label: label[side] }));
  return {
    langJson: Object.fromEntries(Object.entries(LABELS).map(([key, pair]) => [key, pair[side]])) as Labels,
    grievanceTypeList: list(TYPES),
    grievanceCategoryList: list(CATEGORIES),
    issues: (category: unknown) => list(ISSUES[String(category)] ?? []),
    grievanceStatus: list(STATUSES),
  };
}

export type Labels = Record<keyof typeof LABELS, string>;
export type Texts = ReturnType<typeof textsIn>;
