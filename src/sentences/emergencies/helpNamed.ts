import { languagesOf } from '../languages';
import { LONGEST_READ, plainRequest } from '../plainRequest';
import { says } from '../understand';

/** Who or what helps and stands somewhere, such as an embassy, as it was said. */
function named(list: 'helpers' | 'remedies', request: string): string | undefined {
  const { text, said } = plainRequest(request.trim().slice(0, LONGEST_READ));
  for (const language of languagesOf(text)) {
    const found = language.list(list).exec(text);
    if (!found) continue;
    // "I need the embassy": what is said before a name may look like a part of it.
    const before = language.list('beforeHelpers').exec(found[0]);
    const from = found.index + (before ? before.index + before[0].length : 0);
    return said(from, found.index + found[0].length).replace(/^\s+|[\s?？؟]+$/g, '');
  }
  return undefined;
}

/** The embassy, hospital or police station that a call names. */
export const placeOfHelp = (request: string) => named('helpers', request);

/** The pharmacy or the like that a request names. */
export const pharmacyIn = (request: string) => named('remedies', request);

/** Whether a place is one of urgent help, such as a hospital. A pharmacy is none. */
export function givesHelp(place: string): boolean {
  const { text } = plainRequest(place);
  return says('aid', text) && !says('remedies', text);
}
