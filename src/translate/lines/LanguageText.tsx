import { Text, type TextProps } from '@/core/ui/Text';
import { baseDirectionMark, languageTextStyle } from './languageDirection';

/** For the voice of screen readers. Views of a phone have no language of their own. */
const spokenIn = (language?: string) =>
  (language && language !== 'auto' ? { lang: language } : {}) as TextProps;

/** What somebody said or wrote, read in the direction of its language and not of the app's. */
export function LanguageText({
  language,
  style,
  children,
  ...rest
}: TextProps & { language?: string }) {
  return (
    <Text {...rest} {...spokenIn(language)} style={[style, languageTextStyle(language)]}>
      {baseDirectionMark(language)}
      {children}
    </Text>
  );
}
