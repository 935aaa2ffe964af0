import type { StopButton } from '@/core/downloads/downloadPaused';
import { downloadFiles } from '@/core/downloads/largeFiles';
import { keepAwake } from '@/platform/screen/keepAwake';
import type { filesOnPhone } from './filesOnPhone';
import type { Model, ModelState } from './model.types';

/** The rest of the time goes into making a model of its files. */
const DOWNLOAD_SHARE = 0.95;

export interface Fetching {
  /** What its lines in the log begin with. */
  tag: string;
  place: ReturnType<typeof filesOnPhone>;
  stop: StopButton;
  /** It begins when this has ended. */
  before: Promise<unknown>;
  reserveBytes: number;
  overMobile: boolean;
  retryDelays?: readonly number[];
  follow: (state: Omit<ModelState, 'status'>) => void;
}

/** Ends when the model is ready. Fails with `DownloadPaused` once it was stopped. */
export async function fetchModel(model: Model, fetching: Fetching): Promise<void> {
  const { tag, place, stop, before, reserveBytes, overMobile, retryDelays, follow } = fetching;
  const { files, making } = model;
  await stop.orStop(before);
  let { progress } = await place.look(model);
  const left = place.missingPart(model);
  const share = making ? DOWNLOAD_SHARE : 1;
  let letSleep = keepAwake(tag);
  try {
    const download = downloadFiles(files, {
      tag,
      retryDelays,
      overMobile,
      reserveBytes: reserveBytes + (making?.bytes ?? 0),
      onProgress(part) {
        progress = share * (1 - left + left * part);
        follow({ progress });
      },
      onRest(waitsForWifi) {
        // That may take hours.
        letSleep();
        letSleep = waitsForWifi ? () => {} : keepAwake(tag);
        follow({ progress, waitsForWifi });
      },
      onFile: place.arrived,
    });
    void stop.pressed.then(download.stop);
    await download.done;
    await making?.make(stop.check);
  } finally {
    letSleep();
  }
}
