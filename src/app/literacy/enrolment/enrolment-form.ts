import { computed, Directive, ElementRef, inject, input, signal } from '@angular/core';
import { EnrollmentService } from '../../core/api/enrollment.service';
import { AlertService } from '../../core/feedback/alert.service';
import { LoadingService } from '../../core/feedback/loading.service';
import { EditedList } from '../../core/http/edited-record';
import { Code, ResponseEnvelope, Row, rowsOf, rowsWithin, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { Lists } from '../../core/questions/question';
import { Field, KnownLists, RecordForm } from '../../core/questions/record-form';
import { showFirstGap } from '../../core/ui/first-gap';
import { PickerOption } from '../../core/ui/picker-dialog.component';
import { onOpened } from '../../core/ui/on-opened';
import { changedTo, EditedField, FIELD_RULES, fieldsOf, recordOf } from '../common/edited-fields';
import { People, PeopleService } from '../common/people.service';
import { addressOf, EnrollmentTableSet, tableSet } from './table-set';

interface Tables {
  tbl_nam: string;
  log_tbl_nam: string;
}

/** What tells the two forms apart. */
export interface Plan {
  adding: string;
  updating: string;
  questions: readonly Field[];
  /** What is sent, in this order. */
  fields: readonly string[];
  /** The array in the list of a centre. */
  records: string;
  tables: (set: EnrollmentTableSet) => Tables;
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

/** What is open, with the questions that its form was made for. */
interface Entry {
  form: RecordForm;
  questions: readonly Field[];
  /** Of somebody who is there already. */
  id: Code;
  tables: Tables;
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
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;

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

  private readonly tables = computed(() => this.plan.tables(tableSet(this.pageActive())));
  protected readonly entry = signal<Entry | undefined>(undefined);
  private readonly offered = signal<KnownLists>({});
  protected readonly lists = computed((): Lists => ({ ...this.offered(), centres: this.centres }));

  /** What the form needs: its lists and, to be changed, the record. */
  protected readonly known = new SavedRecord<void, { lists: KnownLists; stored?: ResponseEnvelope<Row> }>(
    async () => {
      const [blocks, lists, stored] = await Promise.all([
        this.isUpdate() ? {} : this.service.getBlock(),
        this.plan.lists(),
        this.isUpdate() ? this.stored(this.index(), this.tables()) : null,
      ]);
      if (!blocks || !lists || stored === undefined) return undefined;
      const options = optionsOf((blocks as Row)['blockList'], 'block_name', 'block_id');
      return { lists: { ...lists, blocks: options }, stored: stored ?? undefined };
    },
    ({ lists, stored }) => {
      this.offered.set(lists);
      this.start(stored);
    },
  );

  private fields: readonly EditedField[] = [];
  protected readonly person = new EditedList<Entry, ResponseEnvelope<Row>, EditedField>({
    ...FIELD_RULES,
    name: ({ id, tables }) => `literacy/${tables.tbl_nam}/${id}`,
    ask: ({ id, tables }) => this.stored(id, tables),
    rows: ({ result = {} }, { questions }) => fieldsOf(this.formWith(result, questions).getRawValue()),
    show: (fields, _, { form }) => {
      this.fields = fields;
      form.patchValue(recordOf(fields));
    },
  });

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

  private async stored(id: Code, { tbl_nam }: Tables): Promise<ResponseEnvelope<Row> | undefined> {
    const [row] = rowsOf(await this.plan.read(id, tbl_nam));
    return row && { dataStatus: true, result: withoutZeros(row) };
  }

  private formWith = (row: Row, questions: readonly Field[]) => RecordForm.with(row, questions, this.offered());

  private start(stored?: ResponseEnvelope<Row>) {
    const questions = this.questions();
    const form = stored?.result ? this.formWith(stored.result, questions) : new RecordForm(questions);
    const entry = { form, questions, id: this.index(), tables: this.tables() };
    this.entry.set(entry);
    this.person.know(entry, stored ?? { dataStatus: true });
  }

  protected readonly save = async () => {
    const entry = this.entry()!;
    const { form } = entry;
    if (form.invalid) {
      form.markAllAsTouched();
      showFirstGap();
      return this.alertService.error('Please Fill all the Required Fields');
    }
    if (Number(form.value['AGE']) < YOUNGEST) {
      return this.alertService.error(`Please enter a age between ${YOUNGEST} - 99`);
    }
    const isUpdate = this.isUpdate();
    const isSaved = await (isUpdate ? this.update(entry) : this.add(entry));
    if (!isSaved || this.entry() !== entry) return;
    if (isUpdate) return form.markAsPristine();
    this.start();
    return this.element.querySelector('ion-content')?.scrollToTop(); // for the next person
  };

  private async add({ form, tables }: Entry): Promise<boolean> {
    const record = await this.record(form.getRawValue(), tables);
    return this.alertService.outcome(await this.people.add(this.asPeople(tables), form, record));
  }

  private update({ form, id: IndxID, tables }: Entry): Promise<boolean> {
    const SchlID = this.schoolId();
    this.fields = changedTo(form.getRawValue(), this.fields);
    return this.person.save(() =>
      this.person.replace(this.fields, async (fields) => {
        const record = await this.record({ ...recordOf(fields), IndxID, SchlID }, tables);
        return this.alertService.outcome(await this.plan.post(record));
      }),
    );
  }

  private async record(answers: Row, tables: Tables): Promise<Row> {
    const all: Row = { ...answers, ...(await this.plan.more()), ...tables };
    return Object.fromEntries(this.plan.fields.map((field) => [field, all[field]]));
  }

  private asPeople(tables: Tables): People {
    const { records, name, phone, listed, post } = this.plan;
    const set = tableSet(this.pageActive());
    return {
      key: `literacy/${tables.tbl_nam}`,
      id: 'IndxID',
      school: 'SchlID',
      name,
      phone,
      age: 'AGE',
      listed: async ({ SchlID }) => {
        const answer = await listed(SchlID, set);
        return answer && rowsWithin(answer.result?.[records]);
      },
      whole: async (row) => {
        const answer = await this.stored(row['IndxID'], tables);
        return answer && { ...row, ...answer.result };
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
