/*
 * Shows a shared trip to the people who watch over its traveller and asks for it again every 30
 * seconds. The share token goes to `useOverview`, and what that answers feeds one `PageFrame`,
 * which gets its cards from `watchedBlocks`. The frame comes first, because the overview and the
 * page both take it.
 */
import { usePolling } from '@/core/tools/usePolling';
import { useTexts } from '@/core/texts/useTexts';
import { router } from '@/core/ui/router';

import { PageFrame } from '../frame/PageFrame';
import { usePageFrame } from '../frame/usePageFrame';
import { TripProblemView } from '../overview/TripProblemView';
import { TripSkeleton } from '../overview/TripSkeleton';
import { useOverview } from '../overview/useOverview';
import { watchedBlocks } from './watchedBlocks';
import { watchedTexts } from './watchedTexts';

const EVERY_MS = 30_000;

/** The trip of somebody who lets family and friends watch over them. Its days have no pages here. */
const noDayPages = { onDayPress: () => undefined };

export function WatchedTripView({ token }: { token: string }) {
  const t = useTexts(watchedTexts);
  const frame = usePageFrame(false);
  const { page, loading, problem, reload } = useOverview(
    { id: null, type: 'public_trip', shareToken: token, isWatchOverMe: true },
    frame,
    noDayPages,
  );
  // Waits for a first page, so a trip that never loaded is not asked for again by itself: that is
  // left to `onRetry`.
  usePolling({ interval: EVERY_MS, enabled: !!page, pollFn: reload });
  return (
    <PageFrame
      frame={frame}
      blocks={watchedBlocks}
      page={page}
      skeleton={<TripSkeleton isUnderBar={false} isWide={frame.isWide} />}
      problem={
        problem &&
        !loading && <TripProblemView problem={problem} type="public_trip" onRetry={reload} />
      }
      reload={reload}
      title={t('watch.title')}
      onBack={() => router.backOr('/my-trips')}
    />
  );
}
