import { useState } from 'react';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { useSingleFlight } from '@/core/tools/useSingleFlight';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import { TextField } from '@/core/ui/TextField';

import { messageGroup } from '../departureCalls';
import { guideTexts } from './guideTexts';

const LONGEST = 500;

interface Props {
  departureId: number;
  text: string;
  onChange: (text: string) => void;
  onSent: () => void;
}

/** Writes to everybody in a group at once. */
export function GroupMessage({ departureId, text, onChange, onSent }: Props) {
  const t = useTexts(guideTexts, commonTexts);
  const flight = useSingleFlight();
  const [isSending, setSending] = useState(false);

  const send = () =>
    flight.run(async () => {
      setSending(true);
      try {
        const count = await messageGroup(departureId, text.trim());
        dialog.notice(t('agency_guide.sent', { count }));
        onSent();
      } catch (error) {
        dialog.notice(getNetworkErrorMessage(error, t('common.retry')));
      } finally {
        setSending(false);
      }
    });

  return (
    <>
      <TextField
        labelHidden
        multiline
        label={t('agency_guide.message_group')}
        placeholder={t('agency_guide.message_placeholder')}
        maxLength={LONGEST}
        value={text}
        onChangeText={onChange}
      />
      <Button
        wide
        icon="send"
        title={t('agency_guide.send')}
        busy={isSending}
        disabled={!text.trim()}
        onPress={() => void send()}
      />
    </>
  );
}
