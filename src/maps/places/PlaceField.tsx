/*
 * Edits a whole place, its text together with its id and position, by joining a text field with a
 * list of suggestions. The parent holds the place; the search hook turns typing and picks into
 * changes of it and gives back what was found. Focus decides what is listed, and its loss counts
 * only after a delay, so that a press on a suggestion can land first. Where places cannot be
 * searched, each edit hands the parent a place made of text alone.
 */
import { useEffect, useRef, useState } from 'react';
import { ActivityIndicator, StyleSheet, type TextInput, View } from 'react-native';

import { useIsInChina } from '@/core/location/useIsInChina';
import { useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { TextField } from '@/core/ui/TextField';
import { useColors } from '@/core/ui/useColors';
import { clock } from '@/platform/clock/clock';

import type { PlaceFieldProps } from './place.types';
import { PlaceSuggestions } from './PlaceSuggestions';
import { placeTexts } from './placeTexts';
import { canSearchPlaces } from './search/placeService';
import { usePlaceSearch } from './search/usePlaceSearch';

/** A press on the list takes the focus from the field before it counts. */
const PRESS_MS = 250;

/** The field for a place. Its suggestions stand below it and move what follows down. */
export function PlaceField(props: PlaceFieldProps) {
  const t = useTexts(placeTexts);
  const { colors } = useColors();
  const { isInChina } = useIsInChina();
  const { search, isLocating, isSearching, ...found } = usePlaceSearch({ ...props, isInChina });
  const field = useRef<TextInput>(null);
  // Three states, because a field never focused differs from one that was left. With "not yet",
  // places found by a search on mounting may show, but the phone's location is not offered. With
  // "gone", both are hidden unless the phone is still being located.
  const [focus, setFocus] = useState<'not yet' | 'here' | 'gone'>('not yet');
  // Cancels the timer of the last blur, and does nothing until there has been one.
  const leaving = useRef(() => {});
  useEffect(() => () => leaving.current(), []);

  const canSearch = canSearchPlaces(isInChina);
  const { value, onChange, noResultsText = t('place_search.no_results') } = props;
  // `isLocating` keeps the row while the phone is looked for, even after the focus has gone. Any
  // text removes it.
  const offersHere =
    canSearch && !!props.allowsCurrentLocation && (focus === 'here' || isLocating) && !value.text;
  // Hides the places without discarding them, so the same list is back on the next focus.
  const offersPlaces = focus !== 'gone' && found.places.length > 0;

  // The caller has already started the pick, so the blur that closes the keyboard does not delay
  // it.
  const choose = (pick: Promise<void>) => {
    field.current?.blur();
    void pick;
  };
  return (
    <View style={styles.field}>
      <TextField
        ref={field}
        label={props.label}
        labelHidden={props.labelHidden}
        icon={props.icon ?? 'search'}
        value={value.text}
        onChangeText={canSearch ? search.edit : (text) => onChange({ text })}
        placeholder={props.placeholder ?? t('place_search.placeholder')}
        editable={!props.disabled}
        autoCapitalize={canSearch ? 'none' : undefined}
        autoCorrect={!canSearch}
        hint={found.failure ?? (found.isEmpty ? noResultsText : undefined)}
        onFocus={() => {
          // Without this, a blur less than 250 ms ago would still set "gone" and hide the list
          // under a focused field.
          leaving.current();
          setFocus('here');
          search.focus();
        }}
        onBlur={() => {
          // The list stays for 250 ms after the blur. Hiding it at once would remove the row
          // before its press counts.
          leaving.current = clock.after(PRESS_MS, () => setFocus('gone'));
        }}
        trailing={
          isSearching && <ActivityIndicator color={colors.primary} style={styles.waiting} />
        }
        testID={props.testID}
      />
      {(offersHere || offersPlaces) && (
        <PlaceSuggestions
          places={found.places}
          here={offersHere ? t('place_search.current_location') : undefined}
          isLocating={isLocating}
          onPick={(place) => choose(search.pick(place))}
          onPickHere={(label) => choose(search.pickCurrentLocation(label))}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ field: { gap: space.s }, waiting: { marginEnd: space.l } });
