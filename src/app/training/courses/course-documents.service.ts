import { inject, Injectable } from '@angular/core';
import { AwsService } from '../../core/api/aws.service';
import type { TrainingListRow } from '../../core/api/training';
import { AlertService } from '../../core/feedback/alert.service';
import { UploadService } from '../../core/files/upload.service';
import { Code, rowsWithin } from '../../core/http/envelope';
import { AppEnvironment } from '../../core/settings/app-environment';

/** The spoken-English course: one document for each period of teaching. */
@Injectable({ providedIn: 'root' })
export class CourseDocumentsService {
  private readonly awsService = inject(AwsService);
  private readonly uploadService = inject(UploadService);
  private readonly alertService = inject(AlertService);
  private readonly bucket = inject(AppEnvironment).contentBucket;

  async getStdClass(grade: Code): Promise<TrainingListRow[] | undefined> {
    const rows = await this.awsService.getTeacherTrainingList(1, 'Spoken', grade);
    return rows && rowsWithin(rows);
  }

  /** Where a period's document can be read. Without one, the user is told. */
  async addressOf(period: TrainingListRow): Promise<string | undefined> {
    const answer = await this.uploadService.getUploadedFiles(this.bucket, period.Content, 1800);
    if (answer === undefined) this.alertService.refused(undefined);
    else if (!answer?.url) this.alertService.error('Error in getting file');
    return answer?.url;
  }
}
