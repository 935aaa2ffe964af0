/*
 * Turns one download item into the words of its row: title, subtitle, tone and, where there is
 * something to tell, a detail line and a bar. The languages branch off first; trips and the
 * assistant share one switch over the status and differ in telling the trip's start or the bytes.
 * The helpers return an empty string or undefined when they have nothing to say, and the `||` and
 * `??` fallbacks as well as `joined` depend on that. No state is kept here, and the caller passes
 * in whether the phone is online.
 */
import { describeDownloadError, formatDownloadBytes } from '@/core/downloads/downloadTexts';
import { storeTexts } from '@/core/downloads/storeTexts';
import { TRANSLATION_LANGUAGES } from '@/core/languages/languageCatalog';

import { describeLacks } from '../lacks';
import { openList } from '../nameLists';
import { namedTripFirst } from '../namedTrip';
import { offlineTexts } from '../offlineTexts';
import type { DownloadCenterItem } from './downloadCenter.types';
import { downloadCenterTexts } from './downloadCenterTexts';

const { t } = downloadCenterTexts;

/** What one row of the list of downloads says. */
interface DownloadRowCopy {
  title: string;
  subtitle: string;
  tone: 'normal' | 'warn' | 'error';
  detail?: string;
  /** Given, the row has a bar. */
  percent?: number;
}

/**
 * Empty parts drop out together with their separator: ('Saving', '') gives 'Saving', and with
 * nothing left the result is ''.
 */
const joined = (...parts: (string | false | undefined)[]) => parts.filter(Boolean).join(' · ');

/**
 * Zero and negative counts both read as under way. Undefined gives '', which `joined` then leaves
 * out.
 */
function whenLabel(daysUntil: number | undefined): string {
  if (daysUntil === undefined) return '';
  if (daysUntil <= 0) return t('downloadCenter.under_way');
  if (daysUntil === 1) return t('downloadCenter.starts_tomorrow');
  return t('downloadCenter.starts_in_days', { count: daysUntil });
}

/**
 * Without a total the line is empty even if some bytes are counted; with a total but no
 * `bytesDone` it starts from 0.
 */
const bytesLine = ({ bytesDone = 0, bytesTotal }: DownloadCenterItem) =>
  bytesTotal === undefined
    ? ''
    : t('downloadCenter.assistant_progress', {
        done: formatDownloadBytes(bytesDone),
        total: formatDownloadBytes(bytesTotal),
      });

/**
 * Undefined without an `errorKind`, even if the item carries a message, so that callers can fall
 * back with `??`.
 */
const errorOf = ({ errorKind: kind, error: message, bytesNeeded, bytesFree }: DownloadCenterItem) =>
  kind && describeDownloadError({ kind, message, bytesNeeded, bytesFree });

function languageContents({ languageSupport }: DownloadCenterItem): string {
  const codes = languageSupport?.photoLanguages ?? [];
  // A code that the catalogue lacks stands for itself.
  const names = codes.map(
    (code) => TRANSLATION_LANGUAGES.find((one) => one.code === code)?.nativeName ?? code,
  );
  // Names are made unique after the lookup, so two codes with the same native name are told once.
  return joined(
    languageSupport?.voice && t('downloadCenter.language_support_voice'),
    names.length > 0 &&
      t('downloadCenter.language_support_photo', { languages: openList([...new Set(names)]) }),
  );
}

function languageCopy(item: DownloadCenterItem): DownloadRowCopy {
  const title = t('downloadCenter.language_support');
  if (item.status === 'running')
    return {
      title,
      subtitle: bytesLine(item) || t('downloadCenter.language_support_downloading'),
      tone: 'normal',
      percent: item.progress ?? 0,
    };
  if (item.status === 'failed' || item.status === 'stopped')
    return {
      title,
      subtitle: t('downloadCenter.couldnt_save'),
      tone: 'error',
      detail: errorOf(item) ?? describeDownloadError({}),
    };
  // Whatever is left reads as being on the phone. That holds because languageSource yields only
  // running, failed and ready.
  return {
    title,
    subtitle: t('downloadCenter.language_support_on_phone', {
      size: formatDownloadBytes(item.bytesTotal ?? 0),
    }),
    tone: 'normal',
    detail: languageContents(item),
  };
}

export function downloadRowCopy(item: DownloadCenterItem, online = true): DownloadRowCopy {
  // A missing progress counts as 0, so a status with a bar shows an empty one rather than none.
  const { kind, status, name, stage, progress: percent = 0 } = item;
  if (kind === 'language') return languageCopy(item);
  const isTrip = kind === 'trip';
  const when = isTrip ? whenLabel(item.daysUntil) : '';
  const title = isTrip
    ? name || namedTripFirst(null)
    : t('downloadCenter.assistant_name', { name });
  switch (status) {
    case 'running':
      // Being offline comes before queue, stage and Wi-Fi, for trips and the assistant alike.
      if (!online)
        return {
          title,
          subtitle: storeTexts.t('downloadCenter.waits_for_network', { percent }),
          tone: 'normal',
          percent,
        };
      if (!isTrip) {
        const waits =
          item.waitsForWifi && storeTexts.t('downloadCenter.waits_for_wifi', { percent });
        return { title, subtitle: waits || bytesLine(item), tone: 'normal', percent };
      }
      // A queued trip says that it waits, even if a stage is known.
      return {
        title,
        subtitle: joined(t('downloadCenter.trip_saving'), when),
        tone: 'normal',
        detail: item.queued
          ? offlineTexts.t('downloadCenter.trip_waiting')
          : stage && t(`downloadCenter.stage_${stage}`),
        percent,
      };
    // A known error comes first in the detail. Without one, a trip tells its start and that what
    // has come is kept, and the assistant tells its bytes.
    case 'stopped':
      return {
        title,
        subtitle: t(
          item.interrupted ? 'downloadCenter.stopped_app_closed' : 'downloadCenter.stopped_at',
          { percent },
        ),
        tone: 'warn',
        detail:
          errorOf(item) ??
          (isTrip ? joined(when, t('downloadCenter.kept_so_far')) : bytesLine(item)),
        percent,
      };
    case 'paused':
      return {
        title,
        subtitle: t('downloadCenter.paused_at', { percent }),
        tone: 'warn',
        detail: bytesLine(item),
        percent,
      };
    // No percent is given, hence no bar: a failed download begins anew.
    case 'failed':
      return {
        title,
        subtitle: joined(t('downloadCenter.couldnt_save'), when),
        tone: 'error',
        detail: errorOf(item) ?? describeDownloadError({}),
      };
    // Missing parts are named if the copy has a list of them; otherwise the trip has changed since
    // it was saved.
    case 'stale': {
      const why = item.lacks ? describeLacks(item.lacks) : t('downloadCenter.stale');
      return { title, subtitle: joined(when, why), tone: 'warn' };
    }
    // A trip that gets here is `missing`, since tripRows makes no `ready` one.
    default:
      if (isTrip)
        return { title, subtitle: joined(when, t('downloadCenter.not_saved')), tone: 'warn' };
      return {
        title,
        subtitle: t('downloadCenter.assistant_missing', {
          size: formatDownloadBytes(item.bytesTotal ?? 0),
        }),
        tone: 'normal',
      };
  }
}
