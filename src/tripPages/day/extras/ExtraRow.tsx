import { StyleSheet, View } from 'react-native';

import { formatAgencyPrice } from '@/agencies/client/agencyWords';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { copyName } from '@/core/ui/copyName';
import { openLink } from '@/core/ui/links';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { Picture } from '@/platform/pictures/pictures';
import type { AgencyDepartureInfo, AgencyExtra } from '@/records/trip';

import { extraTexts } from './extraTexts';
import { type ExtraWay, extraWays } from './extraWays';

interface Props {
  extra: AgencyExtra;
  dayNumber: number;
  guide: AgencyDepartureInfo['guide'];
  onPress: () => void;
}

/** Something to book with the agency, and the ways to do so. */
export function ExtraRow({ extra, dayNumber: day, guide, onPress }: Props) {
  const t = useTexts(extraTexts);
  const { title, photo_url, price_cents, description } = extra;
  const price = price_cents != null && formatAgencyPrice(price_cents);
  const facts = [price && t('agency_tools.extras.per_person', { price }), description];
  const ways = extraWays(extra, guide, t('agency_tools.extras.whatsapp_text', { title, day }));

  function go(way: ExtraWay): void {
    onPress();
    if ('address' in way) return void openLink(way.address);
    const { copies: id } = way;
    void copyName(id, t('agency_tools.extras.wechat_copied', { id }));
  }
  return (
    <View style={styles.row}>
      {!!photo_url && <Picture uri={photo_url} alt="" style={styles.picture} />}
      <View style={styles.words}>
        <Text weight="medium">{title}</Text>
        <Text size="small" color="textSecondary">
          {facts.filter(Boolean).join(' · ')}
        </Text>
        <View style={styles.ways}>
          {ways.map((way, i) => (
            <Button
              key={way.title}
              small
              kind={i ? 'secondary' : 'primary'}
              title={t(way.title)}
              about={title}
              onPress={() => go(way)}
            />
          ))}
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.m, padding: space.l },
  picture: { width: 84, height: 64, borderRadius: radius.s },
  words: { flex: 1, gap: space.xs },
  ways: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s, marginTop: space.s },
});
