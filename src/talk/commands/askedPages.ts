import type { CommandArgs } from '@/records/voiceCommand';

/** The pages of the app that can be asked for, as `sentences` names them. */
const ASKED_PAGES = [
  'profile',
  'settings',
  'prices',
  'bookings',
  'documents',
  'expenses',
  'picture',
  'phrase',
  'safety',
  'checkIn',
] as const;
export type AskedPage = (typeof ASKED_PAGES)[number];

export const askedPage = ({ page }: CommandArgs): AskedPage | undefined =>
  ASKED_PAGES.find((name) => name === page);
