import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';
import { pushOnce } from '@/core/ui/pushOnce';
import { useColors } from '@/core/ui/useColors';
import { useSplitView } from '@/core/ui/useLayout';

import { searchTexts } from '../criteria/searchTexts';
import type { ResultsRoute } from '../forms/searchForm.types';
import { CategoryPicker } from './CategoryPicker';
import { searchViews } from './searchViews';
import { useOpenedSearch } from './useOpenedSearch';

/** One form for each thing to search for. A wide window has room for what it finds beside it. */
export function SearchScreen() {
  const t = useTexts(searchTexts);
  const { colors } = useColors();
  const { top } = useSafeAreaInsets();
  const { isSplitView } = useSplitView();
  const { category, address, isAsked, count, select } = useOpenedSearch();
  const [found, setFound] = useState({ by: '', count: 0, address: {} });
  const { Form, Results } = searchViews[category.id];

  const show = (results: ResultsRoute) =>
    isSplitView
      ? setFound({ by: category.id, count: found.count + 1, address: results.params })
      : void pushOnce(results);
  return (
    <View style={[styles.halves, { backgroundColor: colors.background }]}>
      <View style={styles.half}>
        <Form
          key={`${category.id} ${count}`}
          title={t(category.title)}
          categories={<CategoryPicker selected={category} onSelect={select} />}
          address={address}
          isAsked={isAsked}
          onFound={show}
        />
      </View>
      {isSplitView && (
        <View
          style={[styles.half, styles.pane, { paddingTop: top, borderColor: colors.separator }]}
        >
          {Results && found.by === category.id ? (
            <Results key={found.count} address={found.address} />
          ) : (
            <EmptyState
              icon={Results ? 'search' : category.icon}
              text={t(Results ? 'search.results_pane_empty' : 'search.at_partner')}
            />
          )}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  halves: { flex: 1, flexDirection: 'row' },
  half: { flex: 1, minWidth: 0 },
  pane: { justifyContent: 'center', borderStartWidth: StyleSheet.hairlineWidth },
});
