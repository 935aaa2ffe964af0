export const deviceLocale = {
  languages: (): string[] => ['en-GB'],
  region: (): string | null => 'GB',
  timeZone: (): string | null => Intl.DateTimeFormat().resolvedOptions().timeZone,
};
