import { Text, type TextProps } from '@/core/ui/Text';

type Props = Omit<TextProps, 'children'> & {
  text: string;
  /** The part of the text that stands out. */
  emphasis?: string;
  emphasisColor?: TextProps['color'];
};

export function Sentence({ text, emphasis = '', color, emphasisColor = color, ...look }: Props) {
  const at = emphasis ? text.indexOf(emphasis) : -1;
  return at < 0 ? (
    <Text tinted color={color} {...look}>
      {text}
    </Text>
  ) : (
    <Text tinted color={color} {...look}>
      {text.slice(0, at)}
      <Text tinted color={emphasisColor} weight="bold">
        {emphasis}
      </Text>
      {text.slice(at + emphasis.length)}
    </Text>
  );
}
