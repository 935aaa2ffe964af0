/*
 * Holds the pasted text and works out on each render which place it means. Parsing gives its
 * result at once; only a short link needs the backend, which is asked after a pause and only when
 * online. The answer is stored together with the text it belongs to, so an edit makes it stale
 * without a reset. The address that comes back goes through the same parser as the text did.
 */
import { useEffect, useEffectEvent, useState } from 'react';

import { whileCurrent } from '@/core/tools/latest';
import { clock } from '@/platform/clock/clock';
import type { Position } from '@/trips/facts/position';

import type { LocationParseResult, PastedLocationResult } from '../place.types';
import { parseLocationInput } from '../reading/parseLocationInput';
import { resolveMapLink } from './resolveMapLink';

/** A short link is looked up once the text has stayed the same for so long. */
export const SHORT_LINK_DEBOUNCE_MS = 400;

interface Options {
  /** Where a short plus code is looked for. */
  near: Position | null;
  isOnline: boolean;
}

/**
 * Null stands for a short link that still has to be followed, and sends the hook on to
 * `resultOfLink`.
 */
function readResult(read: LocationParseResult): PastedLocationResult | null {
  if (read.ok) {
    const { latitude, longitude, name } = read;
    return { kind: 'ok', latitude, longitude, name };
  }
  if (read.reason === 'empty') return { kind: 'empty' };
  return read.reason === 'short_link' ? null : { kind: 'error', reason: read.reason };
}

/** What a traveller pastes, and the place that it means. */
export function usePastedLocation({ near, isOnline }: Options) {
  const [text, setText] = useState('');
  const [opened, setOpened] = useState<{ text: string; address: string | null } | null>(null);
  const read = parseLocationInput(text, { near });
  const link = !read.ok && read.reason === 'short_link' ? read : null;
  const isOpened = opened?.text === text;

  // Being an effect event, it sees the latest link and text, while the effect itself restarts only
  // for `waits` and `text`.
  const open = useEffectEvent(async (isCurrent: () => boolean) => {
    if (!link) return;
    const address = await resolveMapLink(link.url);
    if (isCurrent()) setOpened({ text, address });
  });
  // A null answer also counts as opened, so a link that failed isn't asked about again while the
  // text stays the same.
  const waits = !!link && isOnline && !isOpened;
  useEffect(() => {
    if (!waits) return;
    return whileCurrent((isCurrent) =>
      clock.after(SHORT_LINK_DEBOUNCE_MS, () => void open(isCurrent)),
    );
  }, [waits, text]);

  function resultOfLink(): PastedLocationResult {
    if (!isOpened) {
      return isOnline ? { kind: 'resolving' } : { kind: 'error', reason: 'short_link_offline' };
    }
    // Anything but a point ends as 'short_link_failed', even another short link, so links are
    // followed one step only. A name in the address wins over the one pasted beside the link.
    const target = readResult(parseLocationInput(opened.address ?? '', { near }));
    return target?.kind === 'ok'
      ? { ...target, name: target.name ?? link?.name ?? null }
      : { kind: 'error', reason: 'short_link_failed' };
  }
  return { text, setText, result: readResult(read) ?? resultOfLink() };
}
