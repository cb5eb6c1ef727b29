import { inject, Injectable } from '@angular/core';
import type { FormDefinition } from '../../core/api/forms';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { KeyValueStoreService } from '../../core/storage/key-value-store.service';

/** Said when `open` or `save` rejects. */
export const FULL = "This device can't keep the answers. Please free some space and try again";

/** Of each question; null when there is none. */
export type SectionAnswers = Record<string, string | null>;
/** By record, then by section. */
type StoredAnswers = Record<string, Record<string, SectionAnswers>>;
type SavedSections = Record<string, string[]>;

const without = <T>(map: Record<string, T> | undefined, key: Code): Record<string, T> =>
  Object.fromEntries(Object.entries(map ?? {}).filter(([other]) => !sameCode(other, key)));

/** The record whose form is being filled, and the answers that wait on the device until all of it is sent. */
@Injectable({ providedIn: 'root' })
export class OpenRecordService {
  private readonly store = inject(KeyValueStoreService);
  /** Since the app was started. */
  opened?: Code;

  async definition(): Promise<FormDefinition | undefined> {
    return JSON.parse((await this.store.getData<string>('apiJson')) ?? 'null') ?? undefined;
  }

  keepDefinition(definition: FormDefinition) {
    return this.store.set('apiJson', JSON.stringify(definition));
  }

  /** Null until a record has been opened. */
  key = () => this.store.getData<Code>('dbPk');

  /** What the list calls the record. */
  name = () => this.store.getData<Code>('recordName');

  /** What decides which sections and questions apply to the record. */
  async conditions(): Promise<Row> {
    return JSON.parse((await this.store.getData<string>('conCol')) ?? '{}');
  }

  async open(formId: Code, key: Code, name: Code, conditions: Row) {
    this.opened = key;
    await this.store.update<Code[]>('dbPkList', (keys) => [
      ...(keys ?? []).filter((other: Code) => !sameCode(other, key)),
      key,
    ]);
    await this.store.set('fromId', formId);
    await this.store.set('recordName', name);
    await this.store.set('conCol', JSON.stringify(conditions));
    await this.store.set('dbPk', key);
  }

  async close() {
    await this.store.removeKey('dbPk');
    await this.store.removeKey('conCol');
  }

  /** Opened on this device and not sent yet. */
  async pending(): Promise<Code[]> {
    return (await this.store.getData<Code[]>('dbPkList')) ?? [];
  }

  async answers(key: Code): Promise<Record<string, SectionAnswers>> {
    return (await this.store.getData<StoredAnswers>('dynamicFromSecData'))?.[String(key)] ?? {};
  }

  async savedSections(key: Code): Promise<string[]> {
    return (await this.store.getData<SavedSections>('sectionStatus'))?.[String(key)] ?? [];
  }

  /** Rejects when the device can't keep them. */
  save(key: Code, section: string, answers: SectionAnswers) {
    const place = String(key);
    return this.store.changeUnsent(['dynamicFromSecData', 'sectionStatus'], ([stored, marks]) => {
      const saved = marks?.[place] ?? [];
      return [
        ['dynamicFromSecData', { ...stored, [place]: { ...stored?.[place], [section]: answers } }],
        ['sectionStatus', { ...marks, [place]: saved.includes(section) ? saved : [...saved, section] }],
      ];
    });
  }

  /** The server has these answers. What was changed since they were sent stays. */
  forget(key: Code, sent: Record<string, SectionAnswers>) {
    return this.store.changeUnsent(['dynamicFromSecData', 'sectionStatus', 'dbPkList'], ([stored, marks, keys]) =>
      JSON.stringify(stored?.[String(key)]) === JSON.stringify(sent)
        ? [
            ['dynamicFromSecData', without(stored, key)],
            ['sectionStatus', without(marks, key)],
            ['dbPkList', (keys ?? []).filter((other: Code) => !sameCode(other, key))],
          ]
        : [],
    );
  }
}
