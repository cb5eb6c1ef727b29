import { inject, Injectable } from '@angular/core';
import { UploadService } from '../core/files/upload.service';
import { DataService } from '../core/http/data.service';
import { Row } from '../core/http/envelope';
import { AppEnvironment } from '../core/settings/app-environment';

/** Lists that lie in the storage as JSON files. */
@Injectable({ providedIn: 'root' })
export class StoredFilesService {
  private readonly uploadService = inject(UploadService);
  private readonly data = inject(DataService);
  private readonly bucket = inject(AppEnvironment).uploadsBucket;

  /** Null when there is no such file, undefined when nobody answered. */
  async find(name: string): Promise<Row | null | undefined> {
    const answer = await this.uploadService.getUploadedFiles(this.bucket, name, 1800);
    if (answer === undefined) return undefined;
    return answer?.url ? this.data.getFile(answer.url) : null;
  }

  /** An empty record when there is no such file, undefined when nobody answered. */
  async getJson(name: string): Promise<Row | undefined> {
    const file = await this.find(name);
    return file === null ? {} : file;
  }
}
