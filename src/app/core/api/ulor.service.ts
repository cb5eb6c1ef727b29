import { inject, Injectable } from '@angular/core';
import { withQuery } from '../http/address';
import { DataService } from '../http/data.service';
import { Code, ResponseEnvelope, Row, sameCode, Save, withBody } from '../http/envelope';
import { AppEnvironment } from '../settings/app-environment';
import type {
  AllocatedGroup,
  ArpMapping,
  ArpMappingEntry,
  ArtBatch,
  ArtCourseMaterial,
  ArtFacilitatorEntry,
  ArtGroup,
  ArtGroupEdit,
  ArtGroupMember,
  ArtGroupUpload,
  ArtOtpEnd,
  ArtOtpRequest,
  ArtOtpStart,
  ArtOtpStatus,
  ArtPupilRating,
  ArtSessionGroup,
  ArtSpecialTeacher,
  SchoolArpEntry,
  StudListEntry,
} from './art';
import type { CalendarDay, InternshipPupil, InternshipSave, InternshipVisit } from './attendance';
import type { CourseOpinion, FilmShowing } from './dashboard';
import type { Observation, ObservedLesson } from './forms';
import type {
  AssignmentSave,
  BookReceipt,
  BookReceiptChange,
  BookReceiptSave,
  BucketBookRow,
  BucketBookSave,
  CampaignBook,
  CampaignBookRow,
  CampaignStock,
  CampaignTerm,
  ClassBook,
  ClassLevelCounts,
  DeletedShelfBook,
  DeletedShelfBookSettlement,
  DeliveredBook,
  FreeCopies,
  LibraryBookDeletion,
  LibraryBookSave,
  LibraryBooks,
  LibraryFile,
  PupilReadingRow,
  ReadingRecord,
  SavedAssignmentRow,
  ShelfAssignment,
  ShelfAssignmentSave,
  ShelfBook,
  ShelfBookDeletion,
  ShelfBookSave,
  ShelfChoice,
  ShelfClose,
  ShelfPupil,
  ShelfRemoval,
  ShuffleClose,
  TaggedBook,
  TermStatusRow,
} from './library';
import type {
  DuplicateConfirmation,
  LegacyOoscSurveyRecord,
  LegacySurveyDayCheck,
  NeverEnrolledLists,
  NeverEnrolledRecord,
  OoscBlock,
  OoscReasonType,
  OoscSchool,
  OoscStudentRow,
  OoscSurveyRecord,
  ReferredPupil,
  SavedLegacySurvey,
  SurveyDayCheck,
  SurveyedPupil,
  UlorHolder,
} from './oosc';
import type {
  AssignedPupil,
  AssignedSection,
  FollowUpDetails,
  HealthCheckup,
  HealthScreening,
  ServerScreeningSummary,
  ReferralScreening,
  PupilFollowUps,
  SavedHealthAnswer,
  SavedWellnessSession,
  WellnessSessionSave,
} from './health';
import type {
  AccessoriesRecord,
  AssignedEquipment,
  BreakfastRecord,
  BusPassApplication,
  BusPassApplicationSave,
  BusPassApproval,
  BusPassChallan,
  BusPassClassList,
  BusPassForms,
  BusPassPupil,
  EquipmentReceipt,
  EquipmentReceiptSave,
  KitListRow,
  KitQuery,
  KitRecord,
  KitTerm,
  Magazine,
  MagazineQuery,
  MagazineReceipt,
  MagazineReceiptSave,
  NoonMealAttendance,
  NoonMealMark,
  NoonMealQuery,
  PupilSchemeStatus,
  ReliefDetails,
  ReliefRequest,
  SchemeQuery,
  SchoolPlace,
  TermReceipt,
  TermReceiptSave,
} from './schemes';
import type { BatteryCount, BatteryResult, MappedSchool, PeTeacherDetails, SavedBatteryResult } from './sports';
import type {
  BalanceApplicant,
  Counselling,
  LeaveApplicant,
  LeaveApplication,
  LeaveBalances,
  LeaveBalanceSave,
  LeaveCancellation,
  LeaveDecision,
  LeaveRequest,
  MutualPartner,
  MutualTransfer,
  OrderTemplate,
  PastLeave,
  SavedLeave,
  TeacherPost,
  TransferApplication,
  TransferOrder,
  TransferStaff,
} from './staff';
import type {
  AttendedTraining,
  CrcMeetingRecord,
  FeedbackAnswer,
  FoundTrainingSession,
  NominatedTeacher,
  OpenTrainingSession,
  PastTrainingSession,
  ProgrammeNomination,
  TeacherNomination,
  TraineeAttendance,
  TrainerSession,
  TrainingJoining,
  TrainingProgramme,
  TrainingSessionSave,
} from './training';
import type {
  CentrePupil,
  CentreQuestion,
  CentreVisitSave,
  FixedVisitListRow,
  FixedVisitRecord,
  LeadVolunteerCandidate,
  LeadVolunteerChoice,
  MappedVolunteer,
  SurveyVisitRow,
  TimelineStatus,
  VolunteerBankDetails,
  VolunteerBankIssue,
  VolunteerSearchRow,
  VolunteerVerification,
  VolunteerWithMonths,
} from './volunteer';
import type {
  LiteracyLearnerRecord,
  LiteracyLearnerRow,
  LiteracyVolunteerRecord,
  NilpAttendanceRecord,
} from './literacy';

