import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { ReportComponent, ReportWords } from '../../../core/files/report.component';
import { Code } from '../../../core/http/envelope';
import { UserSessionService } from '../../../core/session/user-session.service';
import { AppEnvironment } from '../../../core/settings/app-environment';
import { REPORT_YEARS } from '../../framework/report-years';
import { calcTerm, overallOf, PupilTermReport, ReportSubject } from '../grades';
import { REPORT_CARD_TEXTS } from './report-card-texts';

export type CardLanguage = keyof typeof REPORT_CARD_TEXTS;

export interface ReportCard {
  pupil: PupilTermReport;
  language: CardLanguage;
  subjects: readonly ReportSubject[];
  section: Code;
  term: Code;
}

/** A pupil's term report on one page, made when asked for. */
@Component({
  selector: 'app-report-card',
  imports: [ReportComponent],
  templateUrl: './report-card.component.html',
  styleUrl: './report-card.component.css',
})
export class ReportCardComponent {
  private readonly session = inject(UserSessionService);
  protected readonly environment = inject(AppEnvironment);
  private readonly report = viewChild.required(ReportComponent);
  readonly busy = computed(() => this.report().busy());

  protected readonly card = signal<ReportCard | undefined>(undefined);
  protected readonly reportContent = computed(() => REPORT_CARD_TEXTS[this.card()?.language ?? 'Eng']);
  protected readonly overall = computed(() => overallOf(this.card()!.pupil));
  protected readonly termNumber = computed(() => calcTerm(this.card()!.term));
  protected readonly lines = computed(() => {
    const { pupil, subjects, language } = this.card()!;
    const name = language === 'Tam' ? 'tamLabel' : 'label';
    return pupil.subWiseRec.map((line) => ({
      ...line,
      subject: subjects.find(({ value }) => value === line.subjectId)?.[name] ?? '',
    }));
  });
  protected readonly skills = ['skill1', 'skill2', 'skill3', 'skill4'] as const;
  protected readonly year = REPORT_YEARS.card;
  protected readonly school = { name: this.session.school_name(), udise: this.session.udise_code() };

  protected readonly words: ReportWords = {
    saved: 'PDF saved successfully',
    opened: 'PDF opened successfully',
    notMade: 'Error generating PDF',
    notSaved: 'Access denied',
    notOpened: 'Error opening PDF',
  };

  print(card: ReportCard) {
    return this.report().print(async () => {
      this.card.set(card);
      return true;
    });
  }
}
