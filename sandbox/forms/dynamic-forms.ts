/*
 * Defines one form, its sections and 25 school records, and answers the two calls that fetch the
 * form and save answers. Small builders supply the default fields, the constants are joined into
 * `form`, and each start works on its own clone. A caller first gets a definition that holds
 * addresses, reads the form and the records there, then posts answers. Every save adds the
 * record's key to `completed`, which the next definition sends out again.
 */
import type {
  FormDefinition,
  FormFileEntry,
  FormQuestion,
  FormSection,
  FormSubmit,
} from '../../src/app/core/api/forms.ts';
import type { Code } from '../../src/app/core/http/envelope.ts';
import settings from '../../src/assets/settings.json' with { type: 'json' };
import { refuse, room, type Row } from '../department/room.ts';

/**
 * Keys may come as a number or as text, so 9003 and '9003' count as the same record.
 */
const same = (a: unknown, b: unknown) => String(a) === String(b);

/**
 * Builds a question from defaults that `more` overrides, since it is spread last. A question is
 * required unless it says `required: 0`.
 */
const question = (
  id: string,
  question_type: string,
  [english, tamil]: [string, string],
  more: Partial<FormQuestion> = {},
): FormQuestion & { is_active: number } => ({
  id,
  question_type,
  question_title: `Question ${id}`,
  question_title_t: `கேள்வி ${id}`,
  question_text: english,
  question_text_t: tamil,
  question_desc: '',
  question_desc_t: '',
  options: [],
  required: 1,
  validation: '',
  verify: 0,
  parent_question_id: '',
  show_child_answer: '',
  parent_id: null,
  applicable_for: '',
  applicable_value: '',
  is_active: 1,
  ...more,
});

/**
 * Ids are text and follow the position, starting at '1'. Reordering labels therefore changes what
 * `show_child_answer` points at: '1,3' in question 105 means Benches and Boards of question 104.
 */
const options = (...labels: string[]) => labels.map((value, index) => ({ id: String(index + 1), value }));

/**
 * The order matters, because `form` also picks from this list by position: index 7 is question 108
 * and index 0 is question 101. Put new questions after those, or adjust the picks. The last entry
 * skips `question`, so it has none of the default fields.
 */
const buildings: FormQuestion[] = [
  question('101', 'yesno', ['Does the school have a compound wall?', 'பள்ளிக்குச் சுற்றுச்சுவர் உள்ளதா?']),
  question('102', 'mcq', ['In which state is it?', 'அது எந்த நிலையில் உள்ளது?'], {
    options: options('Good', 'Needs repair', 'Broken'),
    parent_question_id: '101',
    show_child_answer: '1',
    required: 0,
  }),
  question('103', 'number', ['How many classrooms are in use?', 'எத்தனை வகுப்பறைகள் பயன்பாட்டில் உள்ளன?'], {
    validation: 'min=1&&max=60',
    question_desc: 'Rooms of the office do not count.',
    question_desc_t: 'அலுவலக அறைகள் கணக்கில் சேராது.',
  }),
  question('104', 'mmcq', ['What is missing?', 'எவை இல்லை?'], {
    options: options('Benches', 'Fans', 'Boards', 'Lights'),
    validation: 'min=&&max=3',
    required: 0,
  }),
  question('105', 'text', ['Which furniture is needed most?', 'எந்த மரச்சாமான் மிகவும் தேவை?'], {
    parent_question_id: '104',
    show_child_answer: '1,3',
  }),
  question('106', 'date', ['When was the building painted last?', 'கட்டடத்துக்குக் கடைசியாக எப்போது வண்ணம் பூசப்பட்டது?'], {
    validation: 'dateValid=current_past&&date_length=&&date_value=',
  }),
  question('107', 'file', ['Upload the safety certificate', 'பாதுகாப்புச் சான்றிதழைப் பதிவேற்றவும்'], {
    validation: 'file_type=pdf,jpg,png&&file_size=2',
    required: 0,
  }),
  question('108', 'yesno', ['Does the hostel have a warden?', 'விடுதிக்குக் காப்பாளர் உள்ளாரா?'], {
    applicable_for: 'category',
    applicable_value: '5',
  }),
  {
    id: 'inline',
    question_type: '',
    question_text: '<h3>No Form Found</h3>',
    applicable_for: '',
    applicable_value: '',
  },
];

const checks = [
  question('201', 'text', ['Name of the head master', 'தலைமை ஆசிரியரின் பெயர்'], { verify: 1 }),
  question('202', 'text', ['Remarks', 'குறிப்புகள்'], { validation: 'min=3&&max=40', required: 0 }),
  question('203', 'file', ['Is this the certificate of last year?', 'இது கடந்த ஆண்டின் சான்றிதழா?'], {
    verify: 1,
    required: 0,
  }),
];

