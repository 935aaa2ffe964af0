import { read } from './read';
import { wordsIn } from './tokens/wordsIn';
import type { SeenPlan } from './seenPlan';
import type { Token } from './token';
import { told } from './told';
import type { Language } from './wordsOf';

const shown = ({ is, said, value }: Token): string => {
  const of = (value as { name?: string } | undefined)?.name;
  return `${said}:${is}${of ? `=${of}` : ''}`;
};

/** How a request is read, for `tools/order.mjs`. */
export function explained(text: string, plan: SeenPlan, language: Language): string[] {
  const words = wordsIn(text, plan, language);
  const found = read(text, plan, language);
  const steps = found.steps.map((step) =>
    typeof step === 'number' ? `"${words[step]?.said}"` : step,
  );
  return [
    `words   ${words.map(shown).join('  ')}`,
    `steps   ${steps.join(' ')} (${Math.round(found.likelihood * 100)} %)`,
    `orders  ${told(found)}`,
  ];
}
