/*
 * Saves new dates in up to two steps. The picker's dates are first sent without a decision; if the
 * backend refuses with a proposal, the sheet swaps the picker for the question and sends the same
 * dates again with the answer. It closes only after a save has succeeded.
 */
import { useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { type ReplanDecision, type ReplanProposal, replanProposalOf } from './replan';

import { basicsTexts } from './basicsTexts';
import { ReplanSheet } from './ReplanSheet';
import { type ChosenDates, StartDatePicker } from './StartDatePicker';

/**
 * `decision` is left out on the first try and given once the traveller has answered.
 */
type SaveDates = (from: string, to: string, decision?: ReplanDecision) => Promise<unknown>;

type Props = {
  visible: boolean;
  onClose: () => void;
  fromDate: string | null | undefined;
  noOfDays: number | null | undefined;
  /** Of a plan without dates. */
  plannedMonth: number | null;
  /** Fails with the backend's refusal. */
  onSave: SaveDates;
};

/** Moves a trip to another start. In another season the traveller is asked about the plan, too. */
export function TripDatesSheet({ visible, onClose, onSave, ...trip }: Props) {
  const t = useTexts(basicsTexts);
  // Holds the refused dates together with the proposal, since the picker that knew them is gone by
  // the time of the answer.
  const [question, setQuestion] = useState<(ChosenDates & { proposal: ReplanProposal }) | null>(
    null,
  );

  // A refusal that carries a proposal counts as handled and leads to the question. Any other
  // failure is thrown on, so that the picker's `useSaving` can show it.
  async function save(dates: ChosenDates): Promise<void> {
    try {
      await onSave(dates.from, dates.to);
      onClose();
    } catch (failure) {
      const proposal = replanProposalOf(failure);
      if (!proposal) throw failure;
      setQuestion({ ...dates, proposal });
    }
  }

  return (
    <BottomSheet
      visible={visible}
      onClose={onClose}
      title={question ? undefined : t('my_trips.dates_sheet_title')}
      label={t('my_trips.dates_sheet_title')}
      scroll={!!question}
    >
      {question ? (
        <ReplanSheet
          proposal={question.proposal}
          dates={question}
          onDecide={async (decision) => {
            // If this fails, the sheet stays open on the question, and the rejection reaches
            // `ReplanSheet`, which shows it.
            await onSave(question.from, question.to, decision);
            onClose();
          }}
        />
      ) : (
        <StartDatePicker {...trip} onSave={save} onClose={onClose} />
      )}
    </BottomSheet>
  );
}
