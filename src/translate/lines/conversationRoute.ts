import { extractLanguageCode } from '@/core/texts/locales';
import { hasBundledDictionary } from './englishDictionary';

/** Between two of these, or one of them and Chinese, the model is better by way of English. */
const ENGLISH_PIVOT_LANGUAGES = new Set(
  `af am ar bg ca cs da de el es et fa fi fr gl hi hr hu id is it ja km kn ko lt lv mr ms my ne nl no
  pl pt ro ru sk sl sr sv sw ta te th tl tr uk ur vi xh zu`.split(/\s+/),
);

export interface ConversationRoute {
  /** First into English, and from there into the target. */
  pivot: boolean;
  /** The target, when its dictionary can help with the words of an English text. */
  hintLanguage?: string;
}

/** The way from one language to another. The smaller model always goes straight. */
export function conversationRoute(
  source: string,
  target: string,
  isLargerModel: boolean,
): ConversationRoute {
  const [from, to] = [extractLanguageCode(source) || 'auto', extractLanguageCode(target)];
  if (!isLargerModel || to === 'en' || from === to) return { pivot: false };
  const isKnown = from !== 'en' && from !== 'auto';
  const pivot = isKnown && [from, to].some((code) => ENGLISH_PIVOT_LANGUAGES.has(code));
  const takesHints = (from === 'en' || pivot) && hasBundledDictionary(to);
  return takesHints ? { pivot, hintLanguage: to } : { pivot };
}
