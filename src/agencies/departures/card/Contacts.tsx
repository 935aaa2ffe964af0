import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { copyName } from '@/core/ui/copyName';
import { openLink, openPhone, whatsappUrl } from '@/core/ui/links';
import { space } from '@/core/ui/scale';
import type { AgencyBrand } from '@/records/trip';
import { withPlainDigits } from '@/wording/plainDigits';

import { cardTexts } from './cardTexts';

interface Props {
  /** Whom one reaches. */
  name: string;
  contacts: AgencyBrand['contacts'];
}

/** The ways to reach an agency or a guide. */
export function Contacts({ name, contacts }: Props) {
  const t = useTexts(cardTexts);
  const { wechat, phone, whatsapp } = contacts ?? {};
  const ways = [
    wechat && {
      icon: 'message' as const,
      title: t('agency_departure.contact_wechat'),
      go: () => copyName(wechat, t('agency_departure.wechat_copied'), wechat),
    },
    phone && {
      icon: 'phone' as const,
      title: t('agency_departure.contact_phone'),
      go: () => openPhone(withPlainDigits(phone).replace(/[^\d+]/g, '')),
    },
    whatsapp && {
      icon: 'message' as const,
      title: t('agency_departure.contact_whatsapp'),
      go: () => openLink(whatsappUrl(whatsapp)),
    },
  ].filter((way) => !!way);
  if (!ways.length) return null;
  return (
    <View style={styles.ways}>
      {ways.map(({ icon, title, go }) => (
        <Button
          key={title}
          small
          kind="secondary"
          icon={icon}
          title={title}
          about={name}
          onPress={() => void go()}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  ways: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
