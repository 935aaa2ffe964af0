import { getApiUrl } from '@/core/client/env';
import { build } from '@/platform/app/build';

/** The style of every map, drawn now or saved for later. */
export function mapStyleUrl(scheme: 'light' | 'dark'): string {
  const light = build.value('mapStyleUrl');
  const dark = build.value('mapStyleUrlDark') ?? light;
  return (scheme === 'dark' ? dark : light) ?? getApiUrl(`/map/style.json?theme=${scheme}`);
}
