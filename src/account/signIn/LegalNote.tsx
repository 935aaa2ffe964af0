/*
 * Joins the two legal pages, in the reader's language, into one sentence with links.
 */
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { LinkedText } from '@/core/ui/LinkedText';

import { legalUrl } from './legalUrl';
import { signInTexts } from './signInTexts';

/** What signing in agrees to. */
export function LegalNote() {
  const t = useTexts(signInTexts);
  const locale = useLocale();
  const terms = legalUrl('terms-of-service', locale);
  const privacy = legalUrl('privacy-policy', locale);
  // One missing address takes the whole note away, as the sentence speaks of both pages and would
  // otherwise name one that cannot be opened.
  if (!terms || !privacy) return null;
  return (
    <LinkedText
      size="caption"
      color="textSecondary"
      align="center"
      text={t('profile.terms_agreement')}
      links={{
        terms: { title: t('profile.terms_of_service'), address: terms },
        privacy: { title: t('profile.privacy_policy'), address: privacy },
      }}
    />
  );
}
