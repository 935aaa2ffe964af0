import { createStateStore } from '@/core/tools/createStateStore';
import { sharingNews } from '@/sharing/setTripPublic';

import type { FinishedVideo } from './videoSessions';

/** How the newest film of a trip does that was recorded since the app was opened. */
type VideoNews =
  | { kind: 'preparing' | 'uploading'; part: number }
  /** For the network, or for its next turn. */
  | { kind: 'waiting' }
  | { kind: 'refused' }
  | { kind: 'ready'; video: string | null; picture: string | null; link: string | null };

/** By trip. */
export const videoNews = createStateStore<Record<number, VideoNews | undefined>>(
  {},
  { name: 'TripVideos' },
);

export const tellVideo = (tripId: number, news: VideoNews): void =>
  videoNews.setState({ [tripId]: news });

// Its links ended with that. Where the film is now is said by the trip.
sharingNews.listen(({ tripId, sharing }) => {
  if (!sharing.is_public && videoNews.state[tripId]?.kind === 'ready')
    videoNews.setState({ [tripId]: undefined });
});

export const asReady = (answer: FinishedVideo): VideoNews => ({
  kind: 'ready',
  video: answer.s3_url || answer.video_url || null,
  picture: answer.thumbnail_url || null,
  link: answer.social_share_url || null,
});
