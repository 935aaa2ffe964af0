import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { NUVI } from '@/plan/nuvi/activity';
import type { RejectionHelp } from '@/records/draft';

import { assistantTexts } from './assistantTexts';

type Props = {
  /** What the assistant says: why not, a question back, or the answer to one. */
  detail?: string | null;
  /** The field where the wish for the whole trip stands again. */
  field?: string;
  /** Wishes for single days wait in the tray again. */
  hasNotes?: boolean;
  /** Where the wish comes true instead. */
  help?: RejectionHelp['kind'];
  onHelp?: () => void;
};

const helps = {
  new_trip: { icon: 'add', title: 'modify.status_rejected_plan_new_trip' },
  stay: { icon: 'hotel', title: 'modify.status_rejected_choose_hotel' },
  travelers: { icon: 'users', title: 'modify.status_rejected_change_travelers' },
  is_so: null,
} as const;

/** The last request has changed nothing. */
export function ModifyStatusCard({ detail, help, onHelp, ...wishes }: Props) {
  const t = useTexts(assistantTexts);
  // Nothing moves while the wish is rewritten.
  const [{ field, hasNotes }] = useState(wishes);
  const way = help && helps[help];
  return (
    <Card>
      <View aria-live="polite" style={styles.words}>
        {detail ? (
          <View>
            <Text size="small" weight="bold" color="primary">
              {NUVI}
            </Text>
            <Text>{detail}</Text>
          </View>
        ) : (
          <View style={styles.head}>
            <Icon name="error" size={20} color="error" />
            <Text weight="bold" style={styles.title}>
              {t('modify.status_rejected_title')}
            </Text>
          </View>
        )}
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
      {way && onHelp && (
        <View style={styles.action}>
          <Button small kind="secondary" icon={way.icon} title={t(way.title)} onPress={onHelp} />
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
