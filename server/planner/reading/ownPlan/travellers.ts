import { anyOf, plainText } from '../../words/plainText';
import words from './flightWords.json';

const travellers = anyOf(words.travellers.split('|'));
const labelled = new RegExp(`^(?:\\P{L}*)${travellers}[^:]{0,12}(?::|$)|${travellers} ?:`, 'u');
const label = new RegExp(`${travellers}|[^\\p{L}]`, 'gu');
/** "DUPONT/CLAIRE MRS" */
const slashedName = /\p{Lu}{2,}\/\p{Lu}{2,}(?: \p{Lu}+)*$/u;

/** Lines without those that name who travels, as "Passengers:" and the names below it. */
export function withoutTravellers(lines: string[]): string[] {
  let areNames = false;
  return lines.filter((line) => {
    const plain = plainText(line);
    const isLabel = labelled.test(plain);
    const isBelow = areNames && !/[\d→➜>:()–-]/.test(line);
    areNames = isBelow || (isLabel && !plain.replace(label, ''));
    return !isLabel && !isBelow && !slashedName.test(line);
  });
}

/** "Seat 12A", "Booking code K7XQ2P": nowhere to go. */
export const isOfBooking = (text: string): boolean => ofBooking.test(plainText(text));
const ofBooking = new RegExp(`^${anyOf(words.papers.split('|'))}`, 'u');
