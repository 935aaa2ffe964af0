/*
 * Asks in a bottom sheet whether a stop moves to another day, is removed or stays, and hands the
 * answer back to its owner. The sheet is open as long as there is a `question`. `MoveForm` loads
 * the days on offer, suggests one and remembers what was picked. Confirming closes the sheet and
 * passes on a request whose `send` does the work later, so the form neither waits for it nor sees
 * it fail.
 */
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { useLoaded } from '@/core/client/useLoaded';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { DayItinerary } from '@/records/trip';
import { formatDate } from '@/trips/words/formatDate';

import { dayNumberAt } from './alertLines';
import { type MoveOption, type StopAddress, stopMoves } from './stopMoves';
import { timingAlertTexts } from './timingAlertTexts';

/** Where a stop goes. Nothing is sent before `send`. */
export type StopMoveRequest = { send: () => Promise<true> } & (
  { kind: 'remove' } | { kind: 'move'; toDayId: number; toDay: number }
);

export interface StopMoveQuestion {
  stop: StopAddress;
  name: string;
  /** As people count. */
  day: number;
  /** Those of the trip. */
  days: readonly DayItinerary[];
  /** Other days may be offered. */
  canMove: boolean;
  /**
   * Puts the name into the wording of `move_title`; otherwise the name alone is the title.
   */
  closed: boolean;
  /** What is the matter, where the title doesn't say it. */
  reason?: string | null;
}

type Props = {
  /** The sheet is open while there is one. */
  question: StopMoveQuestion | null;
  /**
   * Called after a confirmed answer as well as on cancelling, and before `onConfirm`. What
   * `onConfirm` does must therefore not depend on the question still being there.
   */
  onClose: () => void;
  onConfirm: (request: StopMoveRequest) => void;
  onKeep: () => void;
};

/** Asks what is to become of a stop that doesn't fit its day. */
export function StopMoveSheet({ question, onClose, ...answers }: Props) {
  const t = useTexts(timingAlertTexts);
  const title =
    (question?.closed && t('timing_alert.move_title', { destination: question.name })) ||
    question?.name;
  // The key on the form ties its state to one stop: a question about another row starts with
  // nothing picked.
  return (
    <BottomSheet visible={!!question} onClose={onClose} title={title}>
      {question && (
        <MoveForm key={question.stop.row} question={question} onClose={onClose} {...answers} />
      )}
    </BottomSheet>
  );
}

/**
 * A number is the `day_id` of an offered day, not its index or the number that people see.
 */
type Choice = number | 'remove' | 'keep';

function MoveForm({
  question,
  onClose,
  onConfirm,
  onKeep,
}: Props & { question: StopMoveQuestion }) {
  const t = useTexts(timingAlertTexts);
  const locale = useLocale();
  const { stop, day, days, canMove, reason } = question;
  const { data, error } = useLoaded(canMove ? stopMoves.options : null, stop);
  const options = data ?? [];
  // Without `canMove` there is no loader to wait for, so the form is ready at once.
  const isLoading = canMove && !data && !error;
  const [picked, pick] = useState<Choice>();
  // A pick by hand wins. Until then nothing is chosen while loading or after an error, which
  // disables the confirm button. Otherwise the first option is suggested: with day ids 12 and 15
  // that is 12, and with an empty list it is the removal.
  const choice = picked ?? (isLoading || error ? null : (options[0]?.day_id ?? 'remove'));

  // Undefined for removing and keeping, as no `day_id` equals those words.
  const chosen = options.find(({ day_id }) => day_id === choice);
  const numberOf = ({ day_index }: MoveOption) => dayNumberAt(day_index, days);
  const titleOf = (option: MoveOption) =>
    [
      t('timing_alert.day_label', { day: numberOf(option) }),
      formatDate(option.date, { weekday: 'short', year: undefined }, () => locale),
    ]
      .filter(Boolean)
      .join(' · ');
  // Missing, zero and negative minutes all read as no detour.
  const travelOf = ({ added_minutes: minutes }: MoveOption) =>
    minutes && minutes > 0
      ? t('timing_alert.move_detour', { minutes })
      : t('timing_alert.move_no_detour');
  // `move_keep` also covers the time when nothing is chosen yet; the button is disabled then.
  const action = chosen
    ? t('timing_alert.move_confirm', { day: numberOf(chosen) })
    : t(choice === 'remove' ? 'timing_alert.move_drop' : 'timing_alert.move_keep', { day });

  // Just one answer goes out: `onKeep`, a removal or a move. Keeping is reported before the sheet
  // closes, the other two after it.
  function confirm(): void {
    if (choice === 'keep') onKeep();
    onClose();
    if (choice === 'remove') onConfirm({ kind: 'remove', send: () => stopMoves.drop(stop) });
    if (chosen)
      onConfirm({
        kind: 'move',
        toDayId: chosen.day_id,
        toDay: numberOf(chosen),
        // Wrapped in a function so that the receiver decides when to send. The stop and the chosen
        // day are fixed at the moment of confirming.
        send: () => stopMoves.move(stop, chosen.day_id),
      });
  }

  // After a failed load the notice appears, yet the rows for removing and keeping remain, so the
  // question can still be answered.
  return (
    <View style={styles.form}>
      {!!reason && <Text weight="medium">{reason}</Text>}
      <Text color="textSecondary">
        {t(options.length ? 'timing_alert.move_intro' : 'timing_alert.move_intro_remove')}
      </Text>
      {isLoading ? (
        <ActivityIndicator style={styles.waiting} />
      ) : (
        <>
          {canMove && !options.length && !error && <Text>{t('timing_alert.move_none')}</Text>}
          <RowGroup>
            {options.map((option, i) => (
              <Row
                key={option.day_id}
                role="radio"
                checked={choice === option.day_id}
                title={titleOf(option)}
                text={travelOf(option)}
                value={i === 0 ? t('timing_alert.move_best') : undefined}
                onPress={() => pick(option.day_id)}
              />
            ))}
            {(['remove', 'keep'] as const).map((other) => {
              const key = other === 'remove' ? 'timing_alert.move_drop' : 'timing_alert.move_keep';
              return (
                <Row
                  key={other}
                  role="radio"
                  checked={choice === other}
                  title={t(key, { day })}
                  text={t(`${key}_hint`)}
                  onPress={() => pick(other)}
                />
              );
            })}
          </RowGroup>
        </>
      )}
      {!!error && <ErrorNotice text={t('timing_alert.move_failed')} />}
      <Button title={action} wide disabled={choice === null} onPress={confirm} />
      <Button title={t('timing_alert.move_cancel')} kind="quiet" wide onPress={onClose} />
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: space.l },
  waiting: { padding: space.xl },
});
