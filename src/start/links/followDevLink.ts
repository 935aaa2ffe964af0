import { pinKeyOf, showPins } from '@/pins/openPins';
import { loadDayMapPins } from '@/pins/store/dayPins';
import { photos } from '@/platform/pictures/photos';
import { pictureTranslationService } from '@/translate/picture/run/pictureTranslationService';
import { openPlaceSheet } from '@/trips/edits/placeSheet';

import {
  parseDevGotoUrl,
  parseDevOpenPinUrl,
  parseDevPictureUrl,
  parseDevPinHereUrl,
} from './devLinks';

/** Does what a link for developers asks for. Answers the screen that shows it, or null for any other link. */
export async function followDevLink(link: string): Promise<string | null> {
  const picture = parseDevPictureUrl(link);
  if (picture) {
    const { uri } = await photos.toJpeg({ from: picture.url, quality: 0.8 });
    void pictureTranslationService.translateImage(uri, picture.to, picture.from);
    return '/picture-translate';
  }
  const place = parseDevPinHereUrl(link);
  if (place) {
    openPlaceSheet(place.dayId, { kind: 'new', at: place.at });
    return place.page;
  }
  const wanted = parseDevOpenPinUrl(link);
  if (wanted) {
    const pins = await loadDayMapPins(wanted.dayId);
    const pin = pins.find(({ icon_key }) => icon_key === wanted.icon);
    showPins(wanted.dayId, { pinKey: pin && pinKeyOf(pin), photo: null });
    return wanted.page;
  }
  return parseDevGotoUrl(link);
}
