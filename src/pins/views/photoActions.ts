/*
 * Builds the menu for a photo of a pin and the dialogs behind it. photoActions picks the entries
 * by the traveller's rights and by what the photo has, and removing or reporting then passes
 * through a dialog before the parent's callback runs. Connection is checked when an entry is
 * pressed, so it stays in the menu offline and explains itself with a notice.
 */
import { commonTexts } from '@/core/texts/commonTexts';
import { dialog } from '@/core/ui/dialog';
import type { MenuItem } from '@/core/ui/Menu';
import { sharePicture } from '@/platform/sharing/sharePicture';

import type { PinPhoto, PinPhotoSource } from '../pin.types';
import { pinPhotoUri } from './pinPhoto';
import { pinViewTexts } from './pinViewTexts';

/**
 * Taken from the texts directly, because these are plain functions and can't use the useTexts
 * hook.
 */
const { t } = pinViewTexts;
/**
 * A function, so that the word is looked up when a dialog opens and not when the module loads.
 */
const cancel = () => ({ text: commonTexts.t('common.cancel'), style: 'cancel' }) as const;

/**
 * Cancelling calls nothing, so the parent must not wait for onChoose to be called.
 */
export const choosePhotoSource = (onChoose: (source: PinPhotoSource) => void): void =>
  dialog.ask({
    title: t('pin_photos.add_photo'),
    buttons: [
      { text: t('pin_photos.camera'), onPress: () => onChoose('camera') },
      { text: t('pin_photos.library'), onPress: () => onChoose('library') },
      cancel(),
    ],
  });

interface Rights {
  /** The pin is the traveller's own: they may remove what others may only report. */
  canEdit: boolean;
  isOffline: boolean;
  onRemove: (photo: PinPhoto) => void;
  onReport: (photo: PinPhoto) => void;
}

/**
 * A queued photo can be removed without a network, since it is still waiting on the phone. For any
 * other status the notice ends it and onRemove isn't called.
 */
function confirmRemovePhoto(photo: PinPhoto, { isOffline, onRemove }: Rights): void {
  if (isOffline && photo.status !== 'queued')
    return dialog.notice(t('pin_photos.offline_remove_synced'));
  dialog.ask({
    title: t('pin_photos.remove_confirm_title'),
    message: t('pin_photos.remove_confirm_body'),
    buttons: [
      cancel(),
      { text: t('map_pins.remove'), style: 'destructive', onPress: () => onRemove(photo) },
    ],
  });
}

function confirmReportPhoto(photo: PinPhoto, { isOffline, onReport }: Rights): void {
  if (isOffline) return dialog.notice(t('pin_photos.offline_report'));
  dialog.ask({
    title: t('pin_photos.report_confirm_title'),
    message: t('pin_photos.report_confirm_body'),
    buttons: [
      cancel(),
      { text: t('pin_photos.report'), style: 'destructive', onPress: () => onReport(photo) },
    ],
  });
}

/** What the traveller can do with a photo of a pin. */
export function photoActions(photo: PinPhoto, rights: Rights): MenuItem[] {
  // Null when the photo has no address, in which case sharing is left out.
  const uri = pinPhotoUri(photo);
  const title = t('pin_photos.share_photo');
  // Conditions that fail leave false in the list. A traveller's own photo with an address gets
  // share and remove; someone else's gets share, and report just when it has an id. Remove and
  // report never appear together.
  const actions: (MenuItem | false)[] = [
    !!uri && {
      key: 'share',
      label: title,
      icon: 'share',
      // Closing the other app's window is no failure.
      onPress: () => void sharePicture(uri, title).catch(() => undefined),
    },
    rights.canEdit && {
      key: 'remove',
      label: t('pin_photos.remove_photo'),
      icon: 'trash',
      color: 'errorText',
      onPress: () => confirmRemovePhoto(photo, rights),
    },
    !rights.canEdit &&
      !!photo.id && {
        key: 'report',
        label: t('pin_photos.report_photo'),
        icon: 'flag',
        color: 'errorText',
        onPress: () => confirmReportPhoto(photo, rights),
      },
  ];
  return actions.filter((action) => action !== false);
}
