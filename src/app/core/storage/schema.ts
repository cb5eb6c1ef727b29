/*
 * The tables of the local database. Writers insert without naming columns, one value for each in the order given here,
 * so names, order and declared types are a contract; the types decide how values are stored and compared.
 *
 * An update of the app finds the tables of the version before, and makes only those that are missing. A new column needs an
 * `ALTER TABLE` in `initDatabase` as well: without it every insert into that table fails there.
 */
const KEY = 'INTEGER PRIMARY KEY AUTOINCREMENT';

/** Classes and sections, with the day's attendance counts. */
const SECTIONS = `Id ${KEY}, SchlD INTEGER, ClsID INTEGER, Sectn Varchar(100), Clsroman Varchar(50), UserName Varchar(50),
    Sync INTEGER, Session1 INTEGER, Session2 INTEGER, SyncClass INTEGER, SyncDate INTEGER, SyncClassDate INTEGER,
    date Varchar(100), present Varchar(100), absent Varchar(100)`;

const pupils = (...columns: string[]) => [`Id ${KEY}`, ...columns].join(', ');
const NAMES = `StudNam Varchar(100), TamilNam Varchar(100), Gendr INTEGER, MblNo Varchar(50), UNIQUEID Varchar(200),
    UserName Varchar(50), Stud_ClsID Varchar(200), ATT_EPK Varchar(50), ATT_ESK Varchar(50), PRST_ABST Varchar(3)`;
const SMC_MARK = 'SmcPRST_ABST Varchar(3)';
const PLACE = 'SECTION Varchar(3), LAT Varchar(50), LOG Varchar(50), UDISE_CODE Varchar(20)';

/** Attendance marks of a day. */
const MARKS = `Id ${KEY}, AttendanceStatus Varchar(3), AttendanceDate Varchar(100), IsSync INTEGER, UserName Varchar(50),
    Stud_UNIQUEID Varchar(200), Class Varchar(200), Section Varchar(200)`;

