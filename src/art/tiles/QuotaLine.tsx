import { Pressable, StyleSheet, View } from 'react-native';

import { useAuth } from '@/core/session/useAuth';
import { canSignInToLiftLimits } from '@/core/session/tiers';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { StyledImageQuota } from '@/records/styledMap';

import { styledImageTexts } from '../styles/styledImageTexts';

interface Props {
  quota: StyledImageQuota | null;
  /** Leads guests who have used up theirs to an account. */
  signIn?: () => void;
}

/** What is left of the month, and how long a painting takes. */
export function QuotaLine({ quota, signIn }: Props) {
  const t = useTexts(styledImageTexts, commonTexts);
  const { user } = useAuth();
  const limit = quota?.monthly_limit;
  if (!quota || !limit) return null;
  const isSpent = quota.quota_exceeded;
  const left = isSpent
    ? t('styled_image.quota_exceeded', { limit })
    : t('styled_image.quota_remaining', { remaining: quota.remaining ?? 0, limit });
  const leadsOn = isSpent && !!signIn && canSignInToLiftLimits(user);
  const line = (
    <Text size="small" align="center" weight="medium" color={isSpent ? 'link' : 'textSecondary'}>
      {leadsOn ? `${left} · ${t('common.sign_in')}` : left}
    </Text>
  );
  return (
    <View style={styles.lines}>
      {leadsOn ? (
        <Pressable accessibilityRole="button" hitSlop={12} onPress={signIn}>
          {line}
        </Pressable>
      ) : (
        line
      )}
      <Text size="caption" align="center" color="textSecondary">
        {t('styled_image.generation_time_notice')}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({ lines: { gap: space.xs } });
