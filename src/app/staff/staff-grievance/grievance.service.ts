import { inject, Injectable } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import type {
  Grievance,
  GrievanceAnswer,
  GrievanceChange,
  GrievanceLevelStatus,
  GrievanceLog,
  GrievanceStaff,
  ListedGrievance,
} from '../../core/api/staff';
import { AlertService } from '../../core/feedback/alert.service';
import { withQuery } from '../../core/http/address';
import { DataService } from '../../core/http/data.service';
import { Code, ResponseEnvelope, rowsOf, sameCode, Save, withBody } from '../../core/http/envelope';
import { Turns } from '../../core/session/turns';
import { UserSessionService } from '../../core/session/user-session.service';
import { AppEnvironment } from '../../core/settings/app-environment';
import { levelStatus, logCopy } from './grievance-records';
import { Language, textsIn } from './grievance-texts';

/** The department fills `{#var#}` in. */
const ACKNOWLEDGEMENT = 'வணக்கம்! தங்களுடைய விண்ணப்பம் {#var#} பெறப்பட்டது. நன்றி !! - Verenia பள்ளிக் கல்வித்துறை - KORVA';

/** Kinds of `onAlert`. */
export const DECLARATION = 1;
export const REFERENCE = 2;

/** Grievances on the training platform, and what is said and sent when one is filed. */
@Injectable({ providedIn: 'root' })
export class GrievanceService {
  private readonly data = inject(DataService);
  private readonly environment = inject(AppEnvironment);
  private readonly session = inject(UserSessionService);
  private readonly alertCtrl = inject(AlertController);
  private readonly alertService = inject(AlertService);
  /** By `IndexId`. */
  readonly reopening = new Turns<Code>();

  TeacherDetailsGet = (teacherId: Code) => this.get<GrievanceStaff[]>('/GetStaffDetails', { teacherId });
  getStaffGrievance = (UserId: Code) => this.get<ListedGrievance[]>('/StfGrvceGET', { Flag: 2, UserId });
  saveStaffGrievance = (body: Save<Grievance | GrievanceChange>): Promise<GrievanceAnswer | undefined> =>
    this.post('/StfGrvceCUD', body);
  staffGrievForw = (body: Save<GrievanceLevelStatus>) => this.post('/grievanceStsCUD', body);
  staffGrievLog = (body: Save<GrievanceLog>) => this.post('/grievanceLog', body);
  SendingSmstoParent = (body: Save<unknown>) =>
    this.data.post(`${this.environment.ulorApiUrlWeb}/SendingSmsParGet1`, body);

  /** The grievances as the platform has them now; undefined when it could not be asked. */
  async list(): Promise<ListedGrievance[] | undefined> {
    const answer = await this.getStaffGrievance(this.session.teacher_id());
    return answer && rowsOf(answer);
  }

  /** The one of that key, as the platform has it now. */
  async stored(IndexId: Code): Promise<ResponseEnvelope<ListedGrievance[]> | undefined> {
    const answer = await this.getStaffGrievance(this.session.teacher_id());
    return (
      answer && {
        ...answer,
        result: rowsOf(answer)
          .filter((row) => sameCode(row.IndexId, IndexId))
          .slice(-1),
      }
    );
  }

  /**
   * What follows an accepted save: the new status at the office that handles the grievance, when it has come that far, and
   * the log's copy, which nobody waits for. False when the office could not be told.
   */
  async follow(
    answer: GrievanceAnswer,
    saved: Grievance | GrievanceChange,
    listed?: ListedGrievance,
    status = 1,
  ): Promise<boolean> {
    const level = listed?.id ? levelStatus(listed, status) : undefined;
    const told = level && (await this.staffGrievForw({ records: level }));
    if (level && !this.alertService.outcome(told)) return !!told;
    this.staffGrievLog({ records: logCopy(saved, answer.IndxID, level) });
    return true;
  }

  /** Acknowledges a new grievance by SMS. */
  async sendOTP(reference: string, mobile: Code) {
    const records = {
      TemplateId: this.environment.grievanceSmsTemplateId,
      MobileNo: Number(mobile),
      TemplateMsg: ACKNOWLEDGEMENT,
      var: { var1: reference },
    };
    const answer = await this.SendingSmstoParent({ records });
    if (answer?.dataStatus) this.alertService.success('Message send successfully');
    else this.alertService.refused(undefined, 'There is some error to send OTP');
  }

  /**
   * Asks for the declaration, or tells the reference of a new grievance. Gives nothing unless "OK" closed
   * it; `values` holds a ticked declaration.
   */
  async onAlert(kind: number, language: Language, reference = ''): Promise<{ values?: number[] } | undefined> {
    const { langJson: text } = textsIn(language);
    const ok = { text: text.Ok, role: 'ok' };
    const alert = await this.alertCtrl.create(
      kind === DECLARATION
        ? {
            header: text.Declaration,
            inputs: [{ type: 'checkbox', name: 'Declaration', value: 1, label: text.DeclarationText }],
            buttons: [{ text: text.Cancel, role: 'cancel' }, ok],
          }
        : {
            header: text.Confirmation,
            message: `${text.ConfirmationText}${reference}.`,
            buttons: [ok],
            backdropDismiss: false,
          },
    );
    await alert.present();
    const { role, data } = await alert.onDidDismiss();
    return role === 'ok' ? (data ?? {}) : undefined;
  }

  private get<Result>(path: string, query: Record<string, Code>) {
    const address = withQuery(this.environment.zarpApiUrl + path, query);
    return this.data.getData<ResponseEnvelope<Result>>(address, true).then(withBody);
  }

  private post(path: string, body: Save<unknown>) {
    return this.data.post(this.environment.zarpApiUrl + path, body);
  }
}
