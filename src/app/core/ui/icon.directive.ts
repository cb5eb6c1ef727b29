import { Directive } from '@angular/core';

/** An icon stands beside a text, or in a button that has a name. One that says something itself has `role="img"`. */
@Directive({ selector: 'ion-icon:not([role])', host: { 'aria-hidden': 'true' } })
export class IconDirective {}
