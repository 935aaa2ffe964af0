import type { Trip } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';

import { PageFrame } from '../frame/PageFrame';
import { usePageFrame } from '../frame/usePageFrame';
import type { Overview } from './overview.types';
import { overviewBlocks } from './overviewBlocks';
import { TripProblemView } from './TripProblemView';
import { TripSkeleton } from './TripSkeleton';
import { useAskedBlock } from './useAskedBlock';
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
  /** The key of a block that the page opens at. */
  openAt?: string;
}

/** A whole trip: its header, its map, its way and its chapters. */
export function TripOverview({
  address,
  title,
  embedded = false,
  openAt,
  ...events
}: TripOverviewProps) {
  const frame = usePageFrame(embedded, true);
  const { page, trip, loading, problem, reload } = useOverview(address, frame, events);
  const reading = useReadingPlace(frame.scroll, trip);
  const asked = useAskedBlock(frame.scroll, openAt);
  return (
    <PageFrame
      frame={frame}
      blocks={overviewBlocks}
      page={page}
      skeleton={<TripSkeleton isUnderBar={frame.isUnderBar} isWide={frame.isWide} />}
      problem={
        problem &&
        !loading && <TripProblemView problem={problem} type={address.type} onRetry={reload} />
      }
      reload={reload}
      title={embedded ? undefined : (trip?.state === 'planned' && trip.name) || title}
      onScroll={(event) => {
        reading.keep(event);
        asked.onScroll(event);
      }}
      onBlockLayout={(block, top) => {
        reading.onBlockLayout(block, top);
        asked.onBlockLayout(block, top);
      }}
    />
  );
}
