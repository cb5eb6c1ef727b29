import { Component, inject, signal } from '@angular/core';
import type { AssignedEquipment, EquipmentReceipt } from '../../core/api/schemes';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { EditedList } from '../../core/http/edited-record';
import { ResponseEnvelope, rowsOf } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { showFirstGap } from '../../core/ui/first-gap';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import {
  isFilled,
  ITEM_RULES,
  judgeDefective,
  judgeReceived,
  problemOf,
  SportsItem,
  sportsItems,
  sportsRecord,
} from './sports-items';

interface Equipment extends ResponseEnvelope<EquipmentReceipt[]> {
  assigned: ResponseEnvelope<AssignedEquipment[]>;
}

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

  protected readonly items = signal<readonly SportsItem[]>([]);
  protected readonly problemOf = problemOf;

  private readonly school = () => this.session.school_id() || this.session.school_key_id();
  protected readonly saved = new EditedList<void, Equipment, SportsItem>({
    ...ITEM_RULES,
    name: () => 'sportsItems',
    ask: async () => {
      const assigned = await this.ulorService.SportsQtyGet();
      if (!assigned?.dataStatus && this.items().length) return undefined; // it has only become busy
      const saved = assigned && (await this.ulorService.SportsEquipGet(this.school()));
      return saved && { ...saved, assigned };
    },
    rows: (saved) => sportsItems(rowsOf(saved.assigned), rowsOf(saved)),
    show: (items, { assigned }) => {
      if (!assigned.dataStatus) this.alertService.refused(assigned);
      this.items.set(items);
    },
  });

  protected readonly isUnsaved = () => this.saved.isEditable() && this.items().some(({ isChanged }) => isChanged);
  readonly ionViewWillEnter = onOpened(() => undefined, this.saved.read);

  protected stockReceChange(place: number, received: boolean) {
    if (this.items()[place].received === received) return;
    const quantity = received ? '' : '0';
    this.change(place, { received, recQty: quantity, defecQty: quantity });
  }

  protected restrictRecCount = (place: number, field: HTMLIonInputElement) =>
    this.judge(place, 'recQty', field, judgeReceived);
  protected checkdefecQtyCount = (place: number, field: HTMLIonInputElement) =>
    this.judge(place, 'defecQty', field, judgeDefective);

  private judge(place: number, name: 'recQty' | 'defecQty', field: HTMLIonInputElement, judge: typeof judgeReceived) {
    const item = this.items()[place];
    if (field.value === item[name]) return; // an emptied field tells of that as well
    const entered = { ...item, [name]: String(field.value ?? '') };
    const fault = judge(entered);
    const judged = { ...entered, ...fault?.changes };
    field.value = judged[name]; // the binding doesn't empty a field that was empty before
    this.change(place, judged);
    if (fault) this.alertService.alert(fault.hint);
  }

  private change(place: number, changes: Partial<SportsItem>) {
    this.items.update((items) =>
      items.map((item, i) => (i === place ? { ...item, ...changes, isChanged: true } : item)),
    );
  }

  protected readonly onSubmit = async () => {
    if (!this.items().every(isFilled)) {
      this.alertService.error('Please fill all the required fields');
      showFirstGap();
      return;
    }
    await this.saved.save(() =>
      this.saved.replace(this.items(), async (items) => {
        const records = items.map((item) => sportsRecord(item, this.school()));
        return this.alertService.outcome(await this.ulorService.SportsEquipSave({ records }));
      }),
    );
  };
}
