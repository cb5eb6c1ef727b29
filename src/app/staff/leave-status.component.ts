import { Component, computed, input } from '@angular/core';
import { Code } from '../core/http/envelope';
import { LEAVE_STATUS } from './leave-request';

@Component({
  selector: 'app-leave-status',
  template: `
    @if (status(); as status) {
      <span [class]="status.colour">{{ status.label }}</span>
    }
  `,
  styles: `
    span {
      display: inline-flex;
      padding: 3px 10px;
      font-size: 0.875rem;
      font-weight: 600;
      line-height: 1.35;
      color: var(--tone);
      background: color-mix(in srgb, var(--tone) 12%, #fff);
      border-radius: 999px;
    }
    .blue {
      --tone: #1f6da9;
    }
    .red {
      --tone: #c62828;
    }
    .green {
      --tone: #14692f;
    }
    .lightgreen {
      --tone: #466f10;
    }
    .brown {
      --tone: #7a4a21;
    }
    .purple {
      --tone: #7a4fb5;
    }
  `,
})
export class LeaveStatusComponent {
  readonly code = input.required<Code>();
  protected readonly status = computed(() => LEAVE_STATUS[String(this.code())]);
}
