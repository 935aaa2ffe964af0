import { StyleSheet, View } from 'react-native';

type Props = { onPress: () => void; testID?: string };

/**
 * The dimmed ground beside a dialog or sheet, which a tap closes. Not a button: the keyboard and
 * people who listen use those inside, or the way back.
 */
export const Backdrop = ({ onPress, testID }: Props) => (
  <View
    aria-hidden
    importantForAccessibility="no"
    testID={testID}
    style={StyleSheet.absoluteFill}
    onStartShouldSetResponder={() => true}
    onResponderRelease={onPress}
  />
);
