import { type ReactNode, useEffect } from 'react';

import { clientTexts } from '@/core/client/clientTexts';
import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import type { GrowingList } from '@/core/tools/growingList';
import { useStore } from '@/core/tools/useStore';
import type { IconName } from '@/core/ui/iconPaths';
import { useNetworkState } from '@/core/ui/useNetworkState';

import { NoResults } from './NoResults';
import { ResultsFrame } from './ResultsFrame';
import { ResultsSkeleton } from './ResultsSkeleton';
import { type FormOfResults, wayToForm } from './wayToForm';

type Props<Offer> = {
  /** Gets what is missing as soon as there is a network. */
  list: Pick<GrowingList<Offer>, 'subscribe' | 'getState' | 'begin'>;
  title: string;
  subtitle?: string;
  nothing: { icon: IconName; title: string; text: string };
  /** Said while the results are on their way, in the place of their cards. */
  searching: { text: string; cardHeight: number };
  form: FormOfResults;
  /** Beside the form, without a frame of its own. */
  embedded?: boolean;
  children: (offers: Offer[]) => ReactNode;
};

/** The frame of what a search has found, or is still to find. */
export function FoundResults<Offer>({
  list,
  nothing,
  searching,
  form,
  embedded = false,
  children,
  ...header
}: Props<Offer>) {
  const t = useTexts(commonTexts, clientTexts);
  const { items, step, error } = useStore(list);
  const { online } = useNetworkState();
  useEffect(() => {
    if (online) void list.begin();
  }, [list, online]);

  const { back, change } = wayToForm(form, embedded);
  const isWaiting = step === 'new' || step === 'loading';
  const problem =
    isWaiting && !online
      ? t('common.network_failed')
      : step === 'failed'
        ? getNetworkErrorMessage(error, t('common.error'))
        : null;
  const content = items.length ? (
    children(items)
  ) : isWaiting && !problem ? (
    <ResultsSkeleton {...searching} />
  ) : (
    <NoResults
      nothing={nothing}
      problem={problem}
      online={online}
      retry={() => void list.begin()}
      change={change}
    />
  );
  return (
    <ResultsFrame {...header} embedded={embedded} back={back}>
      {content}
    </ResultsFrame>
  );
}