export const TABLES = {
  // Classes, pupils and staff
  Classlist: SECTIONS,
  AllClasslist: SECTIONS,
  smcAllClasslist: SECTIONS,
  rteClasslist: SECTIONS,
  rteAllClasslist: SECTIONS,
  OtherClasslist: SECTIONS,
  Student: pupils('userId Varchar(100)', NAMES, SMC_MARK, PLACE, 'studentid Varchar(20)'),
  OtherStudent: pupils(NAMES, SMC_MARK, PLACE, 'studentid Varchar(20)'),
  petStudent: pupils(NAMES, SMC_MARK, PLACE, 'schoolid Varchar(20)'),
  rteStudent: pupils(NAMES, PLACE),
  StudentAttendance: MARKS,
  rteStudentAttendance: MARKS,
  SmcStudentAttendance: `${MARKS}, Status Varchar(3)`,
  petstudentstatus: `${MARKS}, schoolid Varchar(200), value Varchar(200), status Varchar(200), indexid Varchar(200),
    eventid Varchar(200)`,
  schoolteacherlist: `
    id ${KEY}, teacher_id Varchar(30), teacher_name Varchar(100), gender Varchar(100), mbl_nmbr Varchar(50),
    category_id Varchar(50), category_name Varchar(200), designation_id Varchar(50), desgination Varchar(200),
    school_id Varchar(200), username Varchar(200), udisecode Varchar(50), attendance_status Varchar(3),
    Status INTEGER`,
  teacherstatus: `
    Id ${KEY}, teacher_id Varchar(200), username Varchar(50), present_status Varchar(3), lat Varchar(50),
    long Varchar(50), date Varchar(100), status INTEGER, sync INTEGER`,
  petSchoolList: `
    Id ${KEY}, AssiSchlId INTEGER, AssiSchlName Varchar(100), CurSchlId Varchar(100), CurSchlName Varchar(50),
    MapedClsSec Varchar(200), Strength INTEGER, TechId Varchar(200), TechName Varchar(200), TechTy Varchar(200)`,
  petClassList: `
    Id ${KEY}, schoolid INTEGER, username Varchar(100), class Varchar(100), section Varchar(50),
    strength Varchar(200), Clsroman Varchar(50), SyncDate Varchar(50), date Varchar(100), SyncClassDate INTEGER`,

  // School day
  SchoolInformation: `
    Id ${KEY}, schoolName Varchar(100), udise Varchar(100), district Varchar(100), block Varchar(100),
    management Varchar(100), category Varchar(100), teachingStaff Varchar(100), nonTeachStaff Varchar(100),
    totalBoys INTEGER, totalGirls INTEGER`,
  TodayStatus: `
    Id ${KEY}, SchlId INTEGER, Partialyn INTEGER, TodayDate Varchar(100), prkg INTEGER, lkg INTEGER, ukg INTEGER,
    Class1 INTEGER, Class2 INTEGER, Class3 INTEGER, Class4 INTEGER, Class5 INTEGER, Class6 INTEGER, Class7 INTEGER,
    Class8 INTEGER, Class9 INTEGER, Class10 INTEGER, Class11 INTEGER, Class12 INTEGER, Reason INTEGER`,
  Localbody: `
    Id ${KEY}, SchoolId Varchar(100), SweeperHrs Varchar(100), SweeperPresent Varchar(100),
    ScavengerHrs Varchar(100), ScavengerPresent Varchar(100), TodayDate Varchar(100), Sync INTEGER,
    lobactive Varchar(100)`,

  // App
  seen_values: `Id ${KEY}, record Varchar, value Varchar`,
  app_version: `id ${KEY}, version Varchar(10), release_note Varchar(100), date Varchar(100)`,
  movieScreenlist: `Id ${KEY}, movie_id INTEGER, menu_img Varchar(100), popup_img Varchar(100), site_link Varchar(100)`,

  // Student health
  eyescreening: `
    eid ${KEY}, school_id INTEGER, class_studying_id INTEGER, class_section Varchar(50), student_id Varchar(50),
    IndxID Varchar(500), Id Varchar(50), SchlID INTEGER, SrvyDate INTEGER, RespInt Varchar(500),
    RespChar Varchar(500), QID Varchar(500), Quest Varchar(500), QuestTyp Varchar(500), status INTEGER`,
  bmi: `
    id ${KEY}, school_id INTEGER, class_studying_id INTEGER, class_section Varchar(50), student_id Varchar(50),
    height Varchar(500), weight Varchar(50), bmivalue Varchar(50), status INTEGER`,
  general: `
    id ${KEY}, school_id INTEGER, class_studying_id INTEGER, class_section Varchar(50), student_id Varchar(50),
    IndxId Varchar(500), SchlId Varchar(50), ScreeningDate Varchar(50), AcYear INTEGER, StudentId Varchar(50),
    ClsTchId Varchar(50), ScreenTchId Varchar(500), HeadSizeYn Varchar(50), HeadScarYn Varchar(50),
    FaceChangesYn Varchar, FaceScarYn Varchar(50), NoseFlatYn Varchar(50), NoseCrookedYn Varchar(500),
    AnaemiaYn Varchar(50), EyesCataractYn Varchar(50), EarCheckYn Varchar, CleftCheckYn Varchar(50),
    HeartCyanosisYn Varchar(50), HeartShortnessBreathYn Varchar(500), DentalCavityYn Varchar(50),
    DentalFlurosisYn Varchar(50), DentalVitcYn Varchar, DentalYeastYn Varchar(50), NeckThyroidYn Varchar(50),
    BackCurveYn Varchar(500), BackBoneYn Varchar(50), TugerculosisYn Varchar(50), SkinBlistersYn Varchar,
    SkinRashYn Varchar(50), YellowSkinYn Varchar(50), FeetMuscularDystrophyYn Varchar(50),
    FeetCongenitalTalepusYn Varchar(500), FeetVitdYn Varchar(50), UrinaryTractInfectionYn Varchar(50),
    ConstipatedChildYn Varchar(50), AgnormalHtwtYn Varchar, LateSleepYn Varchar(50), InsomniaYn Varchar(50),
    BehaviourYn Varchar(50), AlcoholSmokingYn Varchar(50), OnlineGamesYn Varchar(500),
    LimitedLifeSkillsYn Varchar(50), WithdrawnBehaviourYn Varchar(50), NervosnessYn Varchar(50),
    EpilepsyYn Varchar(50), StutterYn Varchar(50), UseHandsYn Varchar(50), AloofYn Varchar(50),
    SelfHarmYn Varchar(50), DailyWorksYn varchar(50), AdhdYn Varchar(50), MensesRegularYn Varchar(50),
    MensesAgnormalYn Varchar(500), Flag Varchar(50), status INTEGER`,
  healthStdScrnDetails: `
    id ${KEY}, StudId Varchar(50), ScreenDate Varchar(50), school_id Varchar(100), sec Varchar(100),
    class_studying_id Varchar(100), scrnStstus Varchar(100), serverSts Varchar(100), pmoa Varchar(100),
    rbsk Varchar(100), mentalHealth Varchar(100), dentalSpeciallist Varchar(100), cwsn Varchar(100)`,
  health_screen_ques: `Id ${KEY}, school_key_id INTEGER, StuId INTEGER, Qid INTEGER, ResChar Varchar(200), isactive INTEGER`,
  health_screen_ques_list: `Id ${KEY}, block_id INTEGER, questions Varchar`,
  document_upload: `
    Id ${KEY}, module INTEGER, stdId INTEGER, fieldId Varchar(100), fileId Varchar(100), file Varchar,
    format Varchar(10)`,
  savedstudents: `Id ${KEY}, StudId Varchar(50), date Varchar(50), spare1 Varchar(50), spare2 Varchar(50), spare3 Varchar(50),
    schoolid Varchar(50), class Varchar(50), section Varchar(50), spare4 Varchar(50), spare5 Varchar(50),
    spare6 Varchar(50), status INTEGER`,

  // Staff services
  LeaveMaster: `
    Id ${KEY}, ApprovalStatus Varchar(200), ApprovalTime Varchar(200), ApproverUsername Varchar(200),
    BalanceDate Varchar(200), LeaveBalance Varchar(200), LeaveType Varchar(200), LeaveTypeId Varchar(200),
    LeaveTypeTamil Varchar(200), TchrId Varchar(200), TchrType Varchar(200)`,
  TchrPersonalDetailsDb: `
    Id ${KEY}, aadhar_no INTEGER, disability_type INTEGER, e_blood_grp INTEGER, e_prnts_nme Varchar(200),
    gender INTEGER, Grup Varchar(200), school_key_id INTEGER, social_cat Varchar(200), social_category Varchar(200),
    staff_dob Varchar(200), teacher_id INTEGER, teacher_mother_name Varchar(200), teacher_name Varchar(200),
    teacher_name_tamil Varchar(200), teacher_spouse_name Varchar(200)`,
  TchrAcadamicDetailsDb: `
    Id ${KEY}, academic Varchar(200), academicQualify Varchar(200), english_upto Varchar(200),
    lang_study_upto Varchar(200), math_upto Varchar(200), pasdDeptExam Varchar(200), pgMonthPass Varchar(200),
    pgYearPass Varchar(200), presentBlock Varchar(200), prevBlock Varchar(200), prevDistrict Varchar(200),
    profQualify Varchar(200), professional Varchar(200), science_upto Varchar(200), soc_study_upto Varchar(200),
    u_id Varchar(200), ugMonthPass Varchar(200), ugYearPass Varchar(200)`,
  TchrJoiningDetailsDb: `
    Id ${KEY}, designation Varchar(100), appointedSub Varchar(100), doj Varchar(100), staff_pjoin Varchar(100),
    doj_presentSchool Varchar(100), doj_service Varchar(100), doj_presentPostServc Varchar(100),
    doj_presentStation Varchar(100), cps_gps_details Varchar(100), mode_frstApntmnt Varchar(100),
    appointment_nature Varchar INTEGER`,
  TchrContactDetailsDb: `
    Id ${KEY}, cityName Varchar(100), district Varchar(100), doorNo Varchar(100), e_prsnt_distrct Varchar(100),
    email_id Varchar(100), mbl_nmbr INTEGER, pincode INTEGER, streetName Varchar(100)`,
  TchrTrainingDetailsDb: `
    Id ${KEY}, trng_received INTEGER, trng_needed INTEGER, trained_comp INTEGER, trained_cwsn INTEGER,
    class_taught INTEGER, nonTeachingDays INTEGER`,
  TchrMainSubDetailDb: `
    Id ${KEY}, class_taught INTEGER, subject1_name Varchar(100), subject2_name Varchar(100),
    subject3_name Varchar(100)`,
  TchrBankDetDb: `Id ${KEY}, ifscCode Varchar(100), bankBranch Varchar(100), bankName Varchar(100), bankAcc Varchar(100)`,

  // School library
  library_students: `id ${KEY}, schoolid Varchar(10), class Varchar(10), section Varchar(100), total Varchar(100), date Varchar(100)`,
  libraryBookCreation: `
    Id ${KEY}, SchlId Varchar(200), ClsID Varchar(100), Sectn Varchar(100), AvailBookCopies Varchar(100),
    BookCopies Varchar(100), BookGrade Varchar(150), BookId Varchar(200), BookName Varchar(200),
    IndxId Varchar(200), NumBooks Varchar(200), SelectedBook Varchar(200), Page Varchar(200)`,

  // Volunteer scheme
  MyInspections: `
    Id ${KEY}, VolId Varchar(100), VolName Varchar(200), VolPhoneNo Varchar(20), VolDistName Varchar(70),
    InspDate Varchar(20), VolBlockName Varchar(100), ResultData Varchar, IsSync INTEGER`,

  // Teacher training
  DistrictList: `Id ${KEY}, DistId Varchar(50), DistName Varchar(50), DistrictName Varchar(50), tamil_name Varchar(50)`,
  OTP_History: `Id ${KEY}, TrainerId Varchar(200), OTPData Varchar(15000), IsSync INTEGER`,
  OtpProgramList: `Id ${KEY}, IndxId Varchar(200), ProgramName Varchar(15000)`,
  ProgramListDB: `Id ${KEY}, value varchar(5), label Varchar(200)`,
  TeacherListDB: `
    Id ${KEY}, Designation Varchar(100), teacher_id Varchar(100), teacher_name Varchar(70), Date Varchar(50),
    Status Varchar(50), gender Varchar(50)`,
  TeacherNominationDB: `
    Id ${KEY}, IndxID Varchar(100), SchlId Varchar(100), teacher_id Varchar(20), TeachName Varchar(100),
    Designation Varchar(100), NomProgram Varchar(50), Status Varchar(50), gender Varchar(50), Date Varchar(15),
    isactive Varchar(2)`,

  // Out-of-school children
  ooscBlocks: `Id ${KEY}, district_id INTEGER, block_id INTEGER, block_name Varchar(100)`,
  ooscSchools: `
    Id ${KEY}, block_id INTEGER, school_id INTEGER, school_name Varchar(200), school_type_id INTEGER,
    school_type Varchar(100)`,
  ooscStudentsDetail: `
    Id ${KEY}, district_id INTEGER, district_name Varchar(100), block_id INTEGER, block_name Varchar(100),
    school_id INTEGER, school_name Varchar(300), udise_code INTEGER, school_type_id INTEGER,
    school_type Varchar(300), stud_id INTEGER, student_name Varchar(200), father_name Varchar(200),
    mother_name Varchar(200), new_ulor_id INTEGER, old_ulor_no INTEGER, phone_number INTEGER,
    class_studying_id INTEGER, gender INTEGER, Address Varchar(200), cwsn_student INTEGER,
    differently_abled INTEGER, diff_abled_reason Varchar(200), lastUpdate Varchar(10), ac_year Varchar(10),
    Reason INTEGER, reason_type Varchar(100), Status INTEGER, acad_yr Varchar(10), subReason INTEGER`,
  allCountryDetails: `Id ${KEY}, country_id INTEGER, country_code INTEGER, country_name Varchar(100)`,
  allStateDetails: `Id ${KEY}, state_id INTEGER, state_code INTEGER, state_name Varchar(100)`,
  allDistrictDetails: `Id ${KEY}, disid INTEGER, district_name Varchar(100), district_name_tamil Varchar(100)`,
  allBlockDetails: `Id ${KEY}, district_id INTEGER, blkid INTEGER, block_name Varchar(100)`,
  instituteList: `Id ${KEY}, insti_id INTEGER, institute_id INTEGER, institute_name_address Varchar(300)`,

  // Schemes and deliveries
  get_book: `
    indexid ${KEY}, id Varchar(100), kit_id Varchar(100), kit_name Varchar(100), enable_status Varchar(100),
    recive_qty Varchar(100), school_medium_id Varchar(100), status Varchar(100), school_id Varchar(100),
    class_studying_id Varchar(100), sessionId Varchar(100), term Varchar(100)`,
  get_qvkit: `
    indexid ${KEY}, class_id Varchar(100), recive_qty Varchar(100), id Varchar(100), status Varchar(100),
    school_id Varchar(100), class_studying_id Varchar(100), sessionId Varchar(100), term Varchar(100)`,
  onsaveQVtrack: `
    indexid ${KEY}, id Varchar(100), school_id Varchar(100), class_id Varchar(100), term_id Varchar(100),
    other_minorty Varchar(100), kit_typ Varchar(100), kit_id Varchar(100), recive_qty Varchar(100),
    status Varchar(100), sessionId Varchar(100), term Varchar(100)`,
  onclasstermtrack: `
    indexid ${KEY}, id Varchar(100), class_studying_id Varchar(100), term Varchar(100), sessionId Varchar(100),
    status Varchar(100)`,
} as const;

export type Table = keyof typeof TABLES;

/** The names of a table's columns after its key, in order. */
export const columnsOf = (table: Table): string[] =>
  TABLES[table]
    .split(',')
    .slice(1)
    .map((column) => column.trim().split(' ')[0]);
