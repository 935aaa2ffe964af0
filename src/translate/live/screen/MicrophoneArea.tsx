/*
 * Lays out the buttons of both sides in a row, with instructions between them on a wide screen and
 * a thin line otherwise. SideButtons draws one side from controls, where look and disabled are
 * already settled; it turns look into an icon and a label, and sends presses up with the side.
 * Above the buttons stands the side's language or, while that side is being heard, a note in its
 * own texts.
 */
import { StyleSheet, View } from 'react-native';

import { languageLabel } from '@/core/languages/languageCatalog';
import { useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { dictationTexts } from '@/dictation/dictationTexts';
import { speechOfflineTexts } from '@/hearing/speechOfflineTexts';
import { useIsMicrophoneOn } from '@/hearing/turns/microphoneOn';
import type { Speaker } from '@/translate/kept/liveSession.types';
import { LanguageText } from '@/translate/lines/LanguageText';

import type { LiveTranslationState } from '../liveState';
import type { LiveControls } from './liveControls';
import { liveTexts } from './liveTexts';
import { RoundButton } from './RoundButton';
import { languageOf, languageTag, useSideTexts } from './sides';

/**
 * Shares its four keys with labels in SideButtons, so a new look needs an entry in both.
 */
const ICONS = { mic: 'mic', stop: 'stop', blocked: 'mic-off', download: 'download' } as const;

type Presses = {
  onMic: (side: Speaker) => void;
  onKeyboard: (side: Speaker) => void;
  onGuide: () => void;
};
type Props = Presses & { state: LiveTranslationState; controls: LiveControls; wide: boolean };

/** Two microphones on one phone. */
export function MicrophoneArea(props: Props) {
  const { state, wide } = props;
  const t = useTexts(liveTexts);
  const { colors } = useColors();
  return (
    <View style={styles.area}>
      <SideButtons side="other" {...props} />
      {wide ? (
        <Text size="small" color="textSecondary" align="center" style={styles.hint}>
          {t('live_translate.instructions', {
            userLang: languageTag(state.userLanguage),
            otherLang: languageTag(state.otherLanguage),
          })}
        </Text>
      ) : (
        <View style={[styles.divider, { backgroundColor: colors.separator }]} />
      )}
      <SideButtons side="user" {...props} />
    </View>
  );
}

/**
 * presses gathers the three callbacks that remain once the other props are taken out.
 */
function SideButtons({ side, state, controls, wide, ...presses }: Props & { side: Speaker }) {
  const t = useTexts(liveTexts, speechOfflineTexts, dictationTexts);
  const language = languageOf(side, state);
  const named = { language: languageLabel(language) };
  const own = useSideTexts(side, language);
  // Tells whether the microphone is on, apart from what the button shows. While the side counts as
  // heard but this is still false, the note asks the speaker to wait.
  const isOn = useIsMicrophoneOn();
  const { look, disabled } = controls[side];
  // The other side counts as heard throughout guide mode, even when its own button doesn't show
  // stop.
  const isHeard = look === 'stop' || (side === 'other' && state.guideMode);
  const labels = {
    mic: t('live_translate.speak', named),
    stop: t('audio.tap_to_stop_recording'),
    blocked: t('speechOffline.mic_needs_signal', named),
    download: t('speechOffline.mic_needs_download', named),
  };
  // The order changes with the layout below, and the keys let React keep each button when it
  // moves.
  const buttons = [
    <RoundButton
      key="mic"
      edged
      side={side}
      size={wide ? 64 : 56}
      icon={ICONS[look]}
      isOn={look === 'stop'}
      blocked={look === 'blocked'}
      label={labels[look]}
      disabled={disabled}
      onPress={() => presses.onMic(side)}
      testID={`live-mic-${side}`}
    />,
    <RoundButton
      key="keyboard"
      side={side}
      size={40}
      icon="keyboard"
      label={t('speechOffline.type_language', named)}
      disabled={controls.keyboard.disabled}
      onPress={() => presses.onKeyboard(side)}
    />,
  ];
  // Belongs to the other side alone: the user's row is never given it.
  const guide = (
    <RoundButton
      key="guide"
      side="other"
      size={40}
      icon="headphones"
      isOn={controls.guide.isOn}
      label={t('live_translate.guide_mode')}
      disabled={controls.guide.disabled}
      onPress={presses.onGuide}
    />
  );
  // Wide, the other side reads guide, microphone, keyboard, and the user's side is turned round to
  // keyboard, microphone. Narrow, the other side reads microphone, keyboard, guide, and the user's
  // stays microphone, keyboard. Changing the array in place is fine, because each render builds a
  // new one.
  if (side === 'other') buttons[wide ? 'unshift' : 'push'](guide);
  else if (wide) buttons.reverse();
  // The language handed to LanguageText follows the words: own.locale for the note, the side's
  // language for its tag.
  return (
    <View style={styles.side}>
      <LanguageText
        language={isHeard ? own.locale : language}
        size="small"
        weight="medium"
        align="center"
        numberOfLines={2}
        color={isHeard ? 'errorText' : 'textSecondary'}
      >
        {isHeard ? own.t(isOn ? 'audio.listening' : 'audio.wait_to_speak') : languageTag(language)}
      </LanguageText>
      <View style={styles.buttons}>{buttons}</View>
    </View>
  );
}

/**
 * Both sides have flex 1 and stay equally wide. On a narrow screen the other side needs 56 + 40 +
 * 40 = 136 plus two gaps for its buttons, and they wrap where that doesn't fit.
 */
const styles = StyleSheet.create({
  area: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  side: { flex: 1, alignItems: 'center', gap: space.s },
  buttons: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
  },
  divider: { width: 1, alignSelf: 'stretch' },
  hint: { flex: 1 },
});
