import { inject, Injectable } from '@angular/core';
import { withQuery } from '../../core/http/address';
import { DataService } from '../../core/http/data.service';
import { Code, ResponseEnvelope, Row, rowsWithin } from '../../core/http/envelope';
import { ofSession } from '../../core/session/of-session';
import { AppEnvironment } from '../../core/settings/app-environment';

/** Which form is filled for which records, as the server defines it. */
export interface FormDefinition {
  id: Code;
  form_url: string;
  list_url: string;
  /** Names the field whose value identifies a record. */
  db_pk: string;
  /** Fields that decide which sections and questions apply, and fields that are never shown. */
  condition_col?: string;
  hide_parameters?: string;
  /** A JSON list of the keys of the records that were sent. */
  completed?: string | null;
  form_restriction?: Code;
}

const FORM = 174;

export const COMPLETED = 'Assesment alreay completed by this teacher';

/** These answers name their outcome twice. */
export const isAccepted = (answer: ResponseEnvelope | undefined) =>
  Number(answer?.['status']) === 200 && Number(answer?.dataStatus) === 1;

@Injectable({ providedIn: 'root' })
export class DynamicFormService {
  private readonly data = inject(DataService);
  private readonly environment = inject(AppEnvironment);

  jsonFetch(id: Code = FORM): Promise<ResponseEnvelope | undefined> {
    return this.data.getData(withQuery(`${this.environment.ulorApiUrl3}/JSONfetch`, { id }), true);
  }

  DynmcFrmAnswrSave(body: unknown): Promise<ResponseEnvelope | undefined> {
    return this.data.post(`${this.environment.ulorApiUrl3}/DynmcFrmAnswrSave`, body);
  }

  /**
   * A file that a definition names may lie anywhere: it is asked for without the department's headers. One that is missing,
   * or holds no list, is an empty one; undefined when nobody answered.
   */
  async file(address: string): Promise<Row[] | undefined> {
    const answer = await ofSession(fetch(address, { cache: 'no-store' })).catch(() => undefined);
    if (!answer || answer.status >= 500) return undefined;
    const text = await ofSession(answer.text()).catch(() => undefined); // the line may be cut in the middle
    return text === undefined ? undefined : answer.ok ? listIn(text) : [];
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
