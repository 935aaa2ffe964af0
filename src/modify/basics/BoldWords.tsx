/*
 * Nests the bold parts as `Text` inside one outer `Text` and leaves the others as plain strings,
 * so that the whole wraps as a single paragraph.
 */
import { Text } from '@/core/ui/Text';
import { boldParts } from '@/trips/words/boldParts';

type Props = { text: string; size?: 'small' | 'body'; testID?: string };

/** Draws a text that marks words with **two stars**. */
export const BoldWords = ({ text, size, testID }: Props) => (
  <Text size={size} color="textSecondary" testID={testID}>
    {boldParts(text).map(({ text: part, bold }, i) =>
      bold ? (
        <Text key={i} size={size} weight="bold">
          {part}
        </Text>
      ) : (
        part
      ),
    )}
  </Text>
);
