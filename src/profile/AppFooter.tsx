import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { openLink } from '@/core/ui/links';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { build } from '@/platform/app/build';

import { legalUrl } from '@/account/signIn/legalUrl';
import { signInTexts } from '@/account/signIn/signInTexts';
import { profileTexts } from './profileTexts';

const PAGES = [
  ['terms-of-service', 'profile.terms_of_service'],
  ['privacy-policy', 'profile.privacy_policy'],
] as const;

/** The legal pages, where the build names a site that has them, and the app's version. */
export function AppFooter() {
  const t = useTexts(profileTexts, signInTexts);
  const locale = useLocale();
  return (
    <View style={styles.footer}>
      <View style={styles.links}>
        {PAGES.map(([page, title]) => {
          const address = legalUrl(page, locale);
          return (
            address && (
              <Text
                key={page}
                size="small"
                color="link"
                accessibilityRole="link"
                onPress={() => void openLink(address)}
                style={styles.link}
              >
                {t(title)}
              </Text>
            )
          );
        })}
      </View>
      <Text size="caption" color="textSecondary" align="center" testID="profile-app-version">
        {t('profile.version', { version: `${build.version} (${build.versionCode ?? '—'})` })}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  footer: { gap: space.s, alignItems: 'center' },
  /** As high as a thumb needs, without moving what stands around it. */
  link: { paddingVertical: space.m, marginVertical: -space.m },
  links: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: space.l },
});
