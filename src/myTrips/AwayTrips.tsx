/*
 * Lists trips that can't be opened offline and offers what still works for them. Pinned trips come
 * first, and which trips have documents or expenses is looked up once for the list and handed to
 * the rows. A row gathers its possible actions in order, then decides from their number whether a
 * press does nothing, opens the one action or asks which.
 */
import { View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { dialog } from '@/core/ui/dialog';
import type { IconName } from '@/core/ui/Icon';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { useNow } from '@/core/ui/useNow';
import { documentDoorTexts } from '@/papers/documents/doorTexts';
import { openDocuments } from '@/papers/documents/openDocuments';
import { openExpenses } from '@/papers/expenses/openExpenses';
import { realCostTexts } from '@/papers/expenses/realCostTexts';
import { useTripsWithPapers } from '@/papers/expenses/useTripsWithPapers';
import { checkInTexts } from '@/safety/watch/checkInTexts';
import { useIsCallOpen } from '@/safety/watch/openCalls';
import { openWatchOverMe } from '@/safety/watch/openWatchOverMe';
import type { ListedTrip } from '@/trips/copies/listedTrips';
import { tripDayNow } from '@/trips/timing/tripDayNow';
import { formatCompactDateRange } from '@/trips/words/formatCompactDateRange';

import { listTexts } from './listTexts';
import { ownTrip } from './ownTrip';
import { sortTripsPinnedFirst } from './tripSections';

/**
 * `today` serves only the sorting. Whether a trip is under way is worked out in its row, from the
 * clock.
 */
type Props = { trips: readonly ListedTrip[]; today: string; width: number };

/** Without a network: trips that aren't on the phone, so that nobody takes them for lost. */
export function AwayTrips({ trips, today, width }: Props) {
  const t = useTexts(listTexts);
  // Has to stay above the early return, as React needs the same hooks in the same order on each
  // render. The flag tells the hook when there are no trips to look up.
  const papers = useTripsWithPapers(trips.length > 0);
  if (!trips.length) return null;
  return (
    <View style={{ alignSelf: 'center', width, marginTop: space.l }}>
      <RowGroup title={t('my_trips.section_away')}>
        {sortTripsPinnedFirst(trips, today).map((trip) => (
          <AwayTrip key={trip.id} trip={trip} papers={papers} />
        ))}
      </RowGroup>
    </View>
  );
}

type AwayTripProps = { trip: ListedTrip; papers: ReturnType<typeof useTripsWithPapers> };

/** What can be done with a trip all the same. A press opens it, or asks which. */
function AwayTrip({ trip, papers: { documents, expenses } }: AwayTripProps) {
  const t = useTexts(checkInTexts, documentDoorTexts, realCostTexts, commonTexts);
  const locale = useLocale();
  // Called for trips that aren't under way too, since hooks can't be conditional. The answer is
  // used only while the trip is under way.
  const isCallOpen = useIsCallOpen(ownTrip(trip));
  const isUnderWay = useNow(() => tripDayNow(trip) !== null);
  const { id } = trip;
  const name = trip.name ?? '';
  // The order matters: the first door gives the row its icon. A trip under way with documents and
  // expenses gets three doors, shows the shield, or the warning sign if a call is open, and joins
  // the three texts with dots.
  const doors: { text: string; icon: IconName; open: () => void }[] = [];
  // Whoever needs help on the way may have saved nothing.
  if (isUnderWay)
    doors.push({
      text: t(isCallOpen ? 'sharing.sos_open' : 'sharing.check_in'),
      icon: isCallOpen ? 'warning' : 'shield',
      open: () => openWatchOverMe(ownTrip(trip)),
    });
  if (documents.includes(id))
    doors.push({
      text: t('trip_documents.title'),
      icon: 'passport',
      open: () => openDocuments({ id }),
    });
  if (expenses.includes(id))
    doors.push({
      text: t('trip_expenses.title'),
      icon: 'wallet',
      open: () => openExpenses({ id }),
    });

  // Used only with two or more doors. The buttons keep the order of the doors, with cancel last.
  const choose = () =>
    dialog.ask({
      title: name,
      buttons: [
        ...doors.map(({ text, open }) => ({ text, onPress: open })),
        { text: t('common.cancel'), style: 'cancel' },
      ],
    });
  // Undefined without doors. The spread below then adds nothing, and the row has no note and can't
  // be pressed.
  const [first] = doors;
  return (
    <Row
      icon="cloud-off"
      title={name}
      text={
        formatCompactDateRange(trip.from_date, trip.to_date, locale) ||
        t('common.days_count', { count: trip.no_of_days ?? 1 })
      }
      {...(first && {
        note: { icon: first.icon, text: doors.map(({ text }) => text).join(' · ') },
        opens: true,
        onPress: doors.length > 1 ? choose : first.open,
      })}
    />
  );
}
