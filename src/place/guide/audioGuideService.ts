import { generateResponse, initializeLlm } from '@/assistant/llmInferenceService';
import type { DestinationDetails } from '@/records/destination';
import { splitAtSentenceBoundaries } from '@/hearing/words/cutPoints';
import { collectGuideSections } from '@/speaking/spokenText';
import { StreamingTtsChunker } from '@/speaking/streamingChunker';

import {
  buildGuidePrompt,
  cleanGuideOutput,
  type GuideFacts,
  type GuideMode,
  pickSections,
} from './guidePrompt';
import type { GuideSpeaker } from './guideSpeaker';

const TAG = '[AudioGuide]';
/** The longest sentence that is read in one go. */
const PLAIN_CHUNK_CHARS = 220;
const MOST_TOKENS = { quick: 260, full: 420 };
/** Close to the facts, with some life in it. */
const TEMPERATURE = 0.4;

type OnSentence = (text: string) => void;

interface GuideRequest {
  facts: GuideFacts;
  details: DestinationDetails;
  mode: GuideMode;
  speaker: GuideSpeaker;
  /** The language that the speaker speaks. */
  language: string;
  onSentence?: OnSentence;
  /** The texts are read in place of what the assistant would have told. */
  onFallback?: (reason: 'no-model' | 'empty' | 'error') => void;
  /** Hears the whole guide that the assistant has written. */
  onComplete?: (text: string) => void;
}

const splitIntoSentences = (text: string, longest = PLAIN_CHUNK_CHARS): string[] =>
  text
    .split(/(?<=[.!?。！？])\s+/)
    .flatMap((sentence) => splitAtSentenceBoundaries(sentence, longest));

/** Reads the texts of a place as they stand. Answers how many sentences there are. */
function speakSectionsPlain(
  details: DestinationDetails,
  speaker: GuideSpeaker,
  onSentence?: OnSentence,
): number {
  const texts = collectGuideSections(details).flatMap(({ content }) => splitIntoSentences(content));
  let count = 0;
  for (const text of texts) {
    if (speaker.stopped) break;
    speaker.say(text);
    onSentence?.(text);
    count++;
  }
  return count;
}

/** One portion, spoken from its first sentence on. Answers all of it. */
async function tell(request: GuideRequest, mode: 'quick' | 'full', texts: string[]) {
  const { facts, speaker, language, onSentence } = request;
  const chunker = new StreamingTtsChunker({
    onChunk(text) {
      if (speaker.stopped) return;
      speaker.say(text);
      onSentence?.(text);
    },
  });
  let streamed = '';
  const answer = await generateResponse(buildGuidePrompt(facts, texts, mode, language), {
    maxTokens: MOST_TOKENS[mode],
    temperature: TEMPERATURE,
    signal: speaker.signal,
    onPartialResult(token) {
      if (speaker.stopped) return;
      streamed += token;
      chunker.handlePartial(cleanGuideOutput(streamed));
    },
  });
  const text = cleanGuideOutput(answer) || cleanGuideOutput(streamed);
  if (!text) throw new Error('empty guide');
  chunker.finish(text);
  return text;
}

/**
 * Tells a traveller of the place where they stand, from its own texts alone. Ends when all of it is
 * written; the speaker may go on for a while. Without the assistant the texts are read as they are.
 */
export async function streamGuide(request: GuideRequest): Promise<void> {
  const { details, mode, speaker, onSentence, onFallback, onComplete } = request;
  const readPlainly = () => void speakSectionsPlain(details, speaker, onSentence);
  if (mode === 'sections') return readPlainly();

  const isReady = await initializeLlm().catch((error) => {
    console.warn(`${TAG} could not load the assistant; reading the sections instead:`, error);
    return false;
  });
  if (speaker.stopped) return;
  const batches = isReady ? pickSections(details, mode) : [];
  if (!batches.length) {
    onFallback?.(isReady ? 'empty' : 'no-model');
    return readPlainly();
  }
  const told: string[] = [];
  try {
    for (const texts of batches) {
      if (speaker.stopped) return;
      told.push(await tell(request, mode, texts));
    }
  } catch (error) {
    if (speaker.stopped) return;
    console.warn(`${TAG} generation failed:`, error);
    // What was told of it is enough.
    if (told.length) return;
    onFallback?.('error');
    return readPlainly();
  }
  onComplete?.(told.join('\n\n'));
}
