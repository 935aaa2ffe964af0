import { formatDownloadBytes } from '@/core/downloads/downloadTexts';
import { commonTexts } from '@/core/texts/commonTexts';
import { baseOf } from '@/core/languages/languageCatalog';
import type { Ability } from '@/languages/languageNeeds';

import { namedTripFirst } from '../namedTrip';
import { languageList } from '../nameLists';
import type { LanguagePartFacts, LanguagePicture } from '../run/languagePicture';
import type { RunPart } from '../run/offlineRun.types';
import { offerTexts } from './offerTexts';
import type { OfflineSelection } from './offlineCard.types';
import type { OfflineDownloadState, OfflinePart } from './offlineDownloadState';

const { t } = offerTexts;

export type CardPart = OfflinePart | LanguagePartFacts;

export interface TripFacts {
  name?: string | null;
  dayCount?: number | null;
}

/** A trip's state as the card reads it, once it is clear which assistant counts. */
export function cardParts(state: OfflineDownloadState, trip: TripFacts, withAssistant: boolean) {
  const { assistant, withNuvi } = state;
  const isAssistantReady = assistant?.part.status === 'ready';
  const missingAssistant = isAssistantReady ? null : assistant;
  const picture: LanguagePicture = (withAssistant && withNuvi) || state;
  const partsWith = ({ photo, voice }: LanguagePicture): CardPart[] =>
    [missingAssistant?.part, photo, voice].filter((part) => !!part);

  function partOf(id: RunPart): CardPart | null {
    if (id === 'trip') return state.trip;
    return id === 'assistant' ? (assistant?.part ?? null) : picture[id];
  }

  const tripTitle = () => {
    const name = trip.name?.trim() || namedTripFirst(null);
    const count = trip.dayCount ?? 0;
    if (count < 1) return name;
    return `${name} · ${commonTexts.t('common.days_count', { count })}`;
  };

  /** Within a sentence. The traveller's own language goes without saying. */
  function shortName(part: CardPart): string {
    if (part.id === 'trip') return tripTitle();
    if (part.id === 'assistant') return assistant?.name ?? '';
    const { languages } = part as LanguagePartFacts;
    const own = baseOf(state.userLanguage ?? '');
    const others = languages.filter((code) => baseOf(code) !== own);
    return t(`offlineDownload.item_${part.id}`, {
      languages: languageList(others.length ? others : languages),
    });
  }

  function titleOf(id: RunPart): string {
    if (id === 'trip') return tripTitle();
    if (id === 'assistant') {
      const key = missingAssistant?.upgradeFrom ? 'upgrade_title' : 'assistant_title';
      return t(`offlineDownload.${key}`, { name: assistant?.name ?? '' });
    }
    const languages =
      picture[id]?.languages ?? state.run?.partLanguages[id] ?? picture.offlineLanguages;
    return t(`offlineDownload.${id}_title`, { languages: languageList(languages) });
  }

  return {
    picture,
    missingAssistant,
    /** What can be saved beside the trip. */
    extras: partsWith(picture),
    /** The same as if the assistant came, too. */
    offered: partsWith(withNuvi ?? state),
    partOf,
    shortName,
    titleOf,
  };
}
export type CardParts = ReturnType<typeof cardParts>;

const idsOf = (parts: readonly CardPart[]): RunPart[] => parts.map(({ id }) => id);

export function selectionOf(
  parts: readonly CardPart[],
  { offlineLanguages }: LanguagePicture,
): OfflineSelection {
  const ids = idsOf(parts);
  return {
    includeTrip: ids.includes('trip'),
    includeAssistant: ids.includes('assistant'),
    languageParts: ids.filter((id): id is Ability => id === 'photo' || id === 'voice'),
    languages: offlineLanguages,
    bytes: Object.fromEntries(parts.map(({ id, bytes }) => [id, bytes])),
    totalBytes: parts.reduce((sum, { bytes }) => sum + bytes, 0),
  };
}

/** The phone's own packs have no size that the app could know. */
export function sizeOf(parts: readonly CardPart[]): string {
  const total = parts.reduce((sum, { bytes }) => sum + bytes, 0);
  const isGoogles = parts.some((part) => part.id === 'voice' && !!part.fromGoogle && !part.bytes);
  return !total && isGoogles ? t('offlineDownload.from_google') : formatDownloadBytes(total);
}
