/*
 * Picks a picture subject for a place: the type itself for anything but sights and day trips,
 * otherwise a choice by name, country or kind.
 */
import type { AnyPlace } from '../planner/places.types';

const TEMPLES: Record<string, string> = {
  GR: 'ancient_temple',
  IT: 'ancient_temple',
  EG: 'ancient_temple',
  TH: 'stupa',
  MX: 'pyramids',
};

/** What the picture of a place shows. */
export function subjectOf(found: AnyPlace, countryCode: string): string {
  if (found.type !== 'sight' && found.type !== 'day_trip') return found.type;
  const { kind, name } = found.place;
  // The name is tested before the kind, so a temple at Giza gets pyramids.
  if (/pyramid|giza|teotihuac/i.test(name)) return 'pyramids';
  if (kind === 'temple') return TEMPLES[countryCode] ?? 'pagoda';
  return kind;
}