/** The client of the school information system's main API: a method for each endpoint. */
@Injectable({ providedIn: 'root' })
export class UlorService {
  private readonly data = inject(DataService);
  private readonly environment = inject(AppEnvironment);

  magazineClass: Code;
  magazineSec: Code;

  // Data files
  /** File 1 lists a school's pupils, file 2 its sections and staff. Empty where there is none. */
  schoolFile = (school: Code, part: 1 | 2) => this.fileOf(rosterName(school, part));
  schemesMaster = () => this.fileOf('schemes_master_stage.json');
  /** The school's two roster files and the version file together, or nothing when one of them is missing. */
  requestDataFromMultipleSources = async (school: Code): Promise<[Row, Row, Row] | undefined> => {
    const names = [rosterName(school, 1), rosterName(school, 2), 'attendanceapp_version_info.json'];
    const files = await Promise.all(names.map((name) => this.data.getRecord<Row>(this.environment.dataCdnUrl + name)));
    return files.every((file) => file) ? (files as [Row, Row, Row]) : undefined;
  };
  libraryBookJson = async (school: Code): Promise<[LibraryFile] | undefined> => {
    const name = `lib_list/library_list_schoolwise_${school}_json.json`;
    const file = await this.data.getFile<LibraryFile>(this.environment.resourceCdnUrl + name);
    return file === undefined ? undefined : [file ?? {}];
  };
  getPanelJSON = () => this.data.getRecord('assets/json/panel.json');
  getBloodgroupJSON = () => this.data.getRecord('assets/json/teachermaster.json');

  // Dashboard and viewers
  GetAcYear = () => this.fresh('/GetAcYear');
  getTknList = (teacher_id: Code) => this.fresh('/TknValList', { teacher_id });
  getPetTcrList = (teacher_id: Code) => this.fresh<PeTeacherDetails[]>('/PetTchrDetailes', { teacher_id });
  saveMovieScreening = (body: Save<FilmShowing>) => this.save('/MovieScreenLog', body);
  getBookLikeList = (TchId: Code, SchlId: Code, Grade: Code, Unit: Code, Period: Code) =>
    this.record<Pick<CourseOpinion, 'IndexId' | 'Reactions'>[]>('/TchCourseLkeGet', {
      SchlId,
      TchId,
      Grade,
      Unit,
      Period,
    });
  saveBookLikeData = (body: Save<CourseOpinion>) => this.save('/TchCourseLkeCUD', body);

  // Lookups
  getSchoolInfo = (udise: Code) => this.fresh('/SclDetails', { udise });
  getDistrictList = () => this.fresh('/DistrictList');
  getMappedSchoolClass = () => this.fresh<MappedSchool[]>('/TechMapSchlClsSecSteth');

  // School-day status, internship attendance and calendar
  getAllClassLists = (body: { school_id: Code }) => this.list('/school_info', body);
  getschoolSlot = () => this.fresh<CalendarDay[]>('/SchedulingCalendarHM');
  vocIndustryDet = (staffId: Code, visitDate: Code) =>
    this.fresh<InternshipVisit[]>('/vocIndustryDet', { staffId, visitDate });
  vocStuList = (visitId: Code, subDepId: Code, visitDate: Code) =>
    this.fresh<InternshipPupil[]>('/vocStuList', { visitId, subDepId, visitDate });
  vocAtteUpt = (body: Save<InternshipSave>) => this.save('/vocAtteUpt', body);

  // Staff leave
  getTeacherDetls = (TchId: Code, Flag: Code) => this.fresh<TeacherPost[]>('/TchlAprvlGetlveLmt', { TchId, Flag });
  saveTchrAvailLeave = (body: Save<LeaveBalanceSave[]>) => this.save('/TchrAvailLeave', body);
  getTchrLeaveTypeList = (teachId: Code, Gen: Code) => this.fresh('/LeaveTypeList', { teachId, Gen });
  getTchrLeaveBalanceList = (TchrId: Code, Gen: Code) =>
    this.fresh<LeaveBalances>('/TchrAvailLeaveGet', { TchrId, Gen });
  TchrLeaveCalender = (LeavTyp: Code) => this.fresh<{ date_yr: string }[]>('/TchrLeaveCalender', { LeavTyp });
  getLeaveAprvldtls = (Desgn: Code, Cat: Code, Src: Code) =>
    this.fresh<{ lvelimitId: Code }[]>('/TchlAprvlGetlveLmtLvl', { Desgn, Cat, Src });
  saveAppliedLeave = (body: Save<LeaveApplication[]>) => this.save('/TchrApplyLeave', body);
  getLeaveHistory = (TchrId: Code, Year: Code, Month: Code) =>
    this.record<PastLeave[]>('/TchrLeaveHistory', { TchrId, Year, Month });
  TchrLeaveDelete = (body: Save<LeaveCancellation>) => this.save('/TchrLeaveDelete', body);
  getTchrsLeaveListHmCount = (TchrId: Code) => this.fresh<LeaveApplicant[]>('/TchrLeaveApprByHmCnt', { TchrId });
  getTchrsBlsApprovList = (TchrId: Code) =>
    this.fresh<Record<'progress' | 'challenge', BalanceApplicant[] | null>>('/TchrAprvlBlcHstGet', { TchrId });
  getTchrsLeaveListHm = (HMTchrId: Code, TchrId: Code, Fun: Code) =>
    this.fresh<LeaveRequest[]>('/TchrLeaveApprByHm', { HMTchrId, TchrId, Fun });
  leaveApproveHm = (body: Save<LeaveDecision>) => this.save('/TchrLeaveApprove', body);
  getTchrLeaveList = (IndxId: Code) => this.fresh<SavedLeave[]>('/TchrLeaveAplctnDtls', { IndxId });

