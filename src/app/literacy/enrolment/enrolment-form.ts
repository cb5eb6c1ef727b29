import { computed, Directive, inject, input, signal } from '@angular/core';
import { EnrollmentService } from '../../core/api/enrollment.service';
import { AlertService } from '../../core/feedback/alert.service';
import { LoadingService } from '../../core/feedback/loading.service';
import { Code, ResponseEnvelope, Row, rowsOf, rowsWithin, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { Lists } from '../../core/questions/question';
import { Field, KnownLists, RecordForm } from '../../core/questions/record-form';
import { showFirstGap } from '../../core/ui/first-gap';
import { PickerOption } from '../../core/ui/picker-dialog.component';
import { onOpened } from '../../core/ui/on-opened';
import { People, PeopleService } from '../common/people.service';
import { addressOf, EnrollmentTableSet, tableSet } from './table-set';

/** What tells the two forms apart. */
export interface Plan {
  adding: string;
  updating: string;
  questions: readonly Field[];
  /** What is sent, in this order. */
  fields: readonly string[];
  /** The array in the list of a centre. */
  records: string;
  tables: (set: EnrollmentTableSet) => { tbl_nam: string; log_tbl_nam: string };
  /** Which list of a centre the person is in. */
  list: 1 | 2;
  name: string;
  phone: string;
  read: (id: Code, table: string) => Promise<ResponseEnvelope | undefined>;
  listed: (centre: Code, set: EnrollmentTableSet) => Promise<ResponseEnvelope | undefined>;
  post: (record: Row) => Promise<ResponseEnvelope | undefined>;
  /** The lists that it offers besides the blocks; undefined when one didn't come. */
  lists: () => Promise<KnownLists | undefined>;
  more: () => Promise<Row>;
}

const YOUNGEST = 15;
/** Chosen once for somebody new. */
const PLACE = ['Block', 'SchlID'];

/** Adds a person to a literacy centre, or changes one who is there. Learner and volunteer teacher say the rest. */
@Directive()
export abstract class EnrolmentForm {
  protected readonly service = inject(EnrollmentService);
  private readonly alertService = inject(AlertService);
  private readonly loading = inject(LoadingService);
  private readonly people = inject(PeopleService);

  readonly pageActive = input<string>();
  readonly page = input<string>();
  readonly schoolId = input<string>();
  readonly school = input<string>();
  readonly index = input<string>();

  protected abstract readonly plan: Plan;

  protected readonly isUpdate = computed(() => sameCode(this.page(), 1));
  private readonly questions = computed(() => {
    const { questions, name, list } = this.plan;
    if (!this.isUpdate()) return questions;
    const asked = questions.filter(({ control }) => !PLACE.includes(control));
    return asked.map((question) =>
      // What can't be corrected here must not hold up the rest.
      question.control === name && list === 2 ? { ...question, kind: 'known' as const, format: undefined } : question,
    );
  });
  protected readonly back = computed(() => {
    const [school, pageActive] = [this.school(), this.pageActive()];
    if (!this.isUpdate()) return addressOf('/tabs/enrollment', { pageActive });
    const page = this.plan.list;
    return addressOf('/tabs/teachstudent', { schoolId: this.schoolId(), page, school, pageActive });
  });

  /** With the questions that it was made for. */
  protected readonly entry = signal<{ form: RecordForm; questions: readonly Field[] } | undefined>(undefined);
  /** The record as it was opened, and what was sent since without an answer. */
  private versions: Row[] = [];
  private readonly offered = signal<KnownLists>({});
  protected readonly lists = computed((): Lists => ({ ...this.offered(), centres: this.centres }));

  /** What the form needs: its lists and, to be changed, the record. */
  protected readonly known = new SavedRecord<void, { lists: KnownLists; row?: Row }>(
    async () => {
      const [blocks, lists, stored] = await Promise.all([
        this.isUpdate() ? {} : this.service.getBlock(),
        this.plan.lists(),
        this.isUpdate() ? this.stored() : null,
      ]);
      if (!blocks || !lists || stored === undefined) return undefined;
      const options = optionsOf((blocks as Row)['blockList'], 'block_name', 'block_id');
      return { lists: { ...lists, blocks: options }, row: stored ?? undefined };
    },
    ({ lists, row }) => {
      this.offered.set(lists);
      this.start(row);
    },
  );

  private readonly centres = async (block: Code) => {
    const ask = () => this.service.getSchoolList(block);
    const answer = await this.loading.during('Loading Please Wait...', ask, 5000);
    return answer && sorted(optionsOf(answer.result, 'school_name', 'school_id'));
  };

  protected readonly isUnsaved = () => !!this.entry()?.form.dirty;
  readonly ionViewWillEnter = onOpened(
    () => [this.pageActive(), this.page(), this.schoolId(), this.index()],
    () => {
      this.entry.set(undefined);
      return this.known.read();
    },
  );

  /** The record as the server has it; null when it has none, undefined when that can't be known. */
  private async stored(): Promise<Row | null | undefined> {
    const { tbl_nam } = this.plan.tables(tableSet(this.pageActive()));
    const answer = await this.plan.read(this.index(), tbl_nam);
    const row = rowsOf(answer)[0];
    return answer && (row ? withoutZeros(row) : null);
  }

  private start(row?: Row) {
    const questions = this.questions();
    const form = row ? RecordForm.with(row, questions, this.offered()) : new RecordForm(questions);
    this.versions = [form.getRawValue()];
    this.entry.set({ form, questions });
  }

  protected readonly save = async () => {
    const { form } = this.entry()!;
    if (form.invalid) {
      form.markAllAsTouched();
      showFirstGap();
      return this.alertService.error('Please Fill all the Required Fields');
    }
    if (Number(form.value['AGE']) < YOUNGEST) {
      return this.alertService.error(`Please enter a age between ${YOUNGEST} - 99`);
    }
    const answer = await (this.isUpdate() ? this.update(form) : this.add(form));
    if (!this.alertService.outcome(answer) || this.entry()?.form !== form) return;
    if (this.isUpdate()) form.markAsPristine();
    else this.start();
  };

  private async add(form: RecordForm) {
    return this.people.add(this.asPeople(), form, await this.record(form.getRawValue()));
  }

  private async update(form: RecordForm) {
    const [id, SchlID] = [this.index(), this.schoolId()];
    const { key, post } = this.asPeople();
    const own = form.getRawValue();
    const answer = await this.people.correct(key, {
      id,
      form,
      known: this.versions,
      stored: async () => {
        const row = await this.stored();
        return row
          ? RecordForm.with(row, this.questions(), this.offered()).getRawValue()
          : row === null
            ? {}
            : undefined;
      },
      post: async (answers) => post(await this.record({ ...answers, IndxID: id, SchlID })),
    });
    if (answer?.dataStatus) this.versions = [own];
    return answer;
  }

  private async record(answers: Row): Promise<Row> {
    const all = { ...answers, ...(await this.plan.more()), ...this.plan.tables(tableSet(this.pageActive())) };
    return Object.fromEntries(this.plan.fields.map((field) => [field, (all as Row)[field]]));
  }

  private asPeople(): People {
    const { records, name, phone, listed, post, tables } = this.plan;
    const set = tableSet(this.pageActive());
    return {
      key: `literacy/${tables(set).tbl_nam}`,
      id: 'IndxID',
      school: 'SchlID',
      name,
      phone,
      age: 'AGE',
      listed: async ({ SchlID }) => {
        const answer = await listed(SchlID, set);
        return answer && rowsWithin(answer.result?.[records]);
      },
      post,
    };
  }
}

/** "0" is how the server says that there is none. */
const withoutZeros = (row: Row): Row => {
  const none = ['Aadhar', 'Email'].filter((field) => field in row && sameCode(row[field], 0));
  return { ...row, ...Object.fromEntries(none.map((field) => [field, ''])) };
};

export const optionsOf = (rows: unknown, label: string, value: string): PickerOption[] =>
  rowsWithin(rows).map((row) => ({ label: row[label], value: row[value] }));

export const sorted = (options: PickerOption[]) =>
  options.toSorted((a, b) => Number(a.label > b.label) - Number(a.label < b.label));
