import { type ReactNode, useEffect, useRef, useState } from 'react';
import { StyleSheet, type TextInput, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { useKeyboardShown } from '@/core/ui/useKeyboardShown';
import { dictationTexts } from '@/dictation/dictationTexts';
import { MicrophoneSettingsButton } from '@/dictation/MicrophoneSettingsButton';
import { RecordingBar } from '@/dictation/RecordingBar';
import { clock } from '@/platform/clock/clock';
import { BESIDE_LINE, LONGEST_MESSAGE, MessageField } from '@/core/ui/MessageField';

import type { GroupTranslationState } from '../../groupState.types';
import { groupTranslationService as group } from '../../service/groupTranslationService';
import { composerHint } from './composerHint';
import { messageTexts } from './messageTexts';
import { SpeakButtons } from './SpeakButtons';

/** The hint why one has to write is there before the keyboard. */
const FOCUS_AFTER_MS = 100;

type Props = {
  state: GroupTranslationState;
  /** At the end of the bar, whatever else stands in it. */
  trailing?: ReactNode;
};

/** Where one writes or speaks to the group. */
export function GroupComposer({ state, trailing }: Props) {
  const { turnState, autoListening, speechUnavailable } = state;
  const t = useTexts(messageTexts, dictationTexts);
  const { colors } = useColors();
  const { bottom } = useSafeAreaInsets();
  const isWriting = useKeyboardShown();
  const [draft, setDraft] = useState('');
  const field = useRef<TextInput>(null);
  const failedAt = speechUnavailable?.at;
  useEffect(() => {
    if (failedAt) return clock.after(FOCUS_AFTER_MS, () => field.current?.focus());
  }, [failedAt]);

  async function send(words: string): Promise<void> {
    // Whatever can't go stays to be sent again.
    if (await group.sendText(words)) setDraft((now) => (now.trim() === words ? '' : now));
  }

  async function stopToDraft(): Promise<void> {
    const heard = await group.stopListeningToDraft();
    if (heard)
      setDraft((now) => [now.trim(), heard].filter(Boolean).join(' ').slice(0, LONGEST_MESSAGE));
  }

  const bar = [
    styles.bar,
    {
      paddingBottom: space.m + (isWriting ? 0 : bottom),
      borderTopColor: colors.separator,
    },
  ];
  if (turnState === 'listening' && !autoListening)
    return (
      <View style={[bar, styles.row]}>
        <View style={styles.wide}>
          <RecordingBar
            stopLabel={t('audio.stop_recording_edit')}
            onCancel={group.cancelListening}
            onStop={() => void stopToDraft()}
            onSend={() => void group.stopListening()}
          />
        </View>
        {trailing}
      </View>
    );

  const hint = composerHint(state);
  const buttons = (
    <SpeakButtons
      language={state.myLanguage}
      autoListening={autoListening}
      onTypeInstead={() => field.current?.focus()}
    />
  );
  return (
    <View style={bar}>
      {hint && (
        <View style={styles.hint} aria-live="polite">
          <Icon name={hint.icon} size={18} color={hint.isError ? 'errorText' : 'textSecondary'} />
          <Text
            size="small"
            color={hint.isError ? 'errorText' : 'textSecondary'}
            style={styles.wide}
          >
            {hint.text}
          </Text>
          {speechUnavailable?.isRefused && <MicrophoneSettingsButton />}
        </View>
      )}
      <View style={styles.row}>
        {!trailing && <View style={[styles.row, styles.beside]}>{buttons}</View>}
        <MessageField
          ref={field}
          label={t('group_translate.type_message')}
          sendLabel={t('audio.send_command')}
          value={draft}
          onChangeText={setDraft}
          onSend={(words) => void send(words)}
        />
      </View>
      {/* On a phone there is no room for all of them in one row. */}
      {trailing && (
        <View style={styles.row}>
          {buttons}
          <View style={styles.wide} />
          {trailing}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    gap: space.s,
    paddingTop: space.m,
    paddingHorizontal: space.m,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  beside: { alignSelf: 'flex-end', paddingBottom: BESIDE_LINE },
  wide: { flex: 1 },
  hint: { flexDirection: 'row', alignItems: 'center', gap: space.s },
});
