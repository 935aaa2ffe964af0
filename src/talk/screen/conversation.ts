import { openSignIn } from '@/account/signIn/openSignIn';
import { SIGN_IN_REASONS, type SignInReason } from '@/core/session/signInReasons';
import { createStateStore } from '@/core/tools/createStateStore';
import { openPlannedTrip } from '@/plan/run/openPlannedTrip';
import { clock } from '@/platform/clock/clock';
import { network } from '@/platform/network/network';
import type { CommandMatch } from '@/records/voiceCommand';

import type { CommandHistoryEntry } from '../history/commandHistory.types';
import { voicePlans } from '../plans/voicePlans';
import type { CommandTurns } from '../turn/commandTurns';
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
export function createConversation(
  turns: CommandTurns,
  loadRecords: () => Promise<TurnRecords>,
  plans = voicePlans,
) {
  const store = createStateStore(START, { name: 'conversation' });
  const set = store.setState;
  const { actions } = turns;
  const hands = {} as ConversationHands;
  const latest = createLatestTurn((isSeen) => hands.showLatest(isSeen));
  const { listener, ...draft } = createDraft(store, turns);

  const listen = (records: TurnRecords) => {
    records.plans.onReady((ready) => {
      latest.owe();
      openPlannedTrip(ready, latest.inSight());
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

  function begin(words: string): void {
    draft.begin(words);
    hands.awaitLatest();
  }

  turns.listen({
    ...listener,
    onStateChange(state) {
      listener.onStateChange(state);
      // What records the turn loads while it is understood.
      void records();
      if (state === 'matching') hands.awaitLatest();
    },
    onAnswerBegun: () => openTurns(80),
    onCommandExecuted(result) {
      record((all, words) => all.executed(words, result, hands.requireConsent));
    },
    onError(error, result) {
      console.warn('Audio command error:', error);
      if (!record((all, words) => all.failed(words, error, result))) set({ error });
    },
    onLoginNeeded(reason, result) {
      record((all, words) => all.loginNeeded(words, result));
      // Without a network nobody can sign in, and the reply says what is missing.
      if (network.state().online)
        openSignIn({ reason: isReason(reason) ? reason : 'voice_commands' });
    },
    onTripSelectionNeeded: (trips) => set({ trips }),
    onDestinationSelectionNeeded: (places) => set({ places }),
    onResult({ success, error }) {
      // What was begun meanwhile stays.
      if (success && store.state.text.trim() === draft.words().trim()) set({ text: '' });
      if (success || error) openTurns();
    },
    async onSpeechOfflineUnavailable(error) {
      const { onceHeard, speechHint } = await import('./speechHint');
      const offer = await speechHint(error);
      set(offer);
      if (offer.voiceToGet) onceHeard(offer.voiceToGet, closeVoiceOffer);
      else focusField();
    },
  });

  return {
    ...draft,
    store,
    /** Those of the newest screen count. */
    use: (given: Partial<ConversationHands>) => void Object.assign(hands, given),
    write: (text: string) => set({ text }),
    show: (isOpen: boolean) => set({ isOpen }),
    refuseConsent: async (): Promise<void> => (await records()).plans.refuse(),

    rerun({ id, text }: CommandHistoryEntry): void {
      if (id !== store.state.lastId || !turns.store.state.lastResult?.matchResult)
        return draft.submit(text);
      begin(text);
      void actions.rerunLastCommand();
    },
    runMatch(match: CommandMatch, text: string): void {
      begin(text);
      set({ text, error: null, hint: null });
      void actions.runMatch(match, text);
    },
    /** Aloud, also while answers are muted. */
    playAgain: ({ answer }: CommandHistoryEntry) => void (answer && actions.speakText(answer)),
    /** The request comes back into the composer, to be said with another place. */
    changeContext(): void {
      const { conversationContext, matchResult } = turns.store.state.lastResult ?? {};
      const said = matchResult?.originalText || matchResult?.original_text;
      set({ text: conversationContext?.originalText || said || draft.words() });
      actions.clearResult();
      focusField();
    },

    /** Null: none of them. */
    pickTrip(id: string | null): void {
      set({ trips: null });
      if (id !== null) void actions.selectTrip(id);
    },
    pickPlace(stopKey: string | null): void {
      set({ places: null });
      if (stopKey !== null) void actions.selectDestination(stopKey);
    },
    closeVoiceOffer,
    focusField,

    focus: latest.focus,
    /** Trips that were being planned when the network or the app was gone. */
    async resumePlans(): Promise<void> {
      await plans.load();
      if (plans.running()) await (await records()).plans.resume();
    },
    blur: latest.blur,
    /** The next traveller finds nothing of what was begun. */
    forget(): void {
      actions.cancel();
      draft.begin('');
      store.replaceState({ ...START, isOpen: store.state.isOpen });
    },
  };
}
