/*
 * Draws two steppers, for adults and for children, and beneath them a row for each child to choose
 * an age. It holds no party of its own: a change goes out through onChange as a new Party and
 * shows once the caller passes that party back in. The array of ages is also the count of
 * children, so a step there goes through withChildren, which cuts from the end or adds children of
 * the usual age.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { ChoiceRow } from '@/core/ui/ChoiceRow';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { Stepper } from '@/core/ui/Stepper';
import type { Party } from '@/records/flightOffer';

import { MOST_ADULTS, OLDEST_CHILD, withChildren } from './party';
import { ageText, partyTexts } from './partyTexts';

/**
 * Both ends count, hence the one added to the length: with 17 as the oldest there are 18 choices,
 * 0 to 17.
 */
const AGES = Array.from({ length: OLDEST_CHILD + 1 }, (_, age) => age);

type Props = {
  party: Party;
  onChange: (party: Party) => void;
  mostAdults?: number;
  mostChildren?: number;
  /** Until somebody says how old a new child is. */
  usualAge?: number;
  /** Off where only their number counts. */
  withAges?: boolean;
  disabled?: boolean;
};

/** Who comes along. */
export function PartyPicker({
  party,
  onChange,
  mostAdults = MOST_ADULTS,
  mostChildren = 8,
  usualAge,
  withAges = true,
  disabled = false,
}: Props) {
  const t = useTexts(partyTexts);
  const { adults, children } = party;
  // When disabled, both limits become the present value: 3 adults give least 3 and most 3, which
  // leaves no step to take.
  const range = (now: number, least: number, most: number) =>
    disabled ? { least: now, most: now } : { least, most };
  return (
    <RowGroup>
      <View style={styles.count}>
        <Stepper
          label={t('party.adults')}
          text={t('party.adults_hint')}
          value={adults}
          {...range(adults, 1, mostAdults)}
          onChange={(count) => onChange({ ...party, adults: count })}
        />
      </View>
      <View style={styles.count}>
        <Stepper
          label={t('party.children')}
          text={t('party.children_hint')}
          value={children.length}
          {...range(children.length, 0, mostChildren)}
          onChange={(count) => onChange(withChildren(party, count, usualAge))}
        />
      </View>
      {withAges &&
        children.map((age, i) => (
          <ChoiceRow
            key={i}
            title={t('party.child_number', { number: i + 1 })}
            options={AGES.map((one) => ({ value: `${one}`, label: ageText(one) }))}
            selected={`${age}`}
            value={ageText(age)}
            disabled={disabled}
            onSelect={(chosen) =>
              onChange({
                ...party,
                children: children.map((was, at) => (at === i ? +chosen : was)),
              })
            }
          />
        ))}
    </RowGroup>
  );
}

const styles = StyleSheet.create({
  count: { paddingHorizontal: space.l, paddingVertical: space.s },
});
