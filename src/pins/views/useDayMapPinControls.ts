/*
 * Joins the pins of a day with the shared `openPins` store and gives the map one object of data
 * and handlers. The store names pins by their keys, so the selected pin is looked up in the
 * current list at each render. Changes to its note and photos, and its removal, run through
 * `attempt`, which turns a failure into a notice. A new pin takes its own path, because it has to
 * be undone when its photos fail.
 */
import { openSignIn } from '@/account/signIn/openSignIn';
import { failureOf } from '@/core/client/failure';
import { orStorageFull } from '@/core/client/networkErrors';
import { canSignInToLiftLimits, mayAddPins } from '@/core/session/tiers';
import { useAuth } from '@/core/session/useAuth';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { dialog } from '@/core/ui/dialog';
import { network } from '@/platform/network/network';
import { MAX_PHOTOS_PER_PIN, MAX_PINS_PER_DAY } from '@/records/pin';
import type { DayCardPage } from '@/trips/cardPage.types';
import type { Position } from '@/trips/facts/position';
import { allDaysOf, dayNumberOf } from '@/trips/facts/tripDays';

import { openPins, pinKeyOf, showPins } from '../openPins';
import type { DayMapPin, PickedPinPhoto, PinPhoto, PinPhotoSource } from '../pin.types';
import { useDayMapPins } from '../useDayMapPins';
import { pinViewTexts } from './pinViewTexts';

export interface NewPin {
  at: Position;
  iconKey: string;
  note: string;
  /** Their files go with them. */
  photos: PickedPinPhoto[];
}

/**
 * A code that stands on the error itself wins over the one that `failureOf` finds.
 */
const codeOf = (error: unknown) => (error as { code?: string }).code ?? failureOf(error).code;

