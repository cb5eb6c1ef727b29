import { Component, input } from '@angular/core';
import { UI } from '../../core/ui/ui';

/** An instruction, maybe with points of its own. */
export type Instruction = string | { text: string; points: readonly string[] };

/** A part of the meeting's day: what it is about, when it is, and what is to be done. */
@Component({
  selector: 'app-crc-card',
  imports: [UI],
  template: `
    <ion-card>
      <h2>{{ heading() }}</h2>
      @if (time()) {
        <p class="time">{{ time() }}</p>
      }
      @if (instructions().length) {
        <ol>
          @for (instruction of instructions(); track $index) {
            <li>
              {{ $any(instruction).text ?? instruction }}
              @if ($any(instruction).points; as points) {
                <ol class="points">
                  @for (point of points; track $index) {
                    <li>{{ point }}</li>
                  }
                </ol>
              }
            </li>
          }
        </ol>
      }
      <div class="content"><ng-content /></div>
    </ion-card>
  `,
  styles: `
    .time {
      padding: 0 16px;
      margin: 4px 0 0;
      font-size: 0.875rem;
      font-weight: 600;
      color: var(--ion-color-primary);
    }
    ol {
      padding: 0 16px 0 38px;
      margin: 12px 0 0;
      font-size: 0.9375rem;
      line-height: 1.55;
    }
    li {
      margin-bottom: 8px;
      overflow-wrap: anywhere;
    }
    .points {
      padding: 0;
      list-style: none;
      counter-reset: point;
    }
    .points li {
      counter-increment: point;
    }
    .points li::before {
      content: '(' counter(point, lower-roman) ') ';
    }
    .content {
      padding: 12px 16px 8px;
    }
  `,
})
export class CrcCardComponent {
  readonly heading = input.required<string>();
  readonly time = input<string>();
  readonly instructions = input<readonly Instruction[]>([]);
}
