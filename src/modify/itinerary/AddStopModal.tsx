import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';

import type { DraftEdits } from '../draft/draftDay.types';
import { AddStopForm } from './AddStopForm';
import { addStopTexts } from './addStopTexts';
import type { AddStopTarget } from './itineraryPreview.types';

type Props = {
  /** The sheet is open while there is one. */
  target: AddStopTarget | null;
  /** Of the trip. */
  region?: string | null;
  /** Fails with the backend's refusal. */
  onAdd: DraftEdits['addStop'];
  onClose: () => void;
};

/** Looks for a place and makes it a stop of a day. */
export function AddStopModal({ target, ...form }: Props) {
  const t = useTexts(addStopTexts);
  return (
    <BottomSheet
      visible={!!target}
      onClose={form.onClose}
      title={t('add_stop.title')}
      scroll={false}
      padded={false}
      testID="add-stop-modal-sheet"
    >
      {target && <AddStopForm target={target} {...form} />}
    </BottomSheet>
  );
}
