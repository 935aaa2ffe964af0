type Params = Record<string, string | string[] | undefined>;

export const stripQuery = (path: string): string => path.split('?')[0];

export const extractShareToken = (path: string): string | undefined =>
  /\/public-trip\/([^/]+)/.exec(path)?.[1];

export const isSocialSharePath = (path: string): boolean => path.includes('social-share');

const plain = (path: string) => path.toLowerCase().replace(/\/$/, '');

/** Whether the screen that a link names is the one already shown. */
export function shouldSkipNavigation({
  currentPath,
  currentParams,
  incomingPath,
  incomingQuery = {},
  incomingToken,
}: {
  currentPath: string;
  currentParams: Params;
  incomingPath: string;
  incomingQuery?: Record<string, string>;
  incomingToken?: string;
}): boolean {
  const token = extractShareToken(currentPath);
  if (isSocialSharePath(currentPath) && token && token === incomingToken) return true;
  if (plain(currentPath) !== plain(incomingPath)) return false;
  return Object.entries(incomingQuery).every(([name, value]) => {
    const current = currentParams[name];
    return (Array.isArray(current) ? current[0] : current) === value;
  });
}
