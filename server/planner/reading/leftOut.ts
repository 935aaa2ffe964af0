import { joinedWordsOf, spacedWordsOf, wordsOf } from '../words/lexicon';

const between =
  '(?:to|the|into|see|seeing|visit|visiting|go|going|a|au|aux|la|le|les|voir|visiter|aller|el|los|las|ver|visitar|ir|al|nach|der|die|das|den|dem|zum|zur|ins|in)';
/** "Why not to Rome?" */
const whyNot = '(?<!(?:why|warum|pourquoi) )';
/** "We dont like", as many type it. */
const typed = (source: string) => source.replace(/'/g, "'?");
const before = new RegExp(
  typed(`${whyNot}(?:${wordsOf('without')}|${wordsOf('seen')}) ?(?:${between} |l'){0,3}$`),
  'u',
);
const after = new RegExp(
  // "Nápoles no, solo Roma", "ロンドンよりパリ"
  `^ ?(?:은|는|을|를|의|の|は)? ?(?:${wordsOf('leftOut')}|${wordsOf('seenAfter')})|^ no(?= ?[,.;])|^より(?!.{0,6}発)`,
  'u',
);

const replacing = spacedWordsOf('replacing');
const replacedBefore = new RegExp(`${replacing} (?:${between} |l'){0,3}$`, 'u');
const byAnother = '^ ?(?:with|for|by|to|durch|gegen|par|contre|por|con|(?:الي|ب)(?= ?\\p{L}))';
const replacedBy = new RegExp(`${byAnother}(?: |(?<=ب))`, 'u');
/** "Sevilla durch Madrid ersetzen", "把塞维利亚换成马德里", "セビリアをマドリードに変えて" */
const replacedAfter = new RegExp(
  `^ (?:durch|gegen) [^.,;]{2,30} ${replacing}|^(?:[을를]|を|から)? ?(?:[^.,;、。]{1,20}(?:に|로) ?)?${joinedWordsOf('replacing')}`,
  'u',
);

/** In characters: what stands farther from a name isn't said of it, and takes long to search. */
const farthest = 100;

/** "Replace Seville with Madrid" */
export const isReplaced = (textBefore: string, textAfter: string) =>
  (replacedBefore.test(textBefore.slice(-farthest)) && replacedBy.test(textAfter)) ||
  replacedAfter.test(textAfter);

/** Whether the words around a name say that it isn't wanted: "without the Eiffel Tower", "エッフェル塔以外". */
export const isLeftOut = (textBefore: string, textAfter: string) =>
  before.test(textBefore.slice(-farthest)) ||
  after.test(textAfter) ||
  isReplaced(textBefore, textAfter);

/** "Without the tower and the palace" is without both. */
export const stillWithout =
  /^ ?(?:,|and|or|nor|ni|et|ou|y|o|und|oder|noch|、|和|と|や|و)? ?(?:the|la|le|les|el|los|las|l'|der|die|das|den)? ?$/;
