import { build } from '@/platform/app/build';

export const getAppVersionInfo = () => ({
  version: build.version,
  build: build.versionCode === null ? '—' : String(build.versionCode),
});

/** "2.4.0 (118)". */
export function getAppVersionLabel(): string {
  const info = getAppVersionInfo();
  return `${info.version} (${info.build})`;
}
