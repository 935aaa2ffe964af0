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
import type { ListedTrip } from '@/trips/copies/listedTrips';
import { formatCompactDateRange } from '@/trips/words/formatCompactDateRange';

import { listTexts } from './listTexts';
import { sortTripsPinnedFirst } from './tripSections';

type Props = { trips: readonly ListedTrip[]; today: string; width: number };

/** Without a network: trips that aren't on the phone, so that nobody takes them for lost. */
export function AwayTrips({ trips, today, width }: Props) {
  const t = useTexts(listTexts, documentDoorTexts, realCostTexts, commonTexts);
  const locale = useLocale();
  const { documents, expenses } = useTripsWithPapers(trips.length > 0);
  if (!trips.length) return null;

  /** What the phone has of a trip all the same. A press opens it, or asks which. */
  function doorsOf({ id, name }: ListedTrip): Partial<RowProps> {
    const doors = [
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
