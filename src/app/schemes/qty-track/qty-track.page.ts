import { Component, inject, signal } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Row, rowsOf } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { showFirstGap } from '../../core/ui/first-gap';
import { UI } from '../../core/ui/ui';
import {
  isFilled,
  judgeDefective,
  judgeReceived,
  problemOf,
  SportsItem,
  sportsItems,
  sportsRecord,
} from './sports-items';

/** Whether the sports equipment assigned to the school arrived, and how much of it is defective. */
@Component({
  selector: 'app-qty-track',
  imports: [UI],
  templateUrl: './qty-track.page.html',
  styleUrl: './qty-track.page.css',
})
export default class QtyTrackPage {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);

  protected readonly items = signal<SportsItem[]>([]);
  private assigned: Row[] = [];
  protected readonly problemOf = problemOf;

  private readonly school = () => this.session.school_id() || this.session.school_key_id();
  protected readonly saved = new SavedRecord(
    async () => {
      const assigned = await this.ulorService.SportsQtyGet();
      if (!assigned) return undefined;
      if (!assigned.dataStatus) this.alertService.refused(assigned);
      this.assigned = rowsOf(assigned);
      return this.ulorService.SportsEquipGet(this.school());
    },
    (answer) => this.items.set(sportsItems(this.assigned, rowsOf(answer))),
  );

  ionViewWillEnter() {
    return this.saved.read();
  }

  protected stockReceChange(item: SportsItem, received: boolean) {
    if (item.received === received) return;
    const quantity = received ? '' : '0';
    this.change(item, { received, recQty: quantity, defecQty: quantity });
  }

  protected restrictRecCount = (item: SportsItem, field: HTMLIonInputElement) =>
    this.judge(item, 'recQty', field, judgeReceived);
  protected checkdefecQtyCount = (item: SportsItem, field: HTMLIonInputElement) =>
    this.judge(item, 'defecQty', field, judgeDefective);

  private judge(
    { itemName }: SportsItem,
    name: 'recQty' | 'defecQty',
    field: HTMLIonInputElement,
    judge: typeof judgeReceived,
  ) {
    const item = this.items().find((own) => own.itemName === itemName)!;
    if (field.value === item[name]) return; // an emptied field tells of that as well
    const entered = { ...item, [name]: String(field.value ?? '') };
    const fault = judge(entered);
    const judged = { ...entered, ...fault?.changes };
    field.value = judged[name]; // the binding doesn't empty a field that was empty before
    this.change(item, judged);
    if (fault) this.alertService.alert(fault.hint);
  }

  private change({ itemName }: SportsItem, changes: Partial<SportsItem>) {
    this.items.update((items) => items.map((own) => (own.itemName === itemName ? { ...own, ...changes } : own)));
  }

  protected readonly onSubmit = async () => {
    if (!this.items().every(isFilled)) {
      this.alertService.error('Please fill all the required fields');
      showFirstGap();
      return;
    }
    await this.saved.save(async () => {
      const records = this.items().map((item) => sportsRecord(item, this.school()));
      return this.alertService.outcome(await this.ulorService.SportsEquipSave({ records }));
    });
  };
}
