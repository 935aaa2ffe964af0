import { TextInput, type View } from 'react-native';

export {
  KeyboardAvoidingView,
  KeyboardAwareScrollView,
  KeyboardProvider,
} from 'react-native-keyboard-controller';

/** The text field that is being written in. */
export const focusedField = () => TextInput.State.currentlyFocusedInput() as View | null;
