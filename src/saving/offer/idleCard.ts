import { assistantName } from '@/assistant/assistantModels';
import { isLanguageOfflineFor } from '@/core/languages/languageCapability';
import {
  baseOf,
  isLanguageSupported,
  LANGUAGE_CATALOG,
  SUPPORTED_LANGUAGE_COUNT,
  type AssistantModel,
} from '@/core/languages/languageCatalog';
import { joinSentences } from '@/wording/joinSentences';

import { joinList, languageList, listItem } from '../nameLists';
import { offlineTexts } from '../offlineTexts';
import type { LanguagePicture } from '../run/languagePicture';
import type { RunPart } from '../run/offlineRun.types';
import { saveTexts } from '../saveTexts';
import { type CardPart, type CardParts, selectionOf, sizeOf } from './cardParts';
import { failureText } from './failureText';
import { infoLines } from './infoLines';
import { offerTexts } from './offerTexts';
import type { ExtraRow, Extras, IdleCard } from './offlineCard.types';
import type { OfflineDownloadState } from './offlineDownloadState';

const { t } = offerTexts;

/** How many languages a model translates without a network. */
function offlineLanguageCount(model: AssistantModel): number {
  if (model === 'nuvi') return SUPPORTED_LANGUAGE_COUNT;
  const codes = LANGUAGE_CATALOG.map(({ code }) => code).filter(
    (code) => isLanguageSupported(code) && isLanguageOfflineFor(code, model),
  );
  return new Set(codes.map(baseOf)).size;
}

const isOfLanguages = ({ id }: CardPart) => id === 'photo' || id === 'voice';

/** With its size, once that is known. */
function sized(text: string, parts: readonly CardPart[], { needs }: LanguagePicture): string {
  const isUnknown = (part: CardPart) =>
    'isSizing' in part || (needs?.checking && isOfLanguages(part));
  if (parts.some(isUnknown)) return text;
  return t('offlineDownload.sized', { text, size: sizeOf(parts) });
}

function subOf(part: CardPart, { missingAssistant }: CardParts): string {
  if (part.id === 'photo') return t('offlineDownload.photo_sub');
  if (part.id === 'voice') {
    const { rough, fromGoogle, bytes } = part;
    if (rough) return t('offlineDownload.voice_sub_rough', { list: languageList(rough) });
    return t(
      fromGoogle && !bytes ? 'offlineDownload.voice_sub_google' : 'offlineDownload.voice_sub',
    );
  }
  const { model, recommended, upgradeFrom } = missingAssistant!;
  if (upgradeFrom)
    return t('offlineDownload.upgrade_sub', {
      count: offlineLanguageCount(model),
      from: upgradeFrom.name,
      fromCount: offlineLanguageCount(upgradeFrom.model),
    });
  return t(
    model === 'nuvi' && recommended
      ? 'offlineDownload.assistant_sub_recommended'
      : 'offlineDownload.assistant_sub',
  );
}

function extrasOf(
  state: OfflineDownloadState,
  parts: CardParts,
  selected: ReadonlySet<RunPart>,
): Extras | undefined {
  const { picture, extras, offered, shortName, titleOf } = parts;
  if (!offered.length) return undefined;
  const names = (those: CardPart[]) => ({ list: joinList(those.map(shortName)) });
  const chosen = extras.filter(({ id }) => selected.has(id));
  const skipped = extras.filter(({ id }) => !selected.has(id));
  const rowOf = (part: CardPart): ExtraRow => ({
    id: part.id,
    title: titleOf(part.id),
    sub: subOf(part, parts),
    size: picture.needs?.checking && isOfLanguages(part) ? '' : sizeOf([part]),
    checked: selected.has(part.id),
  });
  return {
    label: chosen.length
      ? sized(t('offlineDownload.extras_getting', names(chosen)), chosen, picture)
      : sized(t('offlineDownload.extras_get', names(offered)), offered, state.withNuvi ?? state),
    hint: !chosen.length
      ? t('offlineDownload.extras_hint')
      : skipped.length
        ? t('offlineDownload.extras_skipping', names(skipped))
        : t('offlineDownload.extras_after_trip'),
    checked: chosen.length > 0,
    allIds: offered.map(({ id }) => id),
    rows: extras.map(rowOf),
  };
}

function bodyOf(
  { assistant, trip }: OfflineDownloadState,
  { offered, missingAssistant }: CardParts,
) {
  if (trip.hasCopy) return t('offlineDownload.body_update');
  if (!offered.length)
    return assistant
      ? t('offlineDownload.body_trip_only')
      : saveTexts.t('offlineDownload.body_idle_no_assistant');
  const nameOf = ({ id }: CardPart) =>
    id === 'assistant'
      ? missingAssistant?.upgradeFrom
        ? missingAssistant.name
        : t('offlineDownload.noun_assistant')
      : t(id === 'photo' ? 'offlineDownload.noun_photo' : 'offlineDownload.noun_voice');
  return t('offlineDownload.body_idle', { list: joinList(offered.map(nameOf)) });
}

function errorOf({ run, trip, assistant }: OfflineDownloadState): string | undefined {
  const ended = run?.status === 'finished' ? run : undefined;
  const failed = ended?.parts.find((part) => ended.state[part] === 'failed');
  const ofRun = ended?.error ?? (failed && ended?.errors[failed]);
  if (!ofRun && trip.interrupted)
    return offlineTexts.t('offline.interrupted', { percent: Math.round(trip.progress * 100) });
  const ofAssistant = assistant?.part.status === 'failed' ? assistant.part.error : undefined;
  return failureText(ofRun ?? trip.error ?? ofAssistant);
}

/** The offer to save a trip, with the extras that the traveller has ticked. */
export function idleCard(
  state: OfflineDownloadState,
  parts: CardParts,
  selected: ReadonlySet<RunPart>,
): IdleCard {
  const { picture, extras: all } = parts;
  const chosen = all.filter(({ id }) => selected.has(id));
  const included = [state.trip, ...chosen];
  const names: Record<RunPart, () => string> = {
    trip: () => '',
    assistant: () => assistantName(state.assistant!.model),
    photo: () => t('offlineDownload.part_photo'),
    voice: () => t('offlineDownload.part_voice'),
  };
  const { hasCopy } = state.trip;
  const text = chosen.length
    ? t(hasCopy ? 'offlineDownload.update_trip_plus' : 'offlineDownload.download_trip_plus', {
        parts: chosen.map(({ id }) => listItem(names[id]())).join(' + '),
      })
    : hasCopy
      ? offlineTexts.t('offline.update_row')
      : saveTexts.t('offlineDownload.download_trip');
  const extras = extrasOf(state, parts, selected);
  const info = infoLines(state, parts);
  const covered = info.filter(({ tone }) => tone === 'ok').map((line) => line.text);
  const error = errorOf(state);
  return {
    phase: 'idle',
    body: bodyOf(state, parts),
    ...(error && { error }),
    // Nobody knows beforehand how much of a copy is out of date.
    primaryLabel: hasCopy ? text : sized(text, included, picture),
    selection: selectionOf(included, picture),
    info,
    ...(extras && { extras }),
    ...(!extras && covered.length && { coveredText: joinSentences(covered) }),
  };
}
