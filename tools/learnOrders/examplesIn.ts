import type { Heard, Step } from '../../server/changes/read/net/listen';
import { goesOnFrom, heardAs } from '../../server/changes/read/net/heard';
import { wordsIn } from '../../server/changes/read/tokens/wordsIn';
import type { SeenPlan } from '../../server/changes/read/seenPlan';
import type { Token } from '../../server/changes/read/tokens/token';
import type { Language } from '../../server/changes/read/words/wordsOf';
import { askedBack } from './askedBack';
import type { Message } from './daysIn';
import { leftAlone } from './leftAlone';
import { stepsOf } from './stepsOf';

/** A message as the net hears it, and the steps that it shall answer with. */
export interface Example {
  language: Language;
  said: string;
  words: Heard[];
  /** Where the message itself begins, behind what it goes on from. */
  start: number;
  steps: Step[];
  /** What the message above came to, which any other could go on from too. */
  above: Heard[];
  /** What stood in braces: it only tells something beside the wish. */
  asides: Heard[][];
  /** The tests expect it to be read so. */
  isTested: boolean;
}

const goesOn: Token = { is: '|', said: '' };

function answerTo(written: string, message: Message, isTested: boolean): Step[] | null {
  if (isTested && written === '-') return leftAlone(message);
  const [, instead, orders = ''] = /^(?:\? )?(instead )?(.+)$/.exec(written) ?? [];
  const [asked, about] = orders.split(' ');
  const steps =
    asked === 'ask'
      ? askedBack(about, message)
      : stepsOf(orders === '-' ? [] : orders.split('; '), message);
  return steps && [...(instead ? ['anew'] : []), ...steps];
}

/**
 * The examples of a file: "# trip", and below it "message = orders"; one with ">" goes on from the line above.
 * `lost` are those of which the orders aren't found in the message.
 */
export function examplesIn(
  file: string,
  language: Language,
  planOf: (trip: string) => SeenPlan,
  isTested = false,
) {
  const examples: Example[] = [];
  const lost: string[] = [];
  let plan: SeenPlan | undefined;
  let above: Token[] = [];
  for (const line of file.split('\n')) {
    if (line.startsWith('# ')) {
      plan = planOf(line.slice(2));
      above = [];
    }
    const [, next, written, orders] = /^(> )?(.+) = (.+)$/.exec(line) ?? [];
    if (!plan || !written || !orders) continue;
    const seen = plan;
    const heard = (words: Token[]) => words.map((word) => heardAs(word, seen));
    const said = written.replace(/[{}]/g, '');
    const own = wordsIn(said, plan, language);
    const words = next ? [...above, goesOn, ...own] : own;
    const start = words.length - own.length;
    const steps = answerTo(orders, { words, start, plan }, isTested);
    if (steps)
      examples.push({
        language,
        said,
        words: heard(words),
        start,
        steps,
        above: next || !above.length ? [] : heard([...above, goesOn]),
        asides: [...written.matchAll(/\{(.+?)\}/g)].map(([, aside]) =>
          heard(wordsIn(aside!, seen, language)),
        ),
        isTested,
      });
    else lost.push(line);
    above = steps ? goesOnFrom(steps, words, own) : [];
  }
  return { examples, lost };
}
