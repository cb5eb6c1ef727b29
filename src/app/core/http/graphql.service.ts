import { inject, Injectable } from '@angular/core';
import { AppEnvironment, GraphqlEndpoint } from '../settings/app-environment';
import { DataService } from './data.service';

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

  /** The answer's data; undefined when the request failed or the server reported an error. */
  async send<T>(
    endpoint: GraphqlEndpoint,
    query: string,
    variables: Record<string, unknown> = {},
  ): Promise<T | undefined> {
    const address = this.environment.graphqlUrls[endpoint];
    const answer = await this.data.post<GraphqlAnswer<T>>(address, { query, variables }, PATIENCE);
    return answer?.errors?.length ? undefined : (answer?.data ?? undefined);
  }
}
