import { openPhone } from '@/core/ui/links';
import { countriesHere } from '@/maps/legs/countriesHere';
import { openAddress } from '@/platform/sharing/openAddress';
import { emergencyNumbers } from '@/sentences/emergencies/countries';

import { sosTexts } from './sosTexts';
import type { Fix } from './watchEvent';

/** With the number, where one reaches everybody who helps. Else the dialler is empty. */
export async function callForHelp(): Promise<void> {
  const near = await countriesHere().catch(() => []);
  const numbers = new Set(near.flatMap((code) => Object.values(emergencyNumbers(code) ?? {})));
  await openPhone(numbers.size === 1 ? [...numbers].join() : '');
}

const mapLink = ({ latitude, longitude }: Fix): string =>
  `https://www.google.com/maps?q=${latitude},${longitude}`;

/** Leaves a message in the phone's own app for them, with the place where help is needed if it is known. */
export async function textSomebody(fix: Fix | null): Promise<void> {
  const words = fix
    ? sosTexts.t('sharing.sos_sms_body', { mapsUrl: mapLink(fix) })
    : sosTexts.t('sharing.sos_sms_placeless');
  await openAddress(`sms:?body=${encodeURIComponent(words)}`).catch(() => undefined);
}
