import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { Chip } from '@/core/ui/Chip';
import { ChipRow } from '@/core/ui/ChipRow';
import { FieldButton } from '@/core/ui/FieldButton';
import { space } from '@/core/ui/scale';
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
  const t = useTexts(cruiseFormTexts, regionTexts, commonTexts);
  const [open, setOpen] = useState(false);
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
    <>
      <FieldButton
        icon="globe"
        label={t('cruise.destinations')}
        text={chosen.map(({ label }) => t(label)).join(SUBTITLE_SEPARATOR)}
        placeholder={t('cruise.select_destinations')}
        onPress={() => setOpen(true)}
      />
      <BottomSheet
        visible={open}
        onClose={() => setOpen(false)}
        title={t('cruise.select_destinations')}
        footer={<Button wide title={t('common.done')} onPress={() => setOpen(false)} />}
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
      </BottomSheet>
    </>
  );
}

const styles = StyleSheet.create({ groups: { gap: space.xl } });
