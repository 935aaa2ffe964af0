import { StyleSheet } from 'react-native';

import { Text, type TextProps } from '@/core/ui/Text';
import { baseDirectionMark, languageTextStyle } from './languageDirection';

/** For the voice of screen readers. Views of a phone have no language of their own. */
const spokenIn = (language?: string) =>
  (language && language !== 'auto' ? { lang: language } : {}) as TextProps;

type Props = TextProps & {
  language?: string;
  /** More is on its way: a cursor stands at its end. */
  grows?: boolean;
};

/** What somebody said or wrote, read in the direction of its language and not of the app's. */
export function LanguageText({ language, grows = false, style, children, ...rest }: Props) {
  return (
    <Text
      // The cursor is no word: phones read the label instead, and browsers leave out what is hidden.
      accessibilityLabel={grows && typeof children === 'string' ? children : undefined}
      {...rest}
      {...spokenIn(language)}
      style={[style, languageTextStyle(language)]}
    >
      {baseDirectionMark(language)}
      {children}
      {grows && (
        <Text aria-hidden size={rest.size} color={rest.color} style={styles.cursor}>
          |
        </Text>
      )}
    </Text>
  );
}

const styles = StyleSheet.create({ cursor: { opacity: 0.5 } });
