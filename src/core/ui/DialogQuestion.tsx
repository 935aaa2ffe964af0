import { StyleSheet, View } from 'react-native';

import { useTexts } from '../texts/useTexts';

import { Button, type ButtonProps } from './Button';
import { space } from './scale';
import { Text } from './Text';
import { uiTexts } from './uiTexts';

export type DialogButton = {
  text: string;
  style?: 'default' | 'cancel' | 'destructive';
  onPress?: () => void;
};

export type Question = {
  title: string;
  message?: string;
  /** Without any, there is one that closes the dialog. */
  buttons?: DialogButton[];
  /** False where the traveller has to choose a button. */
  cancelable?: boolean;
  /** When it is closed without a button and none of them cancels. */
  onDismiss?: () => void;
};

type Props = { question: Question; onAnswer: (button?: DialogButton) => void };

/** The longest pair of titles that fits side by side. */
const ROW_LENGTH = 26;

/** The words and the buttons of a question. */
export function DialogQuestion({ question, onAnswer }: Props) {
  const { title, message, buttons } = question;
  const t = useTexts(uiTexts);
  const choices = buttons?.filter((button) => button.style !== 'cancel') ?? [];
  const cancels = buttons?.filter((button) => button.style === 'cancel') ?? [];
  const inRow =
    buttons?.length === 2 && buttons[0].text.length + buttons[1].text.length <= ROW_LENGTH;
  const kindOf = (button: DialogButton): ButtonProps['kind'] => {
    if (button.style === 'destructive') return 'danger';
    if (button.style === 'cancel') return inRow ? 'secondary' : 'quiet';
    return choices.length === 1 ? 'primary' : 'secondary';
  };
  // Side by side the way on stands last; below each other it stands first.
  const ordered = inRow ? [...cancels, ...choices] : [...choices, ...cancels];
  return (
    <>
      <View style={styles.words}>
        <Text size="title" weight="bold" heading align="center">
          {title}
        </Text>
        {!!message && (
          <Text color="textSecondary" align="center">
            {message}
          </Text>
        )}
      </View>
      <View style={inRow ? styles.row : styles.stack}>
        {ordered.map((button) => (
          <View key={button.text} style={inRow && styles.half}>
            <Button
              wide
              title={button.text}
              kind={kindOf(button)}
              onPress={() => onAnswer(button)}
            />
          </View>
        ))}
        {!ordered.length && <Button wide title={t('ui.ok')} onPress={() => onAnswer()} />}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  words: { gap: space.s },
  // Where letters are large, the last one moves above the first.
  row: { flexDirection: 'row', flexWrap: 'wrap-reverse', gap: space.m },
  half: { flexGrow: 1, maxWidth: '100%' },
  stack: { gap: space.s },
});
