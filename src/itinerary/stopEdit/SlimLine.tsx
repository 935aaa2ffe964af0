import { StyleSheet, View } from 'react-native';

import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

type Props = {
  text: string;
  /** Stands out where the text has it. */
  name: string;
  isRemoved: boolean;
};

/** What is left for a while of a stop that was removed or has moved to another day. */
export function SlimLine({ text, name, isRemoved }: Props) {
  const { colors } = useColors();
  const at = name ? text.indexOf(name) : -1;
  return (
    <View style={[styles.slim, { borderColor: colors.border }]}>
      <Text size="small" color="textSecondary" numberOfLines={1} maxFontSizeMultiplier={1.4}>
        {at < 0 ? (
          text
        ) : (
          <>
            {text.slice(0, at)}
            <Text
              size="small"
              weight="medium"
              color={isRemoved ? 'errorText' : 'text'}
              style={isRemoved && styles.struck}
            >
              {name}
            </Text>
            {text.slice(at + name.length)}
          </>
        )}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  slim: {
    marginHorizontal: space.m,
    marginVertical: space.xs,
    paddingHorizontal: space.m,
    paddingVertical: 6,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderRadius: radius.s,
  },
  struck: { textDecorationLine: 'line-through' },
});
