/*
 * Asks Amap for suggestions and for the position of a chosen place, and turns its answers into the
 * app's own types. Both calls go through ask, which turns a missing key, a failure or a timeout
 * into null, so callers get an empty list or null and no exception. Place ids carry a prefix from
 * suggestionOf on, which tells them from other services' ids and is cut off again before Amap is
 * asked for details.
 */
import { fetchWithTimeout, readJSON, withTimeout } from '@/core/client/networkErrors';
import type { Position } from '@/trips/facts/position';

import type { PlaceSuggestion } from '../place.types';
import { gaodeLocationToWgs } from './chinaCoordinates';
import { PLACES } from './placeSettings';

const TIMEOUT_MS = 3000;
const PREFIX = 'gaode:';

/** What Amap doesn't know it answers as an empty list. */
type AmapText = string | [];
interface AmapTip {
  id?: AmapText;
  name?: AmapText;
  district?: AmapText;
  address?: AmapText;
  location?: AmapText;
}

const wordsOf = (text: AmapText | undefined): string => (typeof text === 'string' ? text : '');

export const hasChineseCharacters = (text: string): boolean =>
  /[\u4e00-\u9fff\u3400-\u4dbf]/.test(text);

export const isAmapPlace = (placeId: string): boolean => placeId.startsWith(PREFIX);

/** Null when Amap can't be asked or doesn't answer in time: then the backend is. */
async function ask<T>(path: string, query: Record<string, string>): Promise<T | null> {
  if (!PLACES.AMAP_KEY) return null;
  const address = `${PLACES.AMAP_URL}${path}?${new URLSearchParams({ ...query, key: PLACES.AMAP_KEY })}`;
  try {
    // The outer timeout also covers reading the body, because the promise includes readJSON.
    const answer = fetchWithTimeout(address, { timeoutMs: TIMEOUT_MS }).then(readJSON<T>);
    // Without await here, a rejection would leave the function past the catch.
    return await withTimeout(answer, TIMEOUT_MS, 'Amap');
  } catch (error) {
    console.warn('[amapPlaces] no answer, asking the backend:', error);
    return null;
  }
}

/**
 * Returns a list so that flatMap drops a tip without id or name. District "北京市" with an empty-list
 * address gives "故宫, 北京市".
 */
function suggestionOf(tip: AmapTip): PlaceSuggestion[] {
  const [id, name] = [wordsOf(tip.id), wordsOf(tip.name)];
  if (!id || !name) return [];
  const address = wordsOf(tip.district) + wordsOf(tip.address);
  const position = gaodeLocationToWgs(tip.location);
  return [
    {
      placePrediction: {
        placeId: PREFIX + id,
        place: `places/${PREFIX}${id}`,
        text: { text: address ? `${name}, ${address}` : name },
        structuredFormat: {
          mainText: { text: name },
          ...(address && { secondaryText: { text: address } }),
        },
      },
      ...(position && { position }),
    },
  ];
}

export async function amapSuggestions(query: string): Promise<PlaceSuggestion[]> {
  const answer = await ask<{ tips?: AmapTip[] }>('/v3/assistant/inputtips', { keywords: query });
  return Array.isArray(answer?.tips) ? answer.tips.flatMap(suggestionOf) : [];
}

/**
 * Cuts the prefix off without checking it, so the id must have passed isAmapPlace. A bare prefix
 * leaves no id and sends no request.
 */
export async function amapPosition(placeId: string): Promise<Position | null> {
  const id = placeId.slice(PREFIX.length);
  const answer = id
    ? await ask<{ pois?: Pick<AmapTip, 'location'>[] }>('/v3/place/detail', { id })
    : null;
  return gaodeLocationToWgs(answer?.pois?.[0]?.location);
}
