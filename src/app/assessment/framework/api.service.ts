import { effect, EffectRef, inject, Injectable, Injector, signal } from '@angular/core';
import { patiently } from '../../core/feedback/patiently';
import { withQuery } from '../../core/http/address';
import { ConnectionStatus, NetworkService } from '../../core/device/network.service';
import { Code, ResponseEnvelope, Row, sameCode, withBody } from '../../core/http/envelope';
import { AlertService } from '../../core/feedback/alert.service';
import { UploadService } from '../../core/files/upload.service';
import {
  Accepted,
  AnswerSheet,
  AssessmentWindow,
  BaselineReportRow,
  ClassroomOnServer,
  KnownResult,
  LevelGroupRow,
  Listed,
  LoChartRow,
  QvAnswer,
  RecognizedText,
  ResultRow,
  SchoolScore,
  StoredScore,
  Submitted,
  TermScoreRow,
  WindowPupil,
} from './answers';
import { AssessmentSettings } from './assessment-settings';
import { addItem, deleteItem, getAllItems, openDatabase } from './photo-store';
import { mediaOf, Question } from './questions';
import { accepted, findWindow } from './records';
import { UserInfo } from './user-info';

/** Skipped for one of these reasons, a pupil is still to be assessed. */
const COMES_BACK = ['Can be assessed later', 'Absent today'];

/** The client of the assessment API, and what the assessment pages hand to each other while the app runs. */
@Injectable({ providedIn: 'root' })
export class ApiService extends AssessmentSettings {
  private readonly alertService = inject(AlertService);
  private readonly network = inject(NetworkService);
  private readonly uploadService = inject(UploadService);
  private readonly injector = inject(Injector);
  private networkToasts?: EffectRef;
  private readonly context: Record<string, Code> = {};
  private handedOver: Row[] = [];

  // Results: rows of the offline queues, as JSON text in `data`
  /** Puts its argument into an array itself: given a one-row array, the text holds an array in an array. */
  saveBaselineAssessmentDetails = (value: unknown) => this.submit('submit_Assessment', [value]);
  saveBaselineAssessmentQueueDetails = (rows: ResultRow[]) => this.submit('summative_load_submit', rows);
  saveFromativeAssessmentDetails = (rows: ResultRow[]) => this.submit('submit_Assessment_weekly', rows);
  saveFromativeAssessment_A_Details = (rows: ResultRow[]) => this.submit('submit_formativeA_list1', rows);
  saveColasticAssessment_Details = (rows: ResultRow[]) => this.submit('submit_scholastic', rows);
  saveSummativeAssessmentQueuDetails = (rows: ResultRow[]) => this.submit('summative_load_submit', rows);
  summativeManualEtry = (rows: ResultRow[]) => this.submit('summative_load_submit_man', rows);

  // The way out for a batch that the server did not accept: true once it is uploaded as a file
  saveFormativeJson = (rows: ResultRow[]) => this.uploadResults('FormativeJson', rows);
  saveSummativeJson = (rows: ResultRow[]) => this.uploadResults('SummativeJson', rows);

  // What is recorded of a whole school
  QV_GetAssResult_new = (body: Body<'student_ids' | 'access_ids'>) =>
    this.post<{ result: Listed<KnownResult> }>('QV_GetAssResult_new', body);
  QV_GetAssResult_scholastic = (body: Body<'term_id' | 'school_id'>) =>
    this.post<{ result: Listed<SchoolScore> }>('QV_GetAssResult_scholastic', body);
  QV_GetAssResult_faa = (body: Body<'term_id' | 'school_id'>) =>
    this.post<{ result: Listed<SchoolScore> }>('QV_GetAssResult_faa1', body);

