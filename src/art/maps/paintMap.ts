import { commonTexts } from '@/core/texts/commonTexts';
import { dialog } from '@/core/ui/dialog';
import type { AspectRatio } from '@/records/styledMap';
import { imageCache } from '@/trips/copies/imageCache';

import type { Imageable } from '../styles/imageable';
import { paintedMaps } from '../styles/paintedMaps';
import { getEffectiveAspectRatio } from '../styles/variants';
import { tellRefusal } from '../tiles/refusals';
import { mapPickerTexts } from './mapPickerTexts';

export interface Stage {
  width: number;
  height: number;
}

interface Wish {
  stage: Stage;
  /** Paints this one alone, in place of a whole style. */
  ratio?: AspectRatio;
  leave?: () => void;
  /** Nobody has asked for it, so nobody is told that it can't be. */
  isSilent?: boolean;
}

/** Has the map painted in a style, in place of what there is of it, or says why it can't be. */
export async function paintMap(
  scope: Imageable,
  style: string,
  { stage, ratio, leave = () => undefined, isSilent = false }: Wish,
): Promise<void> {
  const { store, paint } = paintedMaps(scope);
  const before = store
    .getState()
    .images.filter(
      (map) => map.style === style && (!ratio || getEffectiveAspectRatio(map) === ratio),
    );
  const side = Math.round(Math.max(stage.width, stage.height));
  const size = ratio ? { ...stage, aspect_ratio: ratio } : { width: side, height: side };
  const answer = await paint(style, size);
  if (!isSilent) tellRefusal(answer, 'styled_map', leave);
  // The new pictures have the addresses of the old. Not before: a refused order would cost a trip
  // without a network its map.
  if (answer.outcome === 'accepted')
    await imageCache.removeImages(before.flatMap(({ image_url: url }) => url ?? []));
}

export const askForRepaint = (paint: () => void): void =>
  dialog.ask({
    title: mapPickerTexts.t('style_picker.regenerate_confirm_title'),
    message: mapPickerTexts.t('style_picker.regenerate_confirm_message'),
    buttons: [
      { text: commonTexts.t('common.cancel'), style: 'cancel' },
      {
        text: mapPickerTexts.t('style_picker.regenerate_confirm'),
        style: 'destructive',
        onPress: paint,
      },
    ],
  });
