import { getPinIconsByCategory, type PinIcon } from '@/trips/words/pinIcons';

/** Icons whose name or key holds what was typed. */
export function findPinIcons(query: string, nameOf: (icon: PinIcon) => string): PinIcon[] {
  const wanted = query.trim().toLowerCase();
  return getPinIconsByCategory()
    .flatMap(({ icons }) => icons)
    .filter((icon) =>
      `${nameOf(icon)} ${icon.key.replaceAll('_', ' ')}`.toLowerCase().includes(wanted),
    );
}
