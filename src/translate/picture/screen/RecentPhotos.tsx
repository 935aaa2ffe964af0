/*
 * Lists a few earlier results as rows, and a press opens that result through the screen object.
 */
import { useTexts } from '@/core/texts/useTexts';
import { RowGroup } from '@/core/ui/RowGroup';

import { PhotoRow } from '../PhotoRow';
import { pictureTexts } from './pictureTexts';
import type { PictureScreen } from './usePictureScreen';

const MOST = 5;

/** Photos of this run of the app, without the latest. */
export function RecentPhotos({ screen }: { screen: PictureScreen }) {
  const t = useTexts(pictureTexts);
  // The latest is at index 0. Of 8 photos, those at 1 to 5 are shown; of a single one nothing
  // remains, and the title goes too.
  const earlier = screen.state.history.slice(1, 1 + MOST);
  if (!earlier.length) return null;
  return (
    <RowGroup title={t('picture_translate.recent')}>
      {earlier.map((result) => (
        <PhotoRow key={result.id} result={result} onPress={() => screen.open(result)} />
      ))}
    </RowGroup>
  );
}
