/*
 * Leads the app's single request from hearing or typing through understanding to a result, while
 * one state store tells which stage it has reached. A spoken turn begins with startListening and
 * ends in stopAndProcess or stopToTextWithLanguage, typed text enters at processText, and a match
 * that is already known skips the understanding. Each new request aborts the signal of the one
 * before. The steps look at their own signal after waiting, so a late result changes neither the
 * state nor the listeners of a newer request.
 */
import { createStateStore } from '@/core/tools/createStateStore';
import type { CommandMatch } from '@/records/voiceCommand';
import type { TurnLanguageCheck } from '@/hearing/turns/checkTurnLanguage';

import type { CommandContext, CommandResult, RoutingMode } from '../commands/command.types';
import type { AudioCommandState } from './audioCommand.types';
import type { Understood } from './requestSteps';
import type { SpokenTurn, SpokenTurnEvents, SpokenWords } from './spokenTurn';
import { failed, NOTHING, refused } from './turnResults';

/** Heavy, and wanted only once somebody asks for something. */
const ear = () => import('./spokenTurn');
const steps = () => import('./requestSteps');

interface ListeningOptions extends Omit<SpokenTurnEvents, 'onBrokenOff'> {
  language?: string;
  onLanguageCorrected?: (correction: TurnLanguageCheck) => void;
}

const store = createStateStore<AudioCommandState>('idle', { name: 'AudioCommand' });
let lastRoutingMode: RoutingMode = 'online';
/**
 * Held as a promise, so that a turn can be ended or cancelled while the module that hears it is
 * still loading.
 */
let hearing: { turn: Promise<SpokenTurn>; options: ListeningOptions } | null = null;

/** Of the present request. One that was cancelled or replaced does nothing more and tells nobody. */
let request = new AbortController();

function beginRequest(): AbortSignal {
  request.abort();
  request = new AbortController();
  return request.signal;
}

function mustBe(states: AudioCommandState[], wish: string): void {
  if (!states.includes(store.state)) throw new Error(`Cannot ${wish} in state: ${store.state}`);
}

/** Nothing that a cancelled request still finds out leads any further. */
async function whileWanted<T>(signal: AbortSignal, step: Promise<T>): Promise<T> {
  // The signal is read after the wait, because an aborted step may still run to its end. The
  // callers' catch blocks go by the signal, not by this message.
  const found = await step;
  if (signal.aborted) throw new Error('Cancelled');
  return found;
}

async function carryOut(
  understood: Understood,
  context: CommandContext,
  signal: AbortSignal,
): Promise<CommandResult> {
  const { execute } = await steps();
  lastRoutingMode = understood.mode;
  // Stands after the spread context and so replaces its callback: parts still being written after
  // an abort are dropped.
  const onAnswerPart = (text: string) => void (signal.aborted || context.onAnswerPart?.(text));
  return whileWanted(signal, execute(understood, { ...context, signal, onAnswerPart }));
}

async function run(
  text: string,
  context: CommandContext,
  signal: AbortSignal,
): Promise<CommandResult> {
  store.replaceState('matching');
  const { understand } = await steps();
  // The numbers may come at any moment of understanding or execution. Once the request has left
  // both stages they are no longer passed on, as the result has taken over.
  const onWhomToCall = (numbers: string) => {
    const isUnderWay = store.state === 'matching' || store.state === 'executing';
    if (isUnderWay && !signal.aborted) context.onWhomToCall?.(numbers);
  };
  const understood = await whileWanted(signal, understand(text, { ...context, onWhomToCall }));
  store.replaceState('executing');
  const result = await carryOut(understood, context, signal);
  // Idle comes before the result is handed out, so whoever receives it can begin the next request
  // at once.
  store.replaceState('idle');
  return result;
}

/** After a failure the next turn can begin. */
async function takeTurn(
  signal: AbortSignal,
  turn: () => Promise<CommandResult>,
): Promise<CommandResult> {
  try {
    return await turn();
  } catch (error) {
    // The state is left alone here: by now it belongs to the cancel or to the newer request.
    if (signal.aborted) return NOTHING;
    store.replaceState('error');
    return failed(error);
  }
}

