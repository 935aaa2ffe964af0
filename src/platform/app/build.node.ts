const values: Record<string, string> = { mobileApiKey: 'local' };

export const build = {
  version: '1.0.0',
  versionCode: 1 as number | null,
  value: (name: string): string | undefined => values[name] || undefined,
};

/** For tests, before the module that reads the value is loaded. */
export const setBuildValue = (name: string, value: string): void => void (values[name] = value);
