import { dynamicFilter, HealthQuestion, HealthQuestionMaster, questionPages, questionsOn } from './question-master';

const COLUMNS = ['controlName', 'map', 'page', 'seq_id', 'class', 'gender', 'ques_type', 'options', 'expected'];
type Cells = [id: number, map: number, page: number | null, seq?: number, classes?: string | null, gender?: string];

const row = ([id, map, page, seq = 0, classes = '1,2,3,6', gender = '1,2']: Cells, ...more: unknown[]) => [
  ...[id, map, page, seq, classes, gender],
  ...more,
];
const master = (rows: unknown[], options: unknown[][] = [], columns: string[] = []) =>
  ({
    questions: { columns: [...COLUMNS, ...columns], data: rows },
    options: { columns: ['id', 'value', 'label'], data: options },
  }) as HealthQuestionMaster;
/** As in "1(3 4)": each question with its sub-questions. */
const tree = (questions: HealthQuestion[]): string =>
  questions.map(({ controlName, subques }) => controlName + (subques.length ? `(${tree(subques)})` : '')).join(' ');
const pagesOf = (rows: unknown[]) => {
  const pages = questionPages(master(rows), '/files/');
  return pages.map((_, index) => tree(questionsOn(pages, index)));
};

describe('The question master', () => {
  it('puts questions on their pages and sub-questions under their parents, in order', () => {
    const rows = [
      row([20, 2, null, 3]),
      row([2, 0, 2]),
      row([21, 2, null, 1]),
      row([22, 21, null, 1]),
      row([3, 0, 2]),
      row([2, 0, 2]), // again
      row([1, 0, 1]),
      row([4, 0, 5]), // no such page
      row([5, 99, 1]), // no such parent
      row([23, 2, null, 2]),
    ];
    expect(pagesOf(rows)).toEqual(['1', '2(21(22) 23 20) 3', '', '']);
  });

  it('opens with the first question, whatever its page, and is empty without any', () => {
    expect(pagesOf([row([8, 0, 7])])).toEqual(['8', '', '', '']);
    expect(pagesOf([row([8, 3, 1])])).toEqual([]);
  });

  it('loses nothing to a bad row', () => {
    expect(pagesOf([null, row([1, 0, 1]), [], row([0, 0, 1]), row([2, 1, null, 1, null])])[0]).toBe('1(2) 0');
    expect(questionPages({} as HealthQuestionMaster, '')).toEqual([]);
  });

  it('reads lists, notes and choices', () => {
    const options = [
      [1, 10, 'Yes'],
      [2, '20', 'No'],
      ['3', 30, 'Later'],
    ];
    const rows = [
      row([1, 0, 1], 1, '3,1,9', 'TRUE,2', 'Wash - Wait', 1),
      row([2, 0, 1], 5, '', '', 'chart.png', 3),
      row([3, 0, 1], 2, null, null, 'unused', 2),
    ];
    const questions = questionsOn(questionPages(master(rows, options, ['info', 'infoType']), '/files/'), 0);
    expect(questions).toMatchObject([
      {
        ques_option: [
          { id: '10', value: 'Yes' },
          { id: '30', value: 'Later' },
        ],
        expected: [true, '2'],
        info: ['Wash', 'Wait'],
      },
      { ques_option: [], expected: [], info: '/files/health_docs/chart.png' },
      { expected: [], info: '' },
    ]);
  });

  it('is cut down to what is meant for a pupil', () => {
    const rows = [
      row([1, 0, 1]),
      row([2, 1, null, 1, '9,10']),
      row([3, 1, null, 2]),
      row([4, 0, 1, 0, '1,2,3']),
      row([5, 0, 1, 0, '06']),
      row([6, 0, 1, 0, '6', '2']),
      row([7, 6, null]),
    ];
    const questions = questionsOn(questionPages(master(rows), ''), 0);
    const asked = (classId: string, gender: string) => tree(dynamicFilter(questions, { class: classId, gender }));
    expect(asked('6', '1')).toBe('1(3)');
    expect(asked('6', '2')).toBe('1(3) 6(7)');
    expect(asked('3', '1')).toBe('1(3) 4');
  });
});
