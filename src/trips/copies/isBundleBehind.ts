interface SavedCopy {
  trip?: { updated_at?: string | null } | null;
  downloadedAt?: number | null;
  lacks?: readonly unknown[];
}

/** Whether a saved trip is older than the backend's, even in part. */
export function isBundleBehind(
  saved: SavedCopy | null | undefined,
  serverUpdatedAt: string | null | undefined,
): boolean {
  if (saved?.lacks?.length) return true;
  const server = Date.parse(serverUpdatedAt ?? '');
  const own = Date.parse(saved?.trip?.updated_at ?? '');
  return server > (Number.isNaN(own) ? (saved?.downloadedAt ?? Infinity) : own);
}
