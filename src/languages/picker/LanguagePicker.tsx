/*
 * Shows a bottom sheet with a search field above the popular languages as chips and the others as
 * rows grouped by region. The text typed is the only state; languageGroups turns it into what is
 * listed, at each render. A press on a chip or a row takes the same path: the parent gets the
 * code, then the sheet is asked to close. Notes and the offline download come ready-made from the
 * parent, so nothing here knows about models.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';

import type { LanguageEntry, LanguageRegion } from '@/core/languages/languageCatalog';
import { languageName } from '@/core/languages/languageNames';
import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { EmptyState } from '@/core/ui/EmptyState';
import { IconButton } from '@/core/ui/IconButton';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { TextField } from '@/core/ui/TextField';

import { LanguageChip } from './LanguageChip';
import { languageGroups } from './languageGroups';
import type { LanguageNote } from './offlineNote';
import { OfflineSaveRow } from './OfflineSaveRow';
import { pickerTexts } from './pickerTexts';
import type { OfflineSave } from './useLanguageOfflineSupport';

type Props = {
  visible: boolean;
  title: string;
  /**
   * Compared by code. With null or nothing, no language is marked.
   */
  selected?: string | null;
  /** The other side's language. */
  exclude?: string;
  /**
   * Called for each language listed, at every render, so it should be a cheap lookup.
   */
  noteFor?: (code: string) => LanguageNote | undefined;
  /**
   * Hidden while one searches, to leave the room to the results.
   */
  save?: OfflineSave;
  /**
   * Called before onClose, while the sheet is still open.
   */
  onSelect: (code: string) => void;
  onClose: () => void;
};

/**
 * 'East Asia' becomes 'audio.region_east_asia'. The cast silences the compiler, so a new region
 * needs its text added to pickerTexts by hand.
 */
const regionKey = (region: LanguageRegion) =>
  `audio.region_${region.toLowerCase().replace(' ', '_')}` as keyof typeof pickerTexts.rows;

/** One language among all that the app translates. Choosing closes it. */
export function LanguagePicker({ visible, title, onClose, ...choice }: Props) {
  // Follows the window when the phone is turned: 85% of 800 is 680.
  const { height } = useWindowDimensions();
  return (
    <BottomSheet visible={visible} title={title} scroll={false} padded={false} onClose={onClose}>
      {/* As high with few results as with all, so that the field stays where it is. */}
      <View style={[styles.content, { height: height * 0.85 }]}>
        <Languages {...choice} onClose={onClose} />
      </View>
    </BottomSheet>
  );
}

/**
 * Holds the query below the sheet, so that typing renders the list again but not the sheet around
 * it.
 */
function Languages({
  selected,
  exclude,
  noteFor,
  save,
  onSelect,
  onClose,
}: Omit<Props, 'visible' | 'title'>) {
  const t = useTexts(pickerTexts);
  const [query, setQuery] = useState('');
  const { popular, groups } = languageGroups(query, exclude);
  // Trimmed as in languageGroups, so that both agree on what a search is. Blanks alone leave the
  // regions standing, though the clear button already shows, since it looks at the raw text.
  const searches = query.trim() !== '';
  // Counts chips and rows together: 'chinese' finds one popular language and two others, so the
  // heading says 3. Zero during a search brings up the empty state instead.
  const count = popular.length + groups.reduce((sum, { languages }) => sum + languages.length, 0);
  // Builds what chips and rows have in common, so that both choose and annotate alike.
  const choiceOf = ({ code }: LanguageEntry) => ({
    onPress() {
      onSelect(code);
      onClose();
    },
    note: noteFor?.(code),
  });
  return (
    <>
      <View style={styles.search}>
        <TextField
          label={t('audio.search_language')}
          labelHidden
          placeholder={t('audio.search_language')}
          icon="search"
          value={query}
          onChangeText={setQuery}
          autoCapitalize="none"
          autoCorrect={false}
          returnKeyType="search"
          trailing={
            !!query && (
              <IconButton
                icon="close"
                size={20}
                label={t('audio.clear_search')}
                onPress={() => setQuery('')}
              />
            )
          }
        />
      </View>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.list}>
        {save && !searches && <OfflineSaveRow {...save} />}
        {searches && !count && <EmptyState icon="search" title={t('audio.no_languages_found')} />}
        {count > 0 && (searches || popular.length > 0) && (
          <Text heading size="small" weight="bold" color="textSecondary" style={styles.heading}>
            {searches ? t('audio.search_results', { count }) : t('audio.popular_languages')}
          </Text>
        )}
        {popular.length > 0 && (
          <View style={styles.chips}>
            {popular.map((entry) => (
              <LanguageChip
                key={entry.code}
                entry={entry}
                selected={entry.code === selected}
                {...choiceOf(entry)}
              />
            ))}
          </View>
        )}
        {groups.map(({ region, languages }) => (
          <RowGroup key={region ?? 'found'} title={region && t(regionKey(region))}>
            {languages.map((entry) => {
              // Taken apart, not spread as for the chip, because a row wants a colour in its note
              // where the chip works it out from isGood.
              const { note, onPress } = choiceOf(entry);
              const name = languageName(entry.code);
              return (
                <Row
                  key={entry.code}
                  role="radio"
                  leading={<Text size="title">{entry.flag}</Text>}
                  title={entry.nativeName}
                  text={name === entry.nativeName ? undefined : name}
                  note={note && { ...note, color: note.isGood && 'priceLowest' }}
                  checked={entry.code === selected}
                  onPress={onPress}
                />
              );
            })}
          </RowGroup>
        ))}
      </ScrollView>
    </>
  );
}

/**
 * The heading's negative margin takes back part of the list's gap, so that it sits closer to the
 * languages it names than to what is above.
 */
const styles = StyleSheet.create({
  content: { flexShrink: 1 },
  search: { paddingHorizontal: space.xl, paddingVertical: space.s },
  list: { gap: space.l, paddingHorizontal: space.xl, paddingVertical: space.s },
  heading: { paddingHorizontal: space.s, marginBottom: -space.s },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
