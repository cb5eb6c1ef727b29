import { inject, Injectable } from '@angular/core';
import type { CrcContentFile, CrcMeetingRecord } from '../../core/api/training';
import { UlorService } from '../../core/api/ulor.service';
import { openOutside } from '../../core/device/outside';
import { AlertService } from '../../core/feedback/alert.service';
import { UploadService } from '../../core/files/upload.service';
import { Code, ResponseEnvelope, rowsOf, sameCode } from '../../core/http/envelope';
import { SENT_BEFORE, UnansweredService } from '../../core/http/unanswered.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { today } from '../../core/ui/day';
import { StoredFilesService } from '../stored-files.service';
import { CONTENT_FILE, meetingRecord } from './meeting';

/** `count` is that of the records with its subject before. */
interface SentMeeting {
  records: CrcMeetingRecord;
  day: string;
  count: number;
}

/** The meetings of the cluster resource centres: what they are about, and what their facilitators record. */
@Injectable({ providedIn: 'root' })
export class CrcService {
  private readonly ulorService = inject(UlorService);
  private readonly uploadService = inject(UploadService);
  private readonly unanswered = inject(UnansweredService);
  private readonly alertService = inject(AlertService);
  private readonly files = inject(StoredFilesService);
  private readonly session = inject(UserSessionService);

  getJson(): Promise<CrcContentFile | undefined> {
    return this.files.getJson(CONTENT_FILE);
  }

  /** What was recorded today, in the morning (1) or the afternoon (2). */
  getCrc(programme: Code, session: Code) {
    return this.ulorService.getCrc(this.session.ulor_username(), programme, session, today());
  }

  saveCrc(known: Partial<CrcMeetingRecord>): Promise<ResponseEnvelope | undefined> {
    const records = meetingRecord({ TchrId: this.session.ulor_username(), ...known });
    const kind = `crcMeeting/${records.TrainId}/${records.Session}`;
    return this.unanswered.inTurn(kind, records, () => this.add(kind, records));
  }

  /**
   * Each save makes a new record, and the server tells only their subjects. So they are counted before: when a save got no
   * answer, the next one knows whether it has arrived.
   */
  private async add(kind: string, records: CrcMeetingRecord) {
    const listed = await this.getCrc(records.TrainId, records.Session);
    if (!listed) return undefined;
    const countOf = (subject: Code) => rowsOf(listed).filter(({ Sub }) => sameCode(Sub, subject)).length;
    const sent = await this.unanswered.sent<SentMeeting>(kind);
    if (sent?.day === today() && countOf(sent.records.Subj) > sent.count) {
      await this.unanswered.settled(kind);
      return JSON.stringify(sent.records) === JSON.stringify(records) ? { dataStatus: true } : SENT_BEFORE;
    }
    const record: SentMeeting = { records, day: today(), count: countOf(records.Subj) };
    return this.unanswered.send(kind, record, () => this.ulorService.saveCrc({ records }));
  }

  async onDownloadPdf(name: string | undefined) {
    if (!name) return;
    const address = await this.uploadService.addressOf(name);
    if (address) openOutside(address);
    else this.alertService.refused(undefined, 'Error in getting document');
  }
}
