import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { ReportComponent } from '../../../core/files/report.component';
import { Code } from '../../../core/http/envelope';
import { AppEnvironment } from '../../../core/settings/app-environment';
import { TermScoreRow } from '../../framework/answers';
import { REPORT_YEARS } from '../../framework/report-years';
import { markOf, sumOfAll } from '../last-year-marks';
import { LAST_YEAR_CARD_TEXTS } from './last-year-card-texts';

export type CardLanguage = keyof typeof LAST_YEAR_CARD_TEXTS;

interface CardFrame {
  language: CardLanguage;
  term: Code;
  school: Code;
}

const SUBJECTS = [
  { id: 48, label: 'tamil' },
  { id: 46, label: 'english' },
  { id: 3, label: 'maths' },
] as const;

/** A pupil's report card of last year. Levels stand as the server sends them; grades are written by hand. */
@Component({
  selector: 'app-last-year-card',
  imports: [ReportComponent],
  templateUrl: './last-year-card.component.html',
  styleUrl: './last-year-card.component.css',
})
export class LastYearCardComponent {
  protected readonly environment = inject(AppEnvironment);
  private readonly report = viewChild.required(ReportComponent);

  protected readonly frame = signal<CardFrame | undefined>(undefined);
  protected readonly pupil = signal<TermScoreRow | undefined>(undefined);
  protected readonly text = computed(() => LAST_YEAR_CARD_TEXTS[this.frame()?.language ?? 'English']);
  protected readonly year = `(${REPORT_YEARS.archive})`;
  protected readonly areas = ['area1', 'area2', 'area3', 'area4'] as const;
  protected readonly subjects = computed(() => {
    const pupil = this.pupil()!;
    return SUBJECTS.map(({ id, label }) => {
      const marks = ['FA(A)', 'FA(B)', 'SA'].map((part) => markOf(pupil, this.frame()!.term, part, id));
      return { label, level: pupil.baseline_group?.[id] ?? '', marks, total: sumOfAll(...marks) };
    });
  });

  print(frame: CardFrame, load: () => Promise<TermScoreRow | undefined>) {
    return this.report().print(async () => {
      const pupil = await load();
      this.frame.set(frame);
      this.pupil.set(pupil);
      return !!pupil;
    });
  }
}
