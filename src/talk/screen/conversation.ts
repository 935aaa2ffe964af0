import { openSignIn } from '@/account/signIn/openSignIn';
import { SIGN_IN_REASONS, type SignInReason } from '@/core/session/signInReasons';
import { createStateStore } from '@/core/tools/createStateStore';
import { clock } from '@/platform/clock/clock';
import type { CommandMatch } from '@/records/voiceCommand';

import type { CommandHistoryEntry } from '../history/commandHistory.types';
import { voicePlans } from '../plans/voicePlans';
import type { AudioCommandOptions, AudioCommandView } from '../turn/audioCommand.types';
import type { ConversationHands, ConversationState } from './conversation.types';
import { createDraft } from './draft';
import { createLatestTurn } from './latestTurn';
import type { TurnRecords } from './turnRecords';

const START: ConversationState = {
  text: '',
  error: null,
  hint: null,
  trips: null,
  places: null,
  voiceToGet: null,
  isOpen: false,
  lastId: null,
};

const isReason = (reason: unknown): reason is SignInReason =>
  SIGN_IN_REASONS.includes(reason as SignInReason);

/**
 * The traveller's conversation with the app, from the words to the recorded turn. It outlives the
 * screen that shows it, so that an answer that comes late is kept.
 */
export function createConversation(loadRecords: () => Promise<TurnRecords>, plans = voicePlans) {
  const store = createStateStore(START, { name: 'conversation' });
  const set = store.setState;
  const hands = {} as ConversationHands;
  let view: AudioCommandView | undefined;
  const latest = createLatestTurn(() => hands.showLatest());
  const draft = createDraft(store, () => hands.audio);

  const listen = (records: TurnRecords) => {
    records.plans.onNavigation((event) => {
      latest.owe();
      if (event.kind === 'replace') hands.replace(event.from, event.href);
      else if (latest.inSight()) hands.push(event.href);
    });
    return records;
  };
  let loading: Promise<TurnRecords> | undefined;
  const records = () => (loading ??= loadRecords().then(listen));

  /** Answers whether there is a turn to be recorded. */
  function record(write: (records: TurnRecords, words: string) => string): boolean {
    const words = draft.words();
    if (words) void records().then((all) => set({ lastId: write(all, words), error: null }));
    return !!words;
  }

  const focusField = () => void clock.after(100, () => hands.focusField());

  const closeVoiceOffer = () => set({ voiceToGet: null });

  function openTurns(delay?: number): void {
    set({ isOpen: true });
    latest.arrived(delay);
  }

  const callbacks = {
    onCommandExecuted(result) {
      record((all, words) => all.executed(words, result, hands.requireConsent));
    },
    onError(error, result) {
      console.warn('Audio command error:', error);
      if (!record((all, words) => all.failed(words, error, result))) set({ error });
    },
    onLoginNeeded(reason, result) {
      record((all, words) => all.loginNeeded(words, result));
      openSignIn({ reason: isReason(reason) ? reason : 'voice_commands' });
    },
    onTripSelectionNeeded: (trips) => set({ trips }),
    onDestinationSelectionNeeded: (places) => set({ places }),
    async onSpeechOfflineUnavailable(error) {
      const { onceHeard, speechHint } = await import('./speechHint');
      const offer = await speechHint(error);
      set(offer);
      if (offer.voiceToGet) onceHeard(offer.voiceToGet, closeVoiceOffer);
      else focusField();
    },
  } satisfies AudioCommandOptions;

  return {
    ...draft,
    store,
    callbacks,
    /** Those of the newest screen count. */
    use: (given: Partial<ConversationHands>) => void Object.assign(hands, given),
    write: (text: string) => set({ text }),
    show: (isOpen: boolean) => set({ isOpen }),
    refuseConsent: async (): Promise<void> => (await records()).plans.refuse(),

    follow(next: AudioCommandView): void {
      const was = view ?? next;
      view = next;
      draft.follow(next);
      // What records the turn loads while it is understood.
      if (next.state !== was.state) void records();
      if (next.partialText && !was.partialText) latest.showSoon(80);
      if (next.answerPart !== null && was.answerPart === null) openTurns(80);
      const { lastResult } = next;
      if (!lastResult || lastResult === was.lastResult) return;
      // What was cancelled has neither.
      if (!lastResult.success && !lastResult.error) return;
      // What was begun meanwhile stays.
      if (lastResult.success && store.state.text.trim() === draft.words().trim()) set({ text: '' });
      openTurns();
    },

    rerun({ id, text }: CommandHistoryEntry): void {
      if (id !== store.state.lastId || !view?.lastResult?.matchResult) return draft.submit(text);
      draft.begin(text);
      void hands.audio.rerunLastCommand();
    },
    runMatch(match: CommandMatch, text: string): void {
      draft.begin(text);
      void hands.audio.runMatch(match, text);
    },
    /** Aloud, also while answers are muted. */
    playAgain: ({ answer }: CommandHistoryEntry) => void (answer && hands.audio.speakText(answer)),
    /** The request comes back into the composer, to be said with another place. */
    changeContext(): void {
      const { conversationContext, matchResult } = view?.lastResult ?? {};
      const said = matchResult?.originalText || matchResult?.original_text;
      set({ text: conversationContext?.originalText || said || draft.words() });
      hands.audio.clearResult();
      focusField();
    },

    /** Null: none of them. */
    pickTrip(id: string | null): void {
      set({ trips: null });
      if (id !== null) void hands.audio.selectTrip(id);
    },
    pickPlace(stopKey: string | null): void {
      set({ places: null });
      if (stopKey !== null) void hands.audio.selectDestination(stopKey);
    },
    closeVoiceOffer,
    typeInstead(): void {
      closeVoiceOffer();
      focusField();
    },

    focus: latest.focus,
    /** Trips that were being planned when the network or the app was gone. */
    async resumePlans(): Promise<void> {
      await plans.load();
      if (plans.running()) await (await records()).plans.resume();
    },
    blur: latest.blur,
    /** The next traveller finds nothing of what was begun. */
    forget(): void {
      draft.begin('');
      store.replaceState({ ...START, isOpen: store.state.isOpen });
    },
  };
}
