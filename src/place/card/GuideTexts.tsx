import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { RichText } from '@/core/ui/RichText';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { DestinationDetails } from '@/records/destination';

import { beginningOf } from './beginningOf';
import { detailTexts } from './detailTexts';

const SECTIONS = ['ways_explore', 'photo_spots', 'history', 'trails', 'tips', 'books'] as const;

interface Props {
  details: DestinationDetails;
  /** What the card says already: the texts often begin with it. */
  said?: string | null;
}

/** What the guide writes about a place. Of long texts the beginning shows until they are opened. */
export function GuideTexts({ details, said }: Props) {
  return SECTIONS.map((key) => {
    const text = said ? details[key]?.replace(said, '') : details[key];
    return text?.trim() ? <Section key={key} name={key} text={text.trim()} /> : null;
  });
}

function Section({ name, text }: { name: (typeof SECTIONS)[number]; text: string }) {
  const t = useTexts(detailTexts, commonTexts);
  const [isOpen, setOpen] = useState(false);
  const title = t(`destination_details.${name}`);
  const beginning = isOpen ? null : beginningOf(text);
  const more = t('destination.read_more');
  return (
    <View style={styles.section}>
      <Text heading size="small" weight="bold">
        {title}
      </Text>
      <RichText markdown={beginning ?? text} />
      {beginning && (
        <View style={styles.more}>
          <Button
            small
            kind="quiet"
            title={more}
            label={t('common.labelled', { label: title, text: more })}
            onPress={() => setOpen(true)}
          />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: space.xs },
  more: { flexDirection: 'row', marginStart: -space.l, marginTop: -space.xs },
});
