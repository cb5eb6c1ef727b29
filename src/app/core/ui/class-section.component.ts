import { booleanAttribute, Component, computed, input, model, output } from '@angular/core';
import { Code, Row, sameCode } from '../http/envelope';
import { classLabel } from '../school/class-label';
import { IONIC } from './ionic';
import { PageComponent } from './page.component';
import { RetryComponent } from './retry.component';

/** What a card says below its name; green when all is done there. */
export interface CardMark {
  text?: string;
  done?: boolean;
}

// The sources name these fields differently.
const classOf = (row: Row): Code => row['class_id'] ?? row['ClsID'] ?? row['class'];
const sectionOf = (row: Row): string => String(row['section'] ?? row['Sectn'] ?? '').trim();

/**
 * A page that asks for a class and then for one of its sections, both on cards. Buttons for the end of the header are
 * marked `end`, what helps where there is no class `below`; what else stands in it shows above the classes.
 */
@Component({
  selector: 'app-class-section',
  imports: [IONIC, PageComponent, RetryComponent],
  template: `
    <app-page [heading]="chosen() === undefined ? heading() : 'Section'" [backTo]="backTo()" [backStep]="toClasses()">
      <ng-content select="[end]" ngProjectAs="[end]" />
      @if (chosen() === undefined) {
        <div class="above"><ng-content /></div>
      } @else {
        <p class="above">
          Class
          <b>{{ label(chosen()) }} Std</b>
        </p>
      }
      @if (retry(); as retry) {
        <app-retry [run]="retry" />
      }
      <div class="cards">
        @for (card of cards(); track card.name) {
          <button type="button" class="ion-activatable" [class.done]="card.mark?.done" (click)="open(card)">
            <strong [class.long]="card.name.length > 5">{{ card.name }}</strong>
            {{ chosen() === undefined ? 'Std' : sectionWord() }}
            @if (card.mark?.text; as text) {
              <small>{{ text }}</small>
            }
            <ion-ripple-effect />
          </button>
        }
      </div>
      @if (rows() && !cards().length) {
        <p class="app-empty">{{ empty() }}</p>
        <ng-content select="[below]" />
      }
    </app-page>
  `,
  styles: `
    :host {
      display: contents;
    }
    .above {
      padding: 0 12px;
    }
    .cards {
      display: grid;
      grid-template-columns: repeat(3, minmax(0, 1fr));
      gap: 12px;
      padding: 12px;
    }
    button {
      position: relative;
      display: flex;
      flex-direction: column;
      gap: 4px;
      align-items: center;
      justify-content: center;
      min-height: 88px;
      padding: 10px 4px;
      overflow: hidden;
      font-size: 0.875rem;
      color: inherit;
      background: #fff;
      border-radius: var(--app-radius);
      box-shadow: var(--app-shadow);
    }
    strong {
      font-size: 1.375rem;
      font-weight: 500;
      color: var(--ion-color-primary);
    }
    .long {
      max-width: 100%;
      font-size: 0.875rem;
      line-height: 1.25;
      overflow-wrap: anywhere;
    }
    small {
      font-size: 0.8125rem;
    }
    .done,
    .done strong {
      color: #fff;
      background: var(--ion-color-success);
    }
  `,
})
export class ClassSectionComponent {
  readonly heading = input('Class');
  readonly backTo = input<string>();
  /** In place of it: what the back arrow of the classes does. */
  readonly leave = input<() => unknown>();
  /** A row for each section. Undefined until they have arrived. */
  readonly rows = input.required<readonly Row[] | undefined>();
  /** They can't be had: tries again. */
  readonly retry = input<(() => unknown) | false>(false);
  /** Says why there is no class. */
  readonly empty = input('No Data Found');
  /** The classes stand in the rows' order, not from I to XII. */
  readonly asGiven = input(false, { transform: booleanAttribute });
  readonly sectionWord = input('Section');
  /** For a card's rows: all of the class or, once a class is chosen, that of the section. */
  readonly mark = input<(rows: readonly Row[], isSection: boolean) => CardMark>();
  /** Asked before a class opens; false keeps it closed. */
  readonly mayOpen = input<(classId: Code) => boolean | Promise<boolean>>(() => true);
  /** The class whose sections show. */
  readonly chosen = model<Code>();
  /** The row of the section that was tapped. */
  readonly picked = output<Row>();

  protected readonly label = classLabel;
  protected readonly toClasses = computed(() =>
    this.chosen() === undefined ? this.leave() : () => this.chosen.set(undefined),
  );

  protected readonly cards = computed(() => {
    const rows = this.rows() ?? [];
    const chosen = this.chosen();
    const isSection = chosen !== undefined;
    const groups = isSection
      ? Map.groupBy(
          rows.filter((row) => sameCode(classOf(row), chosen)),
          sectionOf,
        )
      : Map.groupBy(this.asGiven() ? rows : byClass(rows), (row) => String(classOf(row)).trim());
    return [...groups].map(([key, rows]) => ({
      name: isSection ? key : classLabel(key),
      mark: this.mark()?.(rows, isSection),
      isSection,
      rows,
    }));
  });

  /** A class that is tapped again before its sections are drawn is no section. */
  protected async open({ rows, isSection }: { rows: readonly Row[]; isSection: boolean }) {
    const row = rows.at(-1)!;
    if (isSection) this.picked.emit(row);
    else if (await this.mayOpen()(classOf(row))) this.chosen.set(classOf(row));
  }
}

const byClass = (rows: readonly Row[]) => rows.toSorted((a, b) => Number(classOf(a)) - Number(classOf(b)));
