import { useLocale, useTexts } from '@/core/texts/useTexts';
import type { CruiseSearchForm } from '@/records/cruiseSailing';

import { cruiseFormRoute } from '../../criteria/cruiseResultsRoute';
import { searchTexts } from '../../criteria/searchTexts';
import { ResultsFrame } from '../ResultsFrame';
import { TrackedPricesButton } from '../TrackedPricesButton';
import { wayToForm } from '../wayToForm';
import { CruiseList } from './CruiseList';
import { cruiseResultTexts } from './cruiseResultTexts';
import { cruiseSubtitle } from './cruiseSubtitle';
import { NoCruises } from './NoCruises';
import { useCruiseResults } from './useCruiseResults';

type Props = {
  form: CruiseSearchForm;
  /** Beside its form, without a frame of its own. */
  embedded?: boolean;
  /** The screen before is one of this search. */
  hasOpener?: boolean;
  /** The saved trip that trackings of these cruises belong to. */
  tripId?: number;
};

/** The cruises of a search, with prices that come in while one reads. */
export function CruiseResults({
  form: params,
  embedded = false,
  hasOpener = false,
  tripId,
}: Props) {
  const t = useTexts(cruiseResultTexts, searchTexts);
  const locale = useLocale();
  const results = useCruiseResults(params);
  const { form, state, answer, online, canSearch } = results;

  const { back, change } = wayToForm(
    { route: cruiseFormRoute(form), title: t('search.title.cruise'), isBehind: hasOpener },
    embedded,
  );
  const header = { title: t('cruise.results_title'), subtitle: cruiseSubtitle(locale, form) };
  const isWaiting = online && state === 'first_load';
  const hasList = canSearch && (isWaiting || !!answer?.sailings.length);
  const content = hasList ? (
    <CruiseList {...results} tripId={tripId} />
  ) : (
    <NoCruises {...results} change={change} />
  );
  return (
    <ResultsFrame {...header} embedded={embedded} back={back} right={<TrackedPricesButton />}>
      {content}
    </ResultsFrame>
  );
}
