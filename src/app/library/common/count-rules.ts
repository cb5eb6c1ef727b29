import { Code } from '../../core/http/envelope';

/** What a typed count must keep to. A rule without a value is switched off. */
export interface CountRules {
  required?: boolean;
  minLength?: Code;
  maxLength?: Code;
  /** For the whole text. It may come from a server: a broken one counts as none. */
  pattern?: Code;
}

/** Which rule a count breaks; an empty one only breaks the first. */
export function brokenRule(count: Code, rules: CountRules): keyof CountRules | undefined {
  const text = String(count ?? '');
  if (!text) return rules.required ? 'required' : undefined;
  if (rules.minLength && text.length < Number(rules.minLength)) return 'minLength';
  if (rules.maxLength && text.length > Number(rules.maxLength)) return 'maxLength';
  return matches(text, rules.pattern) ? undefined : 'pattern';
}

function matches(text: string, pattern: Code): boolean {
  if (!pattern) return true;
  try {
    return new RegExp(`^(?:${pattern})$`).test(text);
  } catch {
    return true;
  }
}
