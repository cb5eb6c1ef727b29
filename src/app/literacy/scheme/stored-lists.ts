import { inject, Injectable } from '@angular/core';
import { Row } from '../../core/http/envelope';
import { MasterLists } from '../../core/login/master-lists';
import { JsonService } from '../../core/school/json.service';
import { KeyValueStoreService } from '../../core/storage/key-value-store.service';
import { KnownLists } from '../../core/questions/record-form';
import { PickerOption } from '../../core/ui/picker-dialog.component';

/** In their place come the two below, at the end. */
const REPLACED = ['English', 'Undefined', 'Hindi', 'Others'];
const ADDED = [
  { id: 3, language_name: 'Hindi' },
  { id: 8, language_name: 'Others' },
];

/** The lists for learners that the device got at the login, or gets now. */
@Injectable({ providedIn: 'root' })
export class StoredLists {
  private readonly store = inject(KeyValueStoreService);
  private readonly masterLists = inject(MasterLists);
  private readonly json = inject(JsonService);

  async read(): Promise<KnownLists> {
    if (!(await this.rows('state')) || !(await this.rows('language'))) await this.masterLists.fetch();
    const states = this.json.unique((await this.rows('state')) ?? [], ['state_code']);
    return {
      states: states
        .map(({ state_name, state_code }) => ({ label: state_name, value: state_code }))
        .sort(this.json.compareValues('label')),
      languages: this.languages(await this.rows('language')),
    };
  }

  private languages(stored: Row[] | undefined): PickerOption[] {
    if (!stored) return [];
    const rows = stored.filter(({ language_name: name }) => name && !REPLACED.includes(name));
    return this.json.unique([...rows, ...ADDED], ['id']).map(({ id, language_name }) => ({
      label: language_name,
      value: id,
    }));
  }

  private async rows(key: string): Promise<Row[] | undefined> {
    return (await this.store.getData<{ result: Row[] }>(key))?.result;
  }
}
