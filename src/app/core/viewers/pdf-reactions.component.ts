import { Component, computed, inject, input, OnInit, output, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { UlorService } from '../api/ulor.service';
import { AlertService } from '../feedback/alert.service';
import { Code, sameCode } from '../http/envelope';
import { UserSessionService } from '../session/user-session.service';
import { IconActionComponent } from '../ui/icon-action.component';
import { IONIC } from '../ui/ionic';

/** The document of a course that is being read. */
export interface CourseDocument {
  pdfName?: string;
  grade?: Code;
  unit?: Code;
  period?: Code;
}

const LIKED = 1;
const DISLIKED = 0;
type Reaction = typeof LIKED | typeof DISLIKED;

/** What a reader thinks of a course document: a thumb up or down, and a comment. */
@Component({
  selector: 'app-pdf-reactions',
  imports: [IONIC, IconActionComponent],
  template: `
    @for (thumb of thumbs(); track thumb.name) {
      <app-icon-action
        [name]="thumb.name"
        [icon]="thumb.chosen ? thumb.icon : thumb.icon + '-outline'"
        [color]="thumb.chosen ? 'primary' : 'medium'"
        [attr.aria-current]="thumb.chosen"
        [run]="thumb.run"
      />
    }
    <ion-input
      aria-label="Comments"
      placeholder="Comments"
      [maxlength]="200"
      [value]="comment()"
      (ionInput)="comment.set($event.detail.value ?? '')"
    />
    <app-icon-action name="Send" icon="send" [run]="send" />
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      width: 100%;
      padding: 0 8px;
    }
    ion-input {
      flex: 1;
      margin: 0 8px;
    }
  `,
})
export class PdfReactionsComponent implements OnInit {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
  private readonly alertService = inject(AlertService);
  private readonly nav = inject(NavController);

  readonly document = input.required<CourseDocument>();
  readonly saved = output();

  readonly comment = signal('');
  private readonly reaction = signal<Reaction | undefined>(undefined);
  /** Chosen in this dialog. */
  private last?: Reaction;
  private IndexId: Code = '';

  protected readonly thumbs = computed(() => [
    this.thumb('Like', 'thumbs-up', LIKED),
    this.thumb('Dislike', 'thumbs-down', DISLIKED),
  ]);

  async ngOnInit() {
    const { grade, unit, period } = this.document();
    const { session } = this;
    const answer = await this.ulorService.getBookLikeList(session.teacher_id(), session.school(), grade, unit, period);
    const row = answer?.result?.[0];
    if (!row) return;
    this.IndexId = row.IndexId;
    this.reaction.set([LIKED, DISLIKED].find((reaction) => sameCode(reaction, row.Reactions)) as Reaction | undefined);
  }

  protected readonly send = () => this.save(this.last);

  private thumb(name: string, icon: string, reaction: Reaction) {
    const chosen = this.reaction() === reaction;
    const run = () => {
      this.reaction.set(chosen ? undefined : reaction);
      this.last = reaction;
      return this.save(reaction);
    };
    return { name, icon, chosen, run };
  }

  private async save(Reactions?: Reaction) {
    const { pdfName, grade, unit, period } = this.document();
    const answer = await this.ulorService.saveBookLikeData({
      records: {
        IndexId: this.IndexId,
        SchlId: this.session.school(),
        TchId: this.session.teacher_id(),
        Reactions,
        Grade: grade,
        Unit: unit,
        Period: period,
        PdfNme: pdfName,
        Comments: this.comment() || undefined,
      },
    });
    if (this.alertService.outcome(answer)) this.saved.emit();
    else if (answer) await this.nav.navigateForward('/tabs/spoken-english');
  }
}
