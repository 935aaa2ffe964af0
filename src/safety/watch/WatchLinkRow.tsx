/*
 * Shows a link on one line beside a button that copies it. A press writes to the clipboard;
 * success turns the icon into a check for two seconds and tells the parent through onCopied, while
 * failure opens a notice.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { dialog } from '@/core/ui/dialog';
import { IconButton } from '@/core/ui/IconButton';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { clock } from '@/platform/clock/clock';
import { clipboard } from '@/platform/sharing/clipboard';

import { sharingTexts } from '@/sharing/sharingTexts';

import { watchTexts } from './watchTexts';

const COPIED_MS = 2000;

type Props = { url: string; onCopied: () => void };

export function WatchLinkRow({ url, onCopied }: Props) {
  const t = useTexts(watchTexts, sharingTexts, commonTexts);
  const { colors } = useColors();
  const [isCopied, setCopied] = useState(false);
  // What clock.after returns serves as the cleanup of the effect, which React runs when isCopied
  // changes or the row goes. A second copy while the check shows leaves isCopied at true, so the
  // two seconds still count from the first.
  useEffect(
    () => (isCopied ? clock.after(COPIED_MS, () => setCopied(false)) : undefined),
    [isCopied],
  );
  async function copy(): Promise<void> {
    // A rejected write becomes false, so that it ends in the same notice as a write that answers
    // false.
    const isDone = await clipboard.write(url).catch(() => false);
    // Also set after a failure: a check left from an earlier copy disappears at once.
    setCopied(isDone);
    if (isDone) onCopied();
    else dialog.notice(t('common.error'), t('sharing.copy_failed'));
  }
  return (
    <View style={[styles.row, { backgroundColor: colors.backgroundTertiary }]}>
      {/* Can be marked by hand where the phone doesn't let the app copy. */}
      <Text tinted selectable size="small" numberOfLines={1} style={styles.link}>
        {url}
      </Text>
      <IconButton
        icon={isCopied ? 'check' : 'copy'}
        label={t(isCopied ? 'common.copied' : 'sharing.copy_watch_link')}
        onPress={() => void copy()}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingStart: space.m,
    borderRadius: radius.m,
  },
  link: { flex: 1 },
});
