import { anyOf, plainText } from '../../words/plainText';
import words from './flightWords.json';

const startsWith = (list: string, end = '') =>
  new RegExp(`^\\P{L}*${anyOf(list.split('|'))}${end}`, 'u');
const subject = startsWith(words.subjects, ' ?:');
const mailHead = startsWith(words.mailHeads, ' ?:');
const ofBooking = startsWith(words.papers);
/** "Class: Economy", but not "Class Café" */
const labelled = startsWith(words.labels, ' ?:');
const aside = startsWith(words.asides);
/** "Total for 2 adults: …", but not "Price Tower" */
const priced = startsWith(
  words.prices,
  ' ?(?:\\([^)]*\\) ?)?(?:[^:\\d]{0,40}: ?)?(?:\\p{L}{3} ?)?\\P{L}*(?:\\d(?!\\d?[:h]\\d\\d)|$)',
);
const byLand = new RegExp(anyOf(words.byLand.split('|')), 'u');

/** "Seat 12A", "Booking code K7XQ2P": nowhere to go. */
export const isOfBooking = (text: string): boolean =>
  [ofBooking, labelled].some((pattern) => pattern.test(plainText(text)));

/** What something costs, and nothing to do. */
export const isPrice = (text: string): boolean => priced.test(plainText(text));

/** "Boarding 06:05", "Booked on 2 March", "Layover in Helsinki 2h 30m": no time or place of a flight. */
export const isAside = (text: string): boolean => aside.test(plainText(text));

/** "ICE 123 Berlin - Paris" is no flight. */
export const isByLand = (text: string): boolean => byLand.test(plainText(text));

/** Lines without the heads of mails: they tell when and by whom it was sent. */
export function withoutMailHeads(lines: string[]): string[] {
  const plain = lines.map(plainText);
  const isHead = plain.map((line) => subject.test(line));
  for (const at of isHead.flatMap((is, index) => (is ? [index] : [])))
    for (const step of [-1, 1])
      for (let near = at + step; mailHead.test(plain[near] ?? ''); near += step)
        isHead[near] = true;
  return lines.filter((_, at) => !isHead[at]);
}
