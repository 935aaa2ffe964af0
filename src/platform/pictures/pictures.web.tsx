import { useEffect, useEffectEvent, useState } from 'react';

import { browserPhone } from '../browser/browserPhone';
import { files } from '../files/files';
import { PictureFrame } from './pictureFrame';
import type { PictureProps, PictureSource } from './pictures.types';

/** The phone keeps the pictures that it has shown, so these may be drawn without a network. */
const KEPT = 'phone_pictures';
const seen = new Set<string>(JSON.parse(localStorage.getItem(KEPT) ?? '[]'));

function remember(uri: string): void {
  if (seen.has(uri) || !isRemote(uri)) return;
  seen.add(uri);
  localStorage.setItem(KEPT, JSON.stringify([...seen].slice(-300)));
}

const isRemote = (uri: string) => !/^(blob:|data:|opfs:|\/(_expo|assets|vendor)\/)/.test(uri);

export async function pictureSource(uri: string): Promise<PictureSource> {
  if (!uri.startsWith('opfs:')) return { address: uri, release: () => undefined };
  const address = await files.viewAddress(uri);
  return { address, release: () => URL.revokeObjectURL(address) };
}

const isOutOfReach = (uri: string) =>
  !browserPhone.reachesInternet() && isRemote(uri) && !seen.has(uri);

/** Loads pictures that will soon be shown. What fails is loaded when it is shown. */
export const prefetchPictures = async (uris: string[]): Promise<void> => {
  const wanted = uris.filter((uri) => isRemote(uri) && !seen.has(uri) && !isOutOfReach(uri));
  const load = (uri: string) =>
    new Promise<void>((done) => {
      const image = new Image();
      image.onload = () => done(remember(uri));
      image.onerror = () => done();
      image.src = uri;
    });
  await Promise.all(wanted.map(load));
};

/** Null until the picture can be drawn. */
function useAddress(uri: string | null | undefined, fail: () => void): string | null {
  const onMissing = useEffectEvent(fail);
  const [found, setFound] = useState<{ uri: string; address: string } | null>(null);
  useEffect(() => {
    if (!uri) return;
    let source: PictureSource | null = null;
    let here = true;
    const find = () => {
      if (source || isOutOfReach(uri)) return;
      pictureSource(uri).then(
        (answer) => {
          if (!here || source) return answer.release();
          source = answer;
          setFound({ uri, address: answer.address });
        },
        () => here && onMissing(),
      );
    };
    find();
    const forget = browserPhone.on('network', find);
    return () => {
      here = false;
      forget();
      source?.release();
    };
  }, [uri]);
  return found && found.uri === uri ? found.address : null;
}

export function Picture({
  uri,
  contentFit = 'cover',
  transition = 200,
  waiting,
  onLoad,
  onError,
  ...frame
}: PictureProps) {
  const [failed, setFailed] = useState<string | null>(null);
  const [loaded, setLoaded] = useState<string | null>(null);
  const fail = () => {
    setFailed(uri ?? null);
    onError?.();
  };
  const address = useAddress(uri, fail);
  const missing = !uri || failed === uri;
  return (
    <PictureFrame missing={missing || !address} {...frame}>
      {!missing && address && loaded !== uri && waiting}
      {!missing && address && (
        <img
          src={address}
          alt=""
          draggable={false}
          decoding="async"
          onLoad={({ currentTarget: { naturalWidth, naturalHeight } }) => {
            remember(uri);
            setLoaded(uri);
            onLoad?.({ width: naturalWidth, height: naturalHeight });
          }}
          onError={fail}
          style={{
            position: 'absolute',
            inset: 0,
            width: '100%',
            height: '100%',
            objectFit: contentFit,
            opacity: loaded === uri ? 1 : 0,
            transition: `opacity ${transition}ms`,
          }}
        />
      )}
    </PictureFrame>
  );
}
