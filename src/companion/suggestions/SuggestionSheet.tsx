/*
 * Draws a sheet of suggestion cards with a switch below them that ends such sheets for good. The
 * caller owns whether the sheet is visible and what the suggestions do; the only state kept here
 * is the switch. Its position reaches the caller through onClose, whichever way the sheet is
 * closed, and the caller has to store it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { BottomSheet } from '@/core/ui/BottomSheet';
import { Card } from '@/core/ui/Card';
import { Icon, type IconName } from '@/core/ui/Icon';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useAfterSheet } from '@/core/ui/useAfterSheet';
import { useColors } from '@/core/ui/useColors';

export interface Suggestion {
  /**
   * Serves as the React key of the card, so it must be unique within the list.
   */
  id: string;
  icon: IconName;
  title: string;
  text: string;
  /** What a press does, in a word. */
  button: string;
  /**
   * Run through afterSheet once onClose has been called, so it must not count on the sheet still
   * being open.
   */
  onPress: () => void;
}

interface Props {
  visible: boolean;
  /** `forGood` when the traveller wants to see no more of them. */
  onClose: (forGood: boolean) => void;
  title: string;
  text: string;
  /**
   * Shown in the order given and without a limit; choosing and cutting is up to the caller.
   */
  suggestions: Suggestion[];
  /** Words the switch that ends them for good. */
  endText: string;
}

/** A few things to do next. The app comes up with them by itself, so they can be switched off. */
export function SuggestionSheet({ visible, onClose, title, text, suggestions, endText }: Props) {
  const { colors } = useColors();
  const afterSheet = useAfterSheet();
  // Turning the switch tells nobody yet, so it can be turned back until the sheet closes. The
  // choice lasts for as long as this component stays mounted.
  const [forGood, setForGood] = useState(false);
  // Shared by the sheet's own closing and by a press on a card, so a traveller who sets the switch
  // and then picks a suggestion is heard as well.
  const close = () => onClose(forGood);
  return (
    <BottomSheet visible={visible} onClose={close} title={title}>
      <View style={styles.list}>
        <Text color="textSecondary">{text}</Text>
        {suggestions.map(({ id, icon, button, onPress, ...words }) => (
          <Card
            key={id}
            style={[styles.card, { borderColor: colors.border }]}
            onPress={() => {
              // The caller learns of the closing first, and the action is left to afterSheet
              // instead of being called while the sheet is still up.
              close();
              afterSheet(onPress);
            }}
          >
            <View style={[styles.mark, { backgroundColor: colors.primaryLight }]}>
              <Icon name={icon} size={22} color="primary" />
            </View>
            <View style={styles.words}>
              <Text weight="medium">{words.title}</Text>
              <Text size="small" color="textSecondary">
                {words.text}
              </Text>
            </View>
            <View style={[styles.button, { backgroundColor: colors.buttonPrimary }]}>
              <Text size="small" weight="medium" color="buttonText">
                {button}
              </Text>
            </View>
          </Card>
        ))}
        <RowGroup>
          <Row title={endText} checked={forGood} onPress={() => setForGood(!forGood)} />
        </RowGroup>
      </View>
    </BottomSheet>
  );
}

/**
 * The words take the width that the mark and the button leave over, so a long text wraps between
 * them.
 */
const styles = StyleSheet.create({
  list: { gap: space.m },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    padding: space.m,
    borderWidth: StyleSheet.hairlineWidth,
  },
  mark: {
    width: 40,
    height: 40,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
  },
  words: { flex: 1 },
  button: { paddingVertical: 6, paddingHorizontal: space.m, borderRadius: radius.m },
});