  // Staff e-profile
  getTeachrPerslDetails = (refresh?: boolean) => this.kept('/getTeachrPersDet', refresh);
  getTechrAcadamicDetails = (refresh?: boolean) => this.kept('/getTeachrAcademicDet', refresh);
  getTechrJoiningDetails = (refresh?: boolean) => this.kept('/getTeachrJoinDet', refresh);
  getTechrCommunicationDetails = (refresh?: boolean) => this.kept('/getTeachrComnDet', refresh);
  getTechrTrainingDetails = (refresh?: boolean) => this.kept('/getTeachrTrngDet', refresh);
  getTechrMainSubtaught = (refresh?: boolean) => this.kept('/teacherDetails', refresh);
  getTechrBankDetails = (refresh?: boolean) => this.kept('/getTeachrBankDet', refresh);

  // Transfer counselling and mutual transfer
  GetConcelling = () => this.fresh<Counselling[]>('/CounsellingDrpDwn');
  GetStaffTranNew = (UlorId: Code) => this.fresh<TransferStaff[]>('/GetStaffTranDetNew', { UlorId });
  GetTeacherTransAll = (UlorId: Code, cns_id: Code) =>
    this.fresh<TransferApplication[]>('/GetTeacherTransAppDet', { UlorId, cns_id });
  getallBlock = () => this.fresh('/getAllBlock');
  GetCnsnPriority = (CnslId: Code) => this.fresh('/GetPriorityList', { CnslId });
  getUploadedFiles = (bcktId: Code, filename: Code, expiry: Code) =>
    this.data.getDataWithParamsFiles(this.environment.readingFileApi, { bcktId, filename, expiry }, true);
  GetOrderTemplate = (CnslId: Code, Type: Code) => this.fresh<OrderTemplate[]>('/CnslOrderCopyGet', { CnslId, Type });
  getPdfOrderCopy = ({ CnslId, RcFlag, type, teacherid, teacher_status, subject }: Row) =>
    this.fresh<TransferOrder[]>('/CnslPdfDwnGet', {
      CnslId,
      RcFlag,
      Type: type,
      TeacherId: teacherid,
      TchSts: teacher_status,
      Sub: subject,
    });
  GetMutualtransfer = (TchId: Code) => this.fresh<MutualTransfer[]>('/MutTransDetSveGet', { TchId });
  mutualtransferapplteacherpost = (body: Save<{ TchId: Code; TransTeacherId: Code }>) =>
    this.list<MutualPartner[]>('/MutTrnsGetTchDet', body);

  // Student health
  saveAllHealth = (body: HealthCheckup) => this.save('/StudentCheckUp', body);
  getHealthCheckup = (StudId: Code) => this.record('/StudentCheckUpDetails', { StudId });
  getOtherClassList = (TechId: Code) => this.record<AssignedSection[]>('/AssignTechScreen', { TechId });
  getOtherClassStudentList = (TechId: Code, Cls: Code, Sec: Code) =>
    this.record<AssignedPupil[]>('/AssignTechScreen', { TechId, Cls, Sec });
  HealthScrngStdntGet = (SchlId: Code, TchrId: Code, Class: Code, Section: Code) =>
    this.record<ServerScreeningSummary[]>('/HealthScrngStdntGet', { SchlId, TchrId, Class, Section });
  getRefferStudent = (student_id: Code) => this.record<ReferralScreening[]>('/StdntScrndDtls', { student_id });
  getStudentColor = (SchlId: Code, cls: Code, sec: Code) =>
    this.record<PupilFollowUps[]>('/ReferedStdntDtls', { SchlId, cls, sec });
  getRefferStudentDetails = (student_id: Code) => this.record<FollowUpDetails>('/StdntAllScrnDtls', { student_id });
  HealthScrnSave = (body: HealthScreening) => this.save('/HealthScrnSave', body);
  GetStudHealthScrn = (StudId: Code) =>
    this.fresh<{ QusetDetails?: SavedHealthAnswer[] | null }>('/GetStudHealthScrn', { StudId });
  HealthWellnessCUD = (body: Save<WellnessSessionSave>) => this.save('/HealthWellnessCUD', body);
  GetHealthwellness = (techId: Code) => this.fresh<SavedWellnessSession[]>('/HealthWellnessGet', { techId });

