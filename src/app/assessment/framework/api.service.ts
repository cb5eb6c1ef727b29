import { effect, EffectRef, inject, Injectable, Injector, signal } from '@angular/core';
import { patiently } from '../../core/feedback/patiently';
import { withQuery } from '../../core/http/address';
import { ConnectionStatus, NetworkService } from '../../core/device/network.service';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { AlertService } from '../../core/feedback/alert.service';
import { UploadService } from '../../core/files/upload.service';
import { AssessmentSettings } from './assessment-settings';
import { addItem, deleteItem, getAllItems, openDatabase } from './photo-store';
import { mediaOf, Question } from './questions';
import { accepted, AssessmentWindow, findWindow, QvAnswer } from './records';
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
  saveBaselineAssessmentQueueDetails = (rows: Row[]) => this.submit('summative_load_submit', rows);
  saveFromativeAssessmentDetails = (rows: Row[]) => this.submit('submit_Assessment_weekly', rows);
  saveFromativeAssessment_A_Details = (rows: Row[]) => this.submit('submit_formativeA_list1', rows);
  saveColasticAssessment_Details = (rows: Row[]) => this.submit('submit_scholastic', rows);
  saveSummativeAssessmentQueuDetails = (rows: Row[]) => this.submit('summative_load_submit', rows);
  summativeManualEtry = (rows: Row[]) => this.submit('summative_load_submit_man', rows);

  // The way out for a batch that the server did not accept: true once it is uploaded as a file
  saveFormativeJson = (rows: Row[]) => this.uploadResults('FormativeJson', rows);
  saveSummativeJson = (rows: Row[]) => this.uploadResults('SummativeJson', rows);

  // What is recorded of a whole school
  QV_GetAssResult_new = (body: Row) => this.postMuch('QV_GetAssResult_new', body);
  QV_GetAssResult_scholastic = (body: Row) => this.postMuch('QV_GetAssResult_scholastic', body);
  QV_GetAssResult_faa = (body: Row) => this.postMuch('QV_GetAssResult_faa1', body);

  // Settings, questions, reports
  saveClassRoomDetails = (body: Row) => this.post('saveClassRoom', body);
  getClassRoomDetailsAll = (body: Row) => this.post('getClassRoomDetails', body);
  getformationterms = (body: Row) => this.post('get_Appsetting', body);
  getStudentsQuestions = (body: Row) => this.post('getQuestions', body);
  getassessedStudentsQuestions = (body: Row) => this.post('check_submitAssessment', body);
  getAssessment_BaselineReport = (body: Row) => this.post('get_baseline_report', body);
  getgroupQuestions = (body: Row) => this.post('get_group_buttons', body);
  getClassWiseGroupList = (body: Row = {}) => this.post('get_grouplist', body);
  getClassRoomCount = (body: Row) => this.post('check_subjectCount', body);
  pdfSummativeAssessmentDetails = (body: Row) => this.post('summative_pdf_generate', body);
  getColastic_Submit_Data = (body: Row) => this.post('saved_colastic_scores', body);
  get_students_term_score = (body: Row) => this.post('get_students_term_score', body);
  getStudentreportachived = (body: Row) => this.post('get_students_term_score_archived', body);
  getStudentsinglereportachived = (body: Row) => this.post('get_student_report_card_archived', body);
  postOcrResult1 = (body: Row) => this.post('qv_ocr_upload', body);

  user = () => this.store.getData<UserInfo>('userInfo');

  /** When the chosen assessment of a class and subject is open. */
  windowOf(classNumber: Code, subject: Code): AssessmentWindow | undefined {
    const assessment_type = this.getdataassessed_typeid();
    return findWindow(this.get_Appsetting(), { class: classNumber, subject, assessment_type });
  }

  /** The server's copy of the classroom settings; its academic year becomes the current one. */
  async classroomOnServer(): Promise<QvAnswer | undefined> {
    const user = await this.user();
    const year = new Date().getFullYear();
    const answer = await this.getClassRoomDetailsAll({
      username: user?.username,
      school_id: user?.school_id,
      acadamicname: `${year} - ${year + 1}`,
    });
    const years = answer?.['records']?.academic_year_details;
    if (years?.length) this.setacadamic_yearid(years[0].id);
    return answer;
  }

  /** Whether the answer is a success; what the server says against it is shown. */
  succeeded(answer: QvAnswer | undefined): answer is QvAnswer & { dataStatus: true | 1 } {
    if (accepted(answer)) return true;
    this.alertService.refused(answer && { message: answer.msg });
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

  getLearningJourneyChart({ school_id, class_id, section, term, acYr }: Row) {
    const query = { school_id, class_id, class_section: section, term, acYr };
    return this.data.getDataDjango(withQuery(`${this.environment.ulor4Django}/lrnJrnChartGet`, query), true);
  }

  /** Asks the vision service for the handwriting on a photo. */
  recognizeText(base64: string) {
    const { QVGapiUrl, QVGapiKey } = this.environment;
    const request = {
      image: { content: base64 },
      features: [{ type: 'TEXT_DETECTION' }],
      imageContext: { languageHints: ['en-t-i0-handwrit'] },
    };
    return this.data.postMuch<Row>(withQuery(QVGapiUrl, { key: QVGapiKey }), { requests: [request] });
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

  private async uploadResults(name: string, rows: Row[]): Promise<boolean> {
    const bucket = `${this.environment.uploadsBucket}/qv_unp`;
    const target = await patiently(this.uploadService.getSignedUrl(bucket, 'json', name, 300), undefined, 30_000);
    if (!target?.url) return false;
    const file = new Blob([JSON.stringify(rows)], { type: 'application/json' });
    return (await this.uploadService.uploadFile(target.url, file)) !== undefined;
  }

  private submit(path: string, rows: unknown[]) {
    return this.postMuch(path, { data: JSON.stringify(rows) });
  }

  /** A dead connection must not keep the results behind it from being sent. */
  private postMuch(path: string, body: Row) {
    return this.data.postMuch<QvAnswer>(this.environment.QV_API_URL + path, body).then(withBody);
  }

  private post(path: string, body: Row) {
    return this.data.post<QvAnswer>(this.environment.QV_API_URL + path, body).then(withBody);
  }
}

/** An answer without a body says that there is nothing, as a refusal does. */
const withBody = (answer: QvAnswer | null | undefined): QvAnswer | undefined =>
  answer === null ? { dataStatus: false } : answer;
