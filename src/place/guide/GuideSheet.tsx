/*
 * Shows one of two things in a bottom sheet: the modes to choose from, or the words of a guide
 * that has begun for this place. Which of them it is follows from guideState and not from local
 * state, so choosing a mode only starts the guide, and the sheet changes when the store does. The
 * footer belongs to a begun guide: it stops one that speaks and forgets one that has fallen
 * silent.
 */
import { StyleSheet, View } from 'react-native';

import { assistantName } from '@/assistant/assistantModels';
import { showAssistants } from '@/assistant/sheet/openAssistants';
import { useAssistantModels } from '@/assistant/useAssistantModels';
import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { Icon, type IconName } from '@/core/ui/Icon';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useAfterSheet } from '@/core/ui/useAfterSheet';
import type { DestinationDetails } from '@/records/destination';
import type { TripStop } from '@/records/trip';
import { stopKeyOf } from '@/trips/facts/stopKey';

import type { GuideMode } from './guidePrompt';
import { forgetGuide, guideState, stopGuide } from './guideState';
import { guideTexts } from './guideTexts';
import { GuideWords } from './GuideWords';
import { startGuide } from './startGuide';

export interface GuideSheetProps {
  visible: boolean;
  onClose: () => void;
  stop: TripStop;
  /**
   * GuideButton keeps its button disabled while this is undefined, so the sheet is opened once
   * loading has ended, with details or with null.
   */
  details: DestinationDetails | null | undefined;
}

/**
 * The order is that on the screen. Each mode is also part of its text keys: 'quick' reads
 * audio_guide.mode_quick and audio_guide.mode_quick_desc, so a new mode needs both texts.
 */
const MODES: { mode: GuideMode; icon: IconName }[] = [
  { mode: 'quick', icon: 'bolt' },
  { mode: 'full', icon: 'walk' },
  { mode: 'sections', icon: 'book' },
];

/** How a place is to be told; then what is told, as it comes. Closing it lets the guide speak on. */
export function GuideSheet({ visible, onClose, stop, details }: GuideSheetProps) {
  const t = useTexts(guideTexts);
  const place = stopKeyOf(stop);
  // The whole state is taken, not a part of it, because GuideWords needs the sentences and the
  // position in them as they change.
  const guide = useStore(guideState);
  const afterSheet = useAfterSheet();
  const { activeModel } = useAssistantModels();
  const assistant = activeModel === 'none' ? null : assistantName(activeModel);
  // Only 'sections' can be told without an assistant. With the active model 'none', the other two
  // rows stay pressable but say what they need and lead to the assistants.
  const needsAssistant = (mode: GuideMode) => !assistant && mode !== 'sections';
  // The store names a single place, so the guide of another one must not show here. Sentences
  // count even in silence, which keeps the words readable after the speaking has ended.
  const hasBegun = guide.place === place && (guide.isSpeaking || guide.sentences.length > 0);

  function choose(mode: GuideMode) {
    // The sheet stays open here, since it is about to show the words.
    if (!needsAssistant(mode)) return void startGuide(stop, details, mode);
    // This sheet is told to close before the next one is asked for, so that the assistants do not
    // open on top of it.
    onClose();
    afterSheet(showAssistants);
  }
  return (
    <BottomSheet
      visible={visible}
      onClose={onClose}
      title={t('audio_guide.sheet_title')}
      footer={
        hasBegun &&
        (guide.isSpeaking ? (
          <Button
            wide
            kind="secondary"
            icon="stop"
            title={t('audio_guide.stop')}
            onPress={() => void stopGuide(place)}
          />
        ) : (
          <Button
            wide
            kind="secondary"
            icon="headphones"
            title={t('audio_guide.again')}
            onPress={() => forgetGuide(place)}
          />
        ))
      }
    >
      {hasBegun ? (
        <GuideWords guide={guide} />
      ) : (
        <View style={styles.choice}>
          <RowGroup>
            {MODES.map(({ mode, icon }) => (
              <Row
                key={mode}
                icon={icon}
                title={t(`audio_guide.mode_${mode}`)}
                text={t(
                  needsAssistant(mode)
                    ? 'audio_guide.needs_assistant'
                    : `audio_guide.mode_${mode}_desc`,
                )}
                opens
                onPress={() => choose(mode)}
              />
            ))}
          </RowGroup>
          {assistant && (
            <View style={styles.note}>
              <Icon name="smartphone" size={16} color="textSecondary" />
              <Text size="small" color="textSecondary" style={styles.words}>
                {t('audio_guide.on_device_note', { name: assistant })}
              </Text>
            </View>
          )}
        </View>
      )}
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  choice: { gap: space.l },
  note: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  words: { flex: 1 },
});
