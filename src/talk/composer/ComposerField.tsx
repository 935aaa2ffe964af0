import { type RefObject, useState } from 'react';
import { StyleSheet, TextInput, useWindowDimensions, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { IconButton } from '@/core/ui/IconButton';
import { lineHeight, space, textSize, touch } from '@/core/ui/scale';
import { darkInksOnTint } from '@/core/ui/themeColors';
import { useColors } from '@/core/ui/useColors';
import { DictationTranscript } from '@/dictation/DictationTranscript';
import { dictationTexts } from '@/dictation/dictationTexts';
import { RecordingBar } from '@/dictation/RecordingBar';
import { tellPhoneIsSilent } from '@/speaking/tellPhoneIsSilent';
import { useSilentMode } from '@/speaking/useSilentMode';

import { type ComposerFacts, composerLook } from './composerLook';
import { composerTexts } from './composerTexts';
import { MainButton } from './MainButton';

/** With one line in it. */
export const FIELD_HEIGHT = 56;
const EDGE = 1;
/** Around a button and around a line, when there is only one. */
const BESIDE_BUTTON = (FIELD_HEIGHT - touch) / 2 - EDGE;
const BESIDE_LINE = (FIELD_HEIGHT - lineHeight.body) / 2 - EDGE;
/** Where the words begin: clear of the round corners. */
const SIDE = space.l + space.xs;

export type ComposerFieldProps = ComposerFacts & {
  /** The words at the end of `value` that may still change while one speaks. */
  liveTail?: string;
  placeholder: string;
  onChangeText: (text: string) => void;
  onSubmit: (text: string) => void;
  onClear: () => void;
  /** Begins to listen, or ends what goes on. */
  onMicPress: () => void;
  /** What was heard stays, to be changed before it is sent. */
  onStopRecording: () => void;
  onCancelRecording: () => void;
  onRequestPermission: () => void;
  inputRef?: RefObject<TextInput | null>;
};

/** What is written or heard, and the buttons for it. */
export function ComposerField(all: ComposerFieldProps) {
  const { liveTail, placeholder, inputRef, ...props } = all;
  const t = useTexts(composerTexts, dictationTexts);
  const { colors, isDarkMode } = useColors();
  const { isSilent } = useSilentMode();
  const maxHeight = Math.round(Math.min(260, useWindowDimensions().height * 0.3));
  const [focused, setFocused] = useState(false);
  const { text, main, locked, engaged, dictating, editing } = composerLook(props);

  const send = () => {
    if (text && !locked) props.onSubmit(text);
  };
  const mic = () => {
    // Nobody would hear the answer. What goes on already can always be ended.
    if (!isSilent || engaged) return props.onMicPress();
    tellPhoneIsSilent();
  };

  const pill = {
    backgroundColor: colors.cardBackground,
    borderColor: dictating || focused ? colors.primary : colors.border,
    boxShadow: `0px 4px 16px ${colors.cardShadow}`,
  };
  if (dictating)
    return (
      <View style={[styles.pill, styles.dictating, pill]}>
        <DictationTranscript
          text={props.value}
          liveTail={liveTail}
          size="body"
          style={[styles.transcript, { maxHeight }]}
        />
        <RecordingBar
          stopLabel={t('audio.stop_recording_edit')}
          onCancel={props.onCancelRecording}
          onStop={props.onStopRecording}
          onSend={mic}
        />
      </View>
    );
  return (
    <View style={[styles.pill, !editing && styles.row, pill]}>
      {/* It stays the same field while the buttons move below it, so that one can go on writing. */}
      <TextInput
        ref={inputRef}
        accessibilityLabel={placeholder}
        placeholder={placeholder}
        placeholderTextColor={isDarkMode ? darkInksOnTint.textSecondary : colors.textSecondary}
        selectionColor={colors.primary}
        value={props.value}
        onChangeText={props.onChangeText}
        editable={!locked}
        multiline
        autoCapitalize="sentences"
        returnKeyType="send"
        // Browsers know no other way to say that the key sends.
        blurOnSubmit
        onSubmitEditing={send}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        style={[
          styles.input,
          !editing && styles.beside,
          { color: colors.text, maxHeight },
          locked && styles.locked,
        ]}
      />
      <View style={styles.buttons}>
        {editing && (
          <>
            <IconButton
              icon="close"
              kind="tinted"
              size={20}
              label={t('audio.clear_input')}
              onPress={props.onClear}
            />
            <View style={styles.gap} />
            {!engaged && (
              <IconButton
                icon={props.hasPermission && !isSilent ? 'mic' : 'mic-off'}
                kind="tinted"
                size={20}
                color={props.hasPermission ? 'text' : 'textSecondary'}
                label={t(props.hasPermission ? 'audio.tap_to_talk' : 'audio.grant_permission')}
                onPress={props.hasPermission ? mic : props.onRequestPermission}
              />
            )}
          </>
        )}
        <MainButton
          look={main}
          isSpeakingAnswer={!!props.isSpeakingAnswer}
          isSilent={isSilent}
          onSend={send}
          onMic={mic}
          onRequestPermission={props.onRequestPermission}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  pill: { minHeight: FIELD_HEIGHT, borderWidth: EDGE, borderRadius: FIELD_HEIGHT / 2 },
  row: { flexDirection: 'row', alignItems: 'flex-end' },
  dictating: { padding: BESIDE_BUTTON, gap: space.xs },
  transcript: {
    flexGrow: 0,
    paddingHorizontal: SIDE - BESIDE_BUTTON,
    marginTop: BESIDE_LINE - BESIDE_BUTTON,
  },
  input: {
    minWidth: 0,
    paddingHorizontal: SIDE,
    paddingTop: BESIDE_LINE,
    paddingBottom: BESIDE_LINE,
    textAlignVertical: 'top',
    fontSize: textSize.body,
    lineHeight: lineHeight.body,
    outlineStyle: 'none' as 'solid',
    // What a phone's field does by itself, a browser's does only when told.
    ...({ fieldSizing: 'content' } as object),
  },
  beside: { flex: 1 },
  locked: { opacity: 0.85 },
  buttons: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    padding: BESIDE_BUTTON,
    paddingTop: 0,
  },
  gap: { flex: 1 },
});
