import { useState } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Refresh } from '@/core/ui/refresh';
import { readingWidth, space } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import { useTabClearance } from '@/core/ui/useLayout';
import { TitleBar } from '../frame/TitleBar';
import { useWideDetailLayout } from '@/core/ui/useWideDetailLayout';

import type { DayAddress } from './dayAddress';
import { dayBlocks } from './dayBlocks';
import { DayNavigationBar } from './DayNavigationBar';
import { DayProblemView } from './DayProblemView';
import { DaySkeleton } from './DaySkeleton';
import { dayTexts } from './dayTexts';
import { UpdatingOverlay } from './UpdatingOverlay';
import { useAwake } from './useAwake';
import { useDayPage } from './useDayPage';
import { useDayTitle } from './useDayTitle';

const BAR_STAYS_MS = 3000;
const BAR_HEIGHT = 64;
/** The day's name moves into the title row once it is scrolled out of the page. */
const NAME_GONE = 72;

export interface DayViewProps {
  /** Which day; another one needs another `key`. */
  address: DayAddress;
  /** Stands in a column beside a list. */
  embedded?: boolean;
  /** Take the place of the screen's own steps. */
  onNavigateDay?: (dayId: number) => void;
  onBack?: () => void;
}

/** One day of a trip, as a traveller carries it along. */
export function DayView({ address, embedded = false, onNavigateDay, onBack }: DayViewProps) {
  const t = useTexts(dayTexts);
  const { colors } = useColors();
  const { width } = useWindowDimensions();
  const { isWide, onLayout } = useWideDetailLayout(embedded ? 0 : width);
  const clearance = useTabClearance(space.m);
  const { page, trip, place, problem, loading, isUpdating, reload, scroll } = useDayPage(address, {
    isWide,
    onNavigateDay,
  });
  const { setPage, settle, release, toTop } = scroll;
  const { awake, wake } = useAwake(BAR_STAYS_MS);
  const [scrolled, setScrolled] = useState(false);
  const { title } = useDayTitle(page?.day, place);

  const shown = page ? dayBlocks.filter((block) => block.when(page)) : [];
  const column = isWide ? shown.filter((block) => block.place === 'map') : [];
  const blocks = shown.filter((block) => !column.includes(block));

  return (
    <View
      style={[styles.fill, { backgroundColor: colors.background }]}
      onLayout={onLayout}
      // A short day has nothing to scroll, so any touch brings the steps back.
      onStartShouldSetResponderCapture={() => {
        wake();
        return false;
      }}
    >
      <TitleBar
        title={(!scrolled && trip?.name) || title || t('trip.day_details')}
        embedded={embedded}
        onBack={onBack}
      />
      <View style={styles.fill}>
        {page ? (
          <View style={styles.columns}>
            {column.length > 0 && (
              <View style={[styles.mapColumn, { borderColor: colors.border }]}>
                {column.map(({ key, View: Block }) => (
                  <Block key={key} page={page} />
                ))}
              </View>
            )}
            <ScrollView
              ref={setPage}
              style={styles.fill}
              contentContainerStyle={[styles.page, { paddingBottom: clearance + BAR_HEIGHT }]}
              // What is being read stays where it is when something above it arrives or goes.
              maintainVisibleContentPosition={{ minIndexForVisible: 0 }}
              onContentSizeChange={settle}
              onScrollBeginDrag={release}
              onScroll={({ nativeEvent }) => {
                setScrolled(nativeEvent.contentOffset.y > NAME_GONE);
                wake();
              }}
              scrollEventThrottle={100}
              refreshControl={<Refresh run={reload} />}
            >
              {blocks.map(({ key, View: Block }) => (
                <View key={key} style={styles.block}>
                  <Block page={page} />
                </View>
              ))}
            </ScrollView>
          </View>
        ) : problem && !loading ? (
          <DayProblemView problem={problem} trip={address.trip} onRetry={reload} />
        ) : (
          <DaySkeleton />
        )}
        {page && page.place.index >= 0 && (
          <View style={[styles.bar, { bottom: clearance }, isWide && styles.overList]}>
            <DayNavigationBar
              currentDayIndex={page.place.index}
              totalDays={page.place.total}
              canPrevious={!!page.place.previous}
              canNext={!!page.place.next}
              onPrevious={() => page.place.previous && page.openDay(page.place.previous)}
              onNext={() => page.place.next && page.openDay(page.place.next)}
              onBackToTop={toTop}
              shown={awake}
            />
          </View>
        )}
        {isUpdating && <UpdatingOverlay />}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  columns: { flex: 1, flexDirection: 'row' },
  mapColumn: { flex: 1, borderEndWidth: StyleSheet.hairlineWidth },
  page: { width: '100%', maxWidth: readingWidth + 2 * space.l, alignSelf: 'center' },
  block: { paddingHorizontal: space.l, paddingTop: space.m, paddingBottom: space.m },
  bar: {
    position: 'absolute',
    start: 0,
    end: 0,
    alignItems: 'center',
    paddingHorizontal: space.m,
    pointerEvents: 'box-none',
  },
  // The map beside it has buttons of its own there.
  overList: { start: '50%' },
});
