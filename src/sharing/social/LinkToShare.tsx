/*
 * Shows a link in a box with a button that copies it, then an optional note, then the row of
 * buttons that hand the link to other apps. One copy function serves the button here and the row
 * below, so a copy from either place turns the icon and title to their copied state for two
 * seconds. A failed copy is told in a notice here, and the caller learns of it by the answer
 * false.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { clock } from '@/platform/clock/clock';
import { clipboard } from '@/platform/sharing/clipboard';

import { sharingTexts } from '../sharingTexts';
import { SocialShareButtons } from './SocialShareButtons';

const COPIED_MS = 2000;

type Props = {
  link: string;
  /** What the link opens. */
  name: string;
  /** Goes with the link into other apps. */
  words: string;
  /** A `LinkNote`: who can see it. */
  note?: ReactNode;
};

/** A link to copy, and to hand to another app. */
export function LinkToShare({ link, name, words, note }: Props) {
  const t = useTexts(sharingTexts, commonTexts);
  const { colors } = useColors();
  // Counts the tries, failed ones too. The effect hangs on this and not on `isCopied`, which stays
  // true when the link is copied again within the two seconds and so would not start the time
  // anew. At 0 nothing was copied yet, and no timer is set.
  const [copies, setCopies] = useState(0);
  const [isCopied, setCopied] = useState(false);
  /** Its place is the same whatever it says, so that nothing moves under the finger. */
  const [copyWidth, setCopyWidth] = useState(0);
  useEffect(() => {
    // What `clock.after` returns goes to React as the cleanup, which runs before the next copy
    // sets its own timer and when the component unmounts.
    if (copies) return clock.after(COPIED_MS, () => setCopied(false));
  }, [copies]);

  async function copyLink(): Promise<boolean> {
    // A write that throws counts as one that answers false, so callers need to look at the boolean
    // alone.
    const isDone = await clipboard.write(link).catch(() => false);
    setCopied(isDone);
    // Counts on from the latest state, because the `copies` of this render may be old after the
    // await.
    setCopies((count) => count + 1);
    if (!isDone) dialog.notice(t('common.error'), t('sharing.copy_failed'));
    return isDone;
  }

  // The place of the copy button only ever grows: each layout keeps the wider of the old and the
  // new width, so 96 followed by 84 leaves a minimum of 96.
  return (
    <>
      <View style={[styles.link, { backgroundColor: colors.backgroundTertiary }]}>
        <View style={styles.address}>
          <Text size="caption" color="textSecondary" tinted>
            {t('sharing.share_url')}
          </Text>
          <Text size="small" tinted selectable numberOfLines={2}>
            {link}
          </Text>
        </View>
        <View
          style={{ minWidth: copyWidth }}
          onLayout={({ nativeEvent: { layout } }) =>
            setCopyWidth((widest) => Math.max(widest, layout.width))
          }
        >
          <Button
            small
            wide
            kind="secondary"
            icon={isCopied ? 'check' : 'copy'}
            title={t(isCopied ? 'sharing.copied' : 'sharing.copy_link')}
            onPress={() => void copyLink()}
          />
        </View>
      </View>
      {note}
      <Text size="small" weight="medium" align="center">
        {t('sharing.share_on')}
      </Text>
      <SocialShareButtons link={link} words={words} name={name} copyLink={copyLink} />
    </>
  );
}

const styles = StyleSheet.create({
  link: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: space.m,
    padding: space.m,
    borderRadius: radius.m,
  },
  address: { flexGrow: 1, flexShrink: 1, flexBasis: 150 },
});
