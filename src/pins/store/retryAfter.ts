/** The wait that a "Retry-After" header asks for, in seconds or until a date. */
export function parseRetryAfter(header: string | null | undefined, now: number): number | null {
  const text = header?.trim();
  if (!text) return null;
  if (/^\d+(\.\d+)?$/.test(text)) return Math.round(Number(text) * 1000);
  const until = Date.parse(text);
  return Number.isNaN(until) ? null : Math.max(0, until - now);
}

export const retryAfterMs = (error: unknown, now: number): number | null =>
  parseRetryAfter((error as { response?: Response }).response?.headers.get('Retry-After'), now);
