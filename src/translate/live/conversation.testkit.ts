import type { AssistantModel } from '@/assistant/assistantModels';
import { unloadModel } from '@/assistant/loadedModel';
import { modelManager } from '@/assistant/modelManager';
import { modelStore } from '@/assistant/modelState';
import { refreshSpeechPacks } from '@/hearing/capability/speechPacks';
import { isListening } from '@/hearing/turns/speechService';
import { clock } from '@/platform/clock/clock';
import { recogniserPhone } from '@/platform/hearing/systemRecogniser.node';
import { languageModel } from '@/platform/languageModel/languageModel';
import type { CompletionRequest } from '@/platform/languageModel/languageModel.types';
import { utterances } from '@/platform/speaking/systemVoice.node';
import type { TranslationTurn } from '../kept/liveSession.types';
import { translationHistoryService } from '../kept/translationHistoryService';
import { liveTranslationService as live } from './liveTranslationService';

jest.mock('@/core/location/googlePlayServices', () => ({ googlePlayServices: async () => true }));

/** Milliseconds for a word of an answer: so many that a busy machine changes nothing. */
const WORD = 1000;

/** What the assistant makes of each text. What isn't here fails. */
const phrases: Record<string, string> = {};
/** Whose speakers have more to say. */
export const halves = new Set<string>();
/** The prompts of all translations. */
export const asked: string[] = [];

function answerTo({ prompt, schema }: CompletionRequest): string {
  const turn = prompt
    .split(/(?:<start_of_turn>|<\|turn>)user\n/)
    .at(-1)!
    .split('<')[0];
  if (turn.includes('SAME or DIFFERENT')) return 'SAME';
  const text = turn
    .slice(turn.lastIndexOf('\n\n') + 1)
    .replace('Transcript: ', '')
    .trim();
  if (schema) return JSON.stringify({ text, complete: !halves.has(text) });
  asked.push(prompt);
  if (phrases[text] === undefined) throw new Error(`No phrase for ${text}`);
  return phrases[text];
}

/** English and Japanese, with a network or without. */
async function preparePhone(): Promise<void> {
  for (const method of ['log', 'warn', 'error'] as const)
    jest.spyOn(console, method).mockImplementation();
  jest.spyOn(languageModel, 'load').mockImplementation(async () => {
    let isStopped = false;
    return {
      async complete(request) {
        isStopped = false;
        const answer = answerTo(request);
        for (const word of request.schema ? [] : answer.split(/(?<= )/)) {
          await clock.wait(WORD);
          if (isStopped) break;
          request.onToken?.(word);
        }
        return answer;
      },
      stop: async () => void (isStopped = true),
      release: async () => {},
    };
  });
  const packs = ['en-US', 'ja-JP', 'de-DE'];
  Object.assign(recogniserPhone, { allowed: true, offered: packs, installed: packs, hearings: [] });
  await refreshSpeechPacks({ force: true });
  await haveAssistant('dessa');
  utterances.length = asked.length = 0;
  live.startSession('en', 'ja');
}

/** Whatever was under way ends, and no microphone is left on. */
async function leavePhone(): Promise<void> {
  live.endSession();
  await clock.advance(60_000);
  expect(isListening()).toBe(false);
  await translationHistoryService.clearLiveHistory();
  jest.restoreAllMocks();
}

/** Each test begins a conversation on a phone whose assistant knows these phrases. */
export function onPhoneThatKnows(known: Record<string, string>): void {
  Object.assign(phrases, known);
  beforeEach(preparePhone);
  afterEach(leavePhone);
}

export async function haveAssistant(model: AssistantModel | null): Promise<void> {
  await unloadModel();
  await modelManager.initialize();
  modelStore.setState({ activeModel: model ?? 'none' });
}

export async function pass(ms: number): Promise<void> {
  // What was just begun sets its timers first.
  await clock.advance(0);
  await clock.advance(ms);
}
export const spoken = () => utterances.map(({ text, language }) => `${language}: ${text}`);
const line = ({ originalText, translatedText, translationState = 'done' }: TranslationTurn) =>
  `${originalText} → ${translatedText} (${translationState})`;
/** Every turn as the screen has it now. */
export const shown = () => live.getState().turns.map(line);
/** The same of every conversation in the history, the newest first. */
export async function kept() {
  const days = await translationHistoryService.getLiveHistory();
  return days.flatMap(({ items }) => items.map(({ turns }) => turns.map(line)));
}
