import { StyleSheet } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { readingWidth, space } from '@/core/ui/scale';

import { PageFrame } from '../frame/PageFrame';
import { usePageFrame } from '../frame/usePageFrame';
import type { DayPage } from './day.types';
import type { DayAddress } from './dayAddress';
import { dayBlocks } from './dayBlocks';
import { DayProblemView } from './DayProblemView';
import { DaySkeleton } from './DaySkeleton';
import { dayTexts } from './dayTexts';
import { useDayPage } from './useDayPage';
import { useDayTitle } from './useDayTitle';

export interface DayViewProps {
  /** Which day; another one needs another `key`. */
  address: DayAddress;
  /** Stands in a column beside a list. */
  embedded?: boolean;
  /** Take the place of the screen's own steps. */
  onDayPress?: DayPage['openDay'];
  onBack?: () => void;
}

/** One day of a trip, as a traveller carries it along. */
export function DayView({ address, embedded = false, onDayPress, onBack }: DayViewProps) {
  const t = useTexts(dayTexts);
  const frame = usePageFrame(embedded);
  const { page, trip, problem, loading, reload, settle, release } = useDayPage(
    address,
    frame,
    onDayPress,
  );
  const { title } = useDayTitle(page?.day, trip);
  return (
    <PageFrame
      frame={frame}
      blocks={dayBlocks}
      page={page}
      skeleton={<DaySkeleton />}
      problem={
        problem &&
        !loading && <DayProblemView problem={problem} trip={address.trip} onRetry={reload} />
      }
      reload={reload}
      title={trip?.name || title || t('trip.day_details')}
      scrolledTitle={title}
      onBack={page?.isOrdering ? () => page.setOrdering(false) : onBack}
      onContentSizeChange={settle}
      onScrollBeginDrag={release}
      contentContainerStyle={styles.page}
    />
  );
}

const styles = StyleSheet.create({
  page: { width: '100%', maxWidth: readingWidth + 2 * space.l, alignSelf: 'center' },
});
