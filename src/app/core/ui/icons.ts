import { addIcons } from 'ionicons';
import * as icons from './icon-list';

/** Every icon that templates name stands in the list. It comes with the first page behind the login. */
addIcons({ ...icons });
