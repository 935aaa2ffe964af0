import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { formatPercent } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { ProgressBar } from '@/core/ui/ProgressBar';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { downloadCenterTexts } from '@/saving/center/downloadCenterTexts';

import type { DownloadBubble } from './downloadBubble';

type RunningProps = NonNullable<DownloadBubble['running']> & {
  /** Stands at the end of the last line. */
  link: ReactNode;
};

/** The one download that an answer is about, while it runs. */
export function RunningDownload({ name, percent, stage, link }: RunningProps) {
  const t = useTexts(downloadCenterTexts);
  const locale = useLocale();
  return (
    <View>
      <View style={styles.line}>
        <View style={styles.rest}>
          <ProgressBar
            tinted
            percent={percent}
            label={t('downloadCenter.a11y_progress', { name, percent })}
          />
        </View>
        <Text tinted size="small" style={styles.figures}>
          {formatPercent(locale, percent)}
        </Text>
      </View>
      <View style={styles.line}>
        <Text
          tinted
          size="small"
          color="textSecondary"
          numberOfLines={1}
          style={[styles.rest, styles.figures]}
        >
          {stage}
        </Text>
        {link}
      </View>
    </View>
  );
}

/** One of several downloads. */
export function DownloadLine({ name, percent, isDone }: DownloadBubble['items'][number]) {
  const t = useTexts(downloadCenterTexts);
  const locale = useLocale();
  return (
    <View style={styles.item}>
      <View style={styles.line}>
        <Text tinted size="small" weight="medium" numberOfLines={1} style={styles.rest}>
          {name}
        </Text>
        {isDone ? (
          <Icon name="check" size={18} color="success" />
        ) : (
          <Text tinted size="small" style={styles.figures}>
            {formatPercent(locale, percent)}
          </Text>
        )}
      </View>
      <ProgressBar
        tinted
        percent={percent}
        label={t('downloadCenter.a11y_progress', { name, percent })}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  item: { gap: space.xs },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  rest: { flex: 1 },
  figures: { fontVariant: ['tabular-nums'] },
});
