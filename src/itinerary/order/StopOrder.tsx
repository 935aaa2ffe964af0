import { type RefObject, useEffect, useRef, useState } from 'react';
import { type ScrollView, StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { IconButton } from '@/core/ui/IconButton';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useTabClearance } from '@/core/ui/useLayout';
import { useOnLeaving } from '@/core/ui/useOnLeaving';
import { getMarkerColor } from '@/maps/view/getMarkerColor';
import { onBackKey } from '@/platform/screen/backKey';
import type { DayCardPage } from '@/trips/cardPage.types';
import { nightIndexOf } from '@/trips/facts/dayStay';
import { roomsToMove } from '@/trips/facts/roomToMove';

import { stopAlertLine } from '../alerts/alertLines';
import { AlertNote } from '../alerts/AlertNote';
import { missedHourAlerts } from '../alerts/timingAlerts';
import { timingAlertTexts } from '../alerts/timingAlertTexts';
import { RouteLegend } from '../RouteLegend';
import { routeTexts } from '../routeTexts';
import { stopRowKeys, stopRows } from '../stopEdit/stopRows';
import { OrderRow } from './OrderRow';
import { orderTexts } from './orderTexts';
import { keepInSight } from './rowScroll';
import { slotsOf } from './rowSlots';
import { useStopOrder } from './useStopOrder';

type Props = {
  page: DayCardPage;
  scroll: RefObject<ScrollView | null>;
  onEnd: () => void;
};

/** The stops of a day while a traveller puts them into another order. */
export function StopOrder({ page, scroll, onEnd }: Props) {
  const { day } = page;
  const t = useTexts(orderTexts, routeTexts, timingAlertTexts, commonTexts);
  const { stops, found, error, isSearching, ...order } = useStopOrder(page, onEnd);
  const [heights, setHeights] = useState<Record<string, number>>({});
  useOnLeaving((what) => what === 'screen' && onEnd());
  useEffect(() => onBackKey(onEnd), [onEnd]);
  const card = useRef<View>(null);
  const covered = useTabClearance();
  useEffect(() => keepInSight(card.current, { scroll, covered }), [scroll, covered]);

  // The rows stand in the layout as the day has them, and beside their place there as the order wants it.
  const listed = day.destinations ?? [];
  const keys = stopRowKeys(listed);
  const listedHeights = keys.map((key) => heights[key] ?? 0);
  const orderedHeights = stops.map((stop) => listedHeights[listed.indexOf(stop)]);
  const night = nightIndexOf(day, stops);
  const numbers = stopRows(stops, night, null).map(({ number }) => number);
  const rooms = roomsToMove(day, stops);
  const missed = missedHourAlerts(day, stops);

  return (
    <View ref={card}>
      <RouteLegend
        title={t('map.stops')}
        actions={
          <>
            <IconButton icon="check" label={t('common.save')} kind="primary" onPress={order.keep} />
            <IconButton icon="close" label={t('common.cancel')} kind="tinted" onPress={onEnd} />
          </>
        }
      >
        <View style={styles.line}>
          <Text
            size="small"
            color={error ? 'errorText' : 'textSecondary'}
            aria-live="polite"
            style={styles.words}
          >
            {error ?? found ?? t('map.drag_to_reorder')}
          </Text>
          <Button
            small
            kind="secondary"
            title={t('order.best')}
            busy={isSearching}
            onPress={order.findBest}
          />
        </View>
        <View>
          {listed.map((stop, index) => {
            const at = stops.indexOf(stop);
            const top = slotsOf(listedHeights, index)[index];
            return (
              <OrderRow
                key={keys[index]}
                stop={stop}
                at={at}
                number={numbers[at] ?? at + 1}
                count={numbers.filter((number) => number !== null).length}
                tonight={at === night ? day : null}
                canEdit
                near={null}
                fill={getMarkerColor(at, stops.length)}
                leadsOn={at < stops.length - 1}
                slots={slotsOf(orderedHeights, at).map((slot) => slot - top)}
                room={rooms[at]}
                scroll={scroll}
                onMove={(to) => order.move(stop, to)}
                onHeight={(height) =>
                  setHeights((known) =>
                    known[keys[index]] === height ? known : { ...known, [keys[index]]: height },
                  )
                }
                below={
                  missed[at].length > 0 && (
                    <AlertNote alerts={missed[at]} line={stopAlertLine(missed[at][0], t)} />
                  )
                }
              />
            );
          })}
        </View>
      </RouteLegend>
    </View>
  );
}

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: space.m,
    paddingBottom: space.s,
  },
  // Longer words take a second line, so that the button stays under the finger. Only where less than
  // this is left for them, it stands below.
  words: { flexGrow: 1, flexShrink: 1, flexBasis: 130 },
});
