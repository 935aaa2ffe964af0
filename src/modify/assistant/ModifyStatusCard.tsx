import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { assistantTexts } from './assistantTexts';

type Props = {
  /** The assistant's reason, in its own words. */
  detail?: string | null;
  /** The field where the wish for the whole trip stands again. */
  field?: string;
  /** Wishes for single days wait in the tray again. */
  hasNotes?: boolean;
  onPlanNewTrip?: () => void;
};

/** The assistant has turned the last request down. */
export function ModifyStatusCard({ detail, onPlanNewTrip, ...wishes }: Props) {
  const t = useTexts(assistantTexts);
  // Nothing moves while the wish is rewritten.
  const [{ field, hasNotes }] = useState(wishes);
  return (
    <Card>
      <View aria-live="polite" style={styles.words}>
        <View style={styles.head}>
          <Icon name="error" size={20} color="error" />
          <Text weight="bold" style={styles.title}>
            {t('modify.status_rejected_title')}
          </Text>
        </View>
        {!!detail && <Text>{detail}</Text>}
        {!!field && (
          <Text size="small" color="textSecondary">
            {t('modify.status_rejected_field', { field })}
          </Text>
        )}
        {hasNotes && (
          <Text size="small" color="textSecondary">
            {t('modify.status_rejected_body', { request: t('modify.tray_title') })}
          </Text>
        )}
      </View>
      {onPlanNewTrip && (
        <View style={styles.action}>
          <Button
            small
            kind="secondary"
            icon="add"
            title={t('modify.status_rejected_plan_new_trip')}
            onPress={onPlanNewTrip}
          />
        </View>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  words: { gap: space.s },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  title: { flex: 1 },
  action: { flexDirection: 'row', marginTop: space.m },
});
