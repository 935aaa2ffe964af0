/*
 * Shows the facts of one trip as fields without a save button. Each field draws its part of
 * `value` from `useTripForm` and hands edits back through `change`, while `SaveStatus` at the
 * bottom tells how far the saving is. The dates take another way: `TripDatesRow` has its own sheet
 * and reports the changed trip straight to `onPreferenceUpdate`. The outer component waits for a
 * trip and then mounts one inner form for each trip id.
 */
import type { ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { useTexts } from '@/core/texts/useTexts';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { TextField } from '@/core/ui/TextField';
import { router } from '@/core/ui/router';
import { useColors } from '@/core/ui/useColors';
import { PlaceField } from '@/maps/places/PlaceField';
import { partyOf } from '@/offers/fields/party';
import { PartyPicker } from '@/offers/fields/PartyPicker';
import { partyTexts } from '@/offers/fields/partyTexts';
import type { Trip } from '@/records/trip';
import { FocusTagsCategorySelector } from '@/trips/tags/FocusTagsCategorySelector';

import { basicInfoTexts } from './basicInfoTexts';
import { SaveStatus } from './SaveStatus';
import { TripDatesRow } from './TripDatesRow';
import { useTripForm } from './useTripForm';

/**
 * The keys are field names of the trip and are used as such in `value` and `change`. Their order
 * here is the order on the screen, and each text serves as both label and placeholder.
 */
const FLIGHTS = {
  arrival_from: 'user_trip_editor.departure_airport',
  arrival_to: 'user_trip_editor.arrival_airport',
  departure_from: 'user_trip_editor.departure_return_airport',
  departure_to: 'user_trip_editor.arrival_return_airport',
} as const;

type BasicInfoFormProps = {
  /** One of the traveller's own trips, or none while it loads. */
  preference: Trip | null | undefined;
  /** Takes the backend's whole record after each save, also after the form is gone. */
  onPreferenceUpdate: (changed: Trip) => void;
  /** Stands in another screen, which scrolls it. */
  embedded?: boolean;
  disabled?: boolean;
  /** New dates have set the assistant to work. Without it, the trip's own page opens. */
  onReplanStarted?: (tripId: number) => void;
};

/** The facts of a trip: its name, dates, travellers, interests and flights. They save themselves. */
export function BasicInfoForm({ preference, ...props }: BasicInfoFormProps) {
  // Stands before the early return, because hooks have to run in the same order on each render,
  // with or without a trip.
  const { colors } = useColors();
  if (!preference)
    return <ActivityIndicator size="large" color={colors.primary} style={styles.waiting} />;
  // The key gives another trip a fresh form, so no edits of the last one are carried over. A newer
  // record of the same trip keeps its id, and with it the mounted form and what is being typed.
  return <TripForm key={preference.id} trip={preference} {...props} />;
}

/**
 * Defined outside the component, so the default is the same function on each render.
 */
const openTrip = (tripId: number) => router.dismissTo(`/user-trip/${tripId}`);

/**
 * Lays out the fields and turns the picker's party back into trip fields. The number of children
 * is the length of the picker's list; the ages are shown and sent only if the trip has a list of
 * them. With ages [6, 9] and one child taken away, the change holds `no_of_kids` 1 and
 * `children_ages` [6]; without a list it holds the number alone.
 */
function TripForm({
  trip,
  onPreferenceUpdate,
  embedded = false,
  disabled = false,
  onReplanStarted = openTrip,
}: Omit<BasicInfoFormProps, 'preference'> & { trip: Trip }) {
  const t = useTexts(basicInfoTexts, partyTexts);
  // `save` is what the error notice calls to try again. `failure` gives that notice its reason,
  // with the general text for a failed save as the fallback.
  const { value, status, failure, change, save } = useTripForm(trip, onPreferenceUpdate);
  return (
    <View testID="basic-info-form" style={styles.form}>
      {status === 'error' && (
        <ErrorNotice
          text={getNetworkErrorMessage(failure, t('user_trip_editor.save_error'))}
          onRetry={save}
        />
      )}
      <TextField
        label={t('user_trip_editor.trip_name')}
        placeholder={trip.trip?.name || t('user_trip_editor.trip_name_placeholder')}
        value={value.name}
        onChangeText={(name) => change({ name })}
        editable={!disabled}
      />
      <Field label={t('user_trip_editor.dates')}>
        <TripDatesRow
          trip={trip}
          disabled={disabled}
          onTripUpdate={onPreferenceUpdate}
          onReplanStarted={onReplanStarted}
        />
      </Field>
      <Field label={t('party.travelers')}>
        <PartyPicker
          party={partyOf(value.no_of_adults, value.no_of_kids, value.children_ages)}
          withAges={!!value.children_ages}
          disabled={disabled}
          onChange={({ adults, children }) =>
            change({
              no_of_adults: adults,
              no_of_kids: children.length,
              ...(value.children_ages && { children_ages: children }),
            })
          }
        />
      </Field>
      <Field label={t('user_trip_editor.travel_interests')} testID="focus-tags-container">
        <FocusTagsCategorySelector
          selectedTags={value.focus_tags}
          onTagsChange={(focus_tags) => change({ focus_tags })}
          disabled={disabled}
        />
      </Field>
      {(Object.keys(FLIGHTS) as (keyof typeof FLIGHTS)[]).map((field) => (
        <PlaceField
          key={field}
          label={t(FLIGHTS[field])}
          placeholder={t(FLIGHTS[field])}
          value={{ text: value[field] }}
          onChange={({ text }) => change({ [field]: text })}
          types="cities"
          needsPosition={false}
          disabled={disabled}
        />
      ))}
      <SaveStatus status={status} hint={embedded} />
    </View>
  );
}

/**
 * Puts a heading over controls that are given no label of their own here. `TextField` and
 * `PlaceField` take theirs as a prop and stand without it.
 */
const Field = ({ label, ...view }: { label: string; testID?: string; children: ReactNode }) => (
  <View style={styles.field} testID={view.testID}>
    <Text size="small" weight="medium" color="textSecondary">
      {label}
    </Text>
    {view.children}
  </View>
);

/**
 * Inside a scrolling parent `flex: 1` may find no height to fill, so the minimum keeps room for
 * the spinner.
 */
const styles = StyleSheet.create({
  waiting: { flex: 1, minHeight: 120 },
  form: { gap: space.xl },
  field: { gap: 6 },
});
