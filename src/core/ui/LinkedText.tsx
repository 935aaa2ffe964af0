import { StyleSheet } from 'react-native';

import { openLink } from './links';
import { Text, type TextProps } from './Text';

type Props = Omit<TextProps, 'children'> & {
  /** Holds `{{name}}` where the link of that name goes: languages put them at different places. */
  text: string;
  links: Record<string, { title: string; address: string }>;
};

/** A sentence with links to pages outside the app. */
export const LinkedText = ({ text, links, size, ...look }: Props) => (
  <Text size={size} {...look}>
    {text.split(/{{(\w+)}}/).map((part, i) => {
      if (i % 2 === 0) return part;
      const { title, address } = links[part];
      return (
        <Text
          key={part}
          size={size}
          color="link"
          accessibilityRole="link"
          style={styles.link}
          onPress={() => void openLink(address)}
        >
          {title}
        </Text>
      );
    })}
  </Text>
);

// Within a sentence its colour alone doesn't tell a link from the words around it.
const styles = StyleSheet.create({ link: { textDecorationLine: 'underline' } });
