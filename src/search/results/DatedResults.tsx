import type { Href } from 'expo-router';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { clientTexts } from '@/core/client/clientTexts';
import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import type { IconName } from '@/core/ui/iconPaths';
import { router } from '@/core/ui/router';
import { space } from '@/core/ui/scale';
import { DateStrip } from '@/offers/strip/DateStrip';

import { NoResults } from './NoResults';
import { ResultsFrame } from './ResultsFrame';
import { ResultsSkeleton } from './ResultsSkeleton';
import { TrackedPricesButton } from './TrackedPricesButton';
import type { useDatedResults } from './useDatedResults';

interface Props<Search, Offer> {
  results: ReturnType<typeof useDatedResults<Search, Offer>>;
  title: string;
  subtitle: string;
  /** What the prices of the strip stand for. Empty without dates. */
  caption: string;
  kind: 'flight' | 'hotel';
  nothing: { icon: IconName; title: string; text: string };
  /** Said while the first results are on their way, in the place of their cards. */
  searching: { text: string; cardHeight: number };
  /** The form with the criteria, and the title of the button that leads there. */
  form: { route: Href; title: string; isBehind: boolean };
  /** Beside the form, without a frame of its own. */
  embedded?: boolean;
  children: (offers: Offer[]) => ReactNode;
}

/** Results for days that can be moved, with the prices of the days around them. */
export function DatedResults<Search, Offer>({
  results,
  caption,
  kind,
  nothing,
  searching,
  form,
  embedded = false,
  children,
  ...header
}: Props<Search, Offer>) {
  const t = useTexts(commonTexts, clientTexts);
  const { offers, date, isSearching, error, online, cells, pick, retry } = results;
  // After a reload or a link there is no form to go back to.
  const toForm = () =>
    form.isBehind && router.canGoBack() ? router.back() : router.replace(form.route);
  const isWaiting = isSearching || !offers;
  const problem =
    !online && isWaiting
      ? t('common.network_failed')
      : error
        ? getNetworkErrorMessage(error, t('common.error'))
        : null;
  const content = (
    <>
      {!!caption && (cells || online) && (
        <DateStrip kind={kind} cells={cells} selected={date} caption={caption} onSelect={pick} />
      )}
      {problem && offers && (
        <View style={styles.notice}>
          <ErrorNotice text={problem} onRetry={retry} />
        </View>
      )}
      {offers?.length ? (
        children(offers)
      ) : isWaiting && !problem ? (
        <ResultsSkeleton {...searching} />
      ) : (
        <NoResults
          nothing={nothing}
          problem={offers ? null : problem}
          online={online}
          retry={retry}
          change={embedded ? undefined : { title: form.title, onPress: toForm }}
        />
      )}
    </>
  );
  return (
    <ResultsFrame {...header} embedded={embedded} back={toForm} right={<TrackedPricesButton />}>
      {content}
    </ResultsFrame>
  );
}

const styles = StyleSheet.create({
  notice: { paddingHorizontal: space.l, paddingBottom: space.s },
});
