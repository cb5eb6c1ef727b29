import { inject, Injectable } from '@angular/core';
import { AppEnvironment, GraphqlEndpoint } from '../settings/app-environment';
import { DataService } from './data.service';

interface GraphqlAnswer<T> {
  data?: T | null;
  errors?: { message: string }[];
}

@Injectable({ providedIn: 'root' })
export class GraphqlService {
  private readonly data = inject(DataService);
  private readonly environment = inject(AppEnvironment);

  /**
   * The answer's data; undefined when the request failed or the server reported an error. With a `timeout` (ms) a request
   * that gets no answer counts as failed.
   */
  async send<T>(
    endpoint: GraphqlEndpoint,
    query: string,
    variables: Record<string, unknown> = {},
    timeout?: number,
  ): Promise<T | undefined> {
    const address = this.environment.graphqlUrls[endpoint];
    const answer = await this.data.post<GraphqlAnswer<T>>(address, { query, variables }, timeout);
    return answer?.errors?.length ? undefined : (answer?.data ?? undefined);
  }
}
