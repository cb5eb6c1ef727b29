import { Injectable } from '@angular/core';
import type { ReliefDetails } from '../../core/api/schemes';
import { ResponseEnvelope } from '../../core/http/envelope';

/** What the two steps of an application know of each other. */
@Injectable({ providedIn: 'root' })
export class ReliefStepsService {
  /** What the server had of the pupil when the first step was shown. */
  details?: ResponseEnvelope<ReliefDetails[]>;
  /** As it was handed on, and sent last or overtaken by another phone: the first step isn't unsaved then. */
  decided = '';
}
