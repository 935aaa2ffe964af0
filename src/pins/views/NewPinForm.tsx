/*
 * Collects photos, a note and an icon for a new pin, and saves as soon as an icon is pressed.
 * There is no save button, so photos and note have to be entered before the icon. The search text
 * decides what is listed: matching icons with their names, or every category in a rail of its own
 * with tabs to jump between them. The tabs depend on positions that the categories report when
 * they are laid out.
 */
import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { IconButton } from '@/core/ui/IconButton';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { TextField } from '@/core/ui/TextField';
import { getPinIconsByCategory, type PinIconCategory, pinIconTexts } from '@/trips/words/pinIcons';

import { findPinIcons } from './findPinIcons';
import { PinCategoryTabs } from './PinCategoryTabs';
import { PinIconButton } from './PinIconButton';
import { PinPhotoPickerRow } from './PinPhotoPickerRow';
import { pinViewTexts } from './pinViewTexts';
import type { NewPin } from './useDayMapPinControls';
import { usePickedPhotos } from './usePickedPhotos';

/**
 * Enforced by the text field while typing. The note is trimmed afterwards, so what is saved can
 * only be shorter.
 */
export const LONGEST_NOTE = 500;
/** From one icon to the next. */
const STEP = 52 + space.s;

interface Props {
  /** The pin is on its way: nothing can be changed. */
  busy: boolean;
  /** Answers whether the pin is stored. Otherwise all that was entered stays. */
  onSave: (pin: Omit<NewPin, 'at'>) => Promise<boolean>;
}

/** Photos, a note, and the icon: choosing that makes the pin. */
export function NewPinForm({ busy, onSave }: Props) {
  const t = useTexts(pinViewTexts, pinIconTexts);
  const [note, setNote] = useState('');
  const [query, setQuery] = useState('');
  // Keeps the picked photos and a busy state of its own, which is joined with the busy of the form
  // for the photo row.
  const picked = usePickedPhotos();
  const scroll = useRef<ScrollView>(null);
  // Where each category starts within the scrolled content. A ref is enough, because the values
  // are read on a press and a change needs no new render.
  const tops = useRef<Partial<Record<PinIconCategory, number>>>({});
  // Spaces alone don't count as a search, so the categories stay in view and the button to clear
  // the field stays away.
  const isSearching = !!query.trim();
  // Matches against the translated names, so the results follow the language of the app.
  const found = isSearching ? findPinIcons(query, ({ key }) => t(`map_pin_icon.${key}`)) : [];
  // The photos reach onSave through handOver, joined there with the icon and the trimmed note. The
  // answer of onSave goes back to handOver; the form itself doesn't wait for it.
  const pick = (iconKey: string) =>
    void picked.handOver((photos) => onSave({ iconKey, note: note.trim(), photos }));
  // While busy, pointerEvents keeps touches from the whole form, so a second press on an icon
  // can't save the pin twice. Taps are handled while the keyboard is open, so an icon answers to
  // the first press instead of just closing the keyboard.
  return (
    <View
      aria-busy={busy}
      pointerEvents={busy ? 'none' : 'auto'}
      style={[styles.form, busy && styles.busy]}
    >
      <ScrollView
        ref={scroll}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.content}
      >
        <PinPhotoPickerRow
          photos={picked.photos}
          busy={busy || picked.busy}
          onAdd={(source) => void picked.add(source)}
          onRemove={picked.remove}
        />
        <TextField
          label={t('map_pins.note_label')}
          labelHidden
          placeholder={t('map_pins.note_placeholder')}
          value={note}
          onChangeText={setNote}
          maxLength={LONGEST_NOTE}
          multiline
          style={styles.note}
        />
        <TextField
          label={t('map_pins.search_placeholder')}
          labelHidden
          placeholder={t('map_pins.search_placeholder')}
          icon="search"
          value={query}
          onChangeText={setQuery}
          autoCorrect={false}
          autoCapitalize="none"
          returnKeyType="search"
          trailing={
            isSearching && (
              <IconButton
                icon="close"
                size={18}
                label={t('map_pins.search_clear')}
                onPress={() => setQuery('')}
              />
            )
          }
        />
        <Text size="small" color="textSecondary">
          {isSearching && !found.length
            ? t('map_pins.search_no_results', { query: query.trim() })
            : t('map_pins.choose_icon')}
        </Text>
        {isSearching ? (
          <View style={styles.found}>
            {found.map((icon) => (
              <PinIconButton key={icon.key} icon={icon} named onPick={pick} />
            ))}
          </View>
        ) : (
          getPinIconsByCategory().map(({ category, icons }) => (
            <View
              key={category}
              style={styles.category}
              onLayout={({ nativeEvent }) => {
                // The y is relative to the parent, here the content of the outer ScrollView, and
                // so can be passed to scrollTo as it is. This holds only while the category is a
                // direct child of that content. A category that has not been laid out yet falls
                // back to 0, the top.
                tops.current[category] = nativeEvent.layout.y;
              }}
            >
              <Text size="small" weight="bold" heading>
                {t(`map_pins.category_${category}`)}
              </Text>
              <ScrollView
                horizontal
                showsHorizontalScrollIndicator={false}
                keyboardShouldPersistTaps="handled"
              >
                {/* Two rows, filled from the start. */}
                <View style={[styles.rail, { width: Math.ceil(icons.length / 2) * STEP }]}>
                  {icons.map((icon) => (
                    <PinIconButton key={icon.key} icon={icon} onPick={pick} />
                  ))}
                </View>
              </ScrollView>
            </View>
          ))
        )}
      </ScrollView>
      {!isSearching && (
        <PinCategoryTabs
          onPress={(category) =>
            scroll.current?.scrollTo({ y: tops.current[category] ?? 0, animated: true })
          }
        />
      )}
    </View>
  );
}

/**
 * The rail has no flexDirection, so it runs in columns: the height of two steps holds two icons
 * and the third starts the next column. Seven icons need Math.ceil(7 / 2) = 4 columns, so the rail
 * is four steps wide. A step is the 52 of an icon button plus the gap, and has to follow if that
 * button changes size.
 */
const styles = StyleSheet.create({
  form: { flexShrink: 1 },
  busy: { opacity: 0.5 },
  content: { gap: space.m, paddingHorizontal: space.xl, paddingBottom: space.m },
  note: { minHeight: 50 },
  found: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  category: { gap: space.s },
  rail: { height: 2 * STEP, flexWrap: 'wrap', gap: space.s },
});
