import { type Dispatch, type SetStateAction, useState } from 'react';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { useLoaded } from '@/core/client/useLoaded';
import { useAuth } from '@/core/session/useAuth';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { useSingleFlight } from '@/core/tools/useSingleFlight';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import { TextField } from '@/core/ui/TextField';
import { clock } from '@/platform/clock/clock';
import type { GuideDeparture } from '@/records/departure';

import { fetchGroupMessages, messageGroup } from '../departureCalls';
import { MessageNote } from '../MessageNote';
import { type Draft, letterOf, NOTHING_WRITTEN } from './draft';
import { guideTexts } from './guideTexts';

const LONGEST = 500;
const SHOWN = 3;

interface Props {
  group: GuideDeparture;
  draft: Draft;
  onChange: Dispatch<SetStateAction<Draft>>;
  onSent: () => void;
}

/** Writes to everybody in a group at once, below what was written last. */
export function GroupMessage({ group, draft, onChange, onSent }: Props) {
  const t = useTexts(guideTexts, commonTexts);
  const flight = useSingleFlight();
  const [isSending, setSending] = useState(false);
  const userId = useAuth().user?.id;
  const { my_copy_id: copy } = group;
  const { data: sent, refresh } = useLoaded(
    copy == null ? null : () => fetchGroupMessages({ id: copy, type: 'user_trip', userId }),
    [copy, userId],
  );

  const send = () =>
    flight.run(async () => {
      setSending(true);
      const letter = letterOf(draft);
      try {
        const count = await messageGroup(group.id, letter);
        dialog.notice(t('agency_guide.sent', { count }));
        onSent();
      } catch (error) {
        onChange((now) => ({ ...now, unanswered: { ...letter, at: clock.now() } }));
        dialog.notice(getNetworkErrorMessage(error, t('common.retry')));
        // It may have arrived all the same.
        void refresh();
      } finally {
        setSending(false);
      }
    });

  return (
    <>
      {sent
        ?.slice(0, SHOWN)
        .reverse()
        .map((message) => (
          <MessageNote key={message.sent_at} message={message} />
        ))}
      <TextField
        labelHidden
        multiline
        label={t('agency_guide.message_group')}
        placeholder={t('agency_guide.message_placeholder')}
        maxLength={LONGEST}
        value={draft.text}
        onChangeText={(text) => onChange(text ? { ...draft, text } : NOTHING_WRITTEN)}
      />
      <Button
        wide
        icon="send"
        title={t('agency_guide.send')}
        busy={isSending}
        disabled={!draft.text.trim()}
        onPress={() => void send()}
      />
    </>
  );
}
