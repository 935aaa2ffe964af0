import { useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { IconButton } from '@/core/ui/IconButton';
import { PhotoViewerModal } from '@/core/ui/photos/PhotoViewerModal';
import { FileShareSheet } from '@/sharing/files/FileShareSheet';

import { viewerTexts } from './viewerTexts';

export interface ViewedImage {
  id: number | string;
  style: string;
  image_url: string;
}

interface Props<Image extends ViewedImage> {
  images: readonly Image[];
  /** The one in sight, or null while the viewer is closed. */
  viewed: Image | null;
  /** Null closes it. */
  onView: (image: Image | null) => void;
  nameOf: (image: Image) => string;
  /** What others are told of a picture; by default its own name and address. */
  shared?: { name: string; link: string | null };
  /** Answers null for what cannot be painted again. */
  repaint?: (image: Image) => (() => void) | null;
  /** Into the phone's photo library. */
  save: (image: Image) => Promise<void>;
}

/** Paintings over the whole screen, to look at, share and keep. */
export function StyledImageViewer<Image extends ViewedImage>({
  images,
  viewed,
  onView,
  nameOf,
  shared: told,
  repaint,
  save,
}: Props<Image>) {
  const t = useTexts(viewerTexts);
  const [saving, setSaving] = useState(false);
  const [shared, share] = useState<Image | null>(null);
  const at = images.findIndex(({ id }) => id === viewed?.id);
  if (!viewed || at < 0) return null;
  const again = repaint?.(viewed);
  const name = nameOf(viewed);

  async function keep(image: Image): Promise<void> {
    setSaving(true);
    await save(image);
    setSaving(false);
  }
  return (
    <>
      <PhotoViewerModal
        photos={images.map(({ image_url }) => image_url)}
        initialIndex={at}
        onIndexChange={(index) => onView(images[index])}
        onClose={() => onView(null)}
        caption={name}
        buttons={() => (
          <>
            {again && (
              <IconButton
                kind="floating"
                icon="refresh"
                label={t('styled_image.repaint')}
                onPress={again}
              />
            )}
            <IconButton
              kind="floating"
              icon="share"
              label={t('styled_image.share')}
              onPress={() => share(viewed)}
            />
            <IconButton
              kind="floating"
              icon="download"
              label={t('styled_image.save')}
              busy={saving}
              onPress={() => void keep(viewed)}
            />
          </>
        )}
      />
      <FileShareSheet
        visible={!!shared && shared.id === viewed.id}
        onClose={() => share(null)}
        kind="image"
        name={told?.name || name}
        link={told?.link ?? undefined}
        file={viewed.image_url}
        preview={viewed.image_url}
      />
    </>
  );
}
