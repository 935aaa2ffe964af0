import { View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { documentDoorTexts } from '@/papers/documents/doorTexts';
import { openDocuments } from '@/papers/documents/openDocuments';
import { useTripsWithPapers } from '@/papers/documents/useTripsWithPapers';
import type { ListedTrip } from '@/trips/copies/listedTrips';
import { formatCompactDateRange } from '@/trips/words/formatCompactDateRange';

import { listTexts } from './listTexts';
import { sortTripsPinnedFirst } from './tripSections';

type Props = { trips: readonly ListedTrip[]; today: string; width: number };

/** Without a network: trips that aren't on the phone, so that nobody takes them for lost. */
export function AwayTrips({ trips, today, width }: Props) {
  const t = useTexts(listTexts, documentDoorTexts, commonTexts);
  const locale = useLocale();
  const withPapers = useTripsWithPapers(trips.length > 0);
  if (!trips.length) return null;
  return (
    <View style={{ alignSelf: 'center', width, marginTop: space.l }}>
      <RowGroup title={t('my_trips.section_away')}>
        {sortTripsPinnedFirst(trips, today).map(({ id, name, from_date, to_date, no_of_days }) => (
          <Row
            key={id}
            icon="cloud-off"
            title={name ?? ''}
            text={
              formatCompactDateRange(from_date, to_date, locale) ||
              t('common.days_count', { count: no_of_days ?? 1 })
            }
            {...(withPapers.includes(id) && {
              note: { icon: 'passport', text: t('trip_documents.title') },
              opens: true,
              onPress: () => openDocuments({ id }),
            })}
          />
        ))}
      </RowGroup>
    </View>
  );
}
