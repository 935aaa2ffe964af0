import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { clientTexts } from '@/core/client/clientTexts';
import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import type { ButtonProps } from '@/core/ui/Button';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import type { IconName } from '@/core/ui/iconPaths';
import { space } from '@/core/ui/scale';
import { DateStrip } from '@/offers/strip/DateStrip';

import { NoResults } from './NoResults';
import { ResultsSkeleton } from './ResultsSkeleton';
import type { useDatedResults } from './useDatedResults';

export interface DatedContentProps<Search, Offer> {
  results: ReturnType<typeof useDatedResults<Search, Offer>>;
  /** What the prices of the strip stand for. Empty without dates. */
  caption: string;
  kind: 'flight' | 'hotel';
  nothing: { icon: IconName; title: string; text: string };
  /** Said while the first results are on their way, in the place of their cards. */
  searching: { text: string; cardHeight: number };
  /** Leads to the criteria, where they aren't in sight. */
  change?: ButtonProps;
  children: (offers: Offer[]) => ReactNode;
}

/** The days around a search, and below them what was found, or why there is nothing. */
export function DatedContent<Search, Offer>(props: DatedContentProps<Search, Offer>) {
  const { results, caption, kind, nothing, searching, change, children } = props;
  const t = useTexts(commonTexts, clientTexts);
  const { offers, date, isSearching, error, online, cells, pick, retry } = results;
  const isWaiting = isSearching || !offers;
  const problem =
    !online && isWaiting
      ? t('common.network_failed')
      : error
        ? getNetworkErrorMessage(error, t('common.error'))
        : null;
  return (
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
          change={change}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  notice: { paddingHorizontal: space.l, paddingBottom: space.s },
});
