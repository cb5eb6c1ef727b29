import { inject, Injectable } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { openOutside } from '../../core/device/outside';
import { AlertService } from '../../core/feedback/alert.service';
import { UploadService } from '../../core/files/upload.service';
import { Code, sameCode } from '../../core/http/envelope';
import { UnansweredService } from '../../core/http/unanswered.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { today } from '../../core/ui/day';
import { StoredFilesService } from '../stored-files.service';
import { CONTENT_FILE, CrcMeetingRecord, meetingRecord } from './meeting';

/** The meetings of the cluster resource centres: what they are about, and what their facilitators record. */
@Injectable({ providedIn: 'root' })
export class CrcService {
  private readonly ulorService = inject(UlorService);
  private readonly uploadService = inject(UploadService);
  private readonly unanswered = inject(UnansweredService);
  private readonly alertService = inject(AlertService);
  private readonly files = inject(StoredFilesService);
  private readonly session = inject(UserSessionService);

  getJson() {
    return this.files.getJson(CONTENT_FILE);
  }

  /** What was recorded this morning. */
  getCrc(programme: Code) {
    return this.ulorService.getCrc(this.session.ulor_username(), programme, 1, today());
  }

  /** One of a morning that got no answer is not sent a second time. */
  saveCrc(known: Partial<CrcMeetingRecord>) {
    const records = meetingRecord({ TchrId: this.session.ulor_username(), ...known });
    const post = () => this.ulorService.saveCrc({ records });
    if (!sameCode(records.Session, 1)) return post();
    return this.unanswered.sendOnce(
      `crcMeeting/${records.TrainId}`,
      { ...records, day: today() },
      async () => {
        const answer = await this.getCrc(records.TrainId);
        return answer && !!answer.dataStatus && sameCode(answer.result?.[0]?.['Sub'], records.Subj);
      },
      post,
    );
  }

  async onDownloadPdf(name: string | undefined) {
    if (!name) return;
    const address = await this.uploadService.addressOf(name);
    if (address) openOutside(address);
    else this.alertService.refused(undefined, 'Error in getting document');
  }
}
