import { isLanguageSupported } from '@/core/languages/languageCatalog';
import { hasScreen } from '@/core/ui/hasScreen';
import { positionOf } from '@/trips/facts/position';
import { numberIn } from '@/trips/facts/tripQuery';

/** What stands behind the question mark of such a link; nothing when it is another one. */
function valuesOf(link: string, kind: string): Partial<Record<string, string>> {
  const [, host, query] = /^[^:/]+:\/\/([^/?]+)\/?\?(.*)$/.exec(link) ?? [];
  return host === kind ? Object.fromEntries(new URLSearchParams(query)) : {};
}

/** mobile://goto?path=/profile */
export function parseDevGotoUrl(link: string): string | null {
  const { path = '' } = valuesOf(link, 'goto');
  return hasScreen(path) ? path : null;
}

/** mobile://dev-picture?url=https://…/menu.jpg&from=zh&to=en */
export function parseDevPictureUrl(link: string) {
  const { url = '', from, to = 'en' } = valuesOf(link, 'dev-picture');
  const areKnown = [from ?? to, to].every(isLanguageSupported);
  return /^https?:\/\//.test(url) && areKnown ? { url, from, to } : null;
}

/** The page of a day, on which its pins are open to be changed. */
function dayIn({ dayId, tripId }: Partial<Record<string, string>>) {
  const [day, trip] = [dayId, tripId].map(numberIn);
  return day && trip ? { dayId: day, page: `/day/${day}?tripId=${trip}&tripType=user_trip` } : null;
}

/** mobile://dev-pin-here?tripId=5&dayId=12&latitude=38.71&longitude=-9.14 */
export function parseDevPinHereUrl(link: string) {
  const { latitude, longitude, ...ids } = valuesOf(link, 'dev-pin-here');
  const day = dayIn(ids);
  const at = positionOf({ latitude, longitude });
  return day && at ? { ...day, at } : null;
}

/** mobile://dev-open-pin?tripId=5&dayId=12&icon=tram */
export function parseDevOpenPinUrl(link: string) {
  const { icon = '', ...ids } = valuesOf(link, 'dev-open-pin');
  const day = dayIn(ids);
  return day && /^[a-z0-9_]+$/.test(icon) ? { ...day, icon } : null;
}
