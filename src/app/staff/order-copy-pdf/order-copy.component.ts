import { Component, computed, input, linkedSignal } from '@angular/core';
import type { OrderTemplate } from '../../core/api/staff';
import { CleanHtmlPipe } from '../../core/ui/clean-html.pipe';
import {
  detailsOf,
  hasPlace,
  headingOf,
  isMutual,
  OrderSources,
  orderDate,
  recipientsOf,
  teachersOf,
} from './order-copy';

export interface OrderCopy extends OrderSources {
  template: OrderTemplate;
  /** Where the picture of the signature is. */
  signature?: string;
}

/** The order as it is printed. */
@Component({
  selector: 'app-order-copy',
  imports: [CleanHtmlPipe],
  templateUrl: './order-copy.component.html',
  styleUrl: './order-copy.component.css',
})
export class OrderCopyComponent {
  readonly copy = input.required<OrderCopy>();

  protected readonly order = computed(() => this.copy().order);
  protected readonly heading = computed(() => headingOf(this.order().header));
  protected readonly date = computed(() => orderDate(this.order()));
  protected readonly hasPlace = computed(() => hasPlace(this.order()));
  protected readonly isCorporation = computed(() => String(this.copy().entry.Directorate) === '4');
  protected readonly details = computed(() => (String(this.copy().row.CnsType) === '8' ? [] : detailsOf(this.copy())));
  protected readonly teachers = computed(() => (isMutual(this.copy().entry) ? teachersOf(this.copy()) : []));
  /** The copy is made without a picture that can't be loaded. */
  protected readonly signed = linkedSignal(() => !!this.copy().signature);
  protected readonly recipients = computed(() => recipientsOf(this.copy()));
}
