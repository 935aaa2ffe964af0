import { useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';

import type { Overview } from '../overview.types';
import { overviewTexts } from '../overviewTexts';

export function TranslationBanner({ page }: { page: Overview }) {
  const t = useTexts(overviewTexts);
  const [busy, setBusy] = useState(false);
  const refresh = () => {
    setBusy(true);
    void page.reload().finally(() => setBusy(false));
  };
  return (
    <Banner icon="translate" text={t('trip.translation_in_progress')}>
      <Button
        kind="secondary"
        small
        title={t('trip.translation_refresh')}
        disabled={busy}
        onPress={refresh}
      />
    </Banner>
  );
}
