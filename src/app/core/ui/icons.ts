import { addIcons } from 'ionicons';
import {
  add,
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
  remove,
  sync,
} from 'ionicons/icons';

/** Every icon that templates name. */
addIcons({
  add,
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
  remove,
  sync,
});
