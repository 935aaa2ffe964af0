import { useEffect, useState } from 'react';

import { ENV } from '@/core/client/env';
import { useTexts } from '@/core/texts/useTexts';
import { clock } from '@/platform/clock/clock';
import { clipboard } from '@/platform/sharing/clipboard';

import { OptionCard } from '../OptionCard';
import { planTexts } from '../planTexts';

const COPIED_MS = 2000;

/** Where the emails of bookings can be sent. A press copies the address. */
export function ForwardingTip() {
  const t = useTexts(planTexts);
  /** The last press that has copied it. */
  const [copied, setCopied] = useState(0);
  useEffect(() => {
    if (copied) return clock.after(COPIED_MS, () => setCopied(0));
  }, [copied]);

  async function copy(): Promise<void> {
    if (await clipboard.write(ENV.BOOKING_EMAIL).catch(() => false)) setCopied(clock.now());
  }

  if (!ENV.BOOKING_EMAIL) return null;
  const hint = t(copied ? 'trip.email_copied' : 'trip.email_tap_to_copy');
  return (
    <OptionCard
      icon="mail"
      title={t('trip.email_tip_short')}
      subtitle={`${ENV.BOOKING_EMAIL} · ${hint}`}
      mark={copied ? 'check' : 'copy'}
      onPress={() => void copy()}
    />
  );
}