const section = (
  sec_id: number,
  name: [string, string],
  description: [string, string],
  more: Partial<FormSection>,
): FormSection => ({
  sec_id,
  section_name: name[0],
  section_name_t: name[1],
  section_descrip: description[0],
  section_descrip_t: description[1],
  applicable_for: '',
  applicable_value: '',
  ...more,
});

/**
 * Records have the categories 1 to 5. The kitchen section is for category 2 but its one question
 * is for category 5, so no record meets both. The hostel section asks for category 9, which no
 * record has.
 */
const form = [
  {
    section: [
      section(
        1,
        ['Buildings', 'கட்டடங்கள்'],
        [
          'Walk around the school first. Look at every classroom, the compound wall and the store before you answer.',
          'முதலில் பள்ளியைச் சுற்றிப் பாருங்கள். ஒவ்வொரு வகுப்பறையையும் சுற்றுச்சுவரையும் பார்த்த பின் பதிலளிக்கவும்.',
        ],
        { question: buildings },
      ),
      section(2, ['Checks', 'சரிபார்ப்பு'], ['Ask the office.', 'அலுவலகத்தில் கேட்கவும்.'], { question: checks }),
      // Applies to some records, but asks nothing of them.
      section(4, ['Kitchen', 'சமையலறை'], ['', ''], {
        applicable_for: 'category',
        applicable_value: 2,
        question: [buildings[7]],
      }),
      section(3, ['Hostel', 'விடுதி'], ['', ''], {
        applicable_for: 'category',
        applicable_value: 9,
        question: buildings.slice(0, 1),
      }),
    ],
  },
] satisfies FormFileEntry[];

const NAMES = ['Poonthottam', 'Perunagar', 'Thenmalai', 'Kunnam', 'Aruviyur', 'Kaadupatti', 'Mullaivanam', 'Vayalur'];

/** Forms that are defined here and filled on the phone, a record for each school. */
export const dynamicForms = room({
  // The form is cloned so that changes to the data don't reach the constants. Within a clone,
  // question 108 is still one object in two sections, so a change to it shows in both. Records run
  // from key 9001 to 9025: index 9 gives key 9010, 'Perunagar 10' and category 5. Key 9003 starts
  // out completed, and index 4 has no strength.
  data: () => ({
    restriction: '0',
    completed: [9003] as Code[],
    answers: [] as (FormSubmit & { again?: true })[],
    form: structuredClone(form),
    records: Array.from({ length: 25 }, (_, index): Row => ({
      form_key: 9001 + index,
      block_name: 'Thenmalai',
      school_name: `Government School, ${NAMES[index % NAMES.length]} ${index + 1}`,
      district_name: 'Kurinji',
      category: (index % 5) + 1,
      udise_code: 90010200301 + index,
      strength: index === 4 ? null : 120 + index,
    })),
  }),
  open({ forms, files }, data) {
    const address = (origin: string, name: string) => `${origin}${settings.dataCdnUrl}${name}`;
    // These are functions, so each call gives the form or records that `data` holds at that
    // moment, even after a test has replaced them. Both user ids get the same list.
    Object.assign(files.data, {
      'forms/buildings.json': () => data.form,
      'forms/schools_9001.json': () => data.records,
      'forms/schools_1002.json': () => data.records,
    });

    forms.get('/JSONfetch', ({ query, origin }) => {
      if (query['id'] !== '174') return { ...refuse('No such form'), status: 400 };
      // The braces in `list_url` are sent as they stand, for the caller to fill in; only 9001 and
      // 1002 lead to a list here. `completed` is JSON inside a string, with the keys as text:
      // '["9003"]' at the start.
      const url: FormDefinition = {
        id: 174,
        form_url: address(origin, 'forms/buildings.json'),
        list_url: address(origin, 'forms/schools_{user_id}.json'),
        db_pk: 'form_key',
        condition_col: 'category',
        hide_parameters: 'district_name',
        completed: JSON.stringify(data.completed.map(String)),
        form_restriction: data.restriction,
      };
      return { status: '200', dataStatus: 1, message: 'Success', url };
    });

    forms.post('/DynmcFrmAnswrSave', ({ body }) => {
      const answers: FormSubmit = body.records;
      // This must be looked up before the key is pushed below, or every save would count as a
      // repeat. A first save for 9003 is already marked `again`, as that key is completed from the
      // start.
      const isThere = data.completed.some((key) => same(key, answers.db_pk));
      data.answers.push(isThere ? { ...answers, again: true } : answers);
      data.completed.push(answers.db_pk);
      return { status: 200, dataStatus: 1, message: 'Success', success: 'Form saved successfully' };
    });
  },
});
