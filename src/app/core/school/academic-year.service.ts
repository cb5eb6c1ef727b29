import { inject, Injectable } from '@angular/core';
import { UlorService } from '../api/ulor.service';
import { rowsOf } from '../http/envelope';

const KEY = 'acYear';

/** The name of the current academic year: null where the server has none, undefined when it can't be known. */
@Injectable({ providedIn: 'root' })
export class AcademicYearService {
  private readonly ulorService = inject(UlorService);

  /** The dashboard does, at each start: what is stored may be last year's. */
  async ask(): Promise<string | null | undefined> {
    const answer = await this.ulorService.GetAcYear();
    const year = rowsOf(answer)[0]?.['name'];
    if (year) localStorage.setItem(KEY, year);
    return answer && localStorage.getItem(KEY);
  }

  /** What is stored, or else the server's word: the dashboard's answer may be late, or lost. */
  async current(): Promise<string | null | undefined> {
    return localStorage.getItem(KEY) ?? this.ask();
  }
}
