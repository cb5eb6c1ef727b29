import { addIcons } from 'ionicons';
import { arrowBack, close, ellipsisVertical, eye, eyeOff, home, key, logOut, personCircle } from 'ionicons/icons';

/** Every icon that templates name. */
addIcons({ arrowBack, close, ellipsisVertical, eye, eyeOff, home, key, logOut, personCircle });
