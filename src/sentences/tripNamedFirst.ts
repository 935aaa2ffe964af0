import { languagesOf } from './languages';
import { plainRequest, plainText } from './plainRequest';
import { placeAmong, WORD } from './tripWish';

const LONGEST_NAME = 4;

/** "On my Lisbon trip, move dinner to eight" and "In Lisbon, skip the castle": where, and the rest. */
export function tripNamedFirst(
  request: string,
  isRegion: (name: string) => boolean,
): { region: string; rest: string } | null {
  // "Lissabonreise"
  const { text, said } = plainRequest(request.replace(/(?<=\p{L})-?(?=reise(?!\p{L}))/u, ' '));
  for (const { list } of languagesOf(text)) {
    const start = list('onTripTo').exec(text);
    const after = start?.[0].length ?? 0;
    const next = [...text.slice(after).matchAll(WORD)].slice(0, LONGEST_NAME);
    const [first, last] = [next[0], next.at(-1)];
    if (!first || !last) continue;
    const from = after + first.index;
    const words = said(from, after + last.index + last[0].length);
    const region = placeAmong(plainRequest(words), isRegion);
    if (!region || !plainText(words).startsWith(plainText(region))) continue;
    const to = from + plainText(region).length;
    const end = list('tripTold').exec(text.slice(to));
    if (!start && !end) continue;
    const rest = said(to + (end?.[0].length ?? 0), text.length).replace(/^[^\p{L}\p{N}]+/u, '');
    return { region, rest };
  }
  return null;
}
