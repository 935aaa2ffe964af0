/*
 * Draws the conversation as one scrolling list: the turns, then the words being spoken, then notes
 * about what went wrong or is missing. What is drawn follows from the live state handed in; the
 * component keeps no copy of it. Each change of the newest text or the turn state lets the list
 * follow to its end, unless the reader has scrolled away, who gets a button to jump there instead.
 */
import { useEffect, useEffectEvent, useRef } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { Banner } from '@/core/ui/Banner';
import { JumpToLatestButton } from '@/core/ui/JumpToLatestButton';
import { space } from '@/core/ui/scale';
import { useJumpToLatest } from '@/core/ui/useJumpToLatest';
import { MicrophoneSettingsButton } from '@/dictation/MicrophoneSettingsButton';
import { clock } from '@/platform/clock/clock';
import type { Speaker, TranslationTurn } from '@/translate/kept/liveSession.types';

import type { LiveTranslationState } from '../liveState';
import { CapturedTextBubble, ConversationBubble } from './ConversationBubble';
import { EmptyConversation } from './EmptyConversation';
import { NotHeard, OfflineTranslatingPill, Speaking } from './ConversationNotes';
import { languageOf, SIDES } from './sides';
import type { VoiceOfflineSides } from './useVoiceOfflineSides';
import { VoiceOfflineBanner } from './VoiceOfflineBanner';
import { isCutOff } from './voiceOfflineSide';

type Props = {
  state: LiveTranslationState;
  voices: VoiceOfflineSides;
  wide: boolean;
  /** Somebody writes: what explains the microphones makes way. */
  writes: boolean;
  /**
   * Chooses the icon of the replay button in each bubble; the button itself stays.
   */
  isSilent: boolean;
  /** The assistant that is being loaded. */
  warming: string | null;
  /** Without a network, the phone's own assistant translates. */
  translatesOffline: boolean;
  onReplay: (turn: TranslationTurn) => void;
  /** In place of speaking. */
  onType: (side: Speaker) => void;
};

/** A new line is drawn first. */
const SCROLL_AFTER_MS = 100;

/** All that was said, heard and translated, the newest at the end. */
export function Conversation(props: Props) {
  const { state, voices, wide, warming, isSilent } = props;
  const { turns, turnState, partialText, missedTurn, listeningError } = state;
  const scroll = useRef<ScrollView>(null);
  const hasTurns = turns.length > 0;
  const jump = useJumpToLatest({ scroll, enabled: hasTurns, followContent: true });

  const last = turns.at(-1);
  // One string that changes whenever the end of the list does, so the effect below needs a single
  // dependency. The separator keeps the fields apart: "ab" and "c" would otherwise equal "a" and
  // "bc". Missing values join as empty text.
  const newest = [
    ...[turns.length, last?.originalText, last?.translatedText],
    ...[partialText, turnState],
  ].join('\0');
  // An effect event reads the latest props and scroll position without making the effect run for
  // them. With nothing said and nobody speaking there is nothing to follow. A reader who is
  // further up is not pulled down, and the new text is marked as unseen. Otherwise the scroll
  // waits until the new line is drawn.
  const follow = useEffectEvent(() => {
    if (!hasTurns && !partialText && turnState === 'idle') return;
    if (!jump.isAtLatest()) return jump.markUnseen();
    return clock.after(SCROLL_AFTER_MS, () => scroll.current?.scrollToEnd({ animated: true }));
  });
  // The result of the follow step is returned to React as the cleanup of the effect, so the
  // waiting scroll belongs to the text that asked for it.
  useEffect(() => follow(), [newest]);

  // Falls back to the user in all states but "listening_other". The comparison with the listening
  // state further down therefore holds for either speaker, and fails when idle, since "idle" is
  // not "listening_user".
  const listener: Speaker = turnState === 'listening_other' ? 'other' : 'user';
  // Notes about a failed attempt wait until nobody speaks and guide mode is off. The note for a
  // missed turn also compares counts: missed after 2 turns, it is shown while there are 2, and
  // goes when a third is added.
  const isAtRest = turnState === 'idle' && !partialText && !state.guideMode;
  // The empty view gets the voices itself, so the banners for voices that are cut off are left to
  // the list that has something in it. While somebody writes, neither the empty view nor its
  // explanations are drawn.
  const isEmpty = !hasTurns && turnState === 'idle' && !props.writes;
  return (
    <View style={styles.area}>
      <ScrollView
        ref={scroll}
        {...jump.scrollEvents}
        scrollEventThrottle={100}
        contentContainerStyle={styles.list}
      >
        {isEmpty && (
          <EmptyConversation state={state} voices={voices} wide={wide} onType={props.onType} />
        )}
        {turns.map((turn) => (
          <ConversationBubble
            key={turn.id}
            turn={turn}
            wide={wide}
            warming={warming}
            isSilent={isSilent}
            onReplay={props.onReplay}
          />
        ))}
        {(!!partialText || (!hasTurns && turnState === `listening_${listener}`)) && (
          <CapturedTextBubble
            side={listener}
            language={languageOf(listener, state)}
            text={partialText}
            wide={wide}
          />
        )}
        {turnState === 'speaking' && last && <Speaking side={last.speaker} wide={wide} />}
        {isAtRest && missedTurn?.turns === turns.length && (
          <NotHeard side={missedTurn.speaker} state={state} wide={wide} />
        )}
        {isAtRest && listeningError && (
          <Banner kind="warning" icon="mic-off" text={listeningError.message}>
            {listeningError.isRefused && <MicrophoneSettingsButton />}
          </Banner>
        )}
        {!isEmpty &&
          SIDES.filter((side) => isCutOff(voices[side])).map((side) => (
            <VoiceOfflineBanner
              key={side}
              side={side}
              state={state}
              voices={voices}
              wide={wide}
              onType={props.onType}
            />
          ))}
        {props.translatesOffline && <OfflineTranslatingPill />}
      </ScrollView>
      <JumpToLatestButton
        visible={jump.visible || jump.hasUnseen}
        hasUnseen={jump.hasUnseen}
        bottom={space.m}
        onPress={jump.jump}
        testID="live-translate-jump-to-latest"
      />
    </View>
  );
}

/**
 * The list may grow to the height of the area, so that the empty view can fill it, and a longer
 * conversation still scrolls.
 */
const styles = StyleSheet.create({
  area: { flex: 1 },
  list: { flexGrow: 1, gap: space.m, padding: space.l },
});
