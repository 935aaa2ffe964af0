/*
 * Puts one day on the screen: it loads the day, gathers data, state and callbacks into one page
 * object, and hands that to the blocks that apply. Selection and the choice between pictures and
 * rows live here because the map and the list both use them. In a wide layout the map gets its own
 * column; otherwise it scrolls with the page or sticks to its top. A problem replaces the page
 * only when there is nothing to show; else it is a notice above the blocks.
 */
import { router, useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';

import { useAuth } from '@/core/session/useAuth';
import { clock } from '@/core/tools/clock';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { Refresh } from '@/core/ui/refresh';
import { readingWidth, space } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import { useTabClearance } from '@/core/ui/useLayout';
import type { SelectedMarker } from '@/maps/view/mapCard.types';
import type { DayItinerary } from '@/records/trip';
import { useWideDetailLayout } from '@/trips/overview/useWideDetailLayout';
import { PostPlanFloating } from '@/trips/plan/postPlan/PostPlanFloating';
import { buildDayNavigationUrl } from '@/trips/store/dayNavigation';
import { isOwnTrip } from '@/trips/store/tripKind';

import { DAY_MAP_HEIGHT } from './blocks/DayMapBlock';
import type { DayBlock, DayPage } from './day.types';
import type { DayAddress } from './dayAddress';
import { dayBlocks } from './dayBlocks';
import { DayNavigationBar } from './DayNavigationBar';
import { DayProblemView, useDayProblemText } from './DayProblemView';
import { DaySkeleton } from './DaySkeleton';
import { DayTitleBar } from './DayTitleBar';
import { UpdatingOverlay } from './UpdatingOverlay';
import { useAwake } from './useAwake';
import { useDay } from './useDay';
import { useStopScroll } from './useStopScroll';

const BAR_STAYS_MS = 3000;
/**
 * Added to the padding below the list, because the bar floats over it and would otherwise cover
 * the end of the last block.
 */
const BAR_HEIGHT = 64;
/** Stops that have just come have no place to scroll to yet. */
const ROWS_SETTLE_MS = 300;
/** In a lower window a map that stays would leave no room for the stops. */
const ROOM_FOR_MAP = 640;

export interface DayViewProps {
  /** Which day; another one needs another `key`. */
  address: DayAddress;
  /** Stands in a column beside a list. */
  embedded?: boolean;
  /** Take the place of the screen's own steps. */
  onNavigateDay?: (dayId: number) => void;
  onBack?: () => void;
}

/**
 * A day can be the first screen in the history, for instance when opened by a link; then there is
 * nothing to go back to and the start screen takes its place.
 */
const goBack = () => (router.canGoBack() ? router.back() : router.replace('/'));

/** One day of a trip, as a traveller carries it along. */
export function DayView({
  address,
  embedded = false,
  onNavigateDay,
  onBack = goBack,
}: DayViewProps) {
  const { dayId, trip: tripAddress, stopIndex } = address;
  const { user } = useAuth();
  const { colors } = useColors();
  const { isWide, onLayout } = useWideDetailLayout();
  const { height } = useWindowDimensions();
  const clearance = useTabClearance(space.m);
  const focused = useIsFocused();
  const state = useDay(dayId, tripAddress);
  const { day, trip, place, problem, offline, postPlan, reload } = state;
  // Called on every render, also without a problem, since hooks may not depend on a condition.
  const problemText = useDayProblemText(problem);
  const [selected, select] = useState<SelectedMarker | null>(null);
  // Who comes back from elsewhere looks at the whole day again.
  if (!focused && selected) select(null);
  const [pictures, setPictures] = useState(true);
  const { awake, wake } = useAwake(BAR_STAYS_MS);
  // Only a single column at least 640 high keeps the map in sight. Then its height plus a gap goes
  // to the scroll hook as the part at the top that is covered; in every other case that is 0.
  const keepsMap = !isWide && height >= ROOM_FOR_MAP;
  const { setPage, settle, release, toTop, hold, show, placeStop } = useStopScroll(
    keepsMap ? DAY_MAP_HEIGHT + space.m : 0,
  );

  // Replaces the current day instead of adding to the history, so that after several steps "back"
  // leaves the days rather than walking through them. The trip's `id` and `type` are renamed
  // because the path also carries the id of the day.
  const openDay = ({ id }: DayItinerary) => {
    if (onNavigateDay) return onNavigateDay(id);
    const { id: tripId, type: tripType, userId, shareToken } = tripAddress;
    const path = buildDayNavigationUrl(id, { tripId, tripType, userId, shareToken });
    router.replace(path as '/day/[dayId]');
  };
  // Only the picture cards register their place through `placeStop`; the short rows do not. From
  // the rows it therefore switches to pictures first and scrolls once the cards have had 300 ms to
  // be laid out.
  const showStop = (index: number) => {
    if (pictures) return show(index);
    setPictures(true);
    clock.after(ROWS_SETTLE_MS, () => show(index));
  };
  // An effect event, so that the timer sees the day and the callbacks of the latest render without
  // these restarting the effect. Without a stop index it looks up -1, finds nothing and does
  // nothing, as it does for an index beyond the list.
  const showFirstStop = useEffectEvent(() => {
    const stop = day?.destinations?.[stopIndex ?? -1];
    if (!stop) return;
    select({ indices: [stopIndex!], stops: [stop] });
    hold(stopIndex!);
  });
  const isShown = !!day;
  // Depends on whether a day is there, not on the day itself: a reload that brings a new object
  // does not throw the reader back to the first stop asked for. The test is against null because 0
  // is a valid index. What `clock.after` returns serves as the cleanup of the effect.
  useEffect(() => {
    if (isShown && stopIndex !== null) return clock.after(ROWS_SETTLE_MS, showFirstStop);
  }, [isShown, stopIndex]);

  // Stays null until both the day and its place in the trip are known; blocks can rely on both.
  const page: DayPage | null = day &&
    place && {
      day,
      trip,
      tripId: tripAddress.id,
      tripType: tripAddress.type,
      shareToken: tripAddress.shareToken ?? null,
      isOwner: isOwnTrip(trip, user?.id),
      offline,
      place,
      postPlan,
      isWide,
      selected,
      select,
      pictures,
      setPictures,
      showStop,
      placeStop,
      openDay,
    };
  const shown = page ? dayBlocks.filter((block) => block.when(page)) : [];
  // In a wide layout the map blocks move to a column of their own and are taken out of the list.
  // In a narrow one this is empty, and the map keeps its position among the other blocks.
  const column = isWide ? shown.filter((block) => block.place === 'map') : [];
  const blocks = shown.filter((block) => !column.includes(block));
  // The map gets a solid background because the stops scroll beneath it while it sticks. `page!`
  // holds since `blocks` is empty without a page.
  const draw = ({ key, place: where, View: Block }: DayBlock) => (
    <View
      key={key}
      style={[styles.block, where === 'map' && { backgroundColor: colors.background }]}
    >
      <Block page={page!} />
    </View>
  );
  // Two views stand before the blocks.
  const mapAt = blocks.findIndex((block) => block.place === 'map') + 2;

  // The sticky index counts the children of the scroll view: with only the header before the map
  // it is 1 + 2 = 3. Without a map it is -1 + 2 = 1, which is why the test is `> 1`. The wrapper
  // of the notice is drawn even without a problem, so that the count of two holds.
  return (
    <View style={[styles.fill, { backgroundColor: colors.background }]} onLayout={onLayout}>
      <DayTitleBar
        title={(embedded ? day?.name : trip?.name) ?? ''}
        embedded={embedded}
        onBack={onBack}
      />
      <View style={styles.fill}>
        {page ? (
          <View style={styles.columns}>
            {column.length > 0 && (
              <View style={[styles.fill, { paddingBottom: clearance }]}>
                {column.map(({ key, View: Block }) => (
                  <Block key={key} page={page} />
                ))}
              </View>
            )}
            <ScrollView
              ref={setPage}
              style={styles.fill}
              contentContainerStyle={[styles.page, { paddingBottom: clearance + BAR_HEIGHT }]}
              stickyHeaderIndices={keepsMap && mapAt > 1 ? [mapAt] : []}
              onContentSizeChange={settle}
              onScrollBeginDrag={release}
              onScroll={wake}
              scrollEventThrottle={100}
              refreshControl={<Refresh run={reload} />}
            >
              <PostPlanFloating state={postPlan} trip={trip} />
              <View style={problem && styles.block}>
                {problem && <ErrorNotice text={problemText} onRetry={reload} />}
              </View>
              {blocks.map(draw)}
            </ScrollView>
          </View>
        ) : problem && !state.loading ? (
          <DayProblemView problem={problem} trip={tripAddress} onRetry={reload} />
        ) : (
          <DaySkeleton />
        )}
        {place && place.index >= 0 && (
          <View style={[styles.bar, { bottom: clearance }, isWide && styles.overList]}>
            <DayNavigationBar
              currentDayIndex={place.index}
              totalDays={place.total}
              canPrevious={!!place.previous}
              canNext={!!place.next}
              onPrevious={() => place.previous && openDay(place.previous)}
              onNext={() => place.next && openDay(place.next)}
              onBackToTop={toTop}
              shown={awake}
            />
          </View>
        )}
        {state.isUpdating && <UpdatingOverlay />}
      </View>
    </View>
  );
}

/**
 * The bar spans the full width only to centre its content; `box-none` lets touches beside that
 * content through to the list below.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  columns: { flex: 1, flexDirection: 'row' },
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
