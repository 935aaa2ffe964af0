import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { useTutorialTarget } from '@/core/tutorials/tutorialTargets';
import { IconButton } from '@/core/ui/IconButton';
import { space } from '@/core/ui/scale';

import { isUnderWay } from '../engine/isUnderWay';
import { lookTexts } from '../look/lookTexts';
import { filmTexts } from '../story/filmTexts';
import { videoTexts } from '../video/videoTexts';
import { DaySwitch } from './DaySwitch';
import type { ShownFilm } from './film.types';

export function FilmControls({ film }: { film: ShownFilm }) {
  const t = useTexts(filmTexts, lookTexts, videoTexts, commonTexts);
  const { player, share, record, isRecorded, changeLook } = film;
  const state = useStore(player);
  const isPlaying = isUnderWay(state);
  const playRef = useTutorialTarget('filmPlay');
  const recordRef = useTutorialTarget('filmRecord');
  const styleRef = useTutorialTarget('filmStyle');
  const shareRef = useTutorialTarget('filmShare');
  if (isRecorded) return null;
  return (
    <View style={styles.row}>
      <DaySwitch film={film} />
      <IconButton
        ref={playRef}
        kind="primary"
        size={28}
        icon={isPlaying ? 'pause' : 'play'}
        label={t(isPlaying ? 'trip.animation_pause' : 'trip.animation_play')}
        disabled={!isPlaying && state.film.stops.length < 2}
        onPress={isPlaying ? player.pause : player.play}
      />
      {record && (
        <IconButton
          ref={recordRef}
          kind="floating"
          icon="video"
          color="errorText"
          label={t('video.start_recording')}
          onPress={record}
        />
      )}
      {changeLook && (
        <IconButton
          // Who can only turn a painting on and off has no styles to pick from.
          ref={changeLook.isOn === undefined ? styleRef : undefined}
          kind="floating"
          icon="palette"
          label={t('style_picker.title')}
          selected={changeLook.isOn}
          onPress={changeLook.press}
        />
      )}
      {share && (
        <IconButton
          ref={shareRef}
          kind="floating"
          icon="share"
          label={t('common.share')}
          onPress={share}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.s },
});
