import type { Poster, PosterLine, PosterPicture, PosterShape } from './poster.types';
import { inOwnDirection, textWidth } from './textWidth';

const FONTS = "Roboto, 'Noto Sans', 'Noto Sans CJK JP', 'Helvetica Neue', Arial, sans-serif";
const ANCHORS = { left: 'start', center: 'middle', right: 'end' } as const;
/** From the middle of a line down to where its letters stand. */
const TO_BASELINE = 0.35;

const escaped = (text: string): string =>
  text.replace(/[&<>"'\p{Cc}]/gu, (sign) =>
    /\p{Cc}/u.test(sign) ? ' ' : `&#${sign.charCodeAt(0)};`,
  );

/** What isn't set is left out. */
const attributes = (values: Record<string, string | number | undefined>): string =>
  Object.entries(values)
    .map(([name, value]) => (value === undefined ? '' : ` ${name}="${escaped(String(value))}"`))
    .join('');

const shapeSvg = ({ path, fill = 'none', stroke, strokeWidth, dash }: PosterShape): string =>
  `<path${attributes({ d: path, fill, stroke, 'stroke-width': strokeWidth, 'stroke-dasharray': dash?.join(' ') })}/>`;

function lineSvg({ text, x, y, size, align, colour, ...look }: PosterLine): string {
  const all = attributes({
    x,
    y: y + size * TO_BASELINE,
    'font-size': size,
    fill: colour,
    // The most that its place has room for, whatever font draws it.
    'data-width': Math.ceil(textWidth(text, size, look.isBold)),
    'text-anchor': ANCHORS[align],
    'font-weight': look.isBold ? 700 : undefined,
    'font-style': look.isItalic ? 'italic' : undefined,
    'text-decoration': look.isStruck ? 'line-through' : undefined,
  });
  return `<text${all}>${escaped(inOwnDirection(text, look.isRightToLeft))}</text>`;
}

const pictureSvg = ({ url, radius, ...box }: PosterPicture, i: number): string =>
  [
    `<clipPath id="p${i}"><rect${attributes({ ...box, rx: radius })}/></clipPath>`,
    `<image${attributes({ href: url, ...box, preserveAspectRatio: 'xMidYMid slice' })} clip-path="url(#p${i})"/>`,
  ].join('');

/** A poster as a picture of its own. `files` gives each picture as data, so that it needs no network. */
export function posterSvg(poster: Poster, width: number, files: (url: string) => string): string {
  const { height, background, pictures, shapes, marks, lines } = poster;
  const size = { width, height: Math.round((width * height) / poster.width) };
  const wide = { x: 0, width: poster.width, radius: 0 };
  const all = [...(background ? [{ ...wide, ...background }] : []), ...pictures].map((picture, i) =>
    pictureSvg({ ...picture, url: files(picture.url) }, i),
  );
  const behind = background ? all.splice(0, 1) : [];
  return [
    `<svg xmlns="http://www.w3.org/2000/svg"${attributes({ ...size, viewBox: `0 0 ${poster.width} ${height}`, 'font-family': FONTS })}>`,
    ...[...behind, ...shapes.map(shapeSvg), ...all, ...marks.map(shapeSvg), ...lines.map(lineSvg)],
    '</svg>',
  ].join('\n');
}
