import { clock } from '@/platform/clock/clock';
import { carry } from '@/core/ui/carry';
import { launchLinks } from '@/platform/app/launchLinks';
import type { SharedItem } from '@/platform/app/launchLinks.types';
import { extractUrlsFromText } from '@/plan/shared/sharedLinks';
import { sheetAtItsEnd } from '@/plan/shared/sheetAtItsEnd';

import { type DeepLinkTarget, getRouterPath, parseDeepLink } from './deepLink';
import { shouldSkipNavigation, stripQuery } from './navigationGuard';
import { getOwnDomainDeepLinkPath } from './ownDomain';

const SETTLE_MS = 100;
const REPEAT_MS = 2000;
const CLOSING_MS = 1000;
const SHARE_IMPORT = '/share-import';

export interface Shown {
  path: string;
  params: Record<string, string | string[] | undefined>;
}

export interface Navigation {
  shown(): Shown;
  replace(path: string): void;
  navigate(path: string): void;
}

/** Opens the screen that a link names, unless it is the one already shown. */
function open(target: DeepLinkTarget, { shown, replace, navigate }: Navigation, first: boolean) {
  const path = getRouterPath(target);
  const { path: currentPath, params: currentParams } = shown();
  const incomingPath = stripQuery(path);
  const skip = shouldSkipNavigation({
    currentPath,
    currentParams,
    incomingPath,
    incomingQuery: target.query,
    incomingToken: target.params.shareToken,
  });
  if (skip) return false;
  if (first || incomingPath === currentPath) replace(path);
  else navigate(path);
  return true;
}

/**
 * Follows the links that reach the app from outside: the one that launched it, later ones, and
 * links of our own pages that another app shares with it. Answers what stops it.
 */
export function followLinks(navigation: Navigation): () => void {
  const recent = new Set<string>();
  const follow = (link: string) => {
    if (recent.has(link)) return;
    const target = parseDeepLink(link);
    if (!target || !open(target, navigation, false)) return;
    recent.add(link);
    clock.after(REPEAT_MS, () => recent.delete(link));
  };
  const followShared = (item: SharedItem) => {
    const link = item.webUrl ?? extractUrlsFromText(item.text ?? '')[0];
    if (link && getOwnDomainDeepLinkPath(link)) return follow(link);
    const isOpen = () => navigation.shown().path === SHARE_IMPORT;
    const show = () => {
      const path = `${SHARE_IMPORT}?shared=${carry(item)}`;
      if (!isOpen()) navigation.navigate(path);
      // It shows one item from beginning to end.
      else if (sheetAtItsEnd.get()) navigation.replace(path);
    };
    // It may just be closing.
    if (isOpen()) clock.after(CLOSING_MS, show);
    else show();
  };
  // The router has opened its first screen by then.
  const cancelFirst = clock.after(SETTLE_MS, async () => {
    const link = await launchLinks.first().catch(() => null);
    const target = link && parseDeepLink(link);
    if (target) open(target, navigation, true);
  });
  const stops = [launchLinks.onLink(follow), launchLinks.onShared(followShared)];
  return () => {
    cancelFirst();
    stops.forEach((stop) => stop());
  };
}
