import { extractLanguageCode } from '@/core/texts/locales';

export interface VoicedPart {
  text: string;
  /** A tag such as "en-US". */
  language: string;
}

const ENGLISH = 'en-US';
const HAS_WORDS = /[\p{L}\p{N}]/u;

/** The small words that most sentences hold, in the languages that share their letters. */
const COMMON: Record<string, string> = {
  en: 'the a an and of in at to from with without by for on off up out down into over under through around behind near between before after until or but not only just also then than as is are was were be been has have had can it its he his her they their there here this these those that which who what when where while how you your if one all every each most more many some best early free open see go get take buy bring book come walk climb look try ask start visit built opened old new good great about like next since town',
  fr: 'le la les l un une des du de d et à a au aux en dans sur sous par pour avec sans ou où est sont était il elle ils ce c cette qui que qu se s son sa ses vous votre vos tu ton ta on ne n pas plus rien j je nous aucun aucune mais puis avant après vers oui non merci bonjour jour heure heures demain or as',
  es: 'el la los las un una unos unas del de y e al a en por para con sin o u es son era fue se su sus lo que no ni cuando donde si sí tu te tus ya más muy hay aún hasta antes después desde hoy mañana he ha has día noche nada gracias hola come',
  de: 'der die das den dem des ein eine einen einem einer und in im an am ans zu zum zur von vom mit ohne für auf aus bis bei nach vor oder aber ist sind war es er sie sich ich du dein deine dir dich wir wenn dass so noch nur nicht kein keine hier dann also man hat um uhr ja nein danke heute morgen alle was her start',
};

const commonIn = Object.fromEntries(
  Object.entries(COMMON).map(([language, words]) => [language, new Set(words.split(' '))]),
);

/** What joins the words of a name says nothing about the sentence around it: "Tower of London". */
const IN_NAMES =
  /(?<=\p{Lu}[\p{L}\p{M}'’.-]*\s)(?:(?:of|the|and|in|at|on|to|by|for|de|d[aeou]s?|del|la|las|los|le|les|el|et|y|und|der|von|van)\s){1,3}(?=\p{Lu})/gu;
/** Words in letters that English never has. */
const FOREIGN = /[^\P{L}\p{Script=Latin}]+/gu;

/** Up to where a voice pauses. The number of a line belongs to it, and "St." to its name. */
const PIECE =
  /(?:\s*\d+[.)]\s)?[^]*?(?:(?<!(?:^|[^\p{L}])(?:\p{L}|St|Ste|Mt|Dr|No|Av))[.!?؟…:]["'”’»)]*(?=\s)|[。！？：\n]|$)/gu;

/** More than 0 for English, less for the other language, 0 for what may be either, such as a name. */
function leaning(piece: string, language: string): number {
  const [first = '', ...words] = piece.replace(IN_NAMES, ' ').match(/[\p{L}-]+/gu) ?? [];
  // "The gate" begins a sentence, "The Savoy" is a name.
  if (!/^\p{Lu}/u.test(words[0] ?? '')) words.push(first.toLowerCase());
  const count = (known: Set<string>) => words.filter((word) => known.has(word)).length;
  const english = count(commonIn.en);
  const own = commonIn[language];
  if (!own) return english - (piece.match(FOREIGN)?.length ?? 0);
  return english - count(own);
}

/**
 * Saved notes on a place are often in English, amid sentences in the language of the app. Each is
 * read by a voice of its own, and what says nothing of its language by that of the app. `before` is
 * what was read last, where a text comes sentence by sentence.
 */
export function voicedParts(
  text: string,
  speechLanguage: string,
  before?: VoicedPart,
): VoicedPart[] {
  const language = extractLanguageCode(speechLanguage);
  if (language === 'en') return [{ text, language: speechLanguage }];
  const parts: VoicedPart[] = [];
  // By themselves, names have a voice that can say them.
  const isNames =
    !commonIn[language] && /^[\p{P}\s]*\p{Script=Latin}[\p{Script=Latin}\p{P}\s]*$/u.test(text);
  for (const [piece] of text.matchAll(PIECE)) {
    const last = parts.at(-1);
    const english = leaning(piece, language);
    const goesOn =
      !english && (last ?? before)?.language === ENGLISH && /^[^\d:：\n]*$/.test(piece);
    const voice = english > 0 || goesOn || isNames ? ENGLISH : speechLanguage;
    if (last?.language === voice || (last && !HAS_WORDS.test(piece))) last.text += piece;
    else parts.push({ text: piece, language: voice });
  }
  return parts;
}
