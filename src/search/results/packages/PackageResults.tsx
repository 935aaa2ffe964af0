/*
 * Searches agencies' packages for an address and shows the answer in a scrolling page. useFresh
 * runs the search; until a query comes back, the page shows a skeleton or an error with a retry.
 * An answer either asks for a place or lists the best and the close tours, followed by a card for
 * sending the wishes to agencies. That card gets its request from travelRequest, which combines
 * the address with the query as the backend read it.
 */
import { ScrollView, StyleSheet } from 'react-native';

import { searchPackages } from '@/agencies/client/packageCalls';
import { type PackageAddress, readPackageAddress } from '@/agencies/client/packageQuery';
import { packageRoute } from '@/agencies/client/packageRoute';
import { TourRow } from '@/agencies/packages/TourRow';
import { useFresh } from '@/core/client/useFresh';
import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';
import { pushOnce } from '@/core/ui/pushOnce';
import { router } from '@/core/ui/router';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { SkeletonList } from '@/core/ui/Skeleton';
import { useTabClearance } from '@/core/ui/useLayout';
import type { AgencyPackage } from '@/records/agencyPackage';

import { searchTexts } from '../../criteria/searchTexts';
import { ResultsFrame } from '../ResultsFrame';
import { packageResultTexts } from './packageResultTexts';
import { packageSummary } from './packageSummary';
import { travelRequest } from './travelRequest';
import { TravelRequestCard } from './TravelRequestCard';

/**
 * Stands outside the component so that it is the same function on every render. The address goes
 * through readPackageAddress here and again for the request card, so both start from the same
 * wishes.
 */
const found = (address: PackageAddress) => searchPackages(readPackageAddress(address));

type Props = { address: PackageAddress; embedded?: boolean };

/** Tours of agencies: those that fit, those that nearly do, and a way to ask for another. */
export function PackageResults({ address, embedded }: Props) {
  const t = useTexts(packageResultTexts, searchTexts, commonTexts);
  const locale = useLocale();
  const paddingBottom = useTabClearance();
  const { data, problem, retry } = useFresh(found, address);
  // Before an answer, data is missing: the lists are empty and query is undefined. The page takes
  // query as the sign that an answer is there, so a problem is shown only while there is none.
  const { best = [], close = [], query, needs_place } = data ?? {};
  // Gives false for an empty list, so no title stands without tours beneath it. Only the close
  // group is called with showDifferences, as its tours miss some of the wishes.
  const group = (title: string, tours: AgencyPackage[], showDifferences: boolean) =>
    tours.length > 0 && (
      <RowGroup title={title}>
        {tours.map((tour) => (
          <TourRow
            key={tour.id}
            tour={tour}
            showDifferences={showDifferences}
            onPress={() => pushOnce(packageRoute(tour))}
          />
        ))}
      </RowGroup>
    );
  // needs_place rules out the lists and the request card, since the place must be settled first.
  // The empty notice needs both lists to be empty, yet the request card follows even then, so that
  // a search without tours still leads somewhere.
  return (
    <ResultsFrame
      title={t('search.tab.packages')}
      subtitle={query && packageSummary(locale, query)}
      embedded={embedded}
      back={() => router.backOr('/search')}
    >
      <ScrollView contentContainerStyle={[styles.page, { paddingBottom }]}>
        {!query &&
          (problem ? (
            <EmptyState
              icon="error"
              title={t('package_search.load_failed')}
              text={problem}
              action={{ title: t('common.retry'), icon: 'refresh', onPress: retry }}
            />
          ) : (
            <SkeletonList />
          ))}
        {needs_place && (
          <EmptyState
            icon="pin"
            title={t('package_search.needs_place')}
            text={t('package_search.needs_place_body')}
          />
        )}
        {query && !needs_place && (
          <>
            {!best.length && !close.length && (
              <EmptyState
                icon="compass"
                title={t('package_search.empty_title')}
                text={t('package_search.empty_body')}
              />
            )}
            {group(t('package_search.best'), best, false)}
            {group(t('package_search.close'), close, true)}
            <TravelRequestCard request={travelRequest(readPackageAddress(address), query)} />
          </>
        )}
      </ScrollView>
    </ResultsFrame>
  );
}

/**
 * On wide screens the column stops at 700 and is centred; below that it fills the width. The
 * bottom padding is set inline after this style, because it comes from a hook and must override
 * the general padding.
 */
const styles = StyleSheet.create({
  page: {
    width: '100%',
    maxWidth: 700,
    alignSelf: 'center',
    gap: space.xl,
    padding: space.l,
  },
});