  // Welfare schemes and deliveries
  SportsQtyGet = () => this.fresh<AssignedEquipment[]>('/SportsQtyGet');
  SportsEquipSave = (body: Save<EquipmentReceiptSave[]>) => this.save('/SportsEquipSave', body);
  SportsEquipGet = (SchlId: Code) => this.fresh<EquipmentReceipt[]>('/SportsEquipGet', { SchlId });
  SchemeBookIssuesCUD = (body: unknown) => this.save('/SchemeBookIssuesCUD', body);
  SchemeSave = (body: unknown) => this.save('/SchemeSave', body);
  BusPassStudList = (body: Save<SchemeQuery>) => this.list<BusPassPupil[]>('/BusPassStudList', body);
  SchemeByStudList = (body: Save<SchemeQuery>) => this.list<PupilSchemeStatus[]>('/SchemeByStudList', body);
  SchemeBookIssuesGet = ({ SchlId, sec, term, book_id, Acyear, med, Cls }: Row) =>
    this.fresh('/SchemeBookIssuesGet', { SchlId, sec, term, book_id, Acyear, med, Cls });
  getPassBusclasslist = (SchlId: Code) => this.fresh<BusPassClassList>('/SchemesBusPassHMGet', { SchlId });
  SchemesBusPassHMSave = (body: Save<BusPassApproval[]>) => this.save('/SchemesBusPassHMSave', body);
  getbuspasschellan = (SchlId: Code) => this.fresh<BusPassChallan[]>('/SchemesBusPassDetalGet', { SchlId });
  getstudentdetails = (StudId: Code) => this.record<BusPassApplication[]>('/BusPassStudDetals', { StudId });
  SchemesBusPassDetalSave = (body: Save<BusPassApplicationSave>) => this.save('/SchemesBusPassDetalSave', body);
  getstudentimage = (path: Code) => this.fresh<string>('/getAWSS3Image', { path });
  getschoollist = (SchlId: Code, Cls: Code, Sec: Code) =>
    this.fresh<BusPassForms>('/GetAppliListBySchl', { SchlId, Cls, Sec });
  getBusRoute = (DistId: Code) => this.fresh('/SchemesBusPassRouteNo', { DistId });
  getFromToStopList = (route_no: Code) => this.fresh('/SchemesBusPassRoute', { route_no });
  getStudentDetails = (StudId: Code) => this.record<ReliefDetails[]>('/BreadWinStudDetails', { StudId });
  getBreadWinStudentList = (SchlId: Code, Cls: Code, Sec: Code) =>
    this.record('/BreadWinStudList', { SchlId, Cls, Sec });
  SaveBreadWinnigsScheme = (body: Save<ReliefRequest[]>) => this.save('/BreadWinnigsSchemeSave', body);
  getDistrit = () => this.fresh('/alldistrictlist');
  getBlok = (distid: Code) => this.fresh('/blocklist', { distid });
  SchemesAccessoriesCUD = (body: Save<AccessoriesRecord>) => this.save('/SchemesAccessoriesCUD', body);
  SchemesAccessoriesGet = ({ SchlId, Type }: Record<'SchlId' | 'Type', Code>) =>
    this.fresh<AccessoriesRecord[]>('/SchemesAccessoriesGet', { SchlId, Type });
  magazineget = (type: Code, cls: Code) => this.fresh<Magazine[]>('/MagazinesByType', { type, cls });
  magazinegetpost = (body: Save<MagazineReceiptSave>) => this.save('/MagazinesTrackingSave', body);
  magazinepatch = (body: Save<MagazineQuery>) => this.list<MagazineReceipt[]>('/MagazinesTrackingGet', body);
  setMagazineClass = (classId: Code) => void (this.magazineClass = classId);
  setMagazineSec = (section: Code) => void (this.magazineSec = section);
  QVkitBookSave = (body: Save<TermReceiptSave[]>) => this.save('/QVkitBookSave', body);
  QVkitBookGet = ({ SchlId, Flag }: Record<'SchlId' | 'Flag', Code>) =>
    this.fresh<TermReceipt[]>('/QVkitBookGet', { SchlId, Flag });
  Getkitlist = (body: Save<KitQuery>) => this.list<KitListRow[]>('/kitlist', body);
  GetkitlCRUD = (body: Save<readonly KitRecord[]>) => this.save('/kitlCRUD', body);
  Getkitstatus = (body: Save<Pick<KitQuery, 'kit_typ' | 'school_id'>>) => this.list<KitTerm[]>('/kitstatus', body);
  NoonMealAttendanceList = (body: Save<NoonMealQuery>) =>
    this.list<NoonMealAttendance[]>('/NoonMealAttendanceList', body);
  NoonMealAttendanceCUD = (body: Save<NoonMealMark[]>) => this.save('/NoonMealAttendanceCUD', body);
  SchemeSaveBreakFast = (body: Save<BreakfastRecord[]>) => this.save('/SchemeSaveBreakFast', body);
  BreakFastRuralUrbanGet = (SchlId: Code) => this.fresh<SchoolPlace[]>('/BreakFastRuralUrbanGet', { SchlId });

