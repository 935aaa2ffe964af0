import { useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { Text } from '@/core/ui/Text';

import { sendingTexts } from '../sendingTexts';
import { messageTexts } from './messageTexts';

/** Says that the agency can't write to the traveller elsewhere, until it can. */
export function ContactNote({ onShare }: { onShare: () => Promise<boolean> }) {
  const t = useTexts(messageTexts, sendingTexts);
  const [state, setState] = useState<'asking' | 'sharing' | 'failed'>('asking');
  async function share(): Promise<void> {
    setState('sharing');
    if (!(await onShare())) setState('failed');
  }
  return (
    <Banner kind="info" text={t('agency_market.thread.contact_hidden')}>
      {state === 'failed' && (
        <Text size="small" color="errorText">
          {t('agency_market.ask.failed')}
        </Text>
      )}
      <Button
        small
        kind="secondary"
        title={t('agency_market.thread.share_contact')}
        busy={state === 'sharing'}
        onPress={() => void share()}
      />
    </Banner>
  );
}
