/*
 * Shows a share button for the destination of a stop and, when pressed, asks the server for a link
 * to it. The link is kept in state and its presence alone makes the sheet visible; closing the
 * sheet clears it, so the next press fetches again. Without a usable link, a notice appears and
 * the sheet stays closed.
 */
import { useState } from 'react';
import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { dialog } from '@/core/ui/dialog';
import { IconButton } from '@/core/ui/IconButton';
import { lateView } from '@/core/ui/lateView';
import { webAddress } from '@/core/ui/links';
import type { TripStop } from '@/records/trip';
import { destinationIdOf } from '@/trips/facts/stopKey';

import { shareTexts } from './shareTexts';

/**
 * The module has a named export, so the promise is mapped to the component itself.
 */
const ShareLinkSheet = lateView(() =>
  import('@/sharing/ShareLinkSheet').then((file) => file.ShareLinkSheet),
);

interface ShareData {
  success?: boolean;
  shareable_url?: string | null;
}

/** The page of a place for others: as a code to scan, and as a link. */
export function ShareButton({ stop }: { stop: TripStop }) {
  const t = useTexts(shareTexts, commonTexts);
  const id = destinationIdOf(stop);
  const [isLoading, setLoading] = useState(false);
  const [shared, setShared] = useState<string | null>(null);
  // This return stands after the hooks, so that their order stays the same if the stop gains or
  // loses its id between renders.
  if (!id) return null;
  const name = stop.name ?? '';

  async function open(): Promise<void> {
    setLoading(true);
    // A failed request is logged and leaves `found` undefined. The busy state is therefore still
    // cleared below, and the traveller gets the same notice as for an answer without success.
    const found = await apiFetchJSON<ShareData>(
      apiPath`/destinations/${id!}/share_data.json`,
    ).catch((error: unknown) => console.warn('[ShareButton] Failed to fetch share data:', error));
    setLoading(false);
    const link = found?.success && webAddress(found.shareable_url ?? '');
    if (link) setShared(link);
    else dialog.notice(t('destination.not_shared'));
  }
  return (
    <>
      <IconButton
        kind="tinted"
        icon="share"
        size={20}
        label={t('common.labelled', { label: t('common.share'), text: name })}
        busy={isLoading}
        onPress={() => void open()}
      />
      <ShareLinkSheet
        visible={!!shared}
        onClose={() => setShared(null)}
        link={shared}
        name={name}
        words={name}
        hint={t('destination.scan_to_open')}
      />
    </>
  );
}
