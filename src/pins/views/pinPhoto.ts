import type { DayMapPin, PinPhoto } from '../pin.types';

/** The phone's own copy comes before what would have to be loaded. */
export function pinPhotoUri(photo: PinPhoto, size: 'display' | 'thumb' = 'display'): string | null {
  const { local_uri, thumb_url, display_url } = photo;
  const addresses = size === 'thumb' ? [thumb_url, display_url] : [display_url, thumb_url];
  return [local_uri, ...addresses].find(Boolean) ?? null;
}

/** What a marker shows of the photos of its pin. */
export function markerPhoto({
  photos = [],
  pending = false,
}: Pick<DayMapPin, 'photos' | 'pending'>) {
  return {
    uri: photos.map((photo) => pinPhotoUri(photo, 'thumb')).find(Boolean) ?? null,
    count: photos.length,
    waiting: pending || photos.some(({ status }) => status === 'queued'),
  };
}
