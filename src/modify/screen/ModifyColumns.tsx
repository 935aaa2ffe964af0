import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { space } from '@/core/ui/scale';
import { useWideDetailLayout, WIDE_DETAIL_MAP_SHARE } from '@/core/ui/useWideDetailLayout';

import { useDayInView } from '../draft/useDayInView';
import { ModifyMapColumn } from '../map/ModifyMapColumn';
import { ModifyPage } from './ModifyPage';
import type { ModifyTrip } from './useModifyTrip';

type Props = { page: ModifyTrip; fromDateCheck: boolean };

/** The page, and beside it a map where there is room for one. */
export function ModifyColumns({ page, fromDateCheck }: Props) {
  const { draft, preference, cards, marks, isDimmed } = page;
  const window = useWindowDimensions();
  const { isWide, onLayout } = useWideDetailLayout(window.width);
  const inView = useDayInView(cards.expanded);
  const hasMap = isWide && !!draft;
  return (
    <View style={styles.columns} onLayout={onLayout}>
      {hasMap && (
        <View style={styles.map}>
          <ModifyMapColumn
            draft={draft}
            preference={preference}
            focusedPosition={inView.focusedPosition}
            routeOpen={cards.routeOpen}
            highlightedDays={marks.updated}
            onDayClick={cards.open}
            dimmed={isDimmed}
          />
        </View>
      )}
      <ModifyPage page={page} inView={inView} hasMap={hasMap} fromDateCheck={fromDateCheck} />
    </View>
  );
}

const styles = StyleSheet.create({
  columns: { flex: 1, flexDirection: 'row' },
  map: { flex: WIDE_DETAIL_MAP_SHARE / (1 - WIDE_DETAIL_MAP_SHARE), padding: space.l },
});
