/*
 * Turns the items of the storage inventory into words: titles, details, sizes and the questions
 * asked before a removal. Each function branches on the kind of the item, and those of `photo` and
 * `voices` share the default branch, where the text key is built from the kind. The list and the
 * questions take names and sizes from the same helpers, so they agree on both. Nothing is stored
 * here; texts are looked up at each call.
 */
import { formatDownloadBytes } from '@/core/downloads/downloadTexts';
import { getCurrentLocale } from '@/core/texts/texts';
import { formatTripDates } from '@/trips/words/formatCompactDateRange';

import { namedTrip } from '../namedTrip';
import { openList, plainLanguage } from '../nameLists';
import { offlineTexts } from '../offlineTexts';
import type { StorageInventory, StorageItem, StorageKind, StoredSpeech } from './storage.types';
import { storageTexts } from './storageTexts';

const { t } = storageTexts;

/**
 * `satisfies` makes a new kind without a title a type error, while `as const` keeps the exact keys
 * that `t` needs.
 */
const SECTIONS = {
  trip: 'storage_downloads.section_trips',
  assistant: 'storage_downloads.section_assistant',
  speech: 'storage_downloads.section_speech',
  photo: 'storage_downloads.section_photo',
  voices: 'storage_downloads.section_voices',
} as const satisfies Record<StorageKind, string>;

/**
 * Two of the models share one name, so the name can't serve to tell models apart.
 */
const ENGINES: Record<StoredSpeech['model'], string> = {
  'sense-voice': 'SenseVoice',
  'whisper-small': 'Whisper',
  'whisper-small-sw': 'Whisper',
  omnilingual: 'Omnilingual',
};

const MOST_LANGUAGES = 4;

export const storageSectionTitle = (kind: StorageKind): string => t(SECTIONS[kind]);

/** Kinds of one language, such as Spanish here and there, have one name. */
const namesOf = (codes: readonly string[]) => [...new Set(codes.map(plainLanguage))];

/** The first few by name. */
function someLanguages(codes: readonly string[]): string {
  // Doubles are dropped before the cut, so that two codes with one name don't use up two of the
  // places.
  const names = namesOf(codes);
  const shown = openList(names.slice(0, MOST_LANGUAGES));
  // Six names give the first four and a count of 2; with four names the count is 0 and nothing is
  // added.
  const count = names.length - MOST_LANGUAGES;
  return count > 0 ? `${shown} ${t('storage_downloads.more_languages', { count })}` : shown;
}

export function storageItemTitle(item: StorageItem): string {
  switch (item.kind) {
    case 'trip':
      // Checked before the name: without a type only leftovers of a trip are here, which get their
      // own title even if a name is known.
      if (!item.tripType) return t('storage_downloads.trip_leftover');
      return item.name || t('storage_downloads.trip_untitled');
    case 'assistant':
      return item.name;
    case 'speech': {
      const names = namesOf(item.languages);
      // A model for a single language goes by that language, and its engine moves to the detail
      // line.
      if (names.length === 1) return names[0];
      const told = { name: ENGINES[item.model], count: names.length };
      return t('storage_downloads.speech_languages', told);
    }
    default:
      return t(`storage_downloads.${item.kind}_title`);
  }
}

/** The second line, which may be empty. */
export function storageItemDetail(item: StorageItem): string {
  // The state of the download goes before any detail of the kind, and a running download before a
  // stopped one.
  if (item.busy) return t('storage_downloads.downloading');
  // Compared with undefined, because a download that stopped at 0 percent counts too.
  if (item.stoppedAt !== undefined)
    return t('storage_downloads.stopped_at', { percent: item.stoppedAt });
  switch (item.kind) {
    case 'trip': {
      const { fromDate, toDate, dayCount: count } = item;
      const dates = formatTripDates(getCurrentLocale(), fromDate, toDate);
      // Without dates the number of days has to do; if that is null or 0, the line stays empty.
      return dates ?? (count ? t('storage_downloads.trip_days', { count }) : '');
    }
    case 'assistant':
      return t(`storage_downloads.assistant_${item.model}`);
    case 'speech':
      // The counterpart of the title: it names the engine where the title names the language, and
      // the languages where the title has the engine and their number.
      return namesOf(item.languages).length === 1
        ? ENGINES[item.model]
        : someLanguages(item.languages);
    default:
      return someLanguages(item.languages);
  }
}

/**
 * An item of 500 bytes that shares 300 with others shows the 200 it would free. A `frees` of 0 is
 * kept, as only a missing value falls back to `bytes`.
 */
export const storageItemSize = ({ frees, bytes }: StorageItem): string =>
  formatDownloadBytes(frees ?? bytes);

function confirmMessage(item: StorageItem): string {
  const size = storageItemSize(item);
  // Goes before the kinds, so a download that ended half-way gets the same question whatever it
  // is.
  if (item.stoppedAt !== undefined) return t('storage_downloads.confirm_stopped', { size });
  switch (item.kind) {
    case 'trip':
      if (!item.tripType) return t('storage_downloads.confirm_leftover', { size });
      // The warnings are added only where they apply; the filter drops the others, so that no
      // blank paragraphs remain.
      return [
        t('storage_downloads.confirm_trip', { size }),
        item.mayRing && offlineTexts.t('offline.alarms_end'),
        item.hasUnsent && t('storage_downloads.unsent'),
      ]
        .filter(Boolean)
        .join('\n\n');
    case 'assistant': {
      // If the other model is here too, the message names both.
      const { name, otherName: other } = item;
      return other
        ? t('storage_downloads.confirm_assistant_other', { name, other, size })
        : t('storage_downloads.confirm_assistant', { size });
    }
    case 'speech': {
      const languages = someLanguages(item.languages);
      return t('storage_downloads.confirm_speech', { size, languages });
    }
    default:
      return t(`storage_downloads.confirm_${item.kind}`, { size });
  }
}

export function deleteConfirmCopy(item: StorageItem): { title: string; message: string } {
  // Only a typed trip with a name goes through `namedTrip`; leftovers, untitled trips and the
  // other kinds keep their title from the list.
  const isNamed = item.kind === 'trip' && item.tripType && item.name;
  const name = isNamed ? namedTrip(item.name) : storageItemTitle(item);
  return {
    title: t('storage_downloads.confirm_title', { name }),
    message: confirmMessage(item),
  };
}

export function deleteAllMessage({ sections }: StorageInventory): string {
  const list = sections
    .map(({ kind, bytes }) => `• ${storageSectionTitle(kind)} · ${formatDownloadBytes(bytes)}`)
    .join('\n');
  // Busy trips are passed over, as they stay when everything is deleted and their unsent changes
  // are not lost.
  const hasUnsent = sections.some(({ items }) =>
    items.some((item) => item.kind === 'trip' && item.hasUnsent && !item.busy),
  );
  // One such trip is enough, and the warning is given once for all of them.
  const rings = sections.some(({ items }) =>
    items.some((item) => item.kind === 'trip' && !item.busy && item.mayRing),
  );
  return [
    t('storage_downloads.delete_all_message', { list }),
    rings && offlineTexts.t('offline.all_alarms_end'),
    hasUnsent && t('storage_downloads.unsent'),
  ]
    .filter(Boolean)
    .join('\n\n');
}
