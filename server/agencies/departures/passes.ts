import { textField } from '../../core/caller';
import { Refusal } from '../../core/refusal';
import type { Departure } from './departures.types';

/** "+49 30 5550" and "+49305550" are one number. */
const plain = (text: string) => text.toLowerCase().replace(/[\s()-]/g, '');

/** How old the children are who come along. Those whom the agency doesn't take are refused. */
export function childrenIn(
  { offer: { children } }: Departure,
  body: Record<string, unknown>,
): number[] {
  const ages = Array.isArray(body.children_ages) ? body.children_ages.map(Number) : [];
  const isOldEnough = (age: number) => age >= (children?.min_age ?? 0);
  if (ages.length > (children?.max_children ?? 0) || !ages.every(isOldEnough))
    throw new Refusal(422, 'children_refused', { message: children?.note ?? 'Adults only' });
  return ages;
}

/** Answers the personal code that is used up by joining. Whoever may not join is refused. */
export function checkPass(
  { offer: { join_mode, passes = [] } }: Departure,
  body: Record<string, unknown>,
  isUsed: (code: string) => boolean,
): string | null {
  if (join_mode === 'open') return null;

  const isCode = join_mode === 'codes';
  const given = textField(body, isCode ? 'guest_code' : 'contact');
  if (!given.trim()) throw new Refusal(422, isCode ? 'code_required' : 'roster_required');
  const found = passes.find((pass) => plain(pass) === plain(given));
  if (!found || (isCode && isUsed(found)))
    throw new Refusal(422, isCode ? 'code_invalid' : 'roster_no_match');
  return isCode ? found : null;
}
