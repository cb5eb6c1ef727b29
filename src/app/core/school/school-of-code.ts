import { computed, inject, resource } from '@angular/core';
import { UlorService } from '../api/ulor.service';
import { Row } from '../http/envelope';

const LENGTH = 11;

/**
 * The school whose UDISE code a field holds, looked up once the code is complete. Another code takes the last school away
 * at once, and a late answer for an earlier one is dropped. To be called where `inject` may be.
 */
export function schoolOfCode(code: () => string | null | undefined) {
  const ulorService = inject(UlorService);
  const answer = resource({
    params: () => (code()?.length === LENGTH ? code()! : undefined),
    loader: ({ params }) => ulorService.getSchoolInfo(params),
  });
  return {
    answer: computed(() => (answer.hasValue() ? answer.value() : undefined)),
    /** The first row: of a code that no school has, it may be there without a school's id. */
    school: computed((): Row | undefined => (answer.hasValue() ? answer.value()?.result?.[0] : undefined)),
    /** Nobody answered: `again` asks once more. */
    hasFailed: computed(() => answer.status() === 'resolved' && !answer.value()),
    again: () => answer.reload(),
  };
}
