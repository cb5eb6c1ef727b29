import { Injectable } from '@angular/core';
import { Choice, QuestionService } from '../../core/feedback/question.service';

/** Why a book goes, with the code that the server takes. */
export const DELETE_REASONS: readonly Choice[] = [
  { label: 'Book Damaged', value: '1' },
  { label: 'Book Lost', value: '2' },
  { label: 'Book Not Returned', value: '3' },
];
const OTHERS: Choice = { label: 'Others', value: '4' };

/** The library's questions. */
@Injectable({ providedIn: 'root' })
export class ReasonService extends QuestionService {
  /** Why a book is deleted. With `others` the user may give a reason in own words. */
  async forDeleting(
    book: string,
    { others = false } = {},
  ): Promise<{ Reason: string; ReasonText: string } | undefined> {
    const about = { header: 'Delete', subHeader: 'Reason for deleting book', message: `Book Name : ${book}` };
    const choices = others ? [...DELETE_REASONS, OTHERS] : DELETE_REASONS;
    for (;;) {
      const missing = 'Please select the reason for delete';
      const Reason = await this.choose({ ...about, buttons: ['No', 'Yes'] }, choices, missing);
      if (!Reason) return undefined;
      if (Reason !== OTHERS.value) return { Reason, ReasonText: '' };
      const wordless = 'Please enter the valid information for delete';
      const ReasonText = await this.write({ ...about, buttons: ['Cancel', 'Submit'] }, 'Reason', wordless);
      if (ReasonText) return { Reason, ReasonText };
    }
  }
}
