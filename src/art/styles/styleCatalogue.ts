/*
 * Gives each map style its emoji; the Record type makes a style without one a type error.
 */
import type { MapStyle } from '@/records/artStyles';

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
