import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { Card } from '@/core/ui/Card';
import { IconButton } from '@/core/ui/IconButton';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { useFoldSplit } from '@/core/ui/useLayout';

import { filmStory } from '../engine/filmStory';
import { FilmProgress } from '../story/FilmProgress';
import { filmTexts } from '../story/filmTexts';
import { FilmTitle } from '../story/FilmTitle';
import { StoryStops } from '../story/StoryStops';
import { stopWords } from '../story/stopWords';
import { VideoProgress } from '../video/VideoProgress';
import type { FilmLayout } from './film.types';
import { DayChips } from './DayChips';
import { FilmControls } from './FilmControls';

const CHIP_ROOM = 72;

/** On a wide window the map stands on one side of the fold, and its story on the other. */
export function FilmBeside({ film, stage, help }: FilmLayout) {
  const t = useTexts(filmTexts, commonTexts);
  const { colors } = useColors();
  const insets = useSafeAreaInsets();
  const { paneWidth, gutter } = useFoldSplit();
  const { player, days, playsDays, trip, dayId, choose, close, isRecorded } = film;
  const { film: played, stop } = useStore(player);
  const story = filmStory(played, Math.max(stop, 0), days);
  const { dayNumber, dayCount, dayName, current, stops, firstPlace, lastPlace } = story;
  const chip = [
    dayNumber && t('trip.day_count', { current: dayNumber }),
    current && stopWords(current),
  ];
  const at = days.findIndex(({ id }) => id === dayId);
  const edges = { top: insets.top + space.l, bottom: insets.bottom + space.l };
  return (
    <View style={[styles.panes, { backgroundColor: colors.background }]}>
      <View style={{ width: paneWidth }}>
        {stage({ top: 0, bottom: CHIP_ROOM, left: 0, right: 0 })}
        <View style={[styles.over, { top: edges.top, start: space.l }]}>
          {!isRecorded && (
            <IconButton kind="floating" icon="close" label={t('common.close')} onPress={close} />
          )}
        </View>
        <View
          style={[
            styles.over,
            styles.chip,
            { bottom: edges.bottom + space.l, backgroundColor: colors.cardBackground },
          ]}
        >
          <Text size="small" weight="medium" numberOfLines={1}>
            {chip.filter(Boolean).join(' · ')}
          </Text>
        </View>
      </View>
      <View style={{ width: gutter }} />
      <View
        style={[
          styles.story,
          { paddingTop: edges.top, paddingBottom: edges.bottom, width: paneWidth },
        ]}
      >
        <View style={styles.head}>
          <FilmTitle trip={trip} lines={2} />
          {help}
        </View>
        <DayChips film={film} />
        <Card style={styles.playing}>
          <Text size="small" weight="bold" color="primary" numberOfLines={1}>
            {dayNumber
              ? t('trip.animation_now_playing', { number: dayNumber, total: dayCount })
              : t('trip.animation_now_playing_short')}
          </Text>
          {dayName && (
            <Text weight="bold" numberOfLines={2}>
              {dayName}
            </Text>
          )}
          <StoryStops player={player} stops={stops} />
        </Card>
        <View style={styles.spacer} />
        <VideoProgress tripId={trip.id} isHidden={isRecorded} />
        <FilmProgress player={player} />
        <View style={styles.ends}>
          {[firstPlace, lastPlace].map((place, i) => (
            <Text key={i} size="caption" color="textSecondary" numberOfLines={1} style={styles.end}>
              {place}
            </Text>
          ))}
        </View>
        <View style={styles.controls}>
          {playsDays && !isRecorded && (
            <IconButton
              icon="chevron-back"
              label={t('trip.animation_previous_day')}
              disabled={at < 0}
              onPress={() => choose(days[at - 1]?.id ?? null)}
            />
          )}
          <FilmControls film={film} />
          {playsDays && !isRecorded && (
            <IconButton
              icon="chevron-forward"
              label={t('trip.animation_next_day')}
              disabled={at === days.length - 1}
              onPress={() => choose(days[at + 1].id)}
            />
          )}
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  panes: { flex: 1, flexDirection: 'row' },
  over: { position: 'absolute' },
  chip: {
    start: space.m,
    maxWidth: '90%',
    paddingHorizontal: space.m,
    paddingVertical: space.s,
    borderRadius: radius.l,
    pointerEvents: 'none',
  },
  story: { paddingHorizontal: space.l, gap: space.m },
  head: { flexDirection: 'row', alignItems: 'flex-start' },
  playing: { flexShrink: 1, gap: space.s },
  spacer: { flexGrow: 1 },
  ends: { flexDirection: 'row', justifyContent: 'space-between', gap: space.m },
  end: { flexShrink: 1 },
  controls: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.m },
});
