import type { AvatarStyle, MapStyle } from '@/records/artStyles';

export const MAP_STYLE_EMOJIS: Record<MapStyle, string> = {
  formal: '💼',
  watercolor: '🍉',
  hand_drawn: '✏️',
  chinese_landscape: '🏔️',
  pixel_art: '👾',
  vintage: '🗺️',
  lumiro: '🪷',
  anime: '🌸',
  futuristic: '🪐',
  bioluminescent: '🍄',
  mediterranean: '⛵',
  steampunk: '⚙️',
  gothic_clay: '🏰',
  plushie: '🧸',
  sugar_cookie: '🍪',
};

/** The text that names a style: "original" is a photo without its background. */
export const avatarStyleLabel = (style: string): string =>
  style === ('original' satisfies AvatarStyle) ? 'no_background' : style;
