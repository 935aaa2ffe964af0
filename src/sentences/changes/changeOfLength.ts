import { NAMED_DATE } from '../marks';
import { plainRequest } from '../plainRequest';
import type { Answer } from '../steps.types';
import { clausesOf, hear, says } from '../understand';

/** "We've fallen for Porto, one day longer" changes the trip that there is, whatever is told beside it. */
export function changeOfLength(text: string, found: Answer): Answer | null {
  const { text: heard } = hear(text);
  // Who names a date as well speaks of another trip: "To Leeds on 8 March for the match, and one more day".
  const isChange =
    !/[?？؟]/.test(text) &&
    !heard.includes(NAMED_DATE) &&
    !says('planOrder', heard) &&
    clausesOf(text).some((part) => says('onlyLength', plainRequest(part).text));
  if (!isChange) return null;
  return found.command === 'ModifyTrip'
    ? found
    : { command: 'ModifyTrip', args: { wish: text.trim() } };
}
