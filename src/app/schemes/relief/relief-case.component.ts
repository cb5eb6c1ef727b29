import { Component, computed, input } from '@angular/core';

/** Which relief is applied for, and for whom. */
@Component({
  selector: 'app-relief-case',
  template: `
    <img src="assets/icons/bread_winning.svg" alt="" />
    <span>
      @if (pupil(); as name) {
        <strong>{{ name }}</strong>
      }
      {{ trail() }}
    </span>
  `,
  styles: `
    :host {
      z-index: 2;
      display: flex;
      flex: none;
      gap: 12px;
      align-items: center;
      padding: 8px 16px;
      font-weight: 500;
      overflow-wrap: anywhere;
      background: #fff;
      box-shadow: 0 1px 4px rgb(20 40 60 / 18%);
    }
    strong {
      display: block;
      font-size: 1.125rem;
    }
    img {
      width: 32px;
      height: 32px;
    }
  `,
})
export class ReliefCaseComponent {
  readonly pupil = input<string>();
  readonly studenttype = input<string>();
  readonly injurytype = input<string>();

  protected readonly trail = computed(() => {
    const isStudent = this.studenttype() === 'student';
    const injured = isStudent ? 'Injured' : 'Fully Disabled';
    return `Schemes>Bread Winning>${isStudent ? 'Student' : 'Parent'}>${this.injurytype() === '1' ? injured : 'Died'}`;
  });
}