  // School library and reading campaign
  savelibraryDetails = (body: Save<LibraryBookSave[]>) => this.save('/SaveLibrBookDetails', body);
  getLibaryBooksList = (SchlId: Code) => this.fresh('/GetLibrBookDetails', { SchlId });
  getSavedBookBucket = (SchlId: Code, Cls: Code, Sec: Code) =>
    this.fresh<BucketBookRow[]>('/BktListCrtGet', { SchlId, Cls, Sec });
  getSavedStudentbook = (SchlId: Code, Cls: Code, Sec: Code) =>
    this.fresh<SavedAssignmentRow[]>('/TchAssBkGet', { SchlId, Cls, Sec });
  getClassLibraryBookList = (Class: Code, limit: Code, SchlId: Code) =>
    this.fresh<{ TtlBks?: Code; data?: ClassBook[] }>('/CrteBuktListByClass', { Class, limit, SchlId });
  saveBucketCreation = (body: Save<readonly BucketBookSave[]>) => this.save('/BktListCrtCUD', body);
  saveStudentBook = (body: Save<AssignmentSave[]>) => this.save('/TchAssBkCUD', body);
  LibBookMaster = (SchoolId: Code) => this.fresh<DeliveredBook[]>('/LibBookMaster', { SchoolId });
  LibBookRcvd = (body: Save<BookReceiptSave[]>) => this.save('/LibBookRcvd', body);
  LibBookRcvdGetBySchl = (SchlId: Code) => this.fresh<BookReceipt[]>('/LibBookRcvdGetBySchl', { SchlId });
  LibBookRcvdUpdate = (body: Save<BookReceiptChange[]>) => this.save('/LibBookRcvdUpdate', body);
  BooksForShelfCrtn = (SchlId: Code, TchrId: Code, Cls: Code, Sec: Code, Page: Code) =>
    this.fresh<ShelfChoice[]>('/LibrBooksForShelfCrtn', { SchlId, TchrId, Cls, Sec, Page });
  CreateBooksShelf = (body: Save<ShelfBookSave[]>) => this.save('/LibrCreateBooksShelf', body);
  GetBooksFromShelf = (SchlId: Code, TchrId: Code, Cls: Code, Sec: Code) =>
    this.fresh<ShelfBook[]>('/LibrGetBooksFromShelf', { SchlId, TchrId, Cls, Sec });
  BooksAsgnToStud = (body: Save<ShelfAssignmentSave[]>) => this.save('/LibrBooksAsgnToStud', body);
  GetAsignedBooksByStud = (SchlId: Code, TchrId: Code, Cls: Code, Sec: Code) =>
    this.fresh<ShelfAssignment[]>('/LibrGetAsignedBooksByStud', { SchlId, TchrId, Cls, Sec });
  CloseBookShuffle = (body: Save<ShuffleClose>) => this.save('/LibrCloseBookShuffle', body);
  DeleteBooksFrmShelf = (body: Save<ShelfBookDeletion>) => this.save('/LibrDeleteBooksFrmShelf', body);
  CreateDelBooksShelf = (body: Save<ShelfBookSave[]>) => this.save('/LibrCreateDelBooksShelf', body);
  /** The copies that nobody holds. */
  GetBooksFromShelfDel = (SchlId: Code, TchrId: Code, Cls: Code, Sec: Code, ShfId: Code) =>
    this.fresh<Pick<ShelfBook, 'BookId' | 'BookName' | 'BookCopies'>[]>('/LibrGetBooksFromShelfDel', {
      SchlId,
      TchrId,
      Cls,
      Sec,
      ShfId,
    });
  BooksFrmShelfCntAndDet = (SchlId: Code, Page: Code) =>
    this.fresh<LibraryBooks>('/LibrBooksFrmShelfCntAndDet', { SchlId, Page });
  DelBookFromMastr = (body: Save<LibraryBookDeletion>) => this.save('/LibrDelBookFromMastr', body);
  DeletedBkListFrmShelf = (SchlId: Code) => this.fresh<DeletedShelfBook[]>('/LibrDeletedBkListFrmShelf', { SchlId });
  DeleteMisdBkListFrmMastr = (body: Save<DeletedShelfBookSettlement>) =>
    this.save('/LibrDeleteMisdBkListFrmMastr', body);
  StudentsListFrmMstr = (schId: Code, classId: Code, section: Code) =>
    this.fresh<ShelfPupil[]>('/StudentsListFrmMstr', { schId, classId, section });
  LibrRemoveBksFrmShelf = (body: Save<ShelfRemoval[]>) => this.save('/LibrRemoveBksFrmShelf', body);
  LibrCloseShelfAndShuffle = (body: Save<ShelfClose>) => this.save('/LibrCloseShelfAndShuffle', body);
  /** An id other than 0 once the class has had its books in this fortnight. */
  LibrCrntWkData = (SchlId: Code, TchrId: Code, Cls: Code, Sec: Code) =>
    this.fresh<{ Id: Code }[]>('/LibrCrntWkData', { SchlId, TchrId, Cls, Sec });
  LibrRecentBooksForShelfCrtn = (SchlId: Code, TchrId: Code, Cls: Code, Sec: Code, Time: Code) =>
    this.fresh<FreeCopies[]>('/LibrRecentBooksForShelfCrtn', { SchlId, TchrId, Cls, Sec, Time });
  LibrGetAsignedBooksFrmTagging = (SchlId: Code, TchrId: Code, Cls: Code, Sec: Code) =>
    this.fresh<TaggedBook[]>('/LibrGetAsignedBooksFrmTagging', { SchlId, TchrId, Cls, Sec });
  LibrBookGenreGet = () => this.fresh<{ IndxId: Code; BookGenre: string }[]>('/LibrBookGenreGet');
  LDBookList = (body: { SchlId: Code }) => this.list<CampaignBookRow[]>('/LDBookList', body);
  LDBookStockListStore = (body: Save<CampaignStock[]>) => this.save('/LDBookStockListStore', body);
  ClassWiseBookListShow = (body: { class_id: Code }) => this.list<CampaignBook[]>('/ClassWiseBookListShow', body);
  ClsTchrWiseStudCount = (body: { TchrId: Code; Term: Code }) =>
    this.list<ClassLevelCounts[]>('/ClsTchrWiseStudCount', body);
  ClsBookCountList = (body: Record<'schId' | 'classId' | 'section' | 'term', Code>) =>
    this.list<PupilReadingRow[]>('/ClsBookCountList', body);
  TermMasterApi = (body: object) => this.list<CampaignTerm[]>('/TermMasterApi', body);
  LDStudLevelCountStore = (body: Save<ReadingRecord>) => this.save('/LDStudLevelCountStore', body);
  TermlyUpdateStatus = (body: { TchrId: Code }) => this.list<TermStatusRow[]>('/TermlyUpdateStatus', body);
  LumeroDraskelClassReset = (body: unknown) => this.save('/LumeroDraskelClassReset', body);

