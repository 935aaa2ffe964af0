import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { IconButton } from '@/core/ui/IconButton';
import { space } from '@/core/ui/scale';

import { DayCard } from '../story/DayCard';
import { FilmTitle } from '../story/FilmTitle';
import { VideoProgress } from '../video/VideoProgress';
import type { FilmLayout } from './film.types';
import { FilmControls } from './FilmControls';
import { FilmOverMap } from './FilmOverMap';

/** On most windows the map fills all, and its story lies over it. */
export function FilmFilling({ film, stage, help }: FilmLayout) {
  const t = useTexts(commonTexts);
  const { trip, days, player, photosOf, isRecorded, close } = film;
  const [isFolded, fold] = useState(false);
  return (
    <FilmOverMap
      stage={stage}
      isLow={isFolded}
      top={
        <Card style={[styles.head, isRecorded && styles.plainHead]}>
          {!isRecorded && <IconButton icon="close" label={t('common.close')} onPress={close} />}
          <FilmTitle trip={trip} />
          {help}
        </Card>
      }
      foot={
        <>
          <View style={styles.above}>
            <VideoProgress tripId={trip.id} isHidden={isRecorded} />
          </View>
          <DayCard
            player={player}
            days={days}
            photosOf={photosOf}
            isFolded={isFolded}
            onFold={isRecorded ? undefined : fold}
          />
          <FilmControls film={film} />
        </>
      }
    />
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', padding: space.xs, minHeight: 56 },
  plainHead: { paddingHorizontal: space.l },
  // The map doesn't make room for what passes.
  above: {
    position: 'absolute',
    bottom: '100%',
    start: space.m,
    end: space.m,
    marginBottom: space.m,
  },
});
