import { ScrollView, StyleSheet } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { useHeldValue } from '@/core/tools/useHeldValue';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { space } from '@/core/ui/scale';
import { useNow } from '@/core/ui/useNow';
import type { UserTrip } from '@/records/trip';
import { calculateDuration } from '@/trips/facts/tripDates';
import { tripDayNow } from '@/trips/timing/tripDayNow';

import { CheckInPanel } from './CheckInPanel';
import { noteCheckIn } from './noteOnTrip';
import { useIsCallOpen } from './openCalls';
import { SosPanel } from './SosPanel';
import { useOwnPlace } from './useOwnPlace';
import { useWatchEvents } from './useWatchEvents';
import { useWatchLink } from './useWatchLink';
import { WatchLinkSection, WatchOverMeSection } from './WatchOverMeSection';
import { watchTexts } from './watchTexts';

type Props = { trip: UserTrip; visible: boolean; onClose: () => void };

/** How others follow a trip and, while one travels, the signs that they get. */
export function WatchOverMeSheet({ trip, visible, onClose }: Props) {
  const t = useTexts(watchTexts);
  const today = useNow(() => tripDayNow(trip));
  const isCallOpen = useIsCallOpen(trip);
  // A call for help that outlives the trip is ended on its last day.
  const now = today ?? (isCallOpen ? calculateDuration(trip.from_date, trip.to_date) : null);
  // The trip may end while somebody looks: a way to help stays in sight.
  const { shown: dayIndex } = useHeldValue(now, visible && !now, trip.id);
  return (
    <BottomSheet
      visible={visible}
      onClose={onClose}
      title={t('sharing.watch_over_me')}
      // Only its head can be dragged: a hand that trembles must not end the hold of the SOS.
      scroll={false}
      padded={false}
    >
      {dayIndex ? (
        <UnderWay key={trip.id} trip={trip} dayIndex={dayIndex} isCallOpen={isCallOpen} />
      ) : (
        <ScrollView contentContainerStyle={styles.content}>
          <WatchOverMeSection trip={trip} />
        </ScrollView>
      )}
    </BottomSheet>
  );
}

type UnderWayProps = { trip: UserTrip; dayIndex: number; isCallOpen: boolean };

function UnderWay({ trip, dayIndex, isCallOpen }: UnderWayProps) {
  const traveller = { userId: trip.user_id ?? 0, tripId: trip.id, dayIndex };
  const place = useOwnPlace(traveller);
  const events = useWatchEvents(traveller);
  const link = useWatchLink(trip);
  return (
    <>
      <ScrollView style={styles.scroll} contentContainerStyle={styles.content}>
        <CheckInPanel
          trip={trip}
          place={place}
          events={events}
          link={link}
          onCheckIn={(fix) => noteCheckIn(trip, traveller, fix)}
        />
        <WatchLinkSection trip={trip} link={link} />
      </ScrollView>
      <SosPanel
        userId={traveller.userId}
        place={place}
        events={events}
        isUnwatched={link.isUnwatched}
        hasLink={!!link.url}
        isCallOpen={isCallOpen}
      />
    </>
  );
}

const styles = StyleSheet.create({
  // On a small phone this gives way first, and never the call for help.
  scroll: { flexShrink: 1000 },
  content: { gap: space.xl, paddingHorizontal: space.xl, paddingVertical: space.s },
});
