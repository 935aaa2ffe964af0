/*
 * Picks the guide's texts out of the details and draws each as a section with a title.
 * `guideTextsOf` leaves out sections without text, so `GuideTexts` can draw what it gets without
 * checking. Each section remembers by itself whether it is open.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { RichText } from '@/core/ui/RichText';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { DestinationDetails } from '@/records/destination';

import { beginningOf } from './beginningOf';
import { detailTexts } from './detailTexts';

/**
 * Also the order on the screen. Each name is both a field of the details and the end of a text
 * key, so a new one needs both.
 */
const SECTIONS = ['ways_explore', 'photo_spots', 'history', 'trails', 'tips', 'books'] as const;

interface GuideText {
  name: (typeof SECTIONS)[number];
  text: string;
}

/** What the guide writes about a place. `said` stands on its card already: texts often begin with it. */
export const guideTextsOf = (details: DestinationDetails, said?: string | null): GuideText[] =>
  SECTIONS.flatMap((name) => {
    // Takes out the first place where `said` occurs: with "Old town." said, "Old town. Walk
    // north." becomes "Walk north.". A text that says nothing more ends up empty and its section
    // is dropped.
    const text = (said ? details[name]?.replace(said, '') : details[name])?.trim();
    return text ? [{ name, text }] : [];
  });

/** Of long texts only the beginning shows until they are opened. */
export const GuideTexts = ({ texts }: { texts: GuideText[] }) =>
  texts.map((one) => <Section key={one.name} {...one} />);

function Section({ name, text }: GuideText) {
  const t = useTexts(detailTexts);
  const [isOpen, setOpen] = useState(false);
  const title = t(`destination_details.${name}`);
  // When this is empty, the text is shown whole and there is no button to open it.
  const beginning = beginningOf(text);
  const toggle = t(isOpen ? 'destination.read_less' : 'destination.read_more');
  return (
    <View style={styles.section}>
      <Text heading size="small" weight="bold">
        {title}
      </Text>
      <RichText markdown={(!isOpen && beginning) || text} />
      {beginning && (
        <View style={styles.more}>
          <Button
            small
            kind="quiet"
            title={toggle}
            about={title}
            onPress={() => setOpen(!isOpen)}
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
