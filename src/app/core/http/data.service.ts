import { HttpClient, HttpErrorResponse, HttpEvent, HttpResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { filter, firstValueFrom, map, Observable } from 'rxjs';
import { AppEnvironment } from '../settings/app-environment';
import { withQuery } from './address';
import { Code, ResponseEnvelope, Row } from './envelope';

/**
 * Every request of the app goes out here. The promise gives the answer, or undefined when the request failed; it
 * never rejects. It never settles at all when the session that asked has ended meanwhile.
 */
@Injectable({ providedIn: 'root' })
export class DataService {
  private readonly http = inject(HttpClient);
  private readonly environment = inject(AppEnvironment);
  private readonly cache = new Map<string, unknown>();

  /** An answer fetched before serves again, unless `refresh` is anything but false. */
  async getData<T = ResponseEnvelope>(address: string, refresh: unknown = false): Promise<T | undefined> {
    const kept = refresh === false ? this.cache.get(address) : undefined;
    if (kept) return kept as T;
    const answer = await this.getRecord<T>(address);
    if (answer !== undefined) this.cache.set(address, answer);
    return answer;
  }

  getDataDjango<T = ResponseEnvelope>(address: string, refresh?: unknown) {
    return this.getData<T>(address, refresh);
  }

  getFileWithParams<T = ResponseEnvelope>(address: string, parameters: Record<string, Code>, refresh?: unknown) {
    return this.getData<T>(withQuery(address, parameters), refresh);
  }

  getDataWithParamsFiles<T = ResponseEnvelope>(address: string, parameters: Record<string, Code>, refresh?: unknown) {
    return this.getFileWithParams<T>(address, parameters, refresh);
  }

  getRecord<T = ResponseEnvelope>(address: string): Promise<T | undefined> {
    return answerOf(this.read<T>(address));
  }

  /** A file, or null when there is none of that name: it says 403 where the names are nobody's business. */
  getFile<T = Row>(address: string): Promise<T | null | undefined> {
    const isMissing = (error: unknown) => error instanceof HttpErrorResponse && [403, 404].includes(error.status);
    return firstValueFrom(this.read<T>(address)).catch((error) => (isMissing(error) ? null : undefined));
  }

  private read<T>(address: string): Observable<T> {
    return answerIn(this.http.get<T>(address, PROGRESS));
  }

  /** With a `timeout` (ms) a request that has no answer by then counts as failed. */
  post<T = ResponseEnvelope>(address: string, body: unknown, timeout?: number): Promise<T | undefined> {
    return answerOf(answerIn(this.http.post<T>(address, body, { ...PROGRESS, timeout })));
  }

  /** Sends a file or a text as it is; what the storage answers is text, and empty as a rule. */
  put(address: string, body: Blob | string): Promise<string | undefined> {
    return answerOf(answerIn(this.http.put(address, body, { ...PROGRESS, responseType: 'text' })));
  }

  postLogin<T = ResponseEnvelope>(path: string, body: unknown): Promise<T | undefined> {
    return this.post<T>(this.environment.ulorLoginUrl + path, body);
  }

  clearCache() {
    this.cache.clear();
  }

  /** Turns the rows of a table into records: the i-th column name holds the i-th value. */
  dataFormat(rows: (string | readonly unknown[])[], columns: string | readonly string[] | Record<string, string>) {
    const names: string[] = Object.values(columns);
    return rows.map((row) => Object.fromEntries(names.map((name, i) => [name, row[i]])));
  }
}

/** What tells its progress may take its time, and counts as failed once nothing has moved for long. */
const PROGRESS = { observe: 'events', reportProgress: true } as const;

const answerOf = <T>(request: Observable<T>): Promise<T | undefined> => firstValueFrom(request).catch(() => undefined);

const answerIn = <T>(transfer: Observable<HttpEvent<T>>): Observable<T> =>
  transfer.pipe(
    filter((event) => event instanceof HttpResponse),
    map((answer) => answer.body as T),
  );
