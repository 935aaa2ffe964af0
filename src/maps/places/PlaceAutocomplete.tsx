/*
 * Joins a search field with its suggestions: typing goes to the place search, and what it finds
 * comes back as rows below the field. The text itself belongs to the parent, which passes it in as
 * `value`. While the field is empty and in use, a row for the phone's own location can be offered
 * too. Loss of focus takes effect after a delay, so that this row is still there when a press on
 * it lands. Where places cannot be searched, typing goes straight to the parent.
 */
import { useEffect, useRef, useState } from 'react';
import { ActivityIndicator, type TextInput, View } from 'react-native';

import { useIsInChina } from '@/core/location/useIsInChina';
import { useTexts } from '@/core/texts/useTexts';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { TextField } from '@/core/ui/TextField';
import { useColors } from '@/core/ui/useColors';
import { clock } from '@/platform/clock/clock';

import type { PlaceAutocompleteProps } from './place.types';
import { placeTexts } from './placeTexts';
import { canSearchPlaces } from './search/placeService';
import { usePlaceSearch, wordsOf } from './search/usePlaceSearch';

/** A press on the list takes the focus from the field before it counts. */
const PRESS_MS = 250;

/** The field for a place. Its suggestions stand below it and move what follows down. */
export function PlaceAutocomplete(props: PlaceAutocompleteProps) {
  const t = useTexts(placeTexts);
  const { colors } = useColors();
  const { isInChina } = useIsInChina();
  const search = usePlaceSearch({ ...props, isInChina });
  const field = useRef<TextInput>(null);
  const [focused, setFocused] = useState(false);
  // Cancels the pending timer of the last blur. It starts as an empty function so that it can be
  // called without a check.
  const closing = useRef(() => {});
  // Reads the ref at unmount and not at mount, so it is the latest timer that gets cancelled.
  useEffect(() => () => closing.current(), []);

  const canSearch = canSearchPlaces(isInChina);
  const { label, labelHidden, value, disabled, testID, onDropdownVisibleChange } = props;
  const here = props.currentLocationLabel ?? t('place_search.current_location');
  // `isLocating` keeps the busy row in place after the press has taken the focus away. Any text in
  // the field removes it.
  const offersHere =
    canSearch && !!props.showCurrentLocation && (focused || search.isLocating) && !value;
  const isOpen = offersHere || search.places.length > 0;
  // Reports once after mounting and then on each change. A parent that passes a new function on
  // every render is told again each time.
  useEffect(() => onDropdownVisibleChange?.(isOpen), [isOpen, onDropdownVisibleChange]);

  // The pick has already begun when its promise arrives here, so the blur cannot hold it up.
  // Nothing waits for its end.
  const choose = (pick: Promise<void>) => {
    field.current?.blur();
    void pick;
  };
  return (
    <View style={{ gap: space.s }}>
      <TextField
        ref={field}
        label={label}
        labelHidden={labelHidden}
        icon="search"
        value={value}
        onChangeText={canSearch ? search.edit : props.onChange}
        placeholder={props.placeholder ?? t('place_search.placeholder')}
        editable={!disabled}
        autoCapitalize={canSearch ? 'none' : undefined}
        autoCorrect={!canSearch}
        hint={search.failure ?? (search.isEmpty ? props.noResultsText : undefined)}
        onFocus={() => {
          // Coming back within 250 ms must stop the old timer, or it would mark the field as left
          // while it has the focus.
          closing.current();
          setFocused(true);
          search.focus();
          props.onFocus?.();
        }}
        onBlur={() => {
          // After a blur at 0 ms, a press at 100 ms still finds the location row, which goes at
          // 250 ms.
          closing.current = clock.after(PRESS_MS, () => setFocused(false));
        }}
        trailing={search.isSearching && <ActivityIndicator color={colors.primary} />}
        testID={testID}
      />
      {isOpen && (
        <RowGroup>
          {offersHere && (
            <Row
              icon="locate"
              title={here}
              busy={search.isLocating}
              onPress={() => choose(search.pickCurrentLocation(here))}
            />
          )}
          {search.places.map((place, i) => {
            // A suggestion without a `placeId` falls back to its position in the list as its key.
            const { text, secondaryText } = wordsOf(place);
            return (
              <Row
                key={place.placePrediction.placeId ?? i}
                icon="pin"
                title={text}
                text={secondaryText}
                onPress={() => choose(search.pick(place))}
              />
            );
          })}
        </RowGroup>
      )}
    </View>
  );
}
