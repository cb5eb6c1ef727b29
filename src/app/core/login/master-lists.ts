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

  /** Each is stored as it arrives. */
  fetch() {
    for (const { file, list, key } of LISTS) {
      this.data.getRecord<Row>(this.environment.dataCdnUrl + file).then((content) => {
        if (content?.[list]) this.store.insertData_Replace(key, { result: content[list] });
      });
    }
  }
}
