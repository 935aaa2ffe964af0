import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { PickerModal } from '@/core/ui/PickerModal';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { Stepper } from '@/core/ui/Stepper';
import type { Party } from '@/records/flightOffer';

import { MOST_ADULTS, OLDEST_CHILD, withChildren } from './party';
import { ageText, partyTexts } from './partyTexts';

const AGES = Array.from({ length: OLDEST_CHILD + 1 }, (_, age) => age);

type Props = {
  party: Party;
  onChange: (party: Party) => void;
  mostAdults?: number;
  mostChildren?: number;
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
  withAges = true,
  disabled = false,
}: Props) {
  const t = useTexts(partyTexts);
  const [asked, setAsked] = useState<number | null>(null);
  const { adults, children } = party;
  const range = (now: number, least: number, most: number) =>
    disabled ? { least: now, most: now } : { least, most };
  return (
    <>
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
            onChange={(count) => onChange(withChildren(party, count))}
          />
        </View>
        {withAges &&
          children.map((age, i) => (
            <Row
              key={i}
              opens
              title={t('party.child_number', { number: i + 1 })}
              value={ageText(age)}
              disabled={disabled}
              onPress={() => setAsked(i)}
            />
          ))}
      </RowGroup>
      <PickerModal
        visible={asked !== null}
        title={t('party.child_number', { number: (asked ?? 0) + 1 })}
        options={AGES.map((age) => ({ value: `${age}`, label: ageText(age) }))}
        selectedValue={`${children[asked ?? 0]}`}
        onSelect={(age) =>
          onChange({ ...party, children: children.map((was, i) => (i === asked ? +age : was)) })
        }
        onClose={() => setAsked(null)}
      />
    </>
  );
}

const styles = StyleSheet.create({
  count: { paddingHorizontal: space.l, paddingVertical: space.s },
});
