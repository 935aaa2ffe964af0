type Form = 'zero' | 'one' | 'two' | 'few' | 'many';

/** One text for each form that a language has for numbers; `other` serves all that have none. */
export type CountForms = { other: string } & Partial<Record<Form, string>>;

const ONE_FORM = new Set(['zh', 'ja', 'ko']);

function formOf(locale: string, count: number): Form | 'other' {
  if (ONE_FORM.has(locale)) return 'other';
  if (locale === 'fr') return count >= 0 && count < 2 ? 'one' : 'other';
  if (locale !== 'ar') return count === 1 ? 'one' : 'other';
  if (count === 0) return 'zero';
  if (count === 1) return 'one';
  if (count === 2) return 'two';
  const rest = count % 100;
  if (!Number.isInteger(count) || rest < 3) return 'other';
  return rest <= 10 ? 'few' : 'many';
}

/** Android's JavaScript engine has no `Intl.PluralRules`. */
export function pluralText(locale: string, forms: CountForms, count: number): string {
  const form = formOf(locale, count);
  return (form !== 'other' && forms[form]) || forms.other;
}
