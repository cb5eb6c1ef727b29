import { addIcons } from 'ionicons';
import {
  add,
  arrowBack,
  close,
  ellipsisVertical,
  expand,
  eye,
  eyeOff,
  home,
  key,
  logOut,
  personCircle,
  remove,
} from 'ionicons/icons';

/** Every icon that templates name. */
addIcons({ add, arrowBack, close, ellipsisVertical, expand, eye, eyeOff, home, key, logOut, personCircle, remove });
