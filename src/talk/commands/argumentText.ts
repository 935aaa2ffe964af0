/** An argument of a request as text; empty when there is none. */
export const argumentText = (value: unknown): string =>
  typeof value === 'number' || typeof value === 'string' ? String(value).trim() : '';
