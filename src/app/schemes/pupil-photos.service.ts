import { inject, Injectable } from '@angular/core';
import { UlorService } from '../core/api/ulor.service';
import { UploadService } from '../core/files/upload.service';
import { Code } from '../core/http/envelope';

/** The passport photos of pupils. */
@Injectable({ providedIn: 'root' })
export class PupilPhotosService {
  private readonly ulorService = inject(UlorService);
  private readonly uploadService = inject(UploadService);

  /** Where the photo of an application can be read or, without one, the one that the school has of the pupil. */
  async addressOf(key: string | null | undefined, name: Code): Promise<string | undefined> {
    if (key) return this.uploadService.addressOf(key);
    const answer = await this.ulorService.getstudentimage(`Students_ulor/${name ?? ''}`);
    return typeof answer?.result === 'string' ? answer.result : undefined;
  }
}