  // Out-of-school children surveys
  getOOSCBlockList = (Dist_id: Code) => this.fresh<OoscBlock[]>('/OoscBlockList', { Dist_id });
  getOoscSchoolList = (Blk_id: Code) => this.fresh<OoscSchool[]>('/OoscSchoolList', { Blk_id });
  getOoscDropoutStudentList = (schl_id: Code, year: Code) =>
    this.fresh<OoscStudentRow[]>('/OoscStudentsListnew', { schl_id, acyr: `"${year}"` });
  getNvrEnrolmentStudentListForBRTE = (TchrId: Code) => this.fresh('/OscNewlyEnrlStuListBRTE', { TchrId });
  getAccListSurvey = (TechId: Code, AcYear: Code) =>
    this.fresh<OoscStudentRow[]>('/OOSCAcYearWiseStudList', { TechId, AcYear });
  GetOoscOtherDistrict = (DistId: Code) => this.fresh<ReferredPupil[]>('/OSCstudentsget', { DistId });
  getNvrEnrolmentStudentListPhaseTwo = (TchrId: Code, District: Code) =>
    this.fresh<NeverEnrolledLists>('/OOSCNvrEnrlStudListPhaseTwo', { TchrId, District });
  OoscNvrEnrollSave = (body: Save<SurveyDayCheck | NeverEnrolledRecord>) => this.save('/OoscNvrEnrollSave', body);
  OoscNvrEnrollGet = (TchrId: Code) => this.fresh<(SurveyDayCheck & { id: Code })[]>('/OoscNvrEnrollGet', { TchrId });
  OoscSurveyAdmGet = (school_id: Code, student_id: Code) =>
    this.fresh<Partial<OoscSurveyRecord>[]>('/OoscSurveyAdmGet', { school_id, student_id });
  OoscSurveyAdmStudGet = (school_id: Code) => this.fresh<SurveyedPupil[]>('/OoscSurveyAdmStudGet', { school_id });
  OoscNewSurveySave = (body: Save<OoscSurveyRecord>) => this.save('/OoscSurveyAdmCUD', body);

  // Legacy out-of-school questionnaire
  getBRTEStudntDetails = (IndexId: Code) => this.fresh<SavedLegacySurvey[]>('/OscEnrlStuBRTEList', { IndexId });
  getStudentData = (stud_id: Code, SchlId: Code) =>
    this.fresh<SavedLegacySurvey[]>('/OOSCStudInfoGet', { stud_id, SchlId });
  saveOoscData = (body: LegacyOoscSurveyRecord | LegacySurveyDayCheck) => this.save('/OOSCStudCUD', body);
  OoscSurveyData = (TechId: Code) => this.fresh<(LegacySurveyDayCheck & { id: Code })[]>('/OoscSurveyData', { TechId });
  OoscDupliVerfi = (UlorId: Code) => this.fresh<UlorHolder[]>('/OoscDupliVerfi', { UlorId });
  OoscDupliVerfiSave = (body: Save<DuplicateConfirmation>) => this.save('/OoscDupliVerfiSave', body);
  OoscReasonType = () => this.fresh<OoscReasonType[]>('/OoscReasonType');

  // Volunteer scheme
  searchVolunteerById = (VolntrId: Code) =>
    this.fresh<VolunteerSearchRow[]>('/HvbVolSrchAllDist', { VolntrId, GroupId: 2 });
  searchVolunteerByPhone = (MblNo: Code) =>
    this.fresh<VolunteerSearchRow[]>('/HvbVolSrchAllDist', { MblNo, GroupId: 2 });
  getMyInspectionList = (UsrId: Code) => this.fresh<FixedVisitListRow[]>('/HvbVolInspResByUsrId', { UsrId });
  getMyInspectionListUpdated = (teacher_id: Code, GroupId: Code) =>
    this.fresh<SurveyVisitRow[]>('/hvbSurveyget', { teacher_id, GroupId });
  RetrieveIfscBankdet = (ifsc_code: Code) => this.fresh('/RetrieveIfscBankdet', { ifsc_code });
  HvbBankAndSalaryIssueDet = (BlkId: Code) => this.fresh<VolunteerBankIssue[]>('/HvbBankAndSalaryIssueDet', { BlkId });
  saveInspectionDetails = (body: Save<FixedVisitRecord[]>) => this.save('/SaveHvbVolInspResult', body);
  HvbBankAndSalaryDetUpdate = (body: Save<VolunteerBankDetails>) => this.save('/HvbBankAndSalaryDetUpdate', body);
  getTchrMappedVolList = (TchrId: Code) => this.fresh<VolunteerWithMonths[]>('/HvbVolLisByBlkTchr/', { TchrId });
  getHvbStuAttndenceCount = (VolId: Code, Yr: Code, Mnth: Code) => this.fresh('/HvbAtndAbstCnt', { VolId, Yr, Mnth });
  getTimeLineImages = (v_id: Code, year: Code, month: Code) => this.fresh('/HvbAttndceImgDtls', { v_id, year, month });
  saveTimeLineStatus = (body: Save<TimelineStatus[]>) => this.save('/HvbTimLineImgSts', body);
  retriveTmeLineStatus = (VolId: Code, Year: Code, Mnth: Code) =>
    this.fresh<Pick<TimelineStatus, 'Status'>[]>('/HvbTimLineImgStsGet', { VolId, Year, Mnth });
  getNonMarkedAtndVolList = (TchrId: Code, Month: Code) =>
    this.fresh<VolunteerWithMonths[]>('/HvbVolNonMrkdAtdncListTchr', { TchrId, Month });
  getStduentList = (VoluntrId: Code) => this.fresh<CentrePupil[]>('/StuLisMapdWithVoluntr', { VoluntrId });
  HvbVolunMapListByBlk = (body: { TchrId: Code }) => this.list<MappedVolunteer[]>('/HvbVolunMapListByBlk', body);
  HvbVolunResponseTcVerify = (body: Save<VolunteerVerification>) => this.save('/HvbVolunResponseTcVerify', body);
  HVBLeagueVolunteerGet = (TeacherId: Code) =>
    this.fresh<LeadVolunteerCandidate[]>('/HVBLeagueVolunteerGet', { TeacherId });
  HVBLeagueVolunteerVerify = (body: Save<LeadVolunteerChoice[]>) => this.save('/HVBLeagueVolunteerVerify', body);
  HVBLeagueVolunteerVerifyGet = (TeacherId: Code) =>
    this.fresh<LeadVolunteerCandidate[]>('/HVBLeagueVolunteerVerifyGet', { TeacherId });
  HvbCenterVolunJson = (GroupId: Code) => this.fresh<CentreQuestion[]>('/HvbCenterVolunJson', { GroupId });
  HvbVolunCenterResponse = (body: CentreVisitSave) => this.save('/HvbVolunCenterResponse', body);
  S3ImageSave = (body: unknown) => this.save('/S3ImageSave', body);

