/*
 * Leads a photo through picking, cropping and sending. `pick` fills `photo`; `crop` cuts the given
 * part out of it, closes the photo and hands the new file to `send`, which fills `preview` while
 * the upload runs. Picking, sending and removing go through `work`, which keeps `busy` and turns a
 * failure into a dialog. The hook also clears up its files: `close` discards the photo, and the
 * cut part goes after the upload or when a retry is declined.
 */
import { useState } from 'react';

import { session } from '@/core/session/session';
import { commonTexts } from '@/core/texts/commonTexts';
import { useSingleFlight } from '@/core/tools/useSingleFlight';
import { shrinkPhoto } from '@/core/tools/shrinkPhoto';
import { dialog } from '@/core/ui/dialog';
import type { DialogButton } from '@/core/ui/DialogQuestion';
import { files } from '@/platform/files/files';
import { photos } from '@/platform/pictures/photos';
import type { Crop } from '@/platform/pictures/photos.types';
import type { User } from '@/records/user';

import { avatarApi, AvatarRefusal } from './avatarApi';
import { avatarTexts } from './avatarTexts';
import type { Size } from './cropFrame';

/** Enough for the picture, also of its nearest part. */
const LONG_EDGE = 3000;
const SIDE = 500;
const { t } = avatarTexts;

/**
 * Not awaited, and its failure is swallowed: a file that stays behind must not disturb the flow.
 */
const discard = (uri: string) => void files.remove(uri).catch(() => undefined);

/** Once the backend has taken it, nothing here makes a failure of it. */
async function show(user: User | null): Promise<void> {
  await (user ? session.updateUser(user) : session.refreshUser()).catch((error) =>
    console.warn('[Avatar] The changed account could not be kept:', error),
  );
}

function tell(
  error: unknown,
  otherwise: 'avatar.upload_failed' | 'avatar.remove_failed',
  buttons?: DialogButton[],
): void {
  console.warn('[Avatar]', error);
  // A refusal's own message is shown for uploads alone; a failed removal gets the general text
  // even when the error is an `AvatarRefusal`.
  const isSaid = error instanceof AvatarRefusal && otherwise === 'avatar.upload_failed';
  const message = isSaid ? error.message : t(otherwise);
  dialog.ask({ title: t('avatar.error'), message, buttons });
}

/** From the choice of a photo to the traveller's new picture. */
export function useAvatarUpload(onUploaded: () => void) {
  const flight = useSingleFlight();
  const [busy, setBusy] = useState(false);
  /** To be cropped. */
  const [photo, setPhoto] = useState<(Size & { uri: string }) | null>(null);
  /** Shown while it is sent. */
  const [preview, setPreview] = useState<string | null>(null);

  const work = (
    job: () => Promise<void>,
    otherwise: Parameters<typeof tell>[1],
    buttons?: DialogButton[],
  ) =>
    flight.run(async () => {
      setBusy(true);
      // The failure ends here, so the line that lifts `busy` is reached after a failed job too.
      await job().catch((error) => tell(error, otherwise, buttons));
      setBusy(false);
    });

  /** The part is kept until it has arrived, or nobody tries again. */
  async function send(part: string): Promise<void> {
    setPreview(part);
    const sent = async () => {
      await show(await avatarApi.upload(part));
      discard(part);
      onUploaded();
    };
    // The question is not awaited, so the job ends and the preview goes while it still stands.
    // Retry starts `send` afresh with the same file, which is why a failure alone doesn't discard
    // it.
    await work(sent, 'avatar.upload_failed', [
      { text: commonTexts.t('common.cancel'), style: 'cancel', onPress: () => discard(part) },
      { text: commonTexts.t('common.retry'), onPress: () => void send(part) },
    ]);
    setPreview(null);
  }

  function close(): void {
    if (photo) discard(photo.uri);
    setPhoto(null);
  }

  return {
    busy,
    photo,
    preview,
    close,

    pick: (useCamera: boolean) =>
      work(async () => {
        if (useCamera && !(await photos.mayUseCamera()))
          return dialog.notice(t('avatar.permission_required'), t('avatar.permission_message'));
        const [picked] = useCamera ? await photos.take() : await photos.choose(1);
        // The phone may report the size of a photo that lies on its side.
        if (picked) setPhoto(await shrinkPhoto(picked.uri, { longEdge: LONG_EDGE, quality: 0.95 }));
      }, 'avatar.upload_failed'),

    async crop(part: Crop): Promise<void> {
      const resize = { width: SIDE };
      // Needs a held photo. When cutting fails, `tell` gives undefined, so the photo stays open
      // for another try.
      const cut = await photos
        .toJpeg({ from: photo!.uri, crop: part, resize, quality: 0.8 })
        .catch((error) => tell(error, 'avatar.upload_failed'));
      if (!cut) return;
      close();
      await send(cut.uri);
    },

    remove: () =>
      work(async () => {
        await show(await avatarApi.remove());
        dialog.notice(t('avatar.success'), t('avatar.remove_success'));
      }, 'avatar.remove_failed'),
  };
}
