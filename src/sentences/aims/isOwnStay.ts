import { languagesOf } from '../languages';
import { hasSpanOfDates } from '../spokenDates';
import { hear } from '../understand';

/**
 * Whether travellers tell of a stay of their own that lies ahead: "We get there on Thursday and leave on
 * Monday", "four nights". Nothing else has to say that they want it planned.
 */
export function isOwnStay(request: string): boolean {
  if (/[?？؟]/.test(request)) return false;
  const { text } = hear(request);
  return languagesOf(text).some(({ list, daysIn }) => {
    const says = (name: string) => list(name).test(text);
    const isStay =
      (daysIn(text) ?? 0) > 0 ||
      hasSpanOfDates(request) ||
      says('fromTo') ||
      (says('comes') && says('goesBack'));
    return isStay && !says('isOver') && (says('oneself') || !says('others'));
  });
}
