import { View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { dialog } from '@/core/ui/dialog';
import { Row, type RowProps } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { documentDoorTexts } from '@/papers/documents/doorTexts';
import { openDocuments } from '@/papers/documents/openDocuments';
import { openExpenses } from '@/papers/expenses/openExpenses';
import { realCostTexts } from '@/papers/expenses/realCostTexts';
import { useTripsWithPapers } from '@/papers/expenses/useTripsWithPapers';
import { checkInTexts } from '@/safety/watch/checkInTexts';
import { openWatchOverMe } from '@/safety/watch/openWatchOverMe';
import type { ListedTrip } from '@/trips/copies/listedTrips';
import { tripDayNow } from '@/trips/timing/tripDayNow';
import { formatCompactDateRange } from '@/trips/words/formatCompactDateRange';

import { listTexts } from './listTexts';
import { ownTrip } from './ownTrip';
import { sortTripsPinnedFirst } from './tripSections';

type Props = { trips: readonly ListedTrip[]; today: string; width: number };

/** Without a network: trips that aren't on the phone, so that nobody takes them for lost. */
export function AwayTrips({ trips, today, width }: Props) {
  const t = useTexts(listTexts, checkInTexts, documentDoorTexts, realCostTexts, commonTexts);
  const locale = useLocale();
  const { documents, expenses } = useTripsWithPapers(trips.length > 0);
  if (!trips.length) return null;

  /** What can be done with a trip all the same. A press opens it, or asks which. */
  function doorsOf(trip: ListedTrip): Partial<RowProps> {
    const { id, name } = trip;
    const watch = () => openWatchOverMe(ownTrip(trip));
    const doors = [
      // Whoever needs help on the way may have saved nothing.
      ...(tripDayNow(trip)
        ? [{ text: t('sharing.check_in'), icon: 'shield', open: watch } as const]
        : []),
      ...(documents.includes(id)
        ? [{ text: t('trip_documents.title'), icon: 'passport', open: openDocuments } as const]
        : []),
      ...(expenses.includes(id)
        ? [{ text: t('trip_expenses.title'), icon: 'wallet', open: openExpenses } as const]
        : []),
    ];
    const [first] = doors;
    if (!first) return {};
    const choose = () =>
      dialog.ask({
        title: name ?? '',
        buttons: [
          ...doors.map(({ text, open }) => ({ text, onPress: () => open({ id }) })),
          { text: t('common.cancel'), style: 'cancel' },
        ],
      });
    return {
      note: { icon: first.icon, text: doors.map(({ text }) => text).join(' · ') },
      opens: true,
      onPress: doors.length > 1 ? choose : () => first.open({ id }),
    };
  }

  return (
    <View style={{ alignSelf: 'center', width, marginTop: space.l }}>
      <RowGroup title={t('my_trips.section_away')}>
        {sortTripsPinnedFirst(trips, today).map((trip) => (
          <Row
            key={trip.id}
            icon="cloud-off"
            title={trip.name ?? ''}
            text={
              formatCompactDateRange(trip.from_date, trip.to_date, locale) ||
              t('common.days_count', { count: trip.no_of_days ?? 1 })
            }
            {...doorsOf(trip)}
          />
        ))}
      </RowGroup>
    </View>
  );
}
