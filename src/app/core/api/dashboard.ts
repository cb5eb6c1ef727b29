import type { Code } from '../http/envelope';

/** Somebody has watched the department's film. */
export interface FilmShowing {
  user_id: Code;
  movie_id: Code;
}

/** What a teacher thinks of a course's document. */
export interface CourseOpinion {
  /** Empty for a new one. */
  IndexId: Code;
  SchlId: Code;
  TchId: Code;
  /** 1 is a thumb up, 0 one down. */
  Reactions?: Code;
  Grade: Code;
  Unit: Code;
  Period: Code;
  PdfNme?: string;
  Comments?: string;
}
