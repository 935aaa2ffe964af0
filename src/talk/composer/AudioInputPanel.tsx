/*
 * Takes in one message, either spoken while a button is held or typed in a sheet, and both ways
 * end in the same hand-over to the parent. The phase of the dictation steers the panel: which line
 * stands above the button, how the button looks and what can be pressed. What was heard and what
 * is typed are kept apart, so neither overwrites the other. Notes and errors of the dictation show
 * only while it is idle.
 */
import { useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { Icon } from '@/core/ui/Icon';
import { IconButton } from '@/core/ui/IconButton';
import { radius, space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { TextField } from '@/core/ui/TextField';
import { useColors } from '@/core/ui/useColors';
import { dictationTexts } from '@/dictation/dictationTexts';
import { useDictation } from '@/dictation/useDictation';
import { useIsMicrophoneOn } from '@/hearing/turns/microphoneOn';
import { speechTexts } from '@/hearing/turns/speechTexts';
import { VoiceDownloadSheet } from '@/languages/VoiceDownloadSheet';
import { tellPhoneIsSilent } from '@/speaking/tellPhoneIsSilent';
import { ttsProvider } from '@/speaking/ttsProvider';
import { useSilentMode } from '@/speaking/useSilentMode';

import { audioInputTexts } from './audioInputTexts';
import { composerTexts } from './composerTexts';

/** Whoever holds the button for so long has put the phone away. */
const LONGEST_HOLD = 60_000;

/** A button to hold while one speaks. What was said is handed over with its release; typing works, too. */
export function AudioInputPanel({ onTranscribed }: { onTranscribed: (text: string) => void }) {
  const t = useTexts(audioInputTexts, composerTexts, dictationTexts, speechTexts);
  const { colors } = useColors();
  const { isSilent } = useSilentMode();
  // The listening phase alone doesn't mean that the microphone is on, so the line shown before the
  // first words goes by the microphone itself.
  const listening = useIsMicrophoneOn() ? 'audio.listening' : 'audio.wait_to_speak';
  const [heard, setHeard] = useState('');
  const [typed, setTyped] = useState('');
  const [isTyping, setTyping] = useState(false);
  // Blank text ends here: two spaces trim to an empty string, which is falsy, and the parent hears
  // nothing. ' Rome ' is passed on as 'Rome'.
  const handOver = (text: string) => text.trim() && onTranscribed(text.trim());
  // The text given in is fixed as empty, so what was heard last time isn't handed back to the
  // dictation as a beginning.
  const { phase, ...dictation } = useDictation({ text: '', setText: setHeard, onSaid: handOver });
  const isIdle = phase === 'idle';
  // An error goes before the note on which language was heard.
  const note =
    dictation.error ??
    (dictation.heard && t('speechOffline.heard_language', { language: dictation.heard }));

  // Runs as the finger goes down. On a silent phone it only says so and begins nothing, though the
  // release still calls `stop`.
  function begin(): void {
    if (isSilent) return tellPhoneIsSilent();
    // Speech is told to stop before listening starts, so that the microphone doesn't take in the
    // app's own voice.
    void ttsProvider.stop();
    void dictation.start();
  }
  // Serves the button in the sheet and the key on the keyboard. The button is disabled for blank
  // text but the key isn't, hence the check.
  function send(): void {
    if (!typed.trim()) return;
    setTyping(false);
    setTyped('');
    // `typed` still holds the words although it was cleared a line above: a state setter changes
    // the next render, not this one.
    handOver(typed);
  }
  // Pressing in begins and letting go stops, while a hold of 60,000 ms cancels. The empty view at
  // the side is meant to balance the keyboard button, so that the big one stays in the middle.
  return (
    <View style={styles.panel}>
      {!isIdle && (
        <Text aria-live="polite" align="center" numberOfLines={2}>
          {heard || t(phase === 'listening' ? listening : 'audio.processing')}
        </Text>
      )}
      {isIdle && !!note && (
        <Text role="alert" size="small" align="center">
          {note}
        </Text>
      )}
      <View style={styles.buttons}>
        <View style={styles.side} />
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={t('audio.hold_to_talk')}
          disabled={!dictation.ready || phase === 'finishing'}
          delayLongPress={LONGEST_HOLD}
          onLongPress={dictation.cancel}
          onPressIn={begin}
          onPressOut={dictation.stop}
          style={[styles.record, { backgroundColor: isIdle ? colors.buttonPrimary : colors.error }]}
        >
          {phase === 'finishing' ? (
            <ActivityIndicator color={colors.buttonText} />
          ) : (
            <Icon name={isIdle ? 'mic' : 'stop'} size={34} color="buttonText" />
          )}
        </Pressable>
        <IconButton
          icon="keyboard"
          label={t('audio.type_message')}
          disabled={!isIdle}
          onPress={() => setTyping(true)}
        />
      </View>
      <Text size="small" color="textSecondary" align="center">
        {t(phase === 'listening' ? 'audio.release_to_send' : 'audio.hold_to_talk')}
      </Text>
      <BottomSheet
        visible={isTyping}
        title={t('audio.type_message')}
        onClose={() => setTyping(false)}
        footer={
          <Button wide title={t('audio.send_command')} disabled={!typed.trim()} onPress={send} />
        }
      >
        <TextField
          autoFocus
          label={t('audio.type_message')}
          labelHidden
          value={typed}
          onChangeText={setTyped}
          returnKeyType="send"
          onSubmitEditing={send}
        />
      </BottomSheet>
      <VoiceDownloadSheet
        language={dictation.voiceToGet ?? null}
        onClose={dictation.forgetNote}
        onTypeInstead={dictation.forgetNote}
      />
    </View>
  );
}

/**
 * Without `userSelect: 'none'`, a long hold in a browser could select text instead of just holding
 * the button.
 */
const styles = StyleSheet.create({
  panel: { alignItems: 'center', gap: space.m },
  buttons: { flexDirection: 'row', alignItems: 'center', gap: space.l },
  side: { width: touch },
  record: {
    width: 84,
    height: 84,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
    userSelect: 'none',
  },
});