  // Adult literacy
  /** Kind 1 saves learners, any other volunteer teachers. */
  learnersSave = (kind: Code, body: Save<LiteracyLearnerRecord | LiteracyVolunteerRecord>) =>
    this.save(sameCode(kind, 1) ? '/LrningDetCUD' : '/VlntrDetCUD', body);
  learnerGet = (SchlId: Code) => this.fresh<LiteracyLearnerRow[]>('/LrningDetGet', { SchlId });
  volunteersGet = (SchlId: Code) => this.fresh<LiteracyVolunteerRecord[]>('/VlntrDetGet', { SchlId });
  nilpAttSave = (body: Save<NilpAttendanceRecord[]>) => this.save('/nilpattdent', body);
  nilpattdentGet = (schlId: Code, userTyp: Code) =>
    this.fresh<NilpAttendanceRecord[]>('/nilpattdentGet', { schlId, userTyp });

  // Teacher training and courses
  saveTrainerAttendance = (body: Save<TrainerSession>) => this.save('/TrainerModCUD', body);
  saveTraineeAttendance = (body: Save<TraineeAttendance>) => this.save('/TrainingModCUD', body);
  getTrainnerData = (TrId: Code, AtDate: Code) => this.record<TrainerSession[]>('/TrainerModGet', { TrId, AtDate });
  getTrainingData = (TchId: Code) => this.record<AttendedTraining[]>('/TrainingModGet', { TchId });
  saveCrc = (body: Save<CrcMeetingRecord>) => this.save('/TchrTrainingCrc', body);
  getCrc = (TchrId: Code, TrngId: Code, SsnId: Code, TrngDate: Code) =>
    this.record<{ Sub: Code }[]>('/GetTchrTrngCrc', { TchrId, TrngId, SsnId, TrngDate });
  getTeacherInfo = (TchrId: Code) => this.fresh<{ TchrName: string }[]>('/GetTchrByTchrId', { TchrId });
  saveCrcFeedback = (body: Save<FeedbackAnswer[]>) => this.save('/TchrTrngCrcFeedBack', body);
  getCrcFeedback = (TchrId: Code, TrainDate: Code) => this.record('/GetTchrTrngCrcFeedBack', { TchrId, TrainDate });
  TrainingProgSave = (body: Save<TrainingSessionSave>) => this.save('/TrainingProgSave', body);
  GetTrainProgByTrnrId = () => this.fresh<OpenTrainingSession[]>('/GetTrainProgByTrnrId');
  GetProgDetByOtp = (Type: Code, Otp: Code, Pgrm: Code, Venue: Code) =>
    this.fresh<FoundTrainingSession[]>('/GetProgDetByOtp', { Type, Otp, Pgrm, Venue });
  OtpConnectByRcvr = (body: Save<TrainingJoining>) => this.save('/OtpConnectByRcvr', body);
  GetOtpHistoryByUsr = (Type: Code, PgrmCate: Code) =>
    this.fresh<PastTrainingSession[]>('/GetOtpHistoryByUsr', { Type, PgrmCate });
  GetOtpPgrmList = () => this.fresh<TrainingProgramme[]>('/GetOtpPgrmList');
  TeacherNominationProgram = (body: Save<TeacherNomination[]>) => this.save('/TeacNominProSave', body);
  GetTeacherNominationData = (school_id: Code) => this.fresh<NominatedTeacher[]>('/GetTeacNominPro', { school_id });
  getEventProgramList = (SchlId: Code, ProId: Code) =>
    this.fresh<ProgrammeNomination[]>('/GetTeacNominProID', { SchlId, ProId });

