export interface Palette {
  paper: string;
  column: string;
  accent: string;
  stroke: string;
  ink: string;
}

const PALETTE: Palette = {
  paper: '#fbf9f5',
  column: '#fff8ec',
  accent: '#cfa55a',
  stroke: '#b88836',
  ink: '#5b3d10',
};

function channelsOf(colour: string | null | undefined): number[] | null {
  const hex = /^#([0-9a-f]{6})$/i.exec(colour?.trim() ?? '')?.[1];
  return hex ? [0, 2, 4].map((at) => parseInt(hex.slice(at, at + 2), 16)) : null;
}

const toWhite = (share: number) => (channel: number) => channel + (255 - channel) * share;
const toBlack = (share: number) => (channel: number) => channel * (1 - share);

const mixed = (channels: number[], mix: (channel: number) => number): string =>
  channels.map((channel) => Math.round(mix(channel))).join(', ');

/** Cards on the map take on a breath of what surrounds it, and stay light enough to read on. */
export const cardFill = (edge: string | null | undefined): string =>
  `rgba(${mixed(channelsOf(edge) ?? [255, 255, 255], toWhite(0.92))}, 0.93)`;

export function paletteOf(edge: string | null | undefined): Palette {
  const channels = channelsOf(edge);
  if (!channels) return PALETTE;
  const rgb = (mix: (channel: number) => number) => `rgb(${mixed(channels, mix)})`;
  return {
    paper: rgb(toWhite(0.95)),
    column: rgb(toWhite(0.87)),
    accent: rgb(toBlack(0.15)),
    stroke: rgb(toBlack(0.35)),
    ink: rgb(toBlack(0.6)),
  };
}
