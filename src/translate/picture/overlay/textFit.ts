import type { PixelBox } from './photoBoxes';

/** Kana, Chinese characters and Hangul: as wide as they are high. */
const WIDE_CHARS = /[\u3040-\u30ff\u3400-\u9fff\uac00-\ud7af\uf900-\ufaff]/;
/** Scripts with marks far above and below the line, from Hebrew and Arabic to Thai and Khmer. */
const TALL_SCRIPT_CHARS = /[\u0590-\u06ff\u0750-\u077f\u08a0-\u08ff\u0900-\u109f\u1780-\u17ff]/;
const STACKED_MARK_CHARS = /[\u1ea0-\u1eff\u0300-\u036f]/;

/** Text that isn't measured may turn out a little wider. */
export const WIDTH_SAFETY = 1.08;

const share = (text: string, kind: RegExp): number => {
  const characters = [...text];
  return characters.filter((one) => kind.test(one)).length / (characters.length || 1);
};

/** How wide a text is on one line, in font sizes. */
export const textEmWidth = (text: string): number =>
  [...text].reduce((width, one) => width + (WIDE_CHARS.test(one) ? 1 : 0.62), 0);

export function lineHeightRatio(text: string): number {
  if (STACKED_MARK_CHARS.test(text) || share(text, TALL_SCRIPT_CHARS) > 0.15) return 1.6;
  return share(text, WIDE_CHARS) > 0.3 ? 1.4 : 1.3;
}

/** The width of the longest word, in font sizes. A line may break at every wide character. */
export const longestRunWidth = (text: string): number =>
  Math.max(0, ...text.split(/\s+/).flatMap((word) => word.split(WIDE_CHARS).map(textEmWidth)));

/** The largest size at which a text fits, or the smallest one allowed. */
export function fitFontSize(text: string, width: number, height: number, min = 9, max = 28) {
  if (!text.trim() || width <= 0 || height <= 0) return min;
  const ratio = lineHeightRatio(text);
  const total = textEmWidth(text.trim());
  const longest = longestRunWidth(text);
  const wordLimit = longest > 0 ? Math.floor(width / (longest * WIDTH_SAFETY)) : max;
  let size = Math.max(min, Math.min(max, wordLimit, Math.floor(height / ratio)));
  while (size > min && Math.ceil((total * size) / width) * Math.ceil(size * ratio) > height) size--;
  return size;
}

/** About the size in which the photo's own text is printed. */
export function sourceFontSize(originalText: string, box: PixelBox): number {
  const text = originalText.replace(/\s/g, '');
  if (!text) return Infinity;
  return Math.floor(
    Math.sqrt((box.width * box.height) / (textEmWidth(text) * lineHeightRatio(text))),
  );
}
