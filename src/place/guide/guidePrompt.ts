import { promptLanguageName, userTurn } from '@/assistant/prompts';
import { extractLanguageCode } from '@/core/texts/locales';
import type { DestinationDetails } from '@/records/destination';
import { collectGuideSections, type GuideSectionKey } from '@/speaking/spokenText';

/** "sections": the texts as they stand, without the assistant. */
export type GuideMode = 'quick' | 'full' | 'sections';

/** What every part of a guide may mention. */
export interface GuideFacts {
  name: string;
  region?: string;
  openNow?: string;
  /** Out of 5. */
  rating?: number;
}

const QUICK_SECTIONS: GuideSectionKey[] = ['ways_explore', 'history', 'tips', 'photo_spots'];
/** In signs of text: what a small model still reads well. */
const QUICK_SOURCE_BUDGET = 2200;
const FULL_BATCH_BUDGET = 2400;
/** With less room than this, a section would say nothing. */
const SMALLEST_SECTION = 200;
/** A text is cut after a sentence, unless most of it would go. */
const LEAST_KEPT = 0.4;

function cutTo(text: string, longest: number): string {
  if (text.length <= longest) return text;
  const start = text.slice(0, longest);
  const ends = [...start.matchAll(/[.!?](?= )|[。！？]/g)];
  const end = ends.at(-1)?.index ?? -1;
  return start.slice(0, end > longest * LEAST_KEPT ? end + 1 : longest).trim();
}

function quickBatch(details: DestinationDetails): string[] {
  const texts: string[] = [];
  let left = QUICK_SOURCE_BUDGET;
  for (const { content } of collectGuideSections(details, { only: QUICK_SECTIONS })) {
    if (left < SMALLEST_SECTION) break;
    const text = cutTo(content, left);
    texts.push(text);
    left -= text.length;
  }
  return texts;
}

/** What the assistant is to tell, in portions that it can read at once. */
export function pickSections(details: DestinationDetails, mode: GuideMode): string[][] {
  if (mode === 'quick') return [quickBatch(details)].filter((batch) => batch.length);
  const batches: string[][] = [];
  let room = 0;
  for (const { content } of collectGuideSections(details)) {
    const text = cutTo(content, FULL_BATCH_BUDGET);
    if (text.length > room) {
      batches.push([]);
      room = FULL_BATCH_BUDGET;
    }
    batches.at(-1)!.push(text);
    room -= text.length;
  }
  return batches;
}

export function buildGuidePrompt(
  { name, region, openNow, rating }: GuideFacts,
  texts: string[],
  mode: GuideMode,
  speechLanguage: string,
): string {
  const language = promptLanguageName(extractLanguageCode(speechLanguage));
  const length = mode === 'quick' ? 'about 120 to 160 words' : 'about 220 to 300 words';
  const instructions = [
    'You are narrating a spoken audio guide for a traveller who is standing at this place right now.',
    `Write ${length} of natural spoken prose in ${language}. The source text below may be in another language; say it in ${language} anyway.`,
    'Use ONLY the information in the source text and the facts listed. Do not add any fact, name, date, number or claim that is not there. If the source does not say something, leave it out.',
    'Do not use headings, lists, bullet points, markdown or quotation marks. Do not mention that you are summarising or that this is a guide. Do not greet the listener or say goodbye.',
    'Start with what the traveller is looking at, then what is worth doing here, then one practical tip.',
  ];
  const facts = [
    `Place: ${name}`,
    region && `Where: ${region}`,
    openNow && `Hours: ${openNow}`,
    typeof rating === 'number' && `Rating: ${rating} out of 5`,
  ].filter(Boolean);
  const sources = texts.map((text, i) => `[${i + 1}] ${text}`);
  return userTurn(instructions.join(' '), [...facts, '', 'Source text:', ...sources].join('\n'));
}

/** What the assistant writes, without the marks that no voice should read. */
export const cleanGuideOutput = (text: string): string =>
  text
    .replace(/<(?:end_of_turn|start_of_turn|eos|bos|pad|unk|turn\||\|turn)>/gi, ' ')
    // The word for its role; a sentence may begin with a capital one.
    .replace(/^\s*(?:(?:model|assistant)\b|(?:Model|Assistant)(?=:)):?\s*/, '')
    .replace(/[*#_`>]/g, '')
    .replace(/[ \t]+(?=\n)/g, '')
    .replace(/[ \t]{2,}/g, ' ')
    .trim();
