import { partsOf } from './partsOf';
import { heard } from './heard';
import { orderOf } from './orderOf';
import { read } from './read';
import type { SeenPlan } from './seenPlan';
import { typeOf, type Token } from './token';
import { tokensOf } from './tokensOf';
import { told } from './told';
import { areVerbsLast, type Language } from './wordsOf';

const shown = (token: Token) => {
  const value = token.value as { name?: string } | undefined;
  const of = value ? `=${value.name ?? JSON.stringify(value)}` : '';
  return `${typeOf(token)}${of}`;
};

/** How a request is read, for `tools/order.mjs`. */
export function explained(text: string, plan: SeenPlan, language: Language): string[] {
  const tokens = tokensOf(text, plan, language);
  const parts = partsOf(heard(text, plan, language), areVerbsLast(language));
  return [
    `words   ${tokens.map(({ is, said }) => `${said}:${is || '-'}`).join('  ')}`,
    ...parts.map((part) => {
      const made = orderOf(part, plan);
      const row = made?.row ? `${made.row.do}: ${made.row.says}` : 'no row by itself';
      return `part    ${part.map(shown).join('  ')}\n        ${row}`;
    }),
    `orders  ${told(read(text, plan, language))}`,
  ];
}
