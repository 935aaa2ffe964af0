import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { searchCategories, type SearchCategory } from '../criteria/searchCategories';
import { searchTexts } from '../criteria/searchTexts';

/** What can be searched for, two in a row. */
export function CategoryTiles({ onSelect }: { onSelect: (category: SearchCategory) => void }) {
  const t = useTexts(searchTexts);
  return (
    <View style={styles.tiles}>
      {searchCategories.map((category) => (
        <Card
          key={category.id}
          label={t(category.label)}
          onPress={() => onSelect(category)}
          style={styles.tile}
        >
          <Icon name={category.icon} size={26} color="primary" />
          <Text weight="medium" align="center">
            {t(category.label)}
          </Text>
        </Card>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space.m, paddingVertical: space.s },
  tile: { flexGrow: 1, flexBasis: '45%', alignItems: 'center', gap: space.s },
});
