import { openPhone } from '@/core/ui/links';
import { openAddress } from '@/platform/sharing/openAddress';

import { sosTexts } from './sosTexts';
import type { Fix } from './watchEvent';

/** Without a number: each country has its own. */
export const callForHelp = (): Promise<boolean> => openPhone('');

const mapLink = ({ latitude, longitude }: Fix): string =>
  `https://www.google.com/maps?q=${latitude},${longitude}`;

/** Leaves a message in the phone's own app for them, with the place where help is needed if it is known. */
export async function textSomebody(fix: Fix | null): Promise<void> {
  const words = fix
    ? sosTexts.t('sharing.sos_sms_body', { mapsUrl: mapLink(fix) })
    : sosTexts.t('sharing.sos_sms_placeless');
  await openAddress(`sms:?body=${encodeURIComponent(words)}`).catch(() => undefined);
}
