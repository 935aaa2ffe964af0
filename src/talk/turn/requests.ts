import { SPEECH_TAGS } from '@/core/texts/locales';
import { getCurrentLocale } from '@/core/texts/texts';
import type { CommandMatch } from '@/records/voiceCommand';

import type { CommandContext, CommandResult } from '../commands/command.types';
import type { AnswerVoice } from '@/speaking/answerVoice';
import type { AudioCommandView } from './audioCommand.types';
import { audioCommandService } from './audioCommandService';
import { NOTHING } from './turnResults';
import type { TurnView } from './turnView';

/** What is typed or pressed is answered in the language that the app is read in. */
export const appLanguage = (): string => SPEECH_TAGS[getCurrentLocale()];

interface Way {
  /** Asked again when the answer comes: what was said may prove to be in another language. */
  language?: () => string | undefined;
  /** The answer is spoken without being asked for. */
  isSpoken?: boolean;
}

/** Wanted once somebody has to choose. */
const choices = () => import('./choices');

/** The requests, each followed to its end, and what they have left to choose. */
export function createRequests(view: TurnView, voice: AnswerVoice) {
  let offered: Partial<CommandResult> = {};
  let lastMatch: CommandMatch | undefined;

  /** Answers whether the request has come to a good end. */
  function tell(result: CommandResult): boolean {
    const { listener } = view;
    const { success, error = '', needsSelection, tripOptions, destinationOptions } = result;
    if (result.needsLogin) listener.onLoginNeeded?.(result.signInReason, result);
    else if (!success) listener.onError?.(error, result);
    else if (needsSelection && tripOptions) listener.onTripSelectionNeeded?.(tripOptions);
    else if (needsSelection && destinationOptions)
      listener.onDestinationSelectionNeeded?.(destinationOptions);
    else {
      listener.onCommandExecuted?.(result);
      return true;
    }
    return false;
  }

  /** A null has opened a screen, which says enough. */
  async function run(
    ask: (context: CommandContext) => Promise<CommandResult | null>,
    { language = appLanguage, isSpoken = view.settings.autoPlayAnswers !== false }: Way = {},
  ): Promise<void> {
    const { userId } = view.settings;
    const answer = voice.begin(language);
    const write = (part: Partial<AudioCommandView>) => {
      const isFirst = view.store.state.answerPart === null;
      view.show(part);
      if (isFirst) view.listener.onAnswerBegun?.();
    };
    view.show({ answerPart: null, whomToCall: undefined });
    const asked = ask({
      userId,
      language: language(),
      onAnswerPart(answerPart) {
        write({ answerPart });
        if (isSpoken) answer.part(answerPart);
      },
      onWhomToCall: (whomToCall) =>
        write({ whomToCall, answerPart: view.store.state.answerPart ?? '' }),
    });
    const answered = await asked.catch((error) => {
      offered = {};
      answer.drop();
      view.show({ answerPart: null });
      view.fail(error, 'common.voice_cmd_failed_process');
    });
    if (!answered || answered === NOTHING) return;
    const { whomToCall } = view.store.state;
    const result = answered.success ? answered : { whomToCall, ...answered };
    const { routingMode, offlineReason, matchResult } = result;
    view.show({ lastResult: result, answerPart: null });
    if (routingMode) view.show({ routingMode, offlineReason });
    lastMatch = matchResult ?? lastMatch;
    offered = result.needsSelection ? result : {};
    if (tell(result) && isSpoken) answer.end(result.responseText ?? '');
    else answer.drop();
    view.listener.onResult?.(result);
  }

  const runMatch = (match: CommandMatch) =>
    run((context) => audioCommandService.executeKnownMatch(match, context));

  /** What was offered can be chosen from once. */
  function takeOffered(): Partial<CommandResult> {
    const taken = offered;
    offered = {};
    view.show({ lastResult: null });
    return taken;
  }

  return {
    run,
    runMatch,
    async rerun(): Promise<void> {
      if (lastMatch) await runMatch(lastMatch);
    },
    selectTrip(tripId: string): Promise<void> {
      const from = takeOffered();
      return run(async (context) => (await choices()).chooseTrip(tripId, from, context));
    },
    selectDestination(stopKey: string): Promise<void> {
      const from = takeOffered();
      // Whoever chooses a guide wants to hear it.
      const isSpoken = from._autoPlayAudioGuide || undefined;
      return run(async () => (await choices()).choosePlace(stopKey, from), { isSpoken });
    },
  };
}
