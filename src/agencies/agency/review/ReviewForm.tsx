import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { useSingleFlight } from '@/core/tools/useSingleFlight';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { TextField } from '@/core/ui/TextField';

import { sendingTexts } from '../sendingTexts';
import { reviewTexts } from './reviewTexts';
import { StarChoice } from './StarChoice';

const LONGEST_REVIEW = 3000;

interface Props {
  /** Unknown when the trip couldn't be asked about. */
  agency?: string;
  problem: string | null;
  /** Fails when the review has not arrived: it stays in the form. */
  onPost: (rating: number, body: string) => Promise<void>;
}

export function ReviewForm({ agency, problem, onPost }: Props) {
  const t = useTexts(reviewTexts, sendingTexts);
  const flight = useSingleFlight();
  const [rating, setRating] = useState(0);
  const [body, setBody] = useState('');
  const [state, setState] = useState<'writing' | 'sending' | 'failed'>('writing');

  async function post(): Promise<void> {
    setState('sending');
    try {
      await onPost(rating, body.trim());
    } catch (error) {
      console.warn('A review failed:', error);
      setState('failed');
    }
  }

  const failure = state === 'failed' ? t('agency_market.ask.failed') : problem;
  return (
    <>
      <View style={styles.rating}>
        <Text size="small" weight="medium" color="textSecondary" aria-hidden>
          {t('agency_market.review.rating')}
        </Text>
        <StarChoice label={t('agency_market.review.rating')} value={rating} onChange={setRating} />
      </View>
      <TextField
        label={t('agency_market.review.label')}
        value={body}
        onChangeText={setBody}
        multiline
        maxLength={LONGEST_REVIEW}
      />
      {!!agency && (
        <Text size="small" color="textSecondary">
          {t('agency_market.review.note', { agency })}
        </Text>
      )}
      {!!failure && state !== 'sending' && (
        <Text color="errorText" aria-live="polite">
          {failure}
        </Text>
      )}
      <Button
        wide
        title={t('agency_market.review.submit')}
        busy={state === 'sending'}
        disabled={!rating}
        onPress={() => void flight.run(post)}
      />
    </>
  );
}

const styles = StyleSheet.create({ rating: { gap: space.xs } });
