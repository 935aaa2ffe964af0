import { withEndingWords } from '../../planner/words/plainText';
import type { Read } from './read';

/** Wishes that were written down offline come together, each with its day. */
const aboutDay = /^Update (?:the entire trip|day (\d+)) with: ?/;

/** "Day 1 day 1 day 1 day 1…": what is said over and over counts once. */
const saidOnce = (message: string) => message.replace(/(\S.{1,60}?)\1{4,}/gsu, '$1');

/** Chinese and Japanese ask with a word at the end, and often leave out the sign. "もらえますか" asks for something. */
const asked =
  /(吗|嗎|咩|(?:です|でしょう|(?<!もらえ|貰え|いただけ|頂け|くれ)(?:ます|ません))か[ねな]?|確認(?:お願い|して)[^。.?？]*)(?:[。.]|(?=\s*$))/gmu;
const withSigns = (message: string) => message.replace(asked, '$1？');

export interface WrittenWish {
  text: string;
  /** The day that the traveller has before their eyes, from 0. */
  at?: number;
}

export interface ReadWish extends WrittenWish {
  read: Read;
}

/** "On Monday:", and what is wished for then in the next line. */
const goesOn = /[,:，、：،]$|^$/u;

/** The wishes of a message, one a line, each with its day. */
export function wishesIn(message: string): WrittenWish[] {
  const wishes: WrittenWish[] = [];
  for (const line of withSigns(saidOnce(withEndingWords(message))).split('\n')) {
    const head = aboutDay.exec(line);
    const text = line.slice(head?.[0].length ?? 0).trim();
    const before = wishes.at(-1);
    if (head) wishes.push({ text, ...(head[1] && { at: Number(head[1]) - 1 }) });
    else if (before && (!text || goesOn.test(before.text))) before.text += `\n${text}`;
    else wishes.push({ ...before, text });
  }
  return wishes;
}
