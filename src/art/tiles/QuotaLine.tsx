import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { StyledImageQuota } from '@/records/styledMap';

import { styledImageTexts } from '../styles/styledImageTexts';

/** What is left of the month, and how long a painting takes. */
export function QuotaLine({ quota }: { quota: StyledImageQuota | null }) {
  const t = useTexts(styledImageTexts);
  const limit = quota?.monthly_limit;
  if (!quota || !limit) return null;
  return (
    <View style={styles.lines}>
      <Text
        size="small"
        align="center"
        weight="medium"
        color={quota.quota_exceeded ? 'link' : 'textSecondary'}
      >
        {quota.quota_exceeded
          ? t('styled_image.quota_exceeded', { limit })
          : t('styled_image.quota_remaining', { remaining: quota.remaining ?? 0, limit })}
      </Text>
      <Text size="caption" align="center" color="textSecondary">
        {t('styled_image.generation_time_notice')}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({ lines: { gap: space.xs } });