/** The pins of a day's map, what of them is open, and all that a traveller can do to them. */
export function useDayMapPinControls({ day, trip, isOwner, offline }: DayCardPage) {
  const t = useTexts(pinViewTexts, commonTexts);
  const { user } = useAuth();
  const dayId = day.id;
  const pins = useDayMapPins({
    dayId,
    offlineFirst: offline,
    dayNumber: dayNumberOf(day, allDaysOf(trip)),
  });
  const open = useStore(openPins, (all) => all[dayId]);
  const pinsOf = (keys: string[]) => pins.pins.filter((pin) => keys.includes(pinKeyOf(pin)));
  // Null when nothing is open, and also when the open key fits no pin in the list any more, so the
  // handlers below have to check it.
  const selectedPin = (open?.pinKey && pinsOf([open.pinKey])[0]) || null;
  const canAddPins = mayAddPins(user);
  const fullText = () => t('pin_photos.limit_reached', { max: MAX_PHOTOS_PER_PIN });

  /** Says why it has failed, and answers whether it has worked. */
  async function attempt(
    deed: () => Promise<unknown>,
    reasons: Record<string, string> = {},
  ): Promise<boolean> {
    try {
      await deed();
      return true;
    } catch (error) {
      // The caller's reasons are looked up by code. A failure that none of them fits, or that has
      // no code, is logged and gets the general words; an expected one is told without a log
      // entry.
      const reason = reasons[codeOf(error) ?? ''];
      if (!reason) console.warn('[useDayMapPinControls] A change of a pin failed:', error);
      dialog.notice(reason ?? orStorageFull(error, t('map_pins.error_generic')));
      return false;
    }
  }

  function tellWhyNot(error: unknown): void {
    // The order counts: the limit of a day comes first, then whatever an upgrade wouldn't cure.
    // Below that stand the failures marked `upgrade_required`, answered by signing in where that
    // lifts the limit, otherwise by a notice about plans.
    if (codeOf(error) === 'pin_limit_reached')
      return dialog.notice(t('map_pins.limit_reached', { max: MAX_PINS_PER_DAY }));
    if (!failureOf(error).data.upgrade_required)
      return dialog.notice(orStorageFull(error, t('map_pins.error_generic')));
    if (canSignInToLiftLimits(user)) openSignIn({ reason: 'account_required' });
    else dialog.notice(t('map_pins.needs_plan'));
  }

  /** Answers whether the pin is stored with its photos. Otherwise their files are the caller's again. */
  async function handlePinIconSelect({ at, iconKey, note, photos }: NewPin): Promise<boolean> {
    // Declared outside the `try`, so that the `catch` can tell whether the pin was made before
    // something failed.
    let pin: DayMapPin | null = null;
    try {
      pin = await pins.addPin(iconKey, at, note);
      // No pin and no error: the photos aren't touched and stay with the caller, and no notice is
      // shown from here.
      if (!pin) return false;
      await pins.addPickedPhotos(pin, photos);
    } catch (error) {
      console.warn('[useDayMapPinControls] A new pin could not be stored:', error);
      // Without its photos it would stand there twice after the next try.
      if (pin) await pins.removePin(pin).catch(() => undefined);
      tellWhyNot(error);
      return false;
    }
    // On a page that is offline anyway this notice is left out; it is for a connection that is
    // missing while the page counts as online.
    if (pin.pending && !offline && !network.state().online)
      dialog.notice(t('map_pins.saved_offline'));
    return true;
  }

  const remove = (pin: DayMapPin) =>
    attempt(async () => {
      // Closed before the removal is awaited, so the pin doesn't stay open while it goes. It isn't
      // opened again if the removal fails.
      showPins(dayId, { pinKey: null });
      const result = await pins.removePin(pin);
      if (result?.pending && !offline) dialog.notice(t('map_pins.removed_offline'));
    });

  return {
    ...pins,
    canAddPins,
    canEditPhotos: isOwner && canAddPins,
    pinsHere: pinsOf(open?.among ?? []),
    selectedPin,
    photo: open?.photo ?? null,
    show: (change: Parameters<typeof showPins>[1]) => showPins(dayId, change),
    handlePinIconSelect,

    handleSaveSelectedPinNote: (note: string) =>
      attempt(async () => selectedPin && pins.updatePinNote(selectedPin, note), {
        offline: t('map_pins.edit_requires_online'),
      }),

    handleRemoveSelectedPin(): void {
      if (!selectedPin) return;
      dialog.ask({
        title: t('map_pins.remove_title'),
        message: t('map_pins.remove_message'),
        buttons: [
          { text: t('common.cancel'), style: 'cancel' },
          {
            text: t('map_pins.remove'),
            style: 'destructive',
            // The pin is the one that was selected when the question was asked, even if another is
            // opened before the answer.
            onPress: () => void remove(selectedPin),
          },
        ],
      });
    },

    handleAddPhotos: (source: PinPhotoSource) =>
      attempt(async () => selectedPin && pins.addPhotos(selectedPin, source), {
        photo_limit_reached: fullText(),
      }),

    handleRemovePhoto: (photo: PinPhoto) =>
      attempt(async () => selectedPin && pins.removePhoto(selectedPin, photo), {
        offline: t('pin_photos.offline_remove_synced'),
      }),

    async handleReportPhoto(photo: PinPhoto): Promise<void> {
      const isDone = await attempt(
        async () => selectedPin && pins.reportPhoto(selectedPin, photo),
        { offline: t('pin_photos.offline_report') },
      );
      if (isDone) dialog.notice(t('pin_photos.reported'));
    },

    handleDismissRemovedNotice(): void {
      // Nobody has to act on a failure here, so it is logged without a notice.
      if (selectedPin)
        pins.dismissRemoved(selectedPin).catch((error) => {
          const what = 'Dismissing the removed-photo notice failed:';
          console.warn(`[useDayMapPinControls] ${what}`, error);
        });
    },
  };
}

export type DayMapPinControls = ReturnType<typeof useDayMapPinControls>;
