export const deviceLocale = {
  languages: (): string[] => ['en-US'],
  region: (): string | null => 'GB',
  timeZone: (): string | null => Intl.DateTimeFormat().resolvedOptions().timeZone,
};
