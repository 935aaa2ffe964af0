/*
 * Keeps the draft in local state and hands it to onSend, whose answer decides what becomes of it:
 * true empties the field, false leaves the words there for another try. While a send runs, the
 * field, the badges and the cancel button are locked, so the text cannot change under way. A form
 * that was given onCancel also takes the focus when it appears.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useShown } from '@/core/client/useShown';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import { TextField } from '@/core/ui/TextField';
import { type DestinationComment, LONGEST_OPINION } from '@/records/opinion';

import { BadgeChips } from './BadgeChips';

interface Props {
  label: string;
  sendTitle: string;
  /** Answers whether it has arrived. */
  onSend: (body: string) => Promise<boolean>;
  onCancel?: () => void;
  initial?: string;
  withBadges?: boolean;
  /** What was said before. */
  shown?: DestinationComment[] | null;
}

/** Words to others. They stay in the form until they have arrived. */
export function CommentForm({ label, sendTitle, onSend, onCancel, initial = '', ...more }: Props) {
  const t = useTexts(commonTexts);
  // The initial text is read on the first render only; a later change of it does not reach the
  // field.
  const [body, setBody] = useState(initial);
  const [state, setState] = useState<'writing' | 'sending' | 'failed'>('writing');
  const isSending = state === 'sending';
  // The flag needs words in the field and a send that is running or has failed. Typing after a
  // failure does not reset the state, so it stays true until the words arrive or the field is
  // emptied.
  useShown(more.shown, !!body && state !== 'writing');
  async function send() {
    setState('sending');
    // A failure has to come back as false. A rejection would skip the next lines and leave the
    // form locked in 'sending'.
    const hasArrived = await onSend(body);
    setState(hasArrived ? 'writing' : 'failed');
    if (hasArrived) setBody('');
  }
  return (
    <View style={styles.form}>
      {more.withBadges && <BadgeChips value={body} onChange={setBody} disabled={isSending} />}
      <TextField
        label={label}
        labelHidden
        placeholder={label}
        value={body}
        onChangeText={setBody}
        editable={!isSending}
        maxLength={LONGEST_OPINION}
        multiline
        autoFocus={!!onCancel}
        style={styles.words}
      />
      <View style={styles.buttons}>
        {onCancel && (
          <Button
            small
            kind="quiet"
            title={t('common.cancel')}
            disabled={isSending}
            onPress={onCancel}
          />
        )}
        <Button
          small
          title={sendTitle}
          busy={isSending}
          disabled={!body.trim()}
          onPress={() => void send()}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: space.s },
  words: { minHeight: 72 },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', gap: space.s },
});
