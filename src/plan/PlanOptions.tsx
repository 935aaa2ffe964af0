import { useState } from 'react';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';

import { summarizeTags } from '@/trips/tags/focusTags';
import { TagPicker } from '@/trips/tags/TagPicker';
import { TagSheet } from '@/trips/tags/TagSheet';
import { ImportCard } from './import/ImportCard';
import { OptionCard } from './OptionCard';
import { planTexts } from './planTexts';
import type { usePlanForm } from './usePlanForm';

type Props = {
  form: ReturnType<typeof usePlanForm>;
  /** There is room to show all tags at once. */
  roomy: boolean;
  /** The key of what another app has just shared with this one. */
  shared?: string;
};

/** What can go into a plan besides the request. */
export function PlanOptions({ form, roomy, shared }: Props) {
  const t = useTexts(planTexts);
  const locale = useLocale();
  const [choosing, setChoosing] = useState(false);
  const { focusTags, setFocusTags, planning } = form;
  return (
    <>
      {roomy ? (
        <Card>
          <TagPicker selected={focusTags} onChange={setFocusTags} disabled={planning} />
        </Card>
      ) : (
        <OptionCard
          icon="sparkles"
          title={t('trip.personalize_title')}
          subtitle={
            focusTags.length ? summarizeTags(focusTags, locale) : t('trip.personalize_subtitle')
          }
          count={focusTags.length}
          disabled={planning}
          onPress={() => setChoosing(true)}
        />
      )}
      <ImportCard
        consent={form.consent}
        disabled={planning}
        failed={form.failure?.kind === 'import'}
        onImport={form.importTrip}
        shared={shared}
      />
      <TagSheet
        visible={choosing && !roomy}
        onClose={() => setChoosing(false)}
        selected={focusTags}
        onChange={setFocusTags}
      />
    </>
  );
}
