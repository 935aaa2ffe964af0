import type { Trip } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';

import { PageFrame } from '../frame/PageFrame';
import { usePageFrame } from '../frame/usePageFrame';
import type { Overview } from './overview.types';
import { overviewBlocks } from './overviewBlocks';
import { TripProblemView } from './TripProblemView';
import { TripSkeleton } from './TripSkeleton';
import { useOverview } from './useOverview';
import { useReadingPlace } from './useReadingPlace';

export interface TripOverviewProps {
  /** Which trip; another one needs another `key`. */
  address: TripAddress;
  /** Until the trip is planned and has a name. */
  title: string;
  onTripLoaded?: (trip: Trip) => void;
  /** Takes the place of opening the day's screen. */
  onDayPress?: Overview['openDay'];
  /** Stands in a column beside a list, which has its own title row. */
  embedded?: boolean;
}

/** A whole trip: its header, its map, its way and its chapters. */
export function TripOverview({ address, title, embedded = false, ...events }: TripOverviewProps) {
  const frame = usePageFrame(embedded);
  const { page, trip, loading, problem, reload } = useOverview(address, frame, events);
  const reading = useReadingPlace(frame.scroll, trip);
  const isUnderBar = !embedded && !frame.isWide;
  return (
    <PageFrame
      frame={frame}
      blocks={overviewBlocks}
      page={page}
      skeleton={<TripSkeleton isUnderBar={isUnderBar} isWide={frame.isWide} />}
      problem={
        problem &&
        !loading && <TripProblemView problem={problem} type={address.type} onRetry={reload} />
      }
      reload={reload}
      title={embedded ? undefined : (trip?.state === 'planned' && trip.name) || title}
      isUnderBar={isUnderBar}
      onScroll={reading.keep}
      onBlockLayout={reading.onBlockLayout}
    />
  );
}
