import { computed, Directive, input } from '@angular/core';
import { Code } from '../../core/http/envelope';
import { ClassSection, dashboardOf } from './class-shelf.service';

/** What a page hands on as a number arrives as one. */
const asText = (value: Code) => String(value ?? '');

/** A page about the class section that its address names. */
@Directive()
export abstract class ClassPage {
  readonly SchlD = input('', { transform: asText });
  readonly ClsID = input('', { transform: asText });
  readonly Sectn = input('', { transform: asText });

  protected readonly section = computed<ClassSection>(() => {
    return { SchlD: this.SchlD(), ClsID: this.ClsID(), Sectn: this.Sectn() };
  });
  /** The class's library. */
  protected readonly dashboard = computed(() => dashboardOf(this.section()));
}