async function startListening(options: ListeningOptions = {}): Promise<void> {
  mustBe(['idle', 'error'], 'start listening');
  const signal = beginRequest();
  store.replaceState('listening');
  // Hearing that ends by itself leads back to idle, but not once transcribing has begun, when
  // endListening owns the state.
  const onBrokenOff = () => {
    if (!signal.aborted && store.state === 'listening') store.replaceState('idle');
  };
  const turn = ear().then(({ hearTurn }) =>
    hearTurn(options.language ?? 'en-US', { ...options, onBrokenOff }),
  );
  // Set before the first await, so that a cancel finds the turn even while it is opening.
  hearing = { turn, options };
  try {
    const { started } = await turn;
    await started;
  } catch (error) {
    if (signal.aborted) return;
    store.replaceState('error');
    throw error;
  }
}

async function endListening(signal: AbortSignal): Promise<SpokenWords> {
  const { turn, options } = hearing!;
  store.replaceState('transcribing');
  const words = await whileWanted(
    signal,
    turn.then((spoken) => spoken.end()),
  );
  if (words.correction) options.onLanguageCorrected?.(words.correction);
  return words;
}

async function stopAndProcess(context: CommandContext): Promise<CommandResult> {
  // Checked outside takeTurn, so a call in the wrong state rejects and leaves the state as it is.
  mustBe(['listening'], 'stop');
  const { signal } = request;
  return takeTurn(signal, async () => {
    const { text, correction } = await endListening(signal);
    // With "en-US" chosen and a correction to "fr-FR", the request is understood and answered as
    // "fr-FR".
    const language = correction?.language ?? context.language;
    if (text.trim()) return run(text, { ...context, language }, signal);
    store.replaceState('error');
    return refused('common.voice_cmd_could_not_understand');
  });
}

/** What was said, without carrying it out; with its language when that wasn't the chosen one. */
async function stopToTextWithLanguage(): Promise<{ text: string; language?: string }> {
  if (store.state !== 'listening') return { text: '' };
  const { signal } = request;
  // A failure to transcribe counts as having heard nothing: the caller gets an empty text and the
  // state returns to idle.
  const words = await endListening(signal).catch(() => null);
  if (signal.aborted) return { text: '' };
  store.replaceState('idle');
  return { text: words?.text.trim() ?? '', language: words?.correction?.language };
}

async function processText(text: string, context: CommandContext): Promise<CommandResult> {
  mustBe(['idle', 'error'], 'process text');
  const typed = text.trim();
  // Blank text is turned down before a request begins, so neither the state nor the present signal
  // changes.
  if (!typed) return refused('common.voice_cmd_enter_command');
  const signal = beginRequest();
  return takeTurn(signal, () => run(typed, context, signal));
}

function cancel(): void {
  // Waits for a turn that is still opening, then cancels it. An opening that failed is swallowed
  // here, since startListening deals with that error itself.
  void hearing?.turn.then((turn) => turn.cancel()).catch(() => undefined);
  hearing = null;
  beginRequest();
  if (store.state !== 'idle') store.replaceState('idle');
}

/** Carries out once more what was understood before, in place of whatever is under way. */
async function executeKnownMatch(
  match: CommandMatch,
  context: CommandContext,
): Promise<CommandResult> {
  // Leaves an idle state and a fresh signal, which the next line takes. The state stays idle
  // during the whole rerun, so typed text can still come in and abort it.
  cancel();
  const { signal } = request;
  try {
    const { understoodBefore } = await steps();
    const understood = await whileWanted(signal, understoodBefore(match));
    return await carryOut(understood, context, signal);
  } catch (error) {
    if (signal.aborted) return NOTHING;
    return { ...failed(error), command: match.command, matchResult: match };
  }
}

/** Takes a request from its first word to its result. There is one at a time in the whole app. */
export const audioCommandService = {
  getState: store.getState,
  onStateChange: store.subscribe,
  getLastRoutingMode: () => lastRoutingMode,
  startListening,
  stopAndProcess,
  stopToTextWithLanguage,
  processText,
  executeKnownMatch,
  cancel,
};
