import { Component, computed, input } from '@angular/core';
import { UI } from '../../../core/ui/ui';
import { MenuLine, MenuLinesComponent } from '../../framework/menu-lines.component';
import { userInfo } from '../../framework/user-info';

const FORMATIVE: MenuLine[] = [
  { name: 'Formative B', image: 'formativea.png', url: '/tabs/formative-class-selection', query: { id: '2' } },
  { name: 'Formative A', image: 'formativea.png', url: '/tabs/fa-a-class-section', query: { id: '3' } },
];

@Component({
  selector: 'app-formative-assesment-menu',
  imports: [UI, MenuLinesComponent],
  template: `
    <app-page heading="FORMATIVE MENU" [under]="user.value()?.username" back="/tabs/menu">
      <app-menu-lines [lines]="newmenus()" />
    </app-page>
  `,
})
export default class FormativeAssesmentMenuPage {
  /** The group of the assessment menu; 0 is the formative one, and no other has lines of its own. */
  readonly id = input<string>();
  protected readonly user = userInfo();
  protected readonly newmenus = computed(() => (Number(this.id() ?? 0) === 0 ? FORMATIVE : []));
}
