import { inject, Injectable } from '@angular/core';
import { UlorService } from '../api/ulor.service';
import { rowsOf } from '../http/envelope';

const KEY = 'acYear';

/** The name of the current academic year: null where the server has none, undefined when it can't be known. */
@Injectable({ providedIn: 'root' })
export class AcademicYearService {
  private readonly ulorService = inject(UlorService);

  /** Since the app's start. What is stored from before may be last year's. */
  private wasTold = false;

  /** The dashboard asks first, but its answer may be late, or lost. */
  async current(): Promise<string | null | undefined> {
    const stored = localStorage.getItem(KEY);
    if (this.wasTold && stored) return stored;
    const answer = await this.ulorService.GetAcYear();
    const year: string | undefined = rowsOf(answer)[0]?.['name'];
    if (year) {
      localStorage.setItem(KEY, year);
      this.wasTold = true;
    }
    return answer && localStorage.getItem(KEY); // another question may have had its answer meanwhile
  }
}
