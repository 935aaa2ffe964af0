import { useLocale, useTexts } from '@/core/texts/useTexts';
import { openLink } from '@/core/ui/links';
import { Text } from '@/core/ui/Text';

import { legalUrl } from './legalUrl';
import { signInTexts } from './signInTexts';

const links = {
  '{{terms}}': { page: 'terms-of-service', text: 'profile.terms_of_service' },
  '{{privacy}}': { page: 'privacy-policy', text: 'profile.privacy_policy' },
} as const;

/** What signing in agrees to. Languages put the two links at different places. */
export function LegalNote() {
  const t = useTexts(signInTexts);
  const locale = useLocale();
  if (!legalUrl('terms-of-service', locale)) return null;
  const parts = t('profile.terms_agreement').split(/({{\w+}})/);
  return (
    <Text size="caption" color="textSecondary" align="center">
      {parts.map((part) => {
        const link = links[part as keyof typeof links];
        if (!link) return part;
        return (
          <Text
            key={part}
            size="caption"
            color="link"
            accessibilityRole="link"
            onPress={() => void openLink(legalUrl(link.page, locale)!)}
          >
            {t(link.text)}
          </Text>
        );
      })}
    </Text>
  );
}
