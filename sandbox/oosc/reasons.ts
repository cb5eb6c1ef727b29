import { room } from '../department/room.ts';
import { dropoutReasons, neverEnrolledReasons } from './reason-trees.ts';

/** The files of reasons that the surveys ask for. */
export const surveyReasons = room({
  data: () => undefined,
  open({ files }) {
    files.data['osc_dropout_reason_2024_25_json_stage.json'] = dropoutReasons;
    files.data['oosc_never_enroll_reason.json'] = neverEnrolledReasons;
  },
});
