import { addIcons } from 'ionicons';
import {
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
} from 'ionicons/icons';

/** Every icon that templates name. */
addIcons({ arrowBack, close, ellipsisVertical, expand, eye, eyeOff, home, key, logOut, personCircle });
