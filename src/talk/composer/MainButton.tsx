/*
 * Turns the look worked out for the composer into one round button with its icon, label and
 * callback. It keeps no state and doesn't choose the look itself. Asking and stopping both go to
 * `onMic`, so the receiver has to know what is going on.
 */
import { useTexts } from '@/core/texts/useTexts';
import { TutorialTarget } from '@/core/tutorials/tutorialTargets';
import { IconButton } from '@/core/ui/IconButton';
import { radius } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import { dictationTexts } from '@/dictation/dictationTexts';

import type { ComposerLook } from './composerLook';
import { composerTexts } from './composerTexts';

type Props = {
  look: ComposerLook['main'];
  isSpeakingAnswer: boolean;
  isSilent: boolean;
  onSend: () => void;
  onMic: () => void;
  onRequestPermission: () => void;
};

/** Asks by voice, sends, stops or waits: whatever comes next. */
export function MainButton({ look, isSpeakingAnswer, isSilent, ...on }: Props) {
  const t = useTexts(composerTexts, dictationTexts);
  const { colors } = useColors();
  // The two digits added to the colour are its alpha in hex: 33 is 51 of 255, or 20 percent. This
  // works only if `colors.error` is written as # and six digits.
  const halo = look === 'stop' && { boxShadow: `0px 0px 0px 6px ${colors.error}33` };
  // The look at the end picks the entry, so a new look needs one here. Silence changes just the
  // icon of `mic`; the press still goes out, and ComposerField answers it with the notice.
  const button = {
    processing: (
      <IconButton
        busy
        icon="arrow-up"
        kind="primary"
        label={t('audio.processing')}
        onPress={on.onSend}
      />
    ),
    stop: (
      <IconButton
        filled
        icon="stop"
        kind="stop"
        size={18}
        label={t(isSpeakingAnswer ? 'audio.playing' : 'audio.listening')}
        onPress={on.onMic}
      />
    ),
    send: (
      <IconButton
        icon="arrow-up"
        kind="primary"
        label={t('audio.send_command')}
        onPress={on.onSend}
      />
    ),
    mic: (
      <IconButton
        icon={isSilent ? 'mic-off' : 'mic'}
        kind="primary"
        label={t('audio.button_tap_to_ask')}
        onPress={on.onMic}
      />
    ),
    'no-permission': (
      <IconButton
        icon="mic-off"
        kind="tinted"
        color="textSecondary"
        label={t('audio.grant_permission')}
        onPress={on.onRequestPermission}
      />
    ),
  }[look];
  // The halo is a shadow and follows the corners of this wrapper, so the wrapper must be round
  // like the button.
  return (
    <TutorialTarget name="voiceRecord" style={[{ borderRadius: radius.round }, halo]}>
      {button}
    </TutorialTarget>
  );
}
