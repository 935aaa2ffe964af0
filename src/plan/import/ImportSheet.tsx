import type { useAIConsent } from '@/core/session/useAIConsent';
import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';

import { ImportForm } from './ImportForm';
import { importTexts } from './importTexts';
import type { OnImport } from './useImportForm';

type Props = {
  /** Stands in the form from the start. */
  given?: string;
  visible: boolean;
  onClose: () => void;
  onImport: OnImport;
  consent: ReturnType<typeof useAIConsent>;
};

export function ImportSheet({ given = '', visible, onClose, ...form }: Props) {
  const t = useTexts(importTexts);
  return (
    <BottomSheet visible={visible} onClose={onClose} title={t('trip.import_title')}>
      <ImportForm given={given} {...form} />
    </BottomSheet>
  );
}
