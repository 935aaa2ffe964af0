import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { PickerField } from '@/core/ui/PickerField';
import { space } from '@/core/ui/scale';
import { Stepper } from '@/core/ui/Stepper';
import { Text } from '@/core/ui/Text';
import { OLDEST_CHILD } from '@/offers/fields/party';
import { ageText, partyTexts } from '@/offers/fields/partyTexts';
import type { DepartureChildren } from '@/records/departure';

import { childrenLimits, withCount } from './childrenRules';
import { joinTexts } from './joinTexts';

interface Props {
  rules: DepartureChildren;
  /** One for each child; 0 is less than a year. */
  ages: number[];
  onChange: (ages: number[]) => void;
}

/** The children who come along, as far as the agency takes them. */
export function JoinChildren({ rules, ages, onChange }: Props) {
  const t = useTexts(joinTexts, partyTexts);
  const limits = childrenLimits(rules);
  if (!limits) return rules.note ? <Text color="textSecondary">{rules.note}</Text> : null;

  const { youngest, most } = limits;
  const choices = Array.from({ length: OLDEST_CHILD - youngest + 1 }, (_, i) => youngest + i);
  const options = choices.map((age) => ({ value: `${age}`, label: ageText(age) }));
  return (
    <Card style={styles.card}>
      <Stepper
        label={t('agency_departure.children_title')}
        text={rules.note ?? undefined}
        value={ages.length}
        most={most}
        onChange={(count) => onChange(withCount(ages, count, youngest))}
      />
      {ages.length > 0 && (
        <>
          <View style={styles.ages}>
            {ages.map((age, child) => (
              <View key={child} style={styles.age}>
                <PickerField
                  label={t('party.child_number', { number: child + 1 })}
                  options={options}
                  value={`${age}`}
                  onChange={(chosen) =>
                    onChange(ages.map((was, i) => (i === child ? +chosen : was)))
                  }
                />
              </View>
            ))}
          </View>
          <Text size="small" color="textSecondary">
            {t('agency_departure.children_age_hint')}
          </Text>
        </>
      )}
      {!!rules.prices && <Text size="small">{rules.prices}</Text>}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.m },
  ages: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  age: { flexGrow: 1, flexBasis: '45%' },
});
