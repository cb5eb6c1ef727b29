/*
 * Keeps what teachers post about their cluster meetings and gives it back by teacher, training,
 * session and day. The room starts with the schools and an empty list of records; opening it
 * stores the meeting content as JSON, together with the two PDFs that the content names, and then
 * sets up the routes. A posted record gets its id and date here, and the later search relies on
 * that date. Teachers' names are looked up in the staff of the schools.
 */
import type { CrcContentFile, CrcMeetingRecord, CrcSubject } from '../../src/app/core/api/training.ts';
import type { Code } from '../../src/app/core/http/envelope.ts';
import settings from '../../src/assets/settings.json' with { type: 'json' };
import { day } from '../department/dates.ts';
import { pdf } from '../department/pdf.ts';
import { newId, ok, refuse, room } from '../department/room.ts';
import { schools } from '../core/school.ts';

const AGENDA = 'crc_agenda.pdf';
const GUIDELINES = 'crc_discussion_guidelines.pdf';

/**
 * A path in posterLinkUrl is completed with the base address; a full address there would replace
 * the base.
 */
const subject = (subject_id: Code, subject_name: string, topic: string): CrcSubject => ({
  subject_id,
  subject_name,
  topic,
  link: new URL(settings.posterLinkUrl, 'https://school.example').href,
});
const science = (topics: [string, string]) => ({
  agenda: AGENDA,
  subjects: [subject(1, 'Science', topics[0]), subject('2', 'Mathematics', topics[1])],
});
const primary = (topics: [string, string]) => ({
  agenda: AGENDA,
  subjects: [subject(3, 'தமிழ்', topics[0]), subject(4, 'கணக்கு', topics[1])],
});

/**
 * The PDFs are named here by the same constants under which open stores them, so a name changes in
 * both places at once.
 */
const content: CrcContentFile = {
  training1: { agenda: AGENDA, title: 'அடுத்த கூட்டத்தின் தலைப்பு: செயல்வழிக் கற்றல்', pdf: GUIDELINES },
  training3: science(['Force and Motion', 'Fractions']),
  training4: primary(['கதை கூறுதல்', 'வடிவங்கள்']),
  training5: science(['Heat and Temperature', 'Ratio and Proportion']),
  training6: primary(['பாடல் வழிக் கற்றல்', 'அளவைகள்']),
};

/** The meetings of the cluster resource centres. */
export const clusterMeetings = room({
  data: (of) => ({ schools: of(schools), records: [] as (CrcMeetingRecord & { date: string })[] }),
  open({ ulor, storage }, data) {
    const put = (name: string, type: string, content: unknown) =>
      storage.set(name, { bucket: settings.uploadsBucket, type, content });
    put('crc_training_14072022.json', 'application/json', JSON.stringify(content));
    put(AGENDA, 'application/pdf', pdf('Agenda', ['09:00  Attendance', '10:00  Discussion', '16:30  End']));
    put(GUIDELINES, 'application/pdf', pdf('Guidelines for the discussion', ['Everybody speaks once.']));

    ulor.post('/TchrTrainingCrc', ({ body }) => {
      // IndxId and date come after the spread, so they win over fields of the same name in the
      // request.
      data.records.push({ ...body.records, IndxId: newId(), date: day() });
      return { dataStatus: true, message: 'Saved Successfully' };
    });
    ulor.get('/GetTchrTrngCrc', ({ query }) => {
      // Query values are texts, so the ids are made texts first: a TrainId of 3 matches TrngId
      // '3'. Session and date are compared as they are.
      const found = data.records.filter(
        (row) =>
          String(row.TchrId) === query.TchrId &&
          String(row.TrainId) === query['TrngId'] &&
          row.Session === query['SsnId'] &&
          row.date === query['TrngDate'],
      );
      return found.length ? ok(found.map(({ Subj }) => ({ Sub: String(Subj) }))) : refuse('No Data Found');
    });
    ulor.get('/GetTchrByTchrId', ({ query }) => {
      const staff = data.schools.flatMap((school) => school.staff);
      const found = staff.find(({ teacher_id }) => String(teacher_id) === query.TchrId);
      return found ? ok([{ TchrName: found.teacher_name }]) : refuse('No Data Found');
    });
  },
});
