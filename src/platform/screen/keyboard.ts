import { TextInput, type View } from 'react-native';

export {
  KeyboardAvoidingView,
  KeyboardAwareScrollView,
  KeyboardProvider,
  KeyboardStickyView,
} from 'react-native-keyboard-controller';

/** The `keyboardDismissMode` of a page that is scrolled while one writes in it. */
export const DISMISS_MODE = 'on-drag';

/** The text field that is being written in. */
export const focusedField = () => TextInput.State.currentlyFocusedInput() as View | null;
