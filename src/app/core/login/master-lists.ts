import { inject, Injectable } from '@angular/core';
import { DataService } from '../http/data.service';
import { Row } from '../http/envelope';
import { AppEnvironment } from '../settings/app-environment';
import { KeyValueStoreService } from '../storage/key-value-store.service';

const LISTS = [
  { file: 'govt_aided_and_partial_aided.json', list: 'govt_aided', key: 'volnteerSchool' },
  { file: 'cognates_language_wise.json', list: 'language', key: 'language' },
  { file: 'statewise.json', list: 'state', key: 'state' },
  { file: 'base_app_dist_master.json', list: 'base_app', key: 'district' },
];

/** Lists that forms offer later, also offline. */
@Injectable({ providedIn: 'root' })
export class MasterLists {
  private readonly data = inject(DataService);
  private readonly store = inject(KeyValueStoreService);
  private readonly environment = inject(AppEnvironment);

  /** Each is stored as it arrives; resolves when all have, or failed. */
  async fetch() {
    await Promise.all(
      LISTS.map(async ({ file, list, key }) => {
        const content = await this.data.getRecord<Row>(this.environment.dataCdnUrl + file);
        if (content?.[list]) this.store.insertData_Replace(key, { result: content[list] });
      }),
    );
  }
}
