import { inject, Injectable } from '@angular/core';
import type { FormDefinition, FormEnvelope, FormSubmit } from '../../core/api/forms';
import { withQuery } from '../../core/http/address';
import { DataService } from '../../core/http/data.service';
import { Code, Row, rowsWithin, Save, withBody } from '../../core/http/envelope';
import { ofSession } from '../../core/session/of-session';
import { AppEnvironment } from '../../core/settings/app-environment';

const FORM = 174;

export const COMPLETED = 'Assesment alreay completed by this teacher';

export const isAccepted = (answer: FormEnvelope | undefined) =>
  Number(answer?.status) === 200 && Number(answer?.dataStatus) === 1;

@Injectable({ providedIn: 'root' })
export class DynamicFormService {
  private readonly data = inject(DataService);
  private readonly environment = inject(AppEnvironment);

  jsonFetch(id: Code = FORM): Promise<FormEnvelope | undefined> {
    const address = withQuery(`${this.environment.ulorApiUrl3}/JSONfetch`, { id });
    return this.data.getData<FormEnvelope>(address, true).then(withBody);
  }

  DynmcFrmAnswrSave(body: Save<FormSubmit>): Promise<FormEnvelope | undefined> {
    return this.data.post(`${this.environment.ulorApiUrl3}/DynmcFrmAnswrSave`, body);
  }

  /**
   * A file that a definition names may lie anywhere: it is asked for without the department's headers. One that is missing,
   * or holds no list, is an empty one; undefined when nobody answered.
   */
  async file<T = Row>(address: string): Promise<T[] | undefined> {
    const answer = await ofSession(fetch(address, { cache: 'no-store' })).catch(() => undefined);
    if (!answer || answer.status >= 500) return undefined;
    const text = await ofSession(answer.text()).catch(() => undefined); // the line may be cut in the middle
    return text === undefined ? undefined : answer.ok ? (listIn(text) as T[]) : [];
  }
}

function listIn(text: string): Row[] {
  try {
    return rowsWithin(JSON.parse(text));
  } catch {
    return [];
  }
}

/** Of the records that were sent; undefined when that is no list. Throws when the definition's text makes no sense. */
export function completedKeys({ completed }: FormDefinition): readonly Code[] | undefined {
  const keys: unknown = JSON.parse(completed || '[]') ?? [];
  return Array.isArray(keys) ? keys : undefined;
}

export const namesIn = (columns: string | undefined): string[] => columns?.split(',') ?? [];
