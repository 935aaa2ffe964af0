import type { VoiceCommandType } from '@/records/voiceCommand';
import { categoryOf } from '@/search/criteria/searchCategories';

/** What the Search tab is opened with for a command. */
export const SEARCH_TABS = {
  SearchHotels: 'hotels',
  SearchActivities: 'activities',
  SearchFlights: 'flights',
} as const satisfies Partial<Record<VoiceCommandType, string>>;

export type SearchCommand = keyof typeof SEARCH_TABS;

export const isSearch = (command: VoiceCommandType): command is SearchCommand =>
  command in SEARCH_TABS;

/** Whether this version of the app can search for that. */
export const canSearch = (command: SearchCommand): boolean => !!categoryOf(SEARCH_TABS[command]);
