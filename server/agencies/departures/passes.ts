import { textField } from '../../core/caller';
import { Refusal } from '../../core/refusal';
import type { Departure } from './departures.types';

/** "+49 30 5550" and "+49305550" are one number. */
const plain = (text: string) => text.toLowerCase().replace(/[\s()-]/g, '');

/** Answers the personal code that is used up by joining. Whoever may not join is refused. */
export function checkPass(
  { offer: { join_mode, passes = [], children } }: Departure,
  body: Record<string, unknown>,
  isUsed: (code: string) => boolean,
): string | null {
  const ages = Array.isArray(body.children_ages) ? (body.children_ages as unknown[]) : [];
  const isOldEnough = (age: unknown) => Number(age) >= (children?.min_age ?? 0);
  if (ages.length > (children?.max_children ?? 0) || !ages.every(isOldEnough))
    throw new Refusal(422, 'children_refused', { message: children?.note ?? 'Adults only' });
  if (join_mode === 'open') return null;

  const isCode = join_mode === 'codes';
  const given = textField(body, isCode ? 'guest_code' : 'contact');
  if (!given.trim()) throw new Refusal(422, isCode ? 'code_required' : 'roster_required');
  const found = passes.find((pass) => plain(pass) === plain(given));
  if (!found || (isCode && isUsed(found)))
    throw new Refusal(422, isCode ? 'code_invalid' : 'roster_no_match');
  return isCode ? found : null;
}
