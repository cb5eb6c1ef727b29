import { FormsModule, ReactiveFormsModule } from '@angular/forms';
import { ActionComponent } from './action.component';
import { ChoiceRowComponent } from './choice-row.component';
import { ClassSectionComponent } from './class-section.component';
import { DateComponent } from './date.component';
import { DialogComponent } from './dialog.component';
import { FieldComponent } from './field.component';
import { IconActionComponent } from './icon-action.component';
import { IONIC } from './ionic';
import { NewDayDirective } from './new-day.directive';
import { PageComponent } from './page.component';
import { PhotoComponent } from './photo.component';
import { PickerComponent } from './picker.component';
import { PresentComponent } from './present.component';
import { PupilRowComponent } from './pupil-row.component';
import { RetryComponent } from './retry.component';
import { SavedComponent } from './saved.component';
import { StarsComponent } from './stars.component';
import { TamilTypingDirective } from './tamil-typing.directive';
import { TilesComponent } from './tiles.component';
import { WhoComponent } from './who.component';

/** What pages are made of: `imports: [UI]`. The compiler keeps only what a template uses. */
export const UI = [
  IONIC,
  FormsModule,
  ReactiveFormsModule,
  PageComponent,
  NewDayDirective,
  DialogComponent,
  ActionComponent,
  IconActionComponent,
  TilesComponent,
  StarsComponent,
  TamilTypingDirective,
  FieldComponent,
  PickerComponent,
  DateComponent,
  PhotoComponent,
  ClassSectionComponent,
  ChoiceRowComponent,
  PupilRowComponent,
  PresentComponent,
  WhoComponent,
  RetryComponent,
  SavedComponent,
] as const;
