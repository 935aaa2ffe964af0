import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { chapterList, chapterStateOf } from '@/trips/facts/chapters';

import type { Overview } from '../overview.types';
import { overviewTexts } from '../overviewTexts';
import { ChapterCard } from './ChapterCard';

/** A long trip, city by city. Chapters open to their days as soon as they are written. */
export function ChaptersBlock({ page }: { page: Overview }) {
  const { trip, section, isOwner, isWriting, openDay } = page;
  const t = useTexts(overviewTexts);
  const { colors } = useColors();
  // Until the traveller chooses, the first chapter that is written is open.
  const [chosen, setChosen] = useState<ReadonlySet<string | number> | null>(null);
  const chapters = chapterList(trip, (number) => t('trip.planning_chapter', { number }));
  const first = section?.completed_at
    ? section
    : chapters.find((chapter) => chapterStateOf(chapter) === 'done');
  const open = chosen ?? new Set(first ? [first.id] : []);
  const failed = trip.state === 'plan_failed';

  const toggle = (id: string | number) => {
    const next = new Set(open);
    if (!next.delete(id)) next.add(id);
    setChosen(next);
  };
  return (
    <View style={styles.chapters}>
      <View style={styles.head}>
        <Text heading size="title" weight="bold" style={styles.title}>
          {t('trip.trip_sections')}
        </Text>
        {failed && (
          <View style={[styles.chip, { backgroundColor: colors.errorBackground }]}>
            <Text size="caption" weight="bold" color="errorText">
              {t('trip.planning_failed')}
            </Text>
          </View>
        )}
      </View>
      {chapters.map((chapter) => (
        <ChapterCard
          key={chapter.section_number ?? chapter.id}
          chapter={chapter}
          showsSteps={isWriting || failed}
          hasStopped={failed}
          isOpen={open.has(chapter.id)}
          onToggle={() => toggle(chapter.id)}
          trip={trip}
          isOwner={isOwner}
          onDayPress={openDay}
        />
      ))}
      {failed && <Banner kind="error" text={t('trip.planning_failed_long_trip')} />}
    </View>
  );
}

const styles = StyleSheet.create({
  chapters: { gap: space.m },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  title: { flex: 1 },
  chip: { paddingHorizontal: space.m, paddingVertical: space.xs, borderRadius: radius.round },
});
