import { ActionComponent } from './action.component';
import { DialogComponent } from './dialog.component';
import { IONIC } from './ionic';
import { PageComponent } from './page.component';
import { TilesComponent } from './tiles.component';

/** What pages are made of: `imports: [UI]`. The compiler keeps only what a template uses. */
export const UI = [IONIC, PageComponent, DialogComponent, ActionComponent, TilesComponent] as const;
