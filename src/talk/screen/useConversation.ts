/*
 * Keeps one conversation at module level and ties it to the screen that runs the hook. As the
 * turns and the conversation are made once on import, a remounted screen finds the text and state
 * it left. The hook hands in what only a screen knows, namely user, language, muting and consent,
 * and returns the stores' state for rendering. Gaining focus shows an owed turn and resumes plans;
 * the end of a session clears what was begun.
 */
import { useFocusEffect } from 'expo-router';
import { useCallback, useEffect } from 'react';

import { session } from '@/core/session/session';
import { useAIConsent } from '@/core/session/useAIConsent';
import { useAuth } from '@/core/session/useAuth';
import { useStore } from '@/core/tools/useStore';
import { network } from '@/platform/network/network';
import { useAudioLanguage } from '@/hearing/speechLanguage';
import { useStopListeningOnBlur } from '@/hearing/turns/useStopListeningOnBlur';
import { useStopAudioOnBlur } from '@/speaking/useStopAudioOnBlur';
import { useVoiceReplyMute } from '@/speaking/useVoiceReplyMute';

import { commandHistory } from '../history/commandHistory';
import { voicePlans } from '../plans/voicePlans';
import { createCommandTurns } from '../turn/commandTurns';
import { useAudioCommand } from '../turn/useAudioCommand';
import { createConversation } from './conversation';

const turns = createCommandTurns();
/**
 * The records are imported only when a turn first needs them. The conversation keeps the promise,
 * so its `onReady` listener is attached once.
 */
const conversation = createConversation(
  turns,
  async () => (await import('./turnRecords')).turnRecords,
);
session.onEnding({ clear: conversation.forget });

/** The conversation, its past and its trips, for the screen that shows them. */
export function useConversation() {
  const { user, isAuthenticated, hasAccount } = useAuth();
  const { speechLanguage } = useAudioLanguage();
  const { muted, setMuted } = useVoiceReplyMute();
  const consent = useAIConsent();
  const audio = useAudioCommand(turns, {
    userId: user ? String(user.id) : undefined,
    language: speechLanguage,
    muted,
  });

  useEffect(() => void commandHistory.load(), []);
  // Has no dependency list on purpose: it runs after every render, so the conversation calls the
  // `requireConsent` of the latest one.
  useEffect(() => conversation.use({ requireConsent: consent.requireConsent }));
  useFocusEffect(
    useCallback(() => {
      // Has to precede `resumePlans`: it sets `inSight`, which is passed to `openPlannedTrip` when
      // a resumed plan turns out to be ready.
      conversation.focus();
      void conversation.resumePlans();
      // Plans that stopped for want of a network are taken up again when it returns, but only
      // while the screen has focus. `forget` here ends this subscription and is not
      // `conversation.forget`.
      const forget = network.onChange(({ online }) => void (online && conversation.resumePlans()));
      return () => {
        forget();
        conversation.blur();
      };
    }, []),
  );
  useStopAudioOnBlur(audio.stopSpeaking);
  useStopListeningOnBlur(conversation.stopListening);

  return {
    ...useStore(conversation.store),
    history: useStore(commandHistory.store),
    plans: useStore(voicePlans.store).links,
    audio,
    conversation,
    isSignedIn: isAuthenticated,
    hasAccount,
    /** Refusing is an answer too: the trip that waits for it is told so. */
    consent: {
      ...consent,
      handleCancel(): void {
        consent.handleCancel();
        // Does nothing unless a plan is waiting for consent; then that plan is marked as failed.
        void conversation.refuseConsent();
      },
    },
    muted,
    toggleMute(): void {
      // Muting also silences the answer being spoken now; unmuting doesn't start it again.
      if (!muted) void audio.stopSpeaking();
      setMuted(!muted);
    },
  };
}

export type ShownConversation = ReturnType<typeof useConversation>;
