/**
 * The panels are dark by day and by night: the eye finds them over every map, and a car stays dark
 * at night.
 */
export const panelLook = {
  ground: 'rgba(21, 24, 30, 0.95)',
  raised: '#2d323c',
  text: '#ffffff',
  quiet: '#b9c0cc',
  blue: '#4285F4',
  green: '#2e7d32',
  /** Of warnings, by what is wrong. */
  lost: '#c62828',
  search: '#1a62d6',
  savedStreets: '#b34700',
  closing: '#a34a00',
  far: '#bf360c',
} as const;

/** Panels beside the map instead of above and below it. */
export const PANEL_WIDTH = 400;

/** Of the round buttons on the map. */
export const BUTTON_SIZE = 52;
