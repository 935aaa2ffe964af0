/*
 * Sorts a link by its scheme and host and reads the place out of its own text. Geo links, Google
 * and Apple each have a reader that tries the link's values in a fixed order of preference, then
 * sets format and name through told. Short links are handed back with their URL, and for an
 * unknown host the text around the link is read instead. A reading that failed, such as one out of
 * range, counts as an answer and ends the search just as a found place does.
 */
import type { LocationFormat, LocationParseResult } from '../place.types';
import {
  APPLE_MAPS,
  CLASSIC_GOOGLE_MAPS,
  decodeComponent,
  type FoundLink,
  GOOGLE,
  paramsOf,
  PLUS_CODES,
  SHORT_LINK_HOSTS,
  splitUrl,
  type UrlParts,
} from './links';
import { cleanName, labelLine, linesOf } from './placeName';
import {
  foundAt,
  type Near,
  parseCandidate,
  parseFreeText,
  parsePlusCodeText,
  type Reading,
  splitLabel,
} from './readText';

const DEGREES = '(-?\\d{1,3}(?:\\.\\d+)?)';
/**
 * matchAll throws without the "g" flag.
 */
const PLACE_DATA = new RegExp(`!3d${DEGREES}!4d${DEGREES}`, 'g');
const MAP_CENTRE = new RegExp(`/@${DEGREES},${DEGREES}(?=[,/]|$)`);

const pointIn = (match: RegExpMatchArray | null | undefined, format: LocationFormat): Reading =>
  match ? foundAt({ latitude: Number(match[1]), longitude: Number(match[2]) }, format) : null;

/** The first value that says where the place is, be it off the map. */
function firstReading(values: (string | undefined)[], near: Near): Reading {
  for (const value of values) {
    const reading = parseCandidate(value, near);
    if (reading) return reading;
  }
  return null;
}

const told = (reading: Reading, format: LocationFormat, name: string | null): Reading =>
  reading?.ok ? { ...reading, format, name } : reading;

/** "geo:48.8584,2.2945?q=…". With 0, 0 it only says what to search for. */
function readGeo(url: string, near: Near): Reading {
  // Parameters between ";" and "?" are skipped. A third number in the place, an altitude, is
  // dropped by the split below.
  const [, place = '', query = ''] = /^geo:([^;?]*)[^?]*\??(.*)$/i.exec(url) ?? [];
  const q = paramsOf(query).get('q');
  const [latitude, longitude] = place.split(',');
  const at = longitude === undefined ? null : parseCandidate(`${latitude},${longitude}`, near);
  // "geo:0,0?q=48.8584,2.2945(Eiffel Tower)" takes its point from q and its name from the label.
  // Without q, 0, 0 is kept as a real position.
  const isSearch = !!q && at?.ok && at.latitude === 0 && at.longitude === 0;
  const reading = at && !isSearch ? at : parseCandidate(q, near);
  return told(reading, 'geo_uri', cleanName(splitLabel(q ?? '').label) ?? cleanName(q));
}

function readGoogle({ host, path, query, params }: UrlParts, near: Near, above: string | null) {
  // Splitting before decoding keeps an encoded slash inside its segment.
  const segments = path.split('/').filter(Boolean).map(decodeComponent);
  const after = (name: string) => {
    const at = segments.indexOf(name);
    return at < 0 ? [] : segments.slice(at + 1);
  };
  const [place] = after('place');
  const destination = after('dir')
    .filter((stop) => !/^(@|data=)/.test(stop))
    .at(-1);
  const values = (...names: string[]) => names.map((name) => params.get(name));

  // This needs the raw query, since the decoded parameters no longer show whether the comma was
  // encoded.
  const format =
    host === CLASSIC_GOOGLE_MAPS && /(?:^|&)q=[^&]*%2c/i.test(query) ? 'whatsapp' : 'google_link';
  // The last match wins, and matches in the query come after those in the path.
  const inData = [...path.matchAll(PLACE_DATA), ...query.matchAll(PLACE_DATA)].at(-1);
  const named = [
    ...values('q', 'query', 'destination', 'daddr'),
    place || after('search')[0],
    destination,
    ...values('ll', 'center', 'viewpoint', 'sll'),
  ];
  // The map centre comes last because it only tells where the map was looking, which may be beside
  // the place.
  const reading =
    pointIn(inData, format) ?? firstReading(named, near) ?? pointIn(MAP_CENTRE.exec(path), format);
  const name = [place, ...values('q', 'query')].map(cleanName).find(Boolean);
  return told(reading, format, name ?? above);
}

function readApple({ params }: UrlParts, near: Near, above: string | null): Reading {
  const values = ['coordinate', 'll', 'daddr', 'q', 'sll', 'center'].map((key) => params.get(key));
  // q may hold a name or a position; cleanName turns a position into null, so it never becomes the
  // name.
  const name = cleanName(params.get('name')) ?? cleanName(params.get('q')) ?? above;
  return told(firstReading(values, near), 'apple_link', name);
}

/** Where a link leads, as far as it says so itself: nothing is fetched. */
export function readMapLink(link: FoundLink, near: Near): LocationParseResult | null {
  const { url, before, after } = link;
  if (/^geo:/i.test(url)) return readGeo(url, near);
  const parts = splitUrl(url);
  if (!parts) return null;
  const { host, path } = parts;
  const above = labelLine(linesOf(before));
  // This has to come before the host checks below, or an Apple "/p/" link would go to readApple.
  const isShort =
    SHORT_LINK_HOSTS.includes(host.replace(/^www\./, '')) ||
    (host === APPLE_MAPS && path.startsWith('/p/'));
  if (isShort) return { ok: false, reason: 'short_link', url, ...(above && { name: above }) };
  // The plus belongs to the code, so it is escaped first and decoding gives it back as a plus.
  if (host === PLUS_CODES)
    return parsePlusCodeText(decodeComponent(path.slice(1).replace(/\+/g, '%2B')), near);
  if (GOOGLE.test(host)) return readGoogle(parts, near, above);
  if (host === APPLE_MAPS) return readApple(parts, near, above);
  // The link itself is left out, so numbers in an unknown address are not taken for a position.
  return parseFreeText(`${before} ${after}`, near);
}
