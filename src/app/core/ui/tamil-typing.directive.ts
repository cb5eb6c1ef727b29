import { Directive, ElementRef, inject } from '@angular/core';
import { toTamil } from './tamil';

type Field = HTMLInputElement | HTMLTextAreaElement;

/** The word that is being typed. */
interface Word {
  field: Field;
  /** In Latin letters, but for what was there before. */
  typed: string;
  written: string;
  /** Where it ends in the field. */
  end: number;
}

const LATIN = /^[a-z]+$/i;
/** A keyboard's suggestion is a whole word, often with a blank behind it. */
const WORDS = /^([a-z][a-z ]*)?$/i;

/**
 * Turns what is typed in the fields within it into Tamil: always in those with `lang="ta"`, in the others once F10 has
 * switched it on. A phone's keyboard names no keys, so it is the text that tells what was typed; pasted text stays.
 */
@Directive({ selector: '[appTamilTyping]' })
export class TamilTypingDirective {
  private readonly switchedOn = new WeakSet<Field>();
  private word?: Word;
  /** The field as it was before the change that is under way. */
  private before = { value: '', from: 0, to: 0 };
  /** What a phone's keyboard regards as unfinished: some send it again with each letter. */
  private unfinished = '';

  constructor() {
    const element: HTMLElement = inject(ElementRef).nativeElement;
    // On the way down: the field's own component and the form hear only of what is written in the end.
    const listen = (type: string, hear: (event: any) => void) =>
      element.addEventListener(type, (event) => isField(event.target) && hear(event), { capture: true });
    listen('keydown', (event: KeyboardEvent) => this.press(event));
    listen('beforeinput', ({ target }: InputEvent) => this.remember(target as Field));
    listen('input', (event: InputEvent) => this.take(event));
  }

  private press(event: KeyboardEvent) {
    if (event.key !== 'F10') return;
    event.preventDefault();
    event.stopPropagation();
    const field = event.target as Field;
    if (isTamil(field)) return;
    if (!this.switchedOn.delete(field)) this.switchedOn.add(field);
  }

  private remember(field: Field) {
    const { value, selectionStart, selectionEnd } = field;
    this.before = { value, from: selectionStart ?? value.length, to: selectionEnd ?? value.length };
  }

  private take({ target, inputType, data }: InputEvent) {
    const field = target as Field;
    if (isTamil(field) && field.value === ' ') field.value = ''; // no name begins so
    if (!isTamil(field) && !this.switchedOn.has(field)) return;

    const { value, from, to } = this.before;
    if (inputType === 'deleteContentBackward' && from === to && this.isAt(field, to)) return this.takeBack(this.word!);
    if (inputType !== 'insertText' && inputType !== 'insertCompositionText') return this.forget();
    const caret = field.selectionEnd ?? field.value.length;
    const start = commonStart(value, field.value.slice(0, caret));
    const typed = this.withoutRepeated(field.value.slice(start, caret), inputType === 'insertText' ? '' : (data ?? ''));
    if (!WORDS.test(typed)) return this.forget();
    const word = this.isAt(field, start) ? this.word! : tamilBefore(field, start);
    this.write({ ...word, typed: word.typed + typed }, field.value.slice(caret));
  }

  private forget() {
    this.word = undefined;
  }

  private isAt(field: Field, place: number): boolean {
    const { word, before } = this;
    return word?.field === field && word.end === place && before.value.slice(0, place).endsWith(word.written);
  }

  /** Takes back the last key, not a part of a letter. */
  private takeBack(word: Word) {
    let { typed } = word;
    do {
      if (!LATIN.test(typed.slice(-1))) return this.forget();
      typed = typed.slice(0, -1);
    } while (toTamil(typed) === word.written);
    this.write({ ...word, typed }, this.before.value.slice(word.end));
  }

  /** `word` as it is typed now, in place of how it was written. */
  private write({ field, typed, written: old, end }: Word, rest: string) {
    const start = field.value.slice(0, end - old.length);
    const written = toTamil(typed);
    const text = start + written + rest;
    const isTooLong = field.maxLength >= 0 && text.length > field.maxLength;
    const caret = isTooLong ? this.before.to : start.length + written.length;
    field.value = isTooLong ? this.before.value : text;
    field.setSelectionRange(caret, caret);
    this.word = isTooLong ? this.word : { field, typed, written, end: caret };
  }

  private withoutRepeated(text: string, unfinished: string): string {
    const known = this.unfinished;
    this.unfinished = unfinished;
    const isGoneOn = text === unfinished && text.length > known.length;
    const isFinished = !unfinished && known.length > 1;
    const isRepeated = known && text.startsWith(known) && (isGoneOn || isFinished);
    return isRepeated ? text.slice(known.length) : text;
  }
}

/** What is Tamil already at this place of the field is the beginning of the word. */
function tamilBefore(field: Field, end: number): Word {
  const written = /[\u0b80-\u0bff]*$/.exec(field.value.slice(0, end))![0];
  return { field, typed: written, written, end };
}

const isField = (target: EventTarget | null): target is Field =>
  target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement;

const isTamil = (field: Field) => !!field.closest('[lang="ta"]');

function commonStart(a: string, b: string): number {
  let length = 0;
  while (length < a.length && length < b.length && a[length] === b[length]) length += 1;
  return length;
}
