import { inject, Injectable } from '@angular/core';
import { DataService } from '../core/http/data.service';
import { AppEnvironment } from '../core/settings/app-environment';
import { MonthOption } from './monthly-status';

/** The months that the pages of the centres' attendance offer. */
@Injectable({ providedIn: 'root' })
export class MonthFilesService {
  private readonly data = inject(DataService);
  private readonly environment = inject(AppEnvironment);

  async read(name: string): Promise<readonly MonthOption[] | undefined> {
    const file = await this.data.getFile(`${this.environment.dataCdnUrl}hvb_atten_timeline/${name}.json`);
    return file === undefined ? undefined : (file?.['result'] ?? []);
  }
}
