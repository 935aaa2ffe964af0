import { StyleSheet, View } from 'react-native';

import { clientTexts } from '@/core/client/clientTexts';
import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import type { ButtonProps } from '@/core/ui/Button';
import { EmptyState } from '@/core/ui/EmptyState';
import { space } from '@/core/ui/scale';
import { joinNames, searchLineNames } from '@/offers/cruises/cruiseLines';
import { cruiseLinks } from '@/offers/cruises/cruiseLinks';
import { PartnerBookingButton } from '@/offers/partners/PartnerBookingButton';
import { useAffiliateConfig } from '@/offers/partners/useAffiliateConfig';

import { NoResults } from '../NoResults';
import { cruiseResultTexts } from './cruiseResultTexts';
import type { CruiseResultsState } from './useCruiseResults';

type Props = CruiseResultsState & {
  /** Leads to the criteria. */
  change?: ButtonProps;
};

/** Why there are no cruises to be shown, and the way on. */
export function NoCruises({ change, ...results }: Props) {
  const { form, answer, state, canSearch, online, error, reload } = results;
  const t = useTexts(cruiseResultTexts, commonTexts, clientTexts);
  const config = useAffiliateConfig();
  if (!canSearch)
    return <EmptyState icon="boat" text={t('cruise.no_live_prices')} action={change} />;
  if (state === 'disabled') {
    const links = cruiseLinks(form, config);
    return (
      <View>
        <EmptyState
          icon="boat"
          text={t('cruise.disabled')}
          action={links.length ? undefined : change}
        />
        <View style={styles.partner}>
          <PartnerBookingButton links={links} />
        </View>
      </View>
    );
  }

  const retry = () => void reload(true);
  const lines = joinNames(searchLineNames(answer));
  const failed = error ? getNetworkErrorMessage(error) : t('cruise.failed_text');
  return (
    <NoResults
      nothing={{
        icon: 'boat',
        title: t('cruise.empty'),
        text: t('cruise.empty_text', { lines }),
        action: { title: t('common.retry'), icon: 'refresh', onPress: retry },
        secondAction: change,
      }}
      problem={online ? (state === 'failed' ? failed : null) : t('common.network_failed')}
      failure={t('cruise.failed')}
      online={online}
      retry={retry}
      change={change}
    />
  );
}

const styles = StyleSheet.create({
  partner: { width: '100%', maxWidth: 400, alignSelf: 'center', paddingHorizontal: space.l },
});
