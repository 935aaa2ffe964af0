import { byClauses } from './byClauses';
import { withChoice } from './choice';
import { goingOn, notOnlyTold } from './goingOn';
import { askedAgain, withLeftOut } from './leftOut';
import { withBreakfastOut } from './making/breakfastOut';
import { madeSensible } from './making/sensibly';
import { heardAs } from './net/heard';
import { listen, type Step } from './net/listen';
import type { Read } from './order';
import { nearOwn, onItsOwnDay } from './ownDay';
import { ownFirst } from './ownFirst';
import type { SeenPlan } from './seenPlan';
import { staysAfterAll, type Again } from './staysAfterAll';
import type { Token } from './token';
import type { Language } from './wordsOf';

/** A piece of a message, and what the net makes of it. */
export interface Piece {
  own: Token[];
  /** The same behind what the last message came to. */
  message: Token[];
  /** The likeliest comes first. */
  answers: Again[];
  plan: SeenPlan;
  before?: Read;
  /** It says which one is meant of several. */
  isChoice: boolean;
}

/** A piece of a message, heard behind what the last one came to. */
export function heardIn(own: Token[], plan: SeenPlan, language: Language, before?: Read): Piece {
  const piece = { own, plan, before };
  const choice = withChoice(own, before);
  if (choice) {
    const steps: Step[] = ['anew', ...choice.steps.filter((step) => step !== 'anew')];
    const answers = [{ likelihood: 1, steps }];
    return { ...piece, message: choice.message, answers, isChoice: true };
  }
  const again = askedAgain(own, before);
  if (again) {
    const answers = [{ likelihood: 1, steps: again }];
    return { ...piece, message: own, answers, isChoice: false };
  }
  const around = before?.goesOn ?? [];
  const message = around.length ? [...around, { is: '|', said: '' }, ...own] : own;
  const hear = (tokens: Token[]) =>
    listen(
      tokens.map((token) => heardAs(token, plan)),
      language,
    );
  const wanted = byClauses(hear(message), message, own, hear);
  const heard = ownFirst(wanted, around, own, hear);
  const sensible = withBreakfastOut(madeSensible(heard, message), message);
  // "Which place is that?" may still be open.
  const isOpen = !!before && 'ask' in before;
  const likely = isOpen ? sensible : notOnlyTold(sensible, around);
  const isNotDone = isOpen || before?.isProposed;
  const meant = nearOwn(goingOn(likely, message, around, own, isNotDone), around, own);
  const said = onItsOwnDay(meant, around, own, plan);
  const [best, ...others] = staysAfterAll(said, around, own);
  const answers = best ? [withLeftOut(best, message, own, hear), ...others] : [];
  return { ...piece, message, answers, isChoice: false };
}
