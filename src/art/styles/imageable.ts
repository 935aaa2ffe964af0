/*
 * Turns a reference to a trip or a day into the start of its API path, and throws rather than
 * build a path without an id.
 */
import { apiPath } from '@/core/client/path';

/** What a picture belongs to: a trip ("utp") or one of its days ("udi"). */
export interface Imageable {
  kind: 'utp' | 'udi';
  id: number | string;
}

/**
 * Zero passes as an id; a plain falsy test would turn it away.
 */
const isMissing = (id: unknown): boolean => id === null || id === undefined || id === '';

export const isUdiScope = (imageable: Imageable | null | undefined): boolean =>
  imageable?.kind === 'udi';

export function apiBaseForImageable(imageable: Imageable | null | undefined): string {
  if (!imageable || isMissing(imageable.id)) {
    throw new Error('apiBaseForImageable: imageable.id is required');
  }
  const { kind, id } = imageable;
  if (kind === 'utp') return apiPath`/user_trip_preferences/${id}`;
  if (kind === 'udi') return apiPath`/user_day_itineraries/${id}`;
  const given = JSON.stringify(kind);
  throw new Error(`apiBaseForImageable: unknown imageable.kind ${given} — expected 'utp' or 'udi'`);
}
