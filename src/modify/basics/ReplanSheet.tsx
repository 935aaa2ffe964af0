/*
 * Puts the backend's proposal to the traveller as a question with two answers, to plan anew or to
 * keep the plan. The wording comes from `replanQuestion`, and a press goes through `useSaving` to
 * `onDecide`, whose failure appears above the buttons. Closing the sheet is left to the caller.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { type ReplanDecision, type ReplanProposal, replanQuestion } from './replan';
import { tripTimingTexts } from '@/trips/words/tripTimingTexts';

import { basicsTexts } from './basicsTexts';
import { BoldWords } from './BoldWords';
import type { ChosenDates } from './StartDatePicker';
import { useSaving } from './useSaving';

type Props = {
  proposal: ReplanProposal;
  dates: ChosenDates;
  onDecide: (decision: ReplanDecision) => Promise<unknown>;
};

/** Whether the assistant plans the trip anew for the season of its new dates. */
export function ReplanSheet({ proposal, dates, onDecide }: Props) {
  const t = useTexts(tripTimingTexts, basicsTexts);
  const locale = useLocale();
  // Remembers which answer was pressed, as `saving` alone can't tell which button should look
  // busy.
  const [decision, setDecision] = useState<ReplanDecision | null>(null);
  const { saving, failure, save } = useSaving();
  const chosen = { from_date: dates.from, to_date: dates.to };
  const question = replanQuestion(proposal, chosen, t, locale);
  // Returns the press handler for one answer. It notes the answer before saving, so the right
  // button is the busy one from the start.
  const decide = (next: ReplanDecision) => () => {
    setDecision(next);
    save(() => onDecide(next));
  };
  // While "replan" is being saved, its button is busy and "keep_plan" is disabled, so a second,
  // contrary answer can't be given. When nothing is being saved, both can be pressed, also after a
  // failure.
  const button = (own: ReplanDecision) => ({
    wide: true,
    busy: saving && decision === own,
    disabled: saving && decision !== own,
    onPress: decide(own),
  });
  return (
    <View style={styles.sheet}>
      <Text size="title" weight="bold" heading>
        {question.title}
      </Text>
      <BoldWords text={question.body} />
      {failure && <ErrorNotice text={failure} />}
      <View style={styles.buttons}>
        <Button icon="sparkles" title={question.replan} {...button('replan')} />
        <Button kind="secondary" title={question.keep} {...button('keep_plan')} />
      </View>
      <Text size="small" color="textSecondary" align="center">
        {question.note}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  sheet: { gap: space.l, paddingTop: space.s },
  buttons: { gap: space.s },
});
