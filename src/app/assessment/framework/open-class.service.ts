import { inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject } from 'rxjs';
import { Code, sameCode } from '../../core/http/envelope';
import { AuthenticationService } from '../../core/session/authentication.service';
import { KeyValueStoreService } from '../../core/storage/key-value-store.service';
import { ResultRow } from './answers';
import { ClassKey } from './queue-rules';

/** A pupil of an opened class, with the state of the assessment; the other fields travel along unchanged. */
export interface ClassPupil extends ResultRow {
  /** In the school's list. */
  id?: Code;
  /** "Yes" for a child with special needs. */
  cwsn_yn?: string;
  /** Assessed, but the server didn't take the result. */
  reopened?: boolean;
  color_class?: string;
  question_set?: string;
}

/** What a class selection hands to the pages that assess the class. */
export interface OpenClass<P extends ClassPupil = ClassPupil> {
  studentlist: P[];
  /** The class. */
  classdata?: Code;
  subject?: Code;
  subjectkey?: Code;
  term?: Code;
  viewassessment?: boolean;
  week_of_year?: Code;
}

type Change = (pupil: any) => ClassPupil;

/**
 * Keeps the class that is being assessed, one for each kind of assessment. The pupils' questions (`questionset`) stay as
 * they were handed over and lie apart: only the small rest is written anew with each result.
 */
@Injectable({ providedIn: 'root' })
export class OpenClassService {
  private readonly store = inject(KeyValueStoreService);
  readonly changes = new Subject<{ key: ClassKey; change: Change }>();
  readonly openings = new Subject<{ key: ClassKey; chosen: OpenClass }>();
  /** The classes that were opened without what the server has recorded: each with the way to ask again. */
  readonly unread = signal<Partial<Record<ClassKey, () => Promise<void>>>>({});

  constructor() {
    inject(AuthenticationService).ended.subscribe(() => this.unread.set({}));
  }

  async open(key: ClassKey, chosen: OpenClass, askAgain?: () => Promise<void>): Promise<void> {
    const questions = new Map(chosen.studentlist.map((pupil) => [String(pupil.user_id), pupil.questionset]));
    await Promise.all([this.store.set(questionsOf(key), questions), this.store.set(key, eachPupil(chosen, bare))]);
    this.unread.update((unread) => ({ ...unread, [key]: askAgain }));
    this.openings.next({ key, chosen });
  }

  async read<C extends OpenClass>(key: ClassKey): Promise<C | null> {
    const [chosen, questions] = await Promise.all([
      this.store.getData<C>(key),
      this.store.getData<Map<string, unknown>>(questionsOf(key)),
    ]);
    const whole = (pupil: ClassPupil) => {
      const questionset = questions?.get(String(pupil.user_id));
      return questionset === undefined ? pupil : { ...pupil, questionset };
    };
    return chosen && eachPupil(chosen, whole);
  }

  /** Changes pupils in place: by now it may be another class, and more pupils than a page shows. */
  async update<P extends ClassPupil>(key: ClassKey, change: (pupil: P) => P): Promise<void> {
    await this.store
      .update<OpenClass<P> | null>(key, (stored) => stored && eachPupil(stored, (pupil) => bare(change(pupil))))
      .catch((error: unknown) => console.error(`The state of ${key} could not be stored`, error));
    this.changes.next({ key, change });
  }
}

/** For a page's field: the opened class. Once read it follows what is recorded, sent and learnt meanwhile, by any page. */
export class OpenedClass<C extends OpenClass> {
  private readonly classes = inject(OpenClassService);
  private readonly chosen = signal<C | null | undefined>(undefined);
  /** Undefined until it is read, null when none was opened. */
  readonly value = this.chosen.asReadonly();

  constructor(private readonly key: ClassKey) {
    this.classes.changes.pipe(takeUntilDestroyed()).subscribe(({ key: own, change }) => {
      const follow = (pupil: ClassPupil) => {
        const changed = change(pupil);
        return changed === pupil ? pupil : { ...changed, questionset: pupil.questionset };
      };
      if (own === key) this.chosen.update((chosen) => chosen && eachPupil(chosen, follow));
    });
    this.classes.openings.pipe(takeUntilDestroyed()).subscribe(({ key: own, chosen }) => {
      if (own === key) this.chosen.update((before) => before && (chosen as C));
    });
  }

  async read(): Promise<C | null> {
    const chosen = await this.classes.read<C>(this.key);
    this.chosen.set(chosen);
    return chosen;
  }
}

/**
 * The next to be recorded: neither assessed nor skipped. Whom the server refused comes after the others, and the pupil at
 * hand last, so that nobody is held up.
 */
export function nextPupil<P extends ClassPupil>(pupils: readonly P[], atHand?: Code): P | undefined {
  const place = (pupil: P) => (pupil.reopened ? 1 : 0) + (sameCode(pupil.user_id, atHand) ? 2 : 0);
  const open = pupils.filter((pupil) => !pupil.isAssessed && !pupil.isSkipped);
  return open.sort((a, b) => place(a) - place(b))[0];
}

/** There to be assessed again. */
export const reopened = (pupil: ClassPupil): ClassPupil => ({
  ...pupil,
  reopened: true,
  isAssessed: false,
  isSkipped: false,
  skippedReason: '',
  status: '',
  Status: '',
  color_class: '',
  status_of_assessed: undefined,
  student_status: undefined,
  score: null,
});

const questionsOf = (key: ClassKey) => `${key}.questions`;

const eachPupil = <C extends OpenClass<any>>(chosen: C, change: Change): C => ({
  ...chosen,
  studentlist: chosen.studentlist.map(change),
});

const bare = ({ questionset, ...pupil }: ClassPupil) => pupil as ClassPupil;
