import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { getSignInReasonKey } from '@/core/session/signInReasons';
import { signInReasonTexts } from '@/core/session/signInReasonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { useTabClearance } from '@/core/ui/useLayout';

import { Benefits } from './Benefits';
import { BrandHeader } from './BrandHeader';
import { LegalNote } from './LegalNote';
import { signInTexts } from './signInTexts';
import { SignInWays } from './SignInWays';

export type SignInPanelProps = {
  /** After any way in, a guest's too. */
  onSuccess?: () => void;
  /** In place of the app's icon and name, and of the reason. */
  title?: string;
  /** In place of the title: what an account would be for. */
  head?: ReactNode;
  /** In place of the reason. */
  subtitle?: string;
  /** One of the known reasons says why. It may come from a route. */
  reason?: string;
  /** "centered" fills a screen, in place of what needs an account. */
  variant?: 'compact' | 'centered';
  showBenefits?: boolean;
  scrollable?: boolean;
  /** Who is a guest already is never offered to become one. */
  allowGuest?: boolean;
};

/** Why an account is asked for, what it brings, and the ways to get one. */
export function SignInPanel({
  onSuccess,
  title,
  head,
  variant = 'compact',
  showBenefits = true,
  scrollable = true,
  allowGuest = true,
  ...why
}: SignInPanelProps) {
  const { colors } = useColors();
  const { top } = useSafeAreaInsets();
  const paddingBottom = useTabClearance(space.xl);
  const centered = variant === 'centered';
  const content = (
    <View style={styles.panel}>
      {head ??
        (title ? (
          <Text size="large" weight="bold" heading align="center">
            {title}
          </Text>
        ) : (
          <BrandHeader size={centered ? 'large' : 'compact'} testID="signin-brand-header" />
        ))}
      {(!title || why.subtitle) && <Why {...why} />}
      {showBenefits && <Benefits />}
      <SignInWays allowGuest={allowGuest} onSuccess={onSuccess} />
      <LegalNote />
    </View>
  );
  if (!centered) return content;
  const page = [styles.page, { backgroundColor: colors.background }];
  if (!scrollable) return <View style={[page, styles.middle]}>{content}</View>;
  return (
    <ScrollView
      testID="signin-scroll"
      style={page}
      contentContainerStyle={[styles.middle, { paddingTop: top + space.xl, paddingBottom }]}
      keyboardShouldPersistTaps="handled"
    >
      {content}
    </ScrollView>
  );
}

function Why({ reason, subtitle }: Pick<SignInPanelProps, 'reason' | 'subtitle'>) {
  const t = useTexts(signInTexts, signInReasonTexts);
  const { colors } = useColors();
  const key = getSignInReasonKey(reason);
  if (subtitle || !key)
    return (
      <Text color="textSecondary" align="center" testID="signin-subtitle">
        {subtitle || t('profile.sign_in_prompt')}
      </Text>
    );
  return (
    <View
      style={[styles.reason, { backgroundColor: colors.primaryLight }]}
      testID="signin-subtitle"
    >
      <Text tinted weight="medium" color="primary" align="center">
        {t(key)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  middle: { flexGrow: 1, justifyContent: 'center', padding: space.xl },
  panel: { width: '100%', maxWidth: 400, alignSelf: 'center', gap: space.xl - space.xs },
  reason: { paddingVertical: space.m, paddingHorizontal: space.l, borderRadius: radius.m },
});
