import { Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { AlertService } from '../../../core/feedback/alert.service';
import { EditedList } from '../../../core/http/edited-record';
import { ResponseEnvelope, Row, rowsOf, sameCode } from '../../../core/http/envelope';
import { Lists } from '../../../core/questions/question';
import { QuestionsComponent } from '../../../core/questions/questions.component';
import { KnownLists, RecordForm } from '../../../core/questions/record-form';
import { oneAtATime } from '../../../core/session/one-at-a-time';
import { UserSessionService } from '../../../core/session/user-session.service';
import { showFirstGap } from '../../../core/ui/first-gap';
import { leadBack } from '../../../core/ui/lead-back';
import { UI } from '../../../core/ui/ui';
import { changedTo, EditedField, FIELD_RULES, fieldsOf, recordOf } from '../../common/edited-fields';
import { PeopleService } from '../../common/people.service';
import { NoSchoolComponent } from '../no-school.component';
import { SavedPeopleComponent } from '../saved-people.component';
import { Kind, LEARNER, SchemePeopleService, VOLUNTEER } from '../scheme-people.service';
import { StoredLists } from '../stored-lists';
import { ADD_LEARNERS, MENU, NO_SCHOOL, SAVED, tileOf } from '../tiles';

/** The form on the screen, and the saved row that it changes. */
interface Entry {
  kind: Kind;
  form: RecordForm;
  row?: Row;
}

const filled = <T>(list: readonly T[] | undefined) => (list?.length ? list : undefined);

/** Enrols learners and volunteer teachers, lists those of the school and changes them: the menu's tile says which. */
@Component({
  selector: 'app-learner',
  imports: [UI, NoSchoolComponent, QuestionsComponent, SavedPeopleComponent],
  templateUrl: './learner.page.html',
})
export default class LearnerPage {
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);
  private readonly scheme = inject(SchemePeopleService);
  private readonly people = inject(PeopleService);
  private readonly storedLists = inject(StoredLists);
  private readonly leadBack = leadBack();

  readonly menudata = input<string>();
  protected readonly menuData = computed(() => tileOf(this.menudata(), ADD_LEARNERS));
  protected readonly menu = MENU;
  protected readonly questions = this.scheme.questions;

  private readonly stored = signal<KnownLists>({});
  /** A device may have none of them yet, as after a login without network. */
  protected readonly lists: Lists = {
    states: async () => filled((await this.readLists())['states']),
    languages: async () => filled((await this.readLists())['languages']),
  };
  protected readonly entry = signal<Entry | undefined>(undefined);
  /** Who was open last: their list shows, from their place on. */
  protected readonly last = signal<{ kind: Kind; row: Row } | undefined>(undefined);
  private fields: readonly EditedField[] = [];
  protected readonly person = new EditedList<Entry, ResponseEnvelope<Row>, EditedField>({
    ...FIELD_RULES,
    name: ({ kind, row }) => `${this.scheme.people[kind].key}/${row?.['IndexId']}`,
    ask: async ({ kind, row }) => {
      const answer = await this.scheme.list[kind](this.session.school_id());
      const result = rowsOf(answer).find(({ IndexId }) => sameCode(IndexId, row?.['IndexId']));
      return result && { dataStatus: true, result };
    },
    rows: ({ result = {} }, { kind }) => fieldsOf(this.formWith(result, kind).getRawValue()),
    show: (fields, _, { form }) => {
      this.fields = fields;
      form.patchValue(recordOf(fields));
    },
  });
  private readonly hasSchool = !!this.session.school_id();

  constructor() {
    effect(() => {
      const kind = ([LEARNER, VOLUNTEER] as const).find((kind) => sameCode(kind, this.menuData().id));
      untracked(() => (kind ? this.open({ kind }) : this.entry.set(undefined)));
    });
    void this.readLists();
  }

  private readonly readLists = oneAtATime(async () => {
    const lists = await this.storedLists.read();
    this.stored.set(lists);
    return lists;
  });

  protected isSavedList = () => sameCode(this.menuData().id, SAVED.id);

  /** A fresh form; for a saved person with their row. */
  protected open({ kind, row }: { kind: Kind; row?: Row }) {
    const form = row ? this.formWith(row, kind) : new RecordForm(this.questions[kind], this.session);
    const entry = { kind, form, row };
    this.entry.set(entry);
    this.person.know(entry, { dataStatus: true, result: row });
  }

  private formWith = (row: Row, kind: Kind) => RecordForm.with(row, this.questions[kind], this.stored(), this.session);

  protected readonly isUnsaved = () => !!this.entry()?.form.dirty;

  /** From a saved person to their list. */
  protected readonly toList = () => {
    const { kind, row } = this.entry()!;
    this.last.set(row && { kind, row });
    this.entry.set(undefined);
  };

  protected readonly save = async () => {
    const entry = this.entry()!;
    const { kind, form, row } = entry;
    form.trim();
    const slip = this.repeatedNumbers(entry);
    if (slip) return this.alertService.error(slip);
    if (form.invalid) return this.showGaps(form);

    if (!(await (row ? this.change(entry) : this.add(entry)))) return;
    form.markAsPristine();
    if (this.entry() !== entry) return undefined;
    if (row) return this.toList();
    if (!(await this.leadBack(MENU))) this.open({ kind }); // under another page: who comes back must not save the same person again
  };

  private repeatedNumbers({ kind, form }: Entry): string {
    const names = this.questions[kind]
      .filter(({ control }) => form.controls[control].hasError('repeated'))
      .map(({ label }) => label);
    return names.length ? `Please Fill Valid ${names.join(' and ')}` : '';
  }

  private showGaps(form: RecordForm) {
    form.markAllAsTouched();
    showFirstGap();
    if (!this.hasSchool) this.alertService.error(NO_SCHOOL);
  }

  private async add({ kind, form }: Entry): Promise<boolean> {
    return this.alertService.outcome(await this.people.add(this.scheme.people[kind], form, form.getRawValue()));
  }

  private change({ kind, form }: Entry): Promise<boolean> {
    this.fields = changedTo(form.getRawValue(), this.fields);
    return this.person.replace(this.fields, async (fields) =>
      this.alertService.outcome(await this.scheme.people[kind].post(recordOf(fields))),
    );
  }
}
