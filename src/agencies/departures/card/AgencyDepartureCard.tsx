import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Icon } from '@/core/ui/Icon';
import { pushOnce } from '@/core/ui/pushOnce';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { TripCardPage } from '@/trips/cardPage.types';

import { BrandCard } from '../BrandCard';
import { departureTexts } from '../departureTexts';
import { recordAgencyTripOpened } from '../usageEvents';
import { cardTexts } from './cardTexts';
import { Contacts } from './Contacts';
import { News } from './News';
import { ShareCheckins } from './ShareCheckins';

/** Who leads the trip and how to reach them; for who travels along, also their news. */
export function AgencyDepartureCard({ page }: { page: TripCardPage }) {
  const t = useTexts(departureTexts, cardTexts);
  const { trip, isOwner } = page;
  const info = trip.agency_departure ?? {};
  const { brand, guide } = info;
  const agency = brand?.name || t('agency_departure.your_agency');

  useEffect(() => {
    if (isOwner) recordAgencyTripOpened(trip.id).catch(() => undefined);
  }, [isOwner, trip.id]);

  return (
    <BrandCard brand={brand}>
      {brand && <Contacts name={agency} contacts={brand.contacts} />}
      {isOwner && <News info={info} agency={agency} />}
      {guide && (
        <View style={styles.guide}>
          <Icon name="user" color="primary" />
          <View style={styles.words}>
            <Text size="small" color="textSecondary">
              {t('agency_departure.local_guide')}
            </Text>
            {!!guide.name && <Text weight="medium">{guide.name}</Text>}
          </View>
          <Contacts
            name={guide.name || t('agency_departure.local_guide')}
            contacts={{ whatsapp: guide.whatsapp }}
          />
        </View>
      )}
      {isOwner && info.review_eligible && (
        <Button
          wide
          kind="secondary"
          icon="star"
          title={t('agency_departure.review_prompt')}
          onPress={() => void pushOnce(`/agency-review/${trip.id}`)}
        />
      )}
      {isOwner && <ShareCheckins page={page} agency={info.sharing_with || agency} />}
      <Text size="caption" color="textLight" style={styles.foot}>
        {t('agency_departure.made_with')}
      </Text>
    </BrandCard>
  );
}

const styles = StyleSheet.create({
  guide: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.m },
  words: { flexGrow: 1 },
  foot: { alignSelf: 'flex-end' },
});