  // Settings and questions
  saveClassRoomDetails = (
    body: Body<'school_id' | 'username' | 'classtype_id' | 'medium_instruction_id' | 'subject_id' | 'class_id'>,
  ) => this.post('saveClassRoom', body);
  getClassRoomDetailsAll = (body: Body<'username' | 'school_id' | 'acadamicname'>) =>
    this.post<{ records: ClassroomOnServer }>('getClassRoomDetails', body);
  getformationterms = (body: Body<'academic_year' | 'month_year' | 'assessment_type' | 'school_id'>) =>
    this.post<{ records: Listed<AssessmentWindow> }>('get_Appsetting', body);
  getStudentsQuestions = (
    body: Body<'assessment_type' | 'class' | 'medium' | 'subject' | 'school_id' | 'class_sections'> &
      Partial<Body<'academic_year'>>,
  ) => this.post<{ records: Listed<WindowPupil> }>('getQuestions', body);
  getassessedStudentsQuestions = (body: Body<'username' | 'assess_id' | 'school_id'>) =>
    this.post<{ record: Listed<KnownResult> }>('check_submitAssessment', body);
  getColastic_Submit_Data = (body: Body<'student_id' | 'assess_id' | 'academic_id'>) =>
    this.post<{ record: Listed<StoredScore> }>('saved_colastic_scores', body);
  getClassWiseGroupList = (body: Row = {}) => this.post('get_grouplist', body);
  getClassRoomCount = (body: Row) => this.post('check_subjectCount', body);
  pdfSummativeAssessmentDetails = (body: Row) => this.post('summative_pdf_generate', body);
  postOcrResult1 = (sheet: AnswerSheet) => this.post('qv_ocr_upload', sheet);

  // Reports
  getAssessment_BaselineReport = (body: Body<'school_id' | 'class' | 'academic_year'>) =>
    this.post<{ record: Listed<BaselineReportRow> }>('get_baseline_report', body);
  getgroupQuestions = (body: Body<'teacher_id'>) =>
    this.post<{ record: Listed<LevelGroupRow> }>('get_group_buttons', body);
  get_students_term_score = (body: Body<'school_id' | 'class' | 'term' | 'academic_id' | 'section'>) =>
    this.post<{ result: Record<string, TermScoreRow> }>('get_students_term_score', body);
  getStudentreportachived = (body: Body<'school_id' | 'class' | 'term' | 'academic_id'>) =>
    this.post<{ result: Record<string, TermScoreRow> }>('get_students_term_score_archived', body);
  getStudentsinglereportachived = (body: Body<'student_id' | 'term' | 'academic_id'>) =>
    this.post<{ result: TermScoreRow }>('get_student_report_card_archived', body);

  /** The session knows it too, when the device has lost the record. */
  user = async (): Promise<UserInfo | null> =>
    (await this.store.getData<UserInfo>('userInfo')) ?? {
      username: String(this.session.ulor_username()),
      school_id: this.session.schoolKey(),
      token: '',
      school_name: String(this.session.school_name() ?? ''),
    };

  /** When the chosen assessment of a class and subject is open. */
  windowOf(classNumber: Code, subject: Code): AssessmentWindow | undefined {
    const assessment_type = this.getdataassessed_typeid();
    return findWindow(this.get_Appsetting(), { class: classNumber, subject, assessment_type });
  }

  /** The server's copy of the classroom settings; its academic year becomes the current one. */
  async classroomOnServer() {
    const user = await this.user();
    const year = new Date().getFullYear();
    const answer = await this.getClassRoomDetailsAll({
      username: user?.username,
      school_id: user?.school_id,
      acadamicname: `${year} - ${year + 1}`,
    });
    const years = answer?.records?.academic_year_details;
    if (years?.length) this.setacadamic_yearid(years[0].id);
    return answer;
  }

  /** Whether the answer is a success; what the server says against it is shown. */
  succeeded<Asked>(answer: QvAnswer<Asked> | undefined): answer is Accepted<Asked> {
    if (accepted(answer)) return true;
    this.alertService.refused(answer && { message: (answer as QvAnswer).msg });
    return false;
  }

  /** The network may be gone when the questions are asked: the browser keeps their pictures and sounds. */
  fetchMedia(questions: Iterable<Question>) {
    for (const file of mediaOf(questions)) {
      fetch(this.environment.ImgUrl + file, { mode: 'no-cors', priority: 'low', cache: 'force-cache' }).catch(
        () => undefined,
      );
    }
  }

  getLearningJourneyChart({
    school_id,
    class_id,
    section,
    term,
    acYr,
  }: Body<'school_id' | 'class_id' | 'section' | 'term' | 'acYr'>) {
    const query = { school_id, class_id, class_section: section, term, acYr };
    const address = withQuery(`${this.environment.ulor4Django}/lrnJrnChartGet`, query);
    return this.data.getDataDjango<ResponseEnvelope<LoChartRow[]>>(address, true).then(withBody);
  }

