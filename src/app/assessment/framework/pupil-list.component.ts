import { Component, computed, input } from '@angular/core';
import { AppVersionCommonComponent } from '../../core/ui/app-version-common.component';
import { UI } from '../../core/ui/ui';
import { ClassHeadComponent } from './class-head.component';
import { PupilList } from './pupil-list';
import { SelectComponent } from './select.component';
import { userInfo } from './user-info';

/** The page of a pupil list. */
@Component({
  selector: 'app-pupil-list',
  imports: [UI, ClassHeadComponent, SelectComponent, AppVersionCommonComponent],
  templateUrl: './pupil-list.component.html',
  styles: `
    :host {
      display: contents;
    }
    .unread {
      display: flex;
      gap: 12px;
      align-items: center;
      justify-content: space-between;
      padding: 4px 12px;
      margin: 8px 12px;
      line-height: 1.35;
      background: #fff4d6;
      border-radius: 10px;
    }
    .unread app-action {
      flex: none;
      width: 150px;
    }
    .find {
      display: flex;
      flex-wrap: wrap;
      gap: 10px;
      align-items: end;
      padding: 8px 12px;
    }
    app-select {
      flex: none;
      width: 124px;
    }
    ion-searchbar {
      flex: 1 1 150px;
      padding: 0;
    }
    td ion-button {
      margin: 0;
    }
    /* The smallest phone has room for the pupils first. */
    @media (height <= 600px) {
      .class {
        display: flex;
        flex-direction: column;
      }
      .app-note {
        order: 1;
        margin: 0 16px 16px;
      }
    }
  `,
})
export class PupilListComponent {
  readonly list = input.required<PupilList>();
  protected readonly plan = computed(() => this.list().plan);
  protected readonly sections = computed(() =>
    this.list()
      .sections()
      .map((name) => ({ value: name, label: name })),
  );
  protected readonly user = userInfo();
}
