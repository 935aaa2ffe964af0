import { asRecord } from '@/core/client/apiError';

import { importErrorTexts } from './importErrorTexts';

type Key = keyof typeof importErrorTexts.rows;

const keyOf = (name: unknown): Key | null => {
  const key = `trip.import_error.${String(name)}`;
  return Object.hasOwn(importErrorTexts.rows, key) ? (key as Key) : null;
};

/**
 * Explains why an import was refused, by the backend's `error_code` and, for content that is not
 * about travelling, its `category`.
 */
export function importErrorMessage(error: unknown, t: (key: Key) => string): string {
  const { error_code: code, category, message } = asRecord(error);
  const isOffTopic = code === 'not_travel_content' && !!category;
  const key = (isOffTopic ? keyOf(`category.${String(category)}`) : null) ?? keyOf(code);
  if (key) return t(key);
  return typeof message === 'string' && message ? message : t('trip.import_error.unknown');
}
