import { addIcons } from 'ionicons';
import {
  arrowBack,
  close,
  cloudDownload,
  create,
  ellipsisVertical,
  expand,
  eye,
  eyeOff,
  home,
  key,
  logOut,
  menu,
  personCircle,
  sync,
} from 'ionicons/icons';

/** Every icon that templates name. */
addIcons({
  arrowBack,
  close,
  cloudDownload,
  create,
  ellipsisVertical,
  expand,
  eye,
  eyeOff,
  home,
  key,
  logOut,
  menu,
  personCircle,
  sync,
});
