import { Text, type TextProps } from '@/core/ui/Text';
import { baseDirectionMark, languageTextStyle } from './languageDirection';

/** What somebody said or wrote, read in the direction of its language and not of the app's. */
export function LanguageText({
  language,
  style,
  children,
  ...rest
}: TextProps & { language?: string }) {
  return (
    <Text {...rest} style={[style, languageTextStyle(language)]}>
      {baseDirectionMark(language)}
      {children}
    </Text>
  );
}
