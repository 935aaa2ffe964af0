import { wordsOf } from '../words/lexicon';

const between =
  '(?:to|the|into|see|seeing|visit|visiting|go|going|a|au|aux|la|le|les|voir|visiter|aller|el|los|las|ver|visitar|ir|al|nach|der|die|das|den|dem|zum|zur|ins|in)';
/** "Why not to Rome?" */
const whyNot = '(?<!(?:why|warum|pourquoi) )';
const before = new RegExp(
  `${whyNot}(?:${wordsOf('without')}|${wordsOf('seen')}) ?(?:${between} |l'){0,3}$`,
  'u',
);
const after = new RegExp(
  // "Nápoles no, solo Roma", "ロンドンよりパリ"
  `^ ?(?:은|는|을|를|의|の|は)? ?(?:${wordsOf('leftOut')}|${wordsOf('seenAfter')})|^ no(?= ?[,.;])|^より(?!.{0,6}発)`,
  'u',
);

/** Whether the words around a name say that it isn't wanted: "without the Eiffel Tower", "エッフェル塔以外". */
export const isLeftOut = (textBefore: string, textAfter: string) =>
  before.test(textBefore) || after.test(textAfter);

/** "Without the tower and the palace" is without both. */
export const stillWithout =
  /^ ?(?:,|and|or|nor|ni|et|ou|y|o|und|oder|noch|、|和|と|や|و)? ?(?:the|la|le|les|el|los|las|l'|der|die|das|den)? ?$/;
