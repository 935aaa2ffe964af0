import { plainText } from '../../../planner/words/plainText';

const first = 'ᄀᄁᄂᄃᄅᄆᄇᄉᄊᄋᄌᄎᄏᄐᄑᄒ';
const last = 'ᆨᆩᆫᆮᆯᆷᆸᆺᆻᆼᆽᆾᆿᇀᇁᇂ';

/**
 * The letters of an ending. Korean verbs may close their last syllable with its first one: "ㄹ게" is in "갈게"
 * and in "먹을게".
 */
export const lettersOf = (ending: string): string =>
  plainText(ending)
    .normalize('NFD')
    .replace(/^[ᄀ-ᄒ](?=[ᄀ-ᄒ][ᅡ-ᅵ])/u, (letter) => last[first.indexOf(letter)] ?? letter);

/** Whether a word has one of these endings, which are given in letters. */
export function endsIn(word: string, endings: string[]): boolean {
  const letters = plainText(word).normalize('NFD');
  return endings.some((ending) => letters.endsWith(ending));
}
