import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { openLink } from '@/core/ui/links';
import { pushOnce } from '@/core/ui/pushOnce';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { AgencyPlan } from '@/records/agency';
import { formatCompactDateRange } from '@/trips/words/formatCompactDateRange';

import { flightsLine } from '../../client/flightsLine';
import { packageTexts } from '../../client/packageTexts';
import { TourCover } from '../../packages/TourCover';
import { PlanPrice } from './PlanPrice';
import { planTexts } from './planTexts';
import { usePlanSaving } from './usePlanSaving';

interface Props {
  plan: AgencyPlan;
  agencyName: string;
}

/** A trip that an agency proposes, with what it costs. */
export function AgencyPlanCard({ plan, agencyName }: Props) {
  const t = useTexts(planTexts, packageTexts, commonTexts);
  const locale = useLocale();
  const { isSaving, hasFailed, save, openSaved } = usePlanSaving(plan);
  const { title, start_date, end_date, party_size, hotels_count, share_token } = plan;
  const facts = [
    formatCompactDateRange(start_date, end_date, locale) ||
      t('common.days_count', { count: plan.no_of_days }),
    t('package_search.travelers_count', { count: party_size }),
    hotels_count > 0 && t('package_search.plan.hotels', { count: hotels_count }),
  ];
  const flights = flightsLine(t, plan);
  return (
    <View style={styles.plan}>
      <TourCover tour={plan} style={styles.cover} />
      <View>
        <Text size="caption" weight="medium" color="textSecondary" style={styles.label}>
          {t('package_search.plan.label', { agency: agencyName })}
        </Text>
        <Text heading weight="bold">
          {title}
        </Text>
        <Text size="small" color="textSecondary">
          {facts.filter(Boolean).join(' · ')}
        </Text>
        {!!flights && (
          <Text size="small" color="textSecondary">
            {flights}
          </Text>
        )}
      </View>
      <PlanPrice plan={plan} />
      {hasFailed && (
        <Text size="small" color="errorText" aria-live="polite">
          {t('package_search.plan.save_failed')}
        </Text>
      )}
      <View style={styles.buttons}>
        <Button
          small
          kind="secondary"
          title={t('package_search.plan.open')}
          onPress={() => pushOnce(`/public-trip/${encodeURIComponent(share_token)}`)}
        />
        <Button
          small
          title={t(openSaved ? 'package_search.plan.open_saved' : 'package_search.plan.save')}
          busy={isSaving}
          onPress={openSaved ?? save}
        />
      </View>
      <PlanCopies plan={plan} />
    </View>
  );
}

/** The files that the agency has attached. */
function PlanCopies({ plan: { pdf_url, xlsx_url } }: Pick<Props, 'plan'>) {
  const t = useTexts(planTexts);
  if (!pdf_url && !xlsx_url) return null;
  return (
    <View style={styles.copies}>
      <Text size="small" color="textSecondary">
        {t('package_search.plan.copies')}
      </Text>
      {!!pdf_url && (
        <Button
          small
          kind="quiet"
          icon="download"
          title={t('package_search.plan.pdf')}
          onPress={() => void openLink(pdf_url)}
        />
      )}
      {!!xlsx_url && (
        <Button
          small
          kind="quiet"
          icon="grid"
          title={t('package_search.plan.excel')}
          onPress={() => void openLink(xlsx_url)}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  plan: { gap: space.m },
  cover: { height: 96, borderRadius: radius.m },
  label: { textTransform: 'uppercase' },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  copies: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
});
