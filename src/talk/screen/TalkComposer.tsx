/*
 * Connects the conversation to the composer: text, status and recording state go down, and
 * writing, sending and recording come back as calls. It keeps no state of its own, so what is
 * typed survives in the conversation when this view goes away.
 */
import type { RefObject } from 'react';
import type { TextInput } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { lateView } from '@/core/ui/lateView';
import { shownTripCheck } from '@/saving/check/shownTripCheck';

import { VoiceComposer } from '../composer/VoiceComposer';
import { screenTexts } from './screenTexts';
import type { ShownConversation } from './useConversation';

/** It knows all downloads of the app: far too much for the first view. */
const DownloadStrip = lateView(() =>
  import('@/saving/center/DownloadStrip').then((file) => file.DownloadStrip),
);

type Props = {
  talk: ShownConversation;
  field: RefObject<TextInput | null>;
  /**
   * The room to keep free below, and the way to report the height, which VoiceScreen needs for its
   * padding and its jump button.
   */
  bottom: number;
  onHeight: (height: number) => void;
};

/** Where the next turn is written or spoken. */
export function TalkComposer({ talk, field, bottom, onHeight }: Props) {
  const t = useTexts(screenTexts);
  const { audio, conversation, text, error, hint } = talk;
  const { state, hasPermission, isActive, isSpeakingAnswer } = audio;
  // An error wins over a hint; the hint shows again once the error is null. The tone below follows
  // the same choice.
  const shown = error ?? hint;
  // The strip learns of the checked trip only while the turns are unfolded, since the notice about
  // it stands among them.
  const { tripId: checkedTrip } = useStore(shownTripCheck);
  return (
    <VoiceComposer
      bottom={bottom}
      onHeight={onHeight}
      accessory={<DownloadStrip shownTrip={talk.isOpen ? checkedTrip : null} />}
      inputRef={field}
      placeholder={t('audio.composer_placeholder')}
      value={text}
      liveTail={state === 'listening' ? audio.partialPending : ''}
      status={shown ? { text: shown, tone: error ? 'error' : 'info' } : null}
      onChangeText={conversation.write}
      onSubmit={conversation.submit}
      onClear={conversation.clear}
      onMicPress={() => void conversation.pressMic()}
      onStopRecording={() => void conversation.stopToEdit()}
      onCancelRecording={conversation.cancelRecording}
      onRequestPermission={() => void audio.requestPermission()}
      state={state}
      hasPermission={hasPermission}
      isActive={isActive}
      isSpeakingAnswer={isSpeakingAnswer}
    />
  );
}
