import { useState } from 'react';

import { lateView } from '../lateView';
import type { PhotoViewerProps } from './PhotoViewerModal';

const PhotoViewer = lateView<PhotoViewerProps>(() =>
  import('./PhotoViewerModal').then((file) => file.PhotoViewerModal),
);

/** For cards whose photos open over the whole window: `viewer` stands beside their list. */
export function usePhotoViewer() {
  const [viewed, setViewed] = useState<{ photos: string[]; index: number } | null>(null);
  return {
    viewPhotos: (photos: string[], index: number) => setViewed({ photos, index }),
    viewer: (
      <PhotoViewer
        photos={viewed?.photos ?? null}
        initialIndex={viewed?.index}
        onClose={() => setViewed(null)}
      />
    ),
  };
}
