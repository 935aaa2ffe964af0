import { useState } from 'react';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { summarizeTags } from '@/trips/tags/focusTags';
import { FocusTagsCategorySelector } from '@/trips/tags/FocusTagsCategorySelector';

import { ForwardingTip } from './import/ForwardingTip';
import { ImportCard } from './import/ImportCard';
import { OptionCard } from './OptionCard';
import { planTexts } from './planTexts';
import type { usePlanForm } from './usePlanForm';

type Props = {
  form: ReturnType<typeof usePlanForm>;
  /** There is room to show the tags from the start. */
  roomy: boolean;
  /** The key of what an import from elsewhere could make no trip of. */
  retry?: string;
};

/** What can go into a plan besides the request. */
export function PlanOptions({ form, roomy, retry }: Props) {
  const t = useTexts(planTexts);
  const locale = useLocale();
  const [open, setOpen] = useState(roomy);
  const [wasRoomy, setWasRoomy] = useState(roomy);
  if (roomy !== wasRoomy) {
    setWasRoomy(roomy);
    setOpen(open || roomy);
  }
  const { focusTags, setFocusTags, planning } = form;
  return (
    <>
      <OptionCard
        icon="sparkles"
        title={t('trip.personalize_title')}
        subtitle={
          focusTags.length ? summarizeTags(focusTags, locale) : t('trip.personalize_subtitle')
        }
        count={focusTags.length}
        disabled={planning}
        open={open}
        onPress={() => setOpen(!open)}
      >
        <FocusTagsCategorySelector
          selectedTags={focusTags}
          onTagsChange={setFocusTags}
          disabled={planning}
        />
      </OptionCard>
      <ImportCard
        consent={form.consent}
        disabled={planning}
        failed={form.failure?.kind === 'import'}
        onImport={form.importTrip}
        retry={retry}
      />
      <ForwardingTip />
    </>
  );
}
