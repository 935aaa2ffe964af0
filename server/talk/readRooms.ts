import { numberOf, numberSource, wordsOf } from '../planner/words/lexicon';

const kind = `(?:(?!${wordsOf('child')}|${wordsOf('adults')})\\p{Script=Latin}+ )?`;
const before = '(?:rooms|\\p{L}*zimmer|habitaciones|chambres|部屋|室|间|غرف)';
const after = '(?:部屋|방|객실|房间?|더블룸|트윈룸) ?[를을]? ?';
/** "Two double rooms", "one room", "ホテル2部屋", "방 두 개", "غرفتان" */
const rooms = new RegExp(
  [
    `(?<!\\p{Script=Latin})(${numberSource}) ?${kind}${before}(?!\\p{Script=Latin})`,
    `${after}(${numberSource}) ?[개个間つ室]`,
    '(غرفتان|غرفتين)',
    `(?<!\\p{Script=Latin}|\\d)(?:1|one|una|une) ${kind}(?:room|habitacion|chambre)(?!\\p{Script=Latin})`,
  ].join('|'),
  'u',
);

/** How many rooms a plain text asks for, if it says so. */
export function readRooms(text: string): number | undefined {
  const [said, first, next, two] = rooms.exec(text) ?? [];
  if (!said) return undefined;
  return two ? 2 : numberOf(first ?? next ?? '') || 1;
}

/** So that the rooms are no age: "with a 6 year old, two rooms". */
export const withoutRooms = (text: string): string => text.replace(rooms, ' ');
