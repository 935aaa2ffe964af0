import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { useAuth } from '@/core/session/useAuth';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { Screen } from '@/core/ui/Screen';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { TextField } from '@/core/ui/TextField';
import { partyTexts } from '@/offers/fields/partyTexts';

import { sendingTexts } from '../sendingTexts';
import { askTexts } from './askTexts';
import { LONGEST_LETTER } from './longestLetter';
import { type QuestionParams, questionOf } from './questionOf';
import { useQuestion } from './useQuestion';

/** The first question to an agency, about a tour or anything else. */
export function NewAgencyQuestionScreen({ about }: { about: QuestionParams }) {
  const t = useTexts(askTexts, sendingTexts, partyTexts);
  const { isSending, hasFailed, send } = useQuestion();
  const { user } = useAuth();
  const [travelers, setTravelers] = useState(about.travelers || '2');
  const [body, setBody] = useState('');
  const [shareContact, setShareContact] = useState(false);
  const { agency_name = '', package_title } = about;
  return (
    <Screen
      back
      title={t('agency_market.ask.title', { agency: agency_name })}
      contentStyle={styles.form}
    >
      {!!package_title && (
        <Text weight="medium">{t('agency_market.ask.about', { package: package_title })}</Text>
      )}
      <TextField
        label={t('party.travelers')}
        value={travelers}
        onChangeText={setTravelers}
        keyboardType="number-pad"
        maxLength={3}
      />
      <TextField
        label={t('agency_market.ask.placeholder')}
        value={body}
        onChangeText={setBody}
        multiline
        maxLength={LONGEST_LETTER}
      />
      {!!user?.email && (
        <RowGroup>
          <Row
            title={t('agency_market.ask.share_contact')}
            checked={shareContact}
            onPress={() => setShareContact(!shareContact)}
          />
        </RowGroup>
      )}
      {hasFailed && (
        <Text color="errorText" aria-live="polite">
          {t('agency_market.ask.failed')}
        </Text>
      )}
      <Button
        wide
        icon="send"
        title={t('agency_market.ask.send')}
        busy={isSending}
        disabled={!body.trim()}
        onPress={() => send(questionOf(about, { travelers, body, shareContact }))}
      />
      <Text size="small" color="textSecondary">
        {t('agency_market.ask.note')}
      </Text>
    </Screen>
  );
}

const styles = StyleSheet.create({ form: { gap: space.l } });
