/*
 * Draws a row of round buttons: one for each entry of `SOCIAL_APPS`, then mail, then further
 * options. An entry with a `page` opens a web address that carries the link. One without it gets
 * the link by way of the clipboard, and the traveller is then asked whether to open the app.
 * `copyLink` belongs to the parent, which also tells of a failed copy, so the code here just ends
 * when it answers false.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text as SystemText, View } from 'react-native';

import { MARK_UNITS } from '@/account/signIn/providerMarks';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { dialog } from '@/core/ui/dialog';
import { Icon } from '@/core/ui/Icon';
import { openLink, openMail } from '@/core/ui/links';
import { space, touch } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import { Drawing } from '@/platform/drawing/drawing';
import { canOpenAddress, openAddress } from '@/platform/sharing/openAddress';

import { sharingTexts } from '../sharingTexts';
import { shareOrCopy } from '../shareOrCopy';
import { withLink } from '../shareTrip';
import { SOCIAL_APPS, type SocialApp } from './socialApps';
import { socialMarks } from './socialMarks';
import { socialTexts } from './socialTexts';

type Props = {
  link: string;
  /** What is said of it. */
  words: string;
  name: string;
  /** Answers whether the link is in the clipboard now. */
  copyLink: () => Promise<boolean>;
};

/** Hands a link to another app, or to its page, in one press. */
export function SocialShareButtons({ link, words, name, copyLink }: Props) {
  const t = useTexts(socialTexts, sharingTexts, commonTexts);

  async function openPage(address: string): Promise<void> {
    if (!(await openLink(address))) dialog.notice(t('sharing.error_occurred'));
  }
  /** These apps take nothing over, so the link is pasted there. */
  async function pasteIn(appName: string, scheme: string): Promise<void> {
    // Copying comes first, because every dialog after it says that the link is in the clipboard.
    if (!(await copyLink())) return;
    const title = t('sharing.link_copied');
    // Without the app the copy still stands, so this notice keeps the title that says so and adds
    // only that the app isn't installed.
    if (!(await canOpenAddress(scheme)))
      return dialog.notice(title, t('sharing.app_not_installed', { appName }));
    dialog.ask({
      title,
      message: t('sharing.paste_in_app', { appName }),
      buttons: [
        { text: t('common.close'), style: 'cancel' },
        {
          text: t('sharing.open_app', { appName }),
          // Opening can still fail after the check above. The rejection is swallowed, and the link
          // stays in the clipboard to be pasted by hand.
          onPress: () => void openAddress(scheme).catch(() => undefined),
        },
      ],
    });
  }
  async function write(): Promise<void> {
    // An empty `name` gives way to `words`. The clipboard is touched only when `openMail` gives a
    // falsy answer, and the notice follows only when that copy has worked.
    if (await openMail('', name || words, withLink(words, link))) return;
    if (await copyLink()) dialog.notice(t('sharing.link_copied'), t('sharing.no_email_app'));
  }

  // Both `page` and `scheme` are optional in the type, so the `!` leans on a rule of the list: an
  // entry without a `page` must have a `scheme`. The label for a screen reader takes `name`, while
  // the dialogs take `ownName`, which falls back to `name`: for Xiaohongshu they say 小红书, for
  // TikTok both are the same.
  return (
    <View style={styles.row}>
      {SOCIAL_APPS.map(({ app, name: appName, ownName = appName, page, scheme }) => (
        <RoundButton
          key={app}
          label={t('sharing.share_via', { appName })}
          onPress={() => void (page ? openPage(page(words, link)) : pasteIn(ownName, scheme!))}
        >
          <Mark app={app} />
        </RoundButton>
      ))}
      <RoundButton label={t('sharing.share_via_email')} onPress={() => void write()}>
        <Icon name="mail" size={20} color="textSecondary" />
      </RoundButton>
      <RoundButton
        label={t('sharing.more_options')}
        onPress={() => void shareOrCopy(withLink(words, link), name)}
      >
        <Icon name="share" size={20} color="textSecondary" />
      </RoundButton>
    </View>
  );
}

type ButtonProps = { label: string; onPress: () => void; children: ReactNode };

/**
 * The children are a picture or a badge, so `label` is what a screen reader has to go by. The
 * style is a function because the ground changes while the button is pressed.
 */
function RoundButton({ label, onPress, children }: ButtonProps) {
  const { colors } = useColors();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        {
          borderColor: colors.inputBorder,
          backgroundColor: pressed ? colors.buttonSecondaryPressed : colors.cardBackground,
        },
      ]}
    >
      {children}
    </Pressable>
  );
}

/**
 * One app has its mark set as text, the others are drawn from shapes. The early return also
 * narrows `app` to the keys that `socialMarks` has, and without it the lookup below would not
 * compile.
 */
function Mark({ app }: { app: SocialApp }) {
  const { colors } = useColors();
  if (app === 'xiaohongshu')
    return (
      <View style={styles.badge}>
        <SystemText allowFontScaling={false} style={styles.badgeText}>
          小红书
        </SystemText>
      </View>
    );
  // Each mark is handed both colours and takes what it needs, so nothing here depends on the app.
  // The second is the ground of the button at rest.
  const shapes = socialMarks[app](colors.text, colors.cardBackground);
  return <Drawing width={20} height={20} units={MARK_UNITS} shapes={shapes} />;
}

/**
 * Half of `touch` as the radius makes the square button a circle, whatever its size. The badge is
 * as high as the drawn marks and icons, 20, but 32 wide to hold three characters.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: space.s },
  button: {
    width: touch,
    height: touch,
    borderRadius: touch / 2,
    borderWidth: 1,
    alignItems: 'center',
    justifyContent: 'center',
  },
  badge: {
    width: 32,
    height: 20,
    borderRadius: 5,
    backgroundColor: '#FF2442',
    alignItems: 'center',
    justifyContent: 'center',
  },
  badgeText: { color: '#FFFFFF', fontSize: 9, fontWeight: '700' },
});
