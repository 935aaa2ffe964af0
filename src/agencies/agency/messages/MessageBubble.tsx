import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { pushOnce } from '@/core/ui/pushOnce';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { AgencyMessage } from '@/records/agency';

import { AgencyPlanCard } from './AgencyPlanCard';
import { messageTexts } from './messageTexts';

interface Props {
  message: AgencyMessage;
  agencyName: string;
}

/** A message, with the group or the plan that the agency offers in it. */
export function MessageBubble({ message, agencyName }: Props) {
  const t = useTexts(messageTexts);
  const { colors } = useColors();
  const { from, body, departure, plan } = message;
  const isOwn = from === 'traveler';
  return (
    <View
      style={[
        styles.bubble,
        isOwn ? styles.own : styles.theirs,
        { backgroundColor: isOwn ? colors.buttonPrimary : colors.cardBackground },
        plan && styles.withPlan,
      ]}
    >
      {!!body && (
        <Text selectable color={isOwn ? 'buttonText' : 'text'}>
          {body}
        </Text>
      )}
      {departure && (
        <Button
          small
          wide
          kind="secondary"
          title={`${t('agency_market.thread.join')} · ${departure.name}`}
          onPress={() => pushOnce(`/departure/${encodeURIComponent(departure.short_token)}`)}
        />
      )}
      {plan && <AgencyPlanCard plan={plan} agencyName={agencyName} />}
    </View>
  );
}

const styles = StyleSheet.create({
  bubble: { maxWidth: '82%', gap: space.m, padding: space.m, borderRadius: radius.l },
  own: { alignSelf: 'flex-end', borderEndEndRadius: radius.s / 2 },
  theirs: { alignSelf: 'flex-start', borderEndStartRadius: radius.s / 2 },
  withPlan: { width: '88%', maxWidth: 420 },
});
