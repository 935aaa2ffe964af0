/*
 * Draws a text in one colour, with the first occurrence of the emphasis in bold.
 */
import { Text } from '@/core/ui/Text';
import type { ColorName } from '@/core/ui/themeColors';

type Props = {
  text: string;
  /** The part of the text that stands out. */
  emphasis?: string;
  color: ColorName;
};

export function Sentence({ text, emphasis = '', color }: Props) {
  // An empty emphasis would be found at 0, so it counts as missing and the text stays plain.
  const at = emphasis ? text.indexOf(emphasis) : -1;
  return at < 0 ? (
    <Text tinted color={color}>
      {text}
    </Text>
  ) : (
    <Text tinted color={color}>
      {text.slice(0, at)}
      <Text tinted color={color} weight="bold">
        {emphasis}
      </Text>
      {text.slice(at + emphasis.length)}
    </Text>
  );
}
