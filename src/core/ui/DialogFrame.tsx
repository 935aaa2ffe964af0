import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { Backdrop } from './Backdrop';
import { Overlay } from './Overlay';
import { radius, space } from './scale';
import { useColors } from './useColors';

type Props = {
  visible: boolean;
  /** Read out when it opens. */
  label: string;
  /** A tap beside the card, the back button or Escape. */
  onClose: () => void;
  children: ReactNode;
};

/**
 * A card in the middle of the window, above any sheet. Questions and notices have `dialog`; this is
 * for what needs more than words and buttons.
 */
export function DialogFrame({ visible, label, onClose, children }: Props) {
  const { colors } = useColors();
  return (
    <Overlay stays visible={visible} label={label} onClose={onClose}>
      {/* A card that is higher than the window scrolls. */}
      <ScrollView
        style={{ backgroundColor: colors.modalOverlay }}
        contentContainerStyle={styles.window}
        keyboardShouldPersistTaps="handled"
      >
        <Backdrop onPress={onClose} />
        <View
          role="alertdialog"
          // Takes the focus when it opens, so that its title is read out first.
          tabIndex={-1}
          aria-label={label}
          accessibilityViewIsModal
          style={[styles.card, { backgroundColor: colors.modalBackground }]}
        >
          {children}
        </View>
      </ScrollView>
    </Overlay>
  );
}

const styles = StyleSheet.create({
  window: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: space.l },
  card: {
    outlineStyle: 'none' as 'solid',
    width: '100%',
    maxWidth: 360,
    padding: space.xl,
    gap: space.xl,
    borderRadius: radius.xl + 4,
    boxShadow: '0px 16px 48px rgba(0, 0, 0, 0.24)',
  },
});
