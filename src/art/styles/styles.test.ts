import { MAP_STYLES_BY_TIER, MAP_STYLE_ORDER } from '@/records/artStyles';
import type { StyledMap } from '@/records/styledMap';

import { apiBaseForImageable, type Imageable } from './imageable';
import {
  canGenerateStyle,
  getMinimumTierForStyle,
  getStylesForTier,
  isStyleLocked,
  type ArtKind,
} from './styleTiers';
import { getIdealVariantForScreen, pickBestVariantMap } from './variants';

test.each<[string | null, ArtKind, number, string | undefined]>([
  [null, 'map', 2, 'formal'],
  ['gold', 'map', 2, 'formal'],
  ['Premium', 'map', 2, 'formal'],
  ['constructor', 'map', 2, 'formal'],
  ['enterprise', 'map', 13, 'formal'],
  ['vip', 'map', 15, 'formal'],
  ['free', 'avatar', 0, undefined],
  ['lite', 'avatar', 6, 'original'],
  ['premium', 'avatar', 10, 'original'],
  ['vip', 'avatar', 14, 'original'],
])('the tier %s has for a %s %i styles, the first %s', (tier, kind, count, first) => {
  const styles = getStylesForTier(tier, kind);
  expect([new Set(styles).size, styles[0]]).toEqual([count, first]);
});

test('whoever pays more has every style of the tiers below', () => {
  const { free, lite, premium, vip } = MAP_STYLES_BY_TIER;
  expect(lite).toEqual(expect.arrayContaining(free));
  expect(premium).toEqual(expect.arrayContaining(lite));
  expect([...vip].sort()).toEqual([...MAP_STYLE_ORDER].sort());
});

test.each([
  ['anime', 'lite', undefined, true],
  ['anime', 'lite', ['anime'], false],
  ['formal', 'vip', ['anime'], true],
  ['formal', 'vip', [], false],
  ['plushie', 'premium', null, true],
])('%s for %s with %j unlocked: locked %s', (style, tier, unlocked, locked) => {
  expect(isStyleLocked(style, tier, 'map', unlocked)).toBe(locked);
  expect(canGenerateStyle('anime', 'lite', 'map')).toBe(false);
});

test.each<[string, ArtKind, string]>([
  ['formal', 'map', 'free'],
  ['plushie', 'map', 'vip'],
  ['plushie', 'avatar', 'lite'],
  ['anime', 'map', 'premium'],
  ['unheard_of', 'map', 'premium'],
])('%s for a %s needs %s', (style, kind, tier) => {
  expect(getMinimumTierForStyle(style, kind)).toBe(tier);
});

test.each([
  [{ kind: 'utp', id: 42 }, '/user_trip_preferences/42'],
  [{ kind: 'udi', id: 7 }, '/user_day_itineraries/7'],
  [{ kind: 'utp', id: '../../users' }, '/user_trip_preferences/..%2F..%2Fusers'],
  [{ kind: 'udi', id: '' }, 'imageable.id is required'],
  [null, 'imageable.id is required'],
  [{ kind: 'trip', id: 7 }, 'unknown imageable.kind "trip"'],
])('the pictures of %j are at %s', (given, expected) => {
  const base = () => apiBaseForImageable(given as Imageable | null);
  if (expected.startsWith('/')) expect(base()).toBe(expected);
  else expect(base).toThrow(expected);
});

const map = (id: number, ratio?: StyledMap['aspect_ratio'], more = {}): StyledMap => ({
  id,
  style: 'formal',
  status: 'completed',
  image_url: `${id}.jpg`,
  aspect_ratio: ratio,
  ...more,
});
const all = [map(1), map(2, 'cinematic'), map(3, 'landscape'), map(4, 'portrait')];
const failed = { status: 'failed', image_url: null };

test.each<[string, StyledMap[], number, number, number | null]>([
  ['a phone held upright', all, 390, 844, 1],
  ['a phone on its side', all, 844, 390, 3],
  ['a square', all, 500, 500, 2],
  ['a size halfway between two', all, 625, 800, 1],
  ['a window without height', all, 390, 0, 1],
  ['only a wide map', [map(3, 'landscape')], 390, 844, 3],
  [
    'nothing finished',
    [map(1, 'portrait', { status: 'pending' }), map(2, null, failed)],
    390,
    844,
    null,
  ],
])('%s', (_name, maps, width, height, id) => {
  expect(pickBestVariantMap(maps, width, height)?.id ?? null).toBe(id);
});

test('a failed map in the ratio of the screen is told, not passed over', () => {
  const square = map(2, 'cinematic');
  const broken = map(1, 'portrait', failed);
  expect(getIdealVariantForScreen([broken, square], 390, 844)).toEqual({
    variant: broken,
    isFailed: true,
    idealRatio: 'portrait',
  });
  expect(getIdealVariantForScreen([square], 390, 844)).toEqual({
    variant: square,
    isFailed: false,
    idealRatio: 'portrait',
  });
});
