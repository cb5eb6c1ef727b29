import { sameCode } from '../core/http/envelope';
import { UserSessionService } from '../core/session/user-session.service';

/** Who is shown in the headers of the surveys: a teacher by name, anybody else by login name. */
export const surveyorName = (session: UserSessionService) =>
  sameCode(session.usertype(), 14) ? session.teacher_name() : session.ulor_username();