  // Art and culture
  ArpListSchl = ({ school_id, block_id }: Record<'school_id' | 'block_id', Code>) =>
    this.fresh<ArpMappingEntry[]>('/ArpListSchl', { SchlId: school_id, BlkId: block_id });
  AllocateSchlGroups = ({ school_id }: { school_id: Code }) =>
    this.fresh<AllocatedGroup[]>('/AllocateSchlGroups', { SchlId: school_id });
  ArpMappingSchl = (body: Save<ArpMapping[]>) => this.save('/ArpMappingSchl', body);
  ArtspltecherSchl = (SchlId: Code) => this.fresh<ArtSpecialTeacher[]>('/ArtspltecherSchl', { SchlId });
  GetStudList = (SchlId: Code) => this.fresh<StudListEntry[]>('/GetStudList', { SchlId });
  SchlGroupsSave = (body: Save<ArtGroup[]> | ArtGroupEdit) => this.save('/SchlGroupsSave', body);
  SchlBatch = (body: Save<ArtBatch[]>) => this.save('/SchlBatch', body);
  SchlBatchList = (SchlId: Code) => this.fresh<ArtBatch[]>('/SchlBatchList', { SchlId });
  SchlArtSpci = (SchlId: Code) => this.fresh<ArtFacilitatorEntry[]>('/SchlArtSpci', { SchlId });
  SchlGroupsList = ({ school_id, batch_id }: Record<'school_id' | 'batch_id', Code>) =>
    this.fresh<ArtGroup[]>('/SchlGroupsList', { SchlId: school_id, Batchid: batch_id });
  SchlwiseArp = (schlId: Code) => this.fresh<SchoolArpEntry[]>('/SchlwiseArp', { schlId });
  AddStudToGroup = (body: Save<ArtGroupMember[]>) => this.save('/AddStudToGroup', body);
  ArpHmOtpGenerate = (body: Save<ArtOtpRequest>) => this.save('/ArpHmOtpGenerate', body);
  ArpSchlSessDetails = ({ arpId, schoolId }: Record<'arpId' | 'schoolId', Code>) =>
    this.fresh<ArtSessionGroup[]>('/ArpSchlSessDetails', { arp_id: arpId, SchlId: schoolId });
  ArpVerifyOtpGet = ({ ArpId, schlId, SesDate }: Record<'ArpId' | 'schlId' | 'SesDate', Code>) =>
    this.fresh<ArtOtpStatus[]>('/ArpVerifyOtpGet', { ArpId, schlId, SesDate });
  ArpCourMat = ({ ArpId, Mont, Week, Type }: Record<'ArpId' | 'Mont' | 'Week' | 'Type', Code>) =>
    this.fresh<ArtCourseMaterial[]>('/ArpCourMat', { ArpId, Mont, Week, Type });
  ArpVerifyOtp = (body: Save<ArtOtpStart | ArtOtpEnd>) => this.save('/ArpVerifyOtp', body);
  ArpStudRating = (body: Save<ArtPupilRating[]>) => this.save('/ArpStudRating', body);
  ArpFileUploads = (body: Save<ArtGroupUpload>) => this.save('/ArpFileUploads', body);

  // Physical-education tests
  saveRunnningRace = (body: Save<BatteryResult[]>, timeout?: number) => this.save('/SprtsSveScrCUD', body, timeout);
  getPETSavedStudentlist = (SchlId: Code, Class: Code, Sec: Code, EvntId: Code) =>
    this.record<SavedBatteryResult[]>('/SprtsSveScrGetByEvtId', { SchlId, Class, Sec, EvntId });
  getPetStatus = (SchlId: Code, TchrId: Code) => this.record<BatteryCount[]>('/SprtsBtryStudCnt', { SchlId, TchrId });
  saveSportsDetail = (body: Save<PeTeacherDetails>) => this.save('/PetTchrDtls', body);

  // Classroom observation
  GetclsListbyTeach = (teacher_id: Code, month: Code, year: Code) =>
    this.fresh<ObservedLesson[]>('/hmobsreg', { teacher_id, month, year }, this.environment.ulorApiUrlWeb);
  HmobservationSchool = (school_id: Code, date: Code, classId: Code, sec: Code) =>
    this.fresh<Observation[]>('/hmobsreg', { school_id, date, class: classId, sec }, this.environment.ulorApiUrlWeb);

  /** An answer fetched before serves again unless `refresh` is true. */
  private kept<Result = any>(path: string, refresh?: boolean) {
    return this.data.getData<ResponseEnvelope<Result>>(this.environment.ulorApiUrl + path, refresh).then(withBody);
  }

  /** Always asks the server. */
  private fresh<Result = any>(path: string, query?: Record<string, Code>, base = this.environment.ulorApiUrl) {
    return this.data.getData<ResponseEnvelope<Result>>(withQuery(base + path, query), true).then(withBody);
  }

  private record<Result = any>(path: string, query?: Record<string, Code>) {
    const address = withQuery(this.environment.ulorApiUrl + path, query);
    return this.data.getRecord<ResponseEnvelope<Result>>(address).then(withBody);
  }

  /** A reading whose question is a body. */
  private list<Result = any>(path: string, body: unknown) {
    return this.save<Result>(path, body).then(withBody);
  }

  private save<Result = any>(path: string, body: unknown, timeout?: number) {
    return this.data.post<ResponseEnvelope<Result>>(this.environment.ulorApiUrl + path, body, timeout);
  }

  private async fileOf(name: string): Promise<Row | undefined> {
    const file = await this.data.getFile(this.environment.dataCdnUrl + name);
    return file === null ? {} : file;
  }
}

const rosterName = (school: Code, part: 1 | 2) => `korva_attd_${school}_${part}.json`;
