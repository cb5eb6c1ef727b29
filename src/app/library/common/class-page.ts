import { computed, Directive, ElementRef, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AlertService } from '../../core/feedback/alert.service';
import { HeldPages } from '../../core/feedback/held-pages';
import { Code } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { inView } from '../../core/ui/in-view';
import { leadBack } from '../../core/ui/lead-back';
import { ClassSection, dashboardOf } from './class-shelf.service';

/** What a page hands on as a number arrives as one. */
const asText = (value: Code) => String(value ?? '');

/** A page about the class section that its address names. */
@Directive()
export abstract class ClassPage {
  protected readonly alertService = inject(AlertService);
  protected readonly nav = inject(NavController);
  protected readonly isInView = inView();
  private readonly leadBack = leadBack();
  private readonly held = inject(HeldPages);
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;

  readonly SchlD = input('', { transform: asText });
  readonly ClsID = input('', { transform: asText });
  readonly Sectn = input('', { transform: asText });

  protected readonly section = computed<ClassSection>(() => {
    return { SchlD: this.SchlD(), ClsID: this.ClsID(), Sectn: this.Sectn() };
  });
  /** The class's library. */
  protected readonly dashboard = computed(() => dashboardOf(this.section()));

  /** A save that no button of the page has begun, but a tile or a dialog. */
  protected hold<T>(save: () => Promise<T>): Promise<T> {
    return this.held.during(this.element.querySelector('ion-content')!, save) as Promise<T>;
  }

  /** After a save. What lies under another page by then shows what it has saved. */
  protected async leaveFor(page: string, record: SavedRecord<ClassSection, any>) {
    if (!(await this.leadBack(page))) await record.again();
  }
}
