/*
 * Turns a byte count into a short size text in the reader's language, with 1024 to the step.
 */
import { formatNumber } from '@/core/texts/format';
import type { LocaleCode } from '@/core/texts/locales';

const FRENCH: Record<string, string> = { B: 'o', KB: 'Ko', MB: 'Mo' };

/** "812 B", "45 KB", "1.2 MB"; empty where the size isn't known. */
export function formatDocumentSize(locale: LocaleCode, bytes: number | null | undefined): string {
  if (bytes == null || Number.isNaN(bytes)) return '';
  // KB are rounded to whole numbers and MB keep one decimal: 1536 bytes give 2 KB, 1,572,864 give
  // 1.5 MB.
  const [value, unit, decimals] =
    bytes < 1024
      ? ([bytes, 'B', 0] as const)
      : bytes < 1_048_576
        ? ([Math.round(bytes / 1024), 'KB', 0] as const)
        : ([bytes / 1_048_576, 'MB', 1] as const);
  const named = locale === 'fr' ? FRENCH[unit] : unit;
  // The no-break space keeps the number and its unit on one line.
  return `${formatNumber(locale, value, decimals)}\u00a0${named}`;
}
