import { inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/feedback/alert.service';
import { DataService } from '../../core/http/data.service';
import { AppEnvironment } from '../../core/settings/app-environment';
import { SqliteDbService } from '../../core/storage/sqlite-db.service';
import { dynamicFilter, HealthFilters, HealthQuestionMaster, questionPages, questionsOn } from './question-master';
import { PupilPage } from './screening-form';

/** The key of the one row of `health_screen_ques_list`. */
const LIST = 1;

/** What the department asks in a screening. */
@Injectable({ providedIn: 'root' })
export class HealthQuestionsService {
  private readonly data = inject(DataService);
  private readonly environment = inject(AppEnvironment);
  private readonly db = inject(SqliteDbService);
  private readonly alertService = inject(AlertService);

  /** Fetches the questions and keeps them. False when they can't be had, which is said. */
  async jsonConverter(): Promise<boolean> {
    const file = `${this.environment.dataCdnUrl}health24_quest_master_json.json`;
    const master = await this.data.getRecord<HealthQuestionMaster>(file);
    if (!master) {
      this.alertService.warning('Error While getting Questions');
      return false;
    }
    const pages = questionPages(master, this.environment.uploadsPublicUrl);
    try {
      await this.db.replaceRows('health_screen_ques_list', [[null, LIST, JSON.stringify(pages)]], { block_id: LIST });
    } catch (error) {
      console.error('The questions could not be stored', error);
      if (await this.areKept()) return true; // those from before
      this.alertService.error('The questions could not be stored on this device. Please free some space');
      return false;
    }
    return true;
  }

  areKept(): Promise<boolean> {
    return this.db.checkDataExistsWithCondition('health_screen_ques_list', 'block_id', LIST);
  }

  /** What is kept, cut down to what is meant for a pupil. */
  async forPupil(filters: HealthFilters): Promise<PupilPage[]> {
    const [row] = await this.db.getExistData('health_screen_ques_list', LIST, 'block_id');
    const pages = JSON.parse(row['questions']);
    return pages.map((page: { Page_Title: string }, index: number) => ({
      title: page.Page_Title,
      questions: dynamicFilter(questionsOn(pages, index), filters),
    }));
  }
}
