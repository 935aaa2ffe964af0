import { numberOf, numberSource } from '../planner/words/lexicon';

const before = '(?:rooms|\\p{L}*zimmer|habitaciones|chambres|部屋|室|间|غرف)';
const after = '(?:部屋|방|객실|房间?|더블룸|트윈룸) ?[를을]? ?';
/** "Two double rooms", "ホテル2部屋", "방 두 개", "غرفتان" */
const rooms = new RegExp(
  [
    `(?<!\\p{Script=Latin})(${numberSource}) ?(?:\\p{Script=Latin}+ )?${before}(?!\\p{Script=Latin})`,
    `${after}(${numberSource}) ?[개个间つ室]`,
    '(غرفتان|غرفتين)',
  ].join('|'),
  'u',
);

/** How many rooms a plain text asks for, if it says so. */
export function readRooms(text: string): number | undefined {
  const [, first, next, two] = rooms.exec(text) ?? [];
  return two ? 2 : numberOf(first ?? next ?? '') || undefined;
}
