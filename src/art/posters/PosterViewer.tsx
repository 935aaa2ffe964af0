import { useState } from 'react';

import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { lateView } from '@/core/ui/lateView';
import type { MenuItem } from '@/core/ui/Menu';
import type { TripSummaryImage } from '@/records/tripSummary';
import { FileShareSheet } from '@/sharing/files/FileShareSheet';

import { styleName } from '../styles/styleName';
import { VARIANT_TITLE_KEYS } from './posterRules';
import { posterTexts } from './posterTexts';
import { savePoster } from './savePoster';

const PhotoViewerModal = lateView(() =>
  import('@/core/ui/photos/PhotoViewerModal').then((file) => file.PhotoViewerModal),
);

interface Props {
  /** Finished ones. */
  posters: readonly TripSummaryImage[];
  /** The one that it opens with; null: it is closed. */
  first: TripSummaryImage | null;
  tripName: string;
  /** What others open, by default the picture. */
  link?: string | null;
  onClose: () => void;
  onRemake?: (poster: TripSummaryImage) => void;
}

/** Posters over the whole window, to keep and to share. */
export function PosterViewer(props: Props) {
  // Begins with another poster each time it opens.
  return props.first && <OpenViewer {...props} first={props.first} />;
}

function OpenViewer({
  posters,
  first,
  tripName,
  link,
  onClose,
  onRemake,
}: Props & { first: TripSummaryImage }) {
  const t = useTexts(posterTexts, commonTexts);
  const locale = useLocale();
  const [index, setIndex] = useState(() => Math.max(0, posters.indexOf(first)));
  const [isSharing, setSharing] = useState(false);
  const poster = posters[index] ?? first;
  const address = poster.image_url ?? '';
  const variant = poster.variant ?? 'itinerary_map';
  const actions: MenuItem[] = [
    {
      key: 'share',
      icon: 'share',
      label: t('trip_summary_generator.split.share'),
      onPress: () => setSharing(true),
    },
    {
      key: 'save',
      icon: 'download',
      label: t('trip_summary_generator.split.save'),
      onPress: () => void savePoster(address, variant),
    },
  ];
  if (onRemake)
    actions.push({
      key: 'remake',
      icon: 'wand',
      label: t('trip_summary_generator.regenerate_button'),
      onPress: () => {
        onClose();
        onRemake(poster);
      },
    });
  return (
    <>
      <PhotoViewerModal
        photos={posters.map(({ image_url }) => image_url ?? '')}
        initialIndex={index}
        onIndexChange={setIndex}
        onClose={onClose}
        menuActions={() => actions}
        menuLabel={t('trip_summary_generator.split.variant_switch')}
        title={[t(VARIANT_TITLE_KEYS[variant]), poster.style && styleName(locale, poster.style)]
          .filter(Boolean)
          .join(' · ')}
      />
      <FileShareSheet
        visible={isSharing}
        onClose={() => setSharing(false)}
        kind="image"
        name={tripName}
        file={address}
        link={link || address}
        preview={poster.thumbnail_url || address}
      />
    </>
  );
}