  /** Asks the vision service for the handwriting on a photo. */
  recognizeText(base64: string) {
    const { QVGapiUrl, QVGapiKey } = this.environment;
    const request = {
      image: { content: base64 },
      features: [{ type: 'TEXT_DETECTION' }],
      imageContext: { languageHints: ['en-t-i0-handwrit'] },
    };
    return this.data.post<RecognizedText>(withQuery(QVGapiUrl, { key: QVGapiKey }), { requests: [request] });
  }

  /** The pupils marked as assessed among those handed over, for pages that watch. */
  readonly totalStudentsAssesedClass1 = signal<Row[]>([]);
  getStudetnlistQuestions = (pupils: Row[]) => void (this.handedOver = pupils);
  markAssessed = (roll: Code) => this.mark(roll, { isAssessed: true });
  markSkipped = (roll: Code, reason: string) =>
    this.mark(roll, {
      isSkipped: true,
      skippedReason: reason,
      ...(!COMES_BACK.includes(reason) && { isAssessed: true }),
    });

  readonly openDatabase = openDatabase;
  readonly getAllItems = getAllItems;
  readonly addItem = addItem;
  readonly deleteItem = deleteItem;

  // The chosen assessment types
  getdataassessed_typeid = () => this.context['type'];
  setdataassessed_typeid = (id: Code) => void (this.context['type'] = id);
  getbaselinedataassessed_typeid = () => this.context['baseline'];
  setbaselinedataassessed_typeid = (id: Code) => void (this.context['baseline'] = id);
  getdataassessed_typeformativeid = () => this.context['formative'];
  setdataassessed_typeformativeid = (id: Code) => void (this.context['formative'] = id);
  getdataassessed_typeformativeAid = () => this.context['formativeA'];
  setdataassessed_typeformativeAid = (id: Code) => void (this.context['formativeA'] = id);
  getdataassessed_typesummativeid = () => this.context['summative'];
  setdataassessed_typesummativeid = (id: Code) => void (this.context['summative'] = id);
  getdataassessed_typemonthlyid = () => this.context['monthly'];
  setdataassessed_typemonthlyid = (id: Code) => void (this.context['monthly'] = id);
  getdataassessed_typecolasticid = () => this.context['coScholastic'];
  setdataassessed_typecolasticid = (id: Code) => void (this.context['coScholastic'] = id);

  /** 0 online, 1 offline. */
  get previousStatus(): ConnectionStatus {
    return this.network.getCurrentNetworkStatus();
  }

  /** From the first call on, a toast tells when the network goes or comes back. */
  initializeNetworkEvents() {
    let last = this.network.getCurrentNetworkStatus();
    this.networkToasts ??= effect(
      () => {
        const status = this.network.getCurrentNetworkStatus();
        if (status !== last)
          this.displayToast(status === ConnectionStatus.Online ? 'network:online' : 'network:offline');
        last = status;
      },
      { injector: this.injector },
    );
  }

  /** A toast at the top with a heading, as some assessment pages show it. */
  displayToast(message: string, isError = false) {
    return this.alertService.showToast({
      header: isError ? 'Error!' : 'Success!',
      message,
      duration: 3000,
      position: 'top',
      cssClass: isError ? 'toast-custom-class-error' : 'toast-custom-class-success',
    });
  }

  private mark(roll: Code, state: Row) {
    this.handedOver = this.handedOver.map((pupil) => (sameCode(pupil['roll'], roll) ? { ...pupil, ...state } : pupil));
    this.totalStudentsAssesedClass1.set(this.handedOver.filter((pupil) => pupil['isAssessed']));
  }

  private async uploadResults(name: string, rows: ResultRow[]): Promise<boolean> {
    const bucket = `${this.environment.uploadsBucket}/qv_unp`;
    const target = await patiently(this.uploadService.getSignedUrl(bucket, 'json', name, 300), undefined, 30_000);
    if (!target?.url) return false;
    const file = new Blob([JSON.stringify(rows)], { type: 'application/json' });
    return (await this.uploadService.uploadFile(target.url, file)) !== undefined;
  }

  private submit(path: string, rows: unknown[]) {
    return this.post<Submitted>(path, { data: JSON.stringify(rows) });
  }

  private post<Asked>(path: string, body: Row) {
    return this.data.post<QvAnswer<Asked>>(this.environment.QV_API_URL + path, body).then(withBody);
  }
}

/** What a request tells. */
type Body<Names extends string> = Record<Names, Code>;
