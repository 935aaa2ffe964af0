import { finishedPosters } from './finishedPosters';
import { PosterViewer } from './PosterViewer';

interface Props {
  summaryImages: unknown;
  tripName: string;
  /** Where the trip itself can be seen. */
  tripUrl?: string | null;
  visible: boolean;
  onClose: () => void;
}

/** The posters that somebody else has made of their trip. */
export function TripSummaryViewer({ summaryImages, tripName, tripUrl, visible, onClose }: Props) {
  const posters = finishedPosters(summaryImages);
  return (
    <PosterViewer
      posters={posters}
      first={(visible && posters[0]) || null}
      tripName={tripName}
      link={tripUrl}
      onClose={onClose}
    />
  );
}
