import { always } from './answers';
import { nameless, AnswerForm } from './answer-form';

describe('The form of a survey', () => {
  const open = (answers = {}) => {
    const form = new AnswerForm(['address', 'block']);
    form.put(answers);
    form.apply([{ when: always, requires: { address: /^[a-zA-Z0-9 ,-]*$/ } }]);
    return form;
  };

  it('takes an address on two lines, typed or stored, where the rule knows only one', () => {
    const form = open({ address: '4, Lake Side\r\nThenmalai' });
    expect(form.given()['address']).toBe('4, Lake Side Thenmalai');
    form.put({ address: '3, Lake Side\nThenmalai' });
    expect(form.given()['address']).toBe('3, Lake Side Thenmalai');
    form.choose({ control: 'address', kind: 'lines', label: '' }, '5, Mill Road \nKunnam');
    expect([form.given()['address'], form.valid]).toEqual(['5, Mill Road \nKunnam', true]);
    form.joinLines(); // the field is left
    expect(form.given()['address']).toBe('5, Mill Road Kunnam');
  });

  it.each([
    ['its name', '11', [{ label: 'Thenmalai', value: 11 }], { label: 'Thenmalai', value: 11 }],
    ['nothing when the list lacks it', 12, [{ label: 'Thenmalai', value: 11 }], ''],
    ['itself while the list is empty', 12, [], { label: '', value: 12 }],
    ['nothing when it is 0', 0, [], ''],
  ])('makes of a stored code %s', (_, code, options, answer) => {
    const form = open({ block: nameless(code) });
    form.settle('block', options);
    expect(form.given()['block']).toEqual(answer);
  });
});
