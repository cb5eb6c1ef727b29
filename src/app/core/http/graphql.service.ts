import { inject, Injectable } from '@angular/core';
import { AppEnvironment, GraphqlEndpoint } from '../settings/app-environment';
import { DataService } from './data.service';
import { ResponseEnvelope } from './envelope';

interface GraphqlAnswer<T> {
  data?: T | null;
  errors?: { message: string }[];
}

/** What has no answer after so long (ms) counts as failed. */
const PATIENCE = 60_000;

@Injectable({ providedIn: 'root' })
export class GraphqlService {
  private readonly data = inject(DataService);
  private readonly environment = inject(AppEnvironment);

  /** As the other servers answer: accepted with the data, or refused with the server's words. Undefined without an answer. */
  async ask<T>(
    endpoint: GraphqlEndpoint,
    query: string,
    variables: Record<string, unknown> = {},
  ): Promise<ResponseEnvelope<T> | undefined> {
    const address = this.environment.graphqlUrls[endpoint];
    const answer = await this.data.post<GraphqlAnswer<T>>(address, { query, variables }, PATIENCE);
    if (!answer) return undefined;
    const { data, errors } = answer;
    return data && !errors?.length
      ? { dataStatus: true, result: data }
      : { dataStatus: false, message: errors?.[0]?.message };
  }

  /** The answer's data; undefined when the request failed or the server reported an error. */
  async send<T>(...request: Parameters<GraphqlService['ask']>): Promise<T | undefined> {
    return (await this.ask<T>(...request))?.result;
  }
}
