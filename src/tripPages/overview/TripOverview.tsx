import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import type { DayItinerary, Trip } from '@/records/trip';
import { Refresh } from '@/core/ui/refresh';
import { space } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import { useTabClearance } from '@/core/ui/useLayout';

import type { OverviewBlock } from './overview.types';
import { overviewBlocks } from './overviewBlocks';
import { TITLE_BAR_HEIGHT, TitleBar } from '../frame/TitleBar';
import { TripProblemView } from './TripProblemView';
import { TripSkeleton } from './TripSkeleton';
import type { TripAddress } from '@/records/tripAddress';
import { useOverview } from './useOverview';
import { useReadingPlace } from './useReadingPlace';
import { useWideDetailLayout } from '@/core/ui/useWideDetailLayout';

/** The title moves into its row once it is scrolled out of the picture. */
const TITLE_GONE = 300;

export interface TripOverviewProps {
  /** Which trip; another one needs another `key`. */
  address: TripAddress;
  /** Until the trip is planned and has a name. */
  title: string;
  onTripLoaded?: (trip: Trip) => void;
  /** Takes the place of opening the day's screen. */
  onDayPress?: (day: DayItinerary, stopIndex?: number) => void;
  /** Stands in a column beside a list, which has its own title row. */
  embedded?: boolean;
}

/** A whole trip: its header, its map, its way and its chapters. */
export function TripOverview({
  address,
  title,
  onTripLoaded,
  onDayPress,
  embedded = false,
}: TripOverviewProps) {
  const window = useWindowDimensions();
  const { isWide, onLayout } = useWideDetailLayout(embedded ? 0 : window.width);
  const isUnderBar = !embedded && !isWide;
  const { overview, loading, problem, reload } = useOverview(address, {
    onTripLoaded,
    onDayPress,
    isWide,
    isUnderBar,
  });
  const trip = overview?.trip ?? null;
  const { colors } = useColors();
  const insets = useSafeAreaInsets();
  const clearance = useTabClearance(space.xxl);
  const scroll = useRef<ScrollView>(null);
  const reading = useReadingPlace(scroll, trip);
  const [scrolled, setScrolled] = useState(false);

  const shown = overview ? overviewBlocks.filter((block) => block.when(overview)) : [];
  const draw = ({ key, bleeds, View: Block }: OverviewBlock) => (
    <View
      key={key}
      style={!bleeds && styles.block}
      onLayout={({ nativeEvent }) => reading.onBlockLayout(key, nativeEvent.layout.y)}
    >
      <Block overview={overview!} />
    </View>
  );
  const mapColumn = isWide ? shown.filter(({ place }) => place === 'map') : [];
  const page = shown.filter((block) => block.place !== 'actions' && !mapColumn.includes(block));
  const isProblem = !overview && !!problem && !loading;
  const isClear = isUnderBar && !scrolled && !isProblem;
  const barHeight = embedded ? 0 : insets.top + TITLE_BAR_HEIGHT;

  return (
    <View style={[styles.fill, { backgroundColor: colors.background }]} onLayout={onLayout}>
      {/* Lies over the page, and is read and reached before it. */}
      {!embedded && (
        <TitleBar
          title={(trip?.state === 'planned' && trip.name) || title}
          over={isClear ? 'clear' : 'plain'}
          actions={shown
            .filter(({ place }) => place === 'actions')
            .map(({ key, View: Block }) => (
              <Block key={key} overview={{ ...overview!, isUnderBar: isClear }} />
            ))}
        />
      )}
      {overview ? (
        <View style={[styles.columns, isWide && { paddingTop: barHeight }]}>
          {mapColumn.length > 0 && (
            <View style={[styles.mapColumn, { borderColor: colors.border }]}>
              {mapColumn.map(({ key, View: Block }) => (
                <Block key={key} overview={overview} />
              ))}
            </View>
          )}
          <ScrollView
            ref={scroll}
            style={styles.fill}
            contentContainerStyle={{ paddingBottom: clearance }}
            // What is being read stays where it is when something above it arrives or goes.
            maintainVisibleContentPosition={{ minIndexForVisible: 0 }}
            onScroll={(event) => {
              setScrolled(event.nativeEvent.contentOffset.y > TITLE_GONE);
              reading.keep(event);
            }}
            scrollEventThrottle={100}
            refreshControl={
              <Refresh run={reload} offset={isWide ? space.xl : barHeight - space.s} />
            }
          >
            {page.map(draw)}
          </ScrollView>
        </View>
      ) : (
        <View style={[styles.fill, !isClear && { paddingTop: barHeight }]}>
          {isProblem ? (
            <TripProblemView problem={problem!} type={address.type} onRetry={reload} />
          ) : (
            <TripSkeleton isUnderBar={isUnderBar} isWide={isWide} />
          )}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  columns: { flex: 1, flexDirection: 'row' },
  // What stands in for the map stands in its middle.
  mapColumn: { flex: 1, justifyContent: 'center', borderEndWidth: StyleSheet.hairlineWidth },
  block: { marginTop: space.xl, marginHorizontal: space.l },
});
