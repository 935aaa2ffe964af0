/** What the backend says about the versions of the app. */
export interface AppUpdate {
  min_supported_version?: string;
  force_update?: boolean;
  title?: string;
  message?: string;
  android_store_url?: string;
}

const VERSION = /^\d+(\.\d+)*$/;

/** "1.2" equals "1.2.0"; a part that is no number counts as 0. */
export function compareVersions(a: string, b: string): -1 | 0 | 1 {
  const [first, second] = [a, b].map((version) =>
    String(version)
      .split('.')
      .map((part) => parseInt(part, 10) || 0),
  );
  for (let i = 0; i < Math.max(first.length, second.length); i++) {
    const difference = (first[i] ?? 0) - (second[i] ?? 0);
    if (difference) return difference < 0 ? -1 : 1;
  }
  return 0;
}

/** False whenever one of them can't be read: nobody is locked out by a slip. */
export function isVersionBelow(version?: string | null, minimum?: string | null): boolean {
  const [own, least] = [version, minimum].map((text) => String(text ?? '').trim());
  return VERSION.test(own) && VERSION.test(least) && compareVersions(own, least) < 0;
}

export const shouldForceUpdate = (update: AppUpdate, version?: string | null): boolean =>
  update.min_supported_version
    ? isVersionBelow(version, update.min_supported_version)
    : update.force_update === true;
