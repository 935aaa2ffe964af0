import type { Tier } from './user';

/** In the order in which they are shown. */
export const MAP_STYLE_ORDER = [
  'formal',
  'watercolor',
  'hand_drawn',
  'chinese_landscape',
  'pixel_art',
  'vintage',
  'lumiro',
  'anime',
  'futuristic',
  'bioluminescent',
  'mediterranean',
  'steampunk',
  'gothic_clay',
  'plushie',
  'sugar_cookie',
] as const;
export type MapStyle = (typeof MAP_STYLE_ORDER)[number];

/** In the order in which they are shown. Some share their key with a map style. */
export const AVATAR_STYLE_ORDER = [
  'original',
  'hand_drawn',
  'anime',
  'futuristic',
  'art_school',
  'plushie',
  'steampunk',
  'gothic_clay',
  'chinese_landscape',
  'demon_hunter',
  'caricature_trend',
  'crayon',
  'sugar_cookie',
  '3d_glam_doll',
] as const;
export type AvatarStyle = (typeof AVATAR_STYLE_ORDER)[number];

const MAPS_FREE: MapStyle[] = ['formal', 'watercolor'];
const MAPS_LITE: MapStyle[] = [
  ...MAPS_FREE,
  'hand_drawn',
  'chinese_landscape',
  'pixel_art',
  'vintage',
  'lumiro',
];
const MAPS_BETWEEN: MapStyle[] = ['anime', 'futuristic', 'bioluminescent', 'mediterranean'];
const MAPS_PREMIUM: MapStyle[] = [...MAPS_LITE, ...MAPS_BETWEEN, 'steampunk', 'gothic_clay'];

/** What each tier may have painted. The first of a list is the tier's usual style. */
export const MAP_STYLES_BY_TIER: Record<Tier, MapStyle[]> = {
  free: MAPS_FREE,
  lite: MAPS_LITE,
  premium: MAPS_PREMIUM,
  enterprise: MAPS_PREMIUM,
  vip: [...MAPS_LITE, ...MAPS_BETWEEN, 'plushie', 'sugar_cookie', 'steampunk', 'gothic_clay'],
};

const AVATARS_LITE: AvatarStyle[] = [
  'original',
  'hand_drawn',
  'anime',
  'futuristic',
  'art_school',
  'plushie',
];
const AVATARS_PREMIUM: AvatarStyle[] = [
  ...AVATARS_LITE,
  'chinese_landscape',
  'demon_hunter',
  'steampunk',
  'gothic_clay',
];

export const AVATAR_STYLES_BY_TIER: Record<Tier, AvatarStyle[]> = {
  free: [],
  lite: AVATARS_LITE,
  premium: AVATARS_PREMIUM,
  enterprise: AVATARS_PREMIUM,
  vip: [
    ...AVATARS_LITE,
    'chinese_landscape',
    'demon_hunter',
    'caricature_trend',
    'crayon',
    'sugar_cookie',
    '3d_glam_doll',
    'steampunk',
    'gothic_clay',
  ],
};
