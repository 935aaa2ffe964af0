import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { ChipRow } from '@/core/ui/ChipRow';
import { space } from '@/core/ui/scale';
import { SheetField } from '@/core/ui/SheetField';
import { CRUISE_REGIONS } from '@/offers/cruises/cruiseRegions';
import { regionTexts } from '@/offers/cruises/regionTexts';
import { SUBTITLE_SEPARATOR } from '@/trips/words/tripPeople';

import { cruiseFormTexts } from './cruiseFormTexts';

type Props = {
  /** Ids, in the order in which they were chosen. */
  value: string[];
  /** At each press: there is nothing to confirm. */
  onChange: (value: string[]) => void;
  /** Leaves out the regions without live prices. */
  liveOnly: boolean;
};

/** Where one would like to cruise. Nothing chosen stands for anywhere. */
export function RegionsField({ value, onChange, liveOnly }: Props) {
  const t = useTexts(cruiseFormTexts, regionTexts);
  const offered = CRUISE_REGIONS.filter(({ code }) => code || !liveOnly);
  const chosen = value.flatMap((id) => offered.find((region) => region.id === id) ?? []);
  const toggle = (id: string) =>
    onChange(value.includes(id) ? value.filter((each) => each !== id) : [...value, id]);
  const group = (title: string, regions: typeof offered) => (
    <ChipRow wrap title={title}>
      {regions.map(({ id, label }) => (
        <Chip key={id} title={t(label)} selected={value.includes(id)} onPress={() => toggle(id)} />
      ))}
    </ChipRow>
  );
  return (
    <SheetField
      icon="globe"
      label={t('cruise.destinations')}
      text={chosen.map(({ label }) => t(label)).join(SUBTITLE_SEPARATOR)}
      placeholder={t('cruise.select_destinations')}
      title={t('cruise.select_destinations')}
    >
      <View style={styles.groups}>
        {group(
          t('cruise.popular_destinations'),
          offered.filter(({ popular }) => popular),
        )}
        {group(
          t('cruise.other_destinations'),
          offered.filter(({ popular }) => !popular),
        )}
      </View>
    </SheetField>
  );
}

const styles = StyleSheet.create({ groups: { gap: space.xl } });
