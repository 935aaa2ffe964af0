/*
 * Shows one text in two forms: a field to write in while the dictation is idle, and a transcript
 * with a recording bar in every other phase. The caller owns the text, and both typing and
 * `useDictation` change it through `onChangeText`. What the dictation has to tell, such as the
 * language heard, an error or a refused microphone, stands below either form, and a voice to
 * download is offered in a sheet.
 */
import { type ComponentProps, useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { IconButton } from '@/core/ui/IconButton';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useAfterSheet } from '@/core/ui/useAfterSheet';
import { useColors } from '@/core/ui/useColors';
import { WritingField } from '@/core/ui/WritingField';

import { speechTexts } from '@/hearing/turns/speechTexts';
import { VoiceDownloadSheet } from '@/languages/VoiceDownloadSheet';
import { DictationTranscript } from './DictationTranscript';
import { dictationTexts } from './dictationTexts';
import { MicrophoneSettingsButton } from './MicrophoneSettingsButton';
import { RecordingBar } from './RecordingBar';
import { useDictation } from './useDictation';

type Props = ComponentProps<typeof WritingField> & {
  /**
   * Required here whatever `WritingField` asks for, since the dictation writes through it as well.
   */
  onChangeText: (text: string) => void;
  /** While somebody speaks, nothing else should change the text. */
  onSpeaking?: (isSpeaking: boolean) => void;
};

/** A field for wishes that can be written or spoken. */
export function DictationField({ children, onSpeaking, ...field }: Props) {
  const t = useTexts(dictationTexts, speechTexts);
  const { colors } = useColors();
  // The defaults count only for the dictation and the spoken form, because `field` goes on to
  // `WritingField` as it came. Without a height, the spoken form is at least 132 high.
  const { value, onChangeText, editable = true, height = 132 } = field;
  const dictation = useDictation({ text: value, setText: onChangeText, disabled: !editable });
  const { phase, liveTail, error, heard } = dictation;
  // 'finishing' counts as speaking too, so the field can't be typed in before the dictation is
  // idle again.
  const isSpeaking = phase !== 'idle';
  const afterSheet = useAfterSheet();
  // Calls the newest `onSpeaking`, so a caller that passes a new function with each drawing
  // doesn't set off the effect. The effect also runs on mounting and tells `false` then.
  const tell = useEffectEvent((now: boolean) => onSpeaking?.(now));
  useEffect(() => tell(isSpeaking), [isSpeaking]);
  return (
    <View style={styles.area}>
      {!isSpeaking ? (
        <WritingField
          {...field}
          onChangeText={(text) => {
            // Only typing comes through here. The dictation has the caller's `onChangeText`
            // itself, so its own words don't clear its note.
            dictation.forgetNote();
            onChangeText(text);
          }}
        >
          {children}
          <IconButton
            icon="mic"
            kind="tinted"
            size={20}
            label={t('audio.tap_to_talk')}
            disabled={!dictation.ready}
            onPress={() => void dictation.start()}
          />
        </WritingField>
      ) : (
        <View
          style={[
            styles.spoken,
            {
              minHeight: height,
              borderColor: colors.primary,
              backgroundColor: colors.inputBackground,
            },
          ]}
        >
          <DictationTranscript text={value} liveTail={liveTail} style={styles.words} />
          <RecordingBar
            finishing={phase === 'finishing'}
            onCancel={dictation.cancel}
            onStop={dictation.stop}
          />
        </View>
      )}
      {!!heard && (
        <Text size="small" color="textSecondary">
          {t('speechOffline.heard_language', { language: heard })}
        </Text>
      )}
      {!!error && (
        <Text role="alert" size="small" color="error">
          {error}
        </Text>
      )}
      {dictation.isRefused && <MicrophoneSettingsButton />}
      <VoiceDownloadSheet
        language={dictation.voiceToGet ?? null}
        onClose={dictation.forgetNote}
        onTypeInstead={() => {
          dictation.forgetNote();
          // The focus waits the 320 ms in which the sheet slides away. By then the field can be
          // gone, as when somebody speaks again, and then nothing happens.
          afterSheet(() => field.ref.current?.focus());
        }}
      />
    </View>
  );
}

/**
 * The outer corner is 12 + 2 = 14, which leaves 12 inside the border of 2. The words stop growing
 * at 180, so a long text doesn't push the recording bar ever further down.
 */
const styles = StyleSheet.create({
  area: { gap: space.s },
  spoken: { borderWidth: 2, borderRadius: radius.m + 2, padding: space.s, gap: space.s },
  words: {
    flexGrow: 1,
    flexShrink: 1,
    maxHeight: 180,
    paddingHorizontal: space.s,
    paddingTop: space.s,
  },
});
