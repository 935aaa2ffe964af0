/*
 * Shows the question about AI consent in a bottom sheet and passes the answer to the handlers it
 * was given. It keeps no state of its own: the consent object says whether the sheet is visible,
 * and agreeing or cancelling goes back to that object. Closing the sheet runs the same handler as
 * the cancel button, so it never counts as agreement.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import type { useAIConsent } from '@/core/session/useAIConsent';
import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { Icon, type IconName } from '@/core/ui/Icon';
import { LinkedText } from '@/core/ui/LinkedText';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { legalUrl } from '../signIn/legalUrl';
import { consentTexts } from './consentTexts';

/**
 * The const assertion keeps the keys and icon names as literals; as plain strings they would no
 * longer fit the icon's type.
 */
const points = [
  { key: 'ai_consent.point_ai_processing', icon: 'sparkles' },
  { key: 'ai_consent.point_data_sent', icon: 'shield' },
] as const;

/** In a lower window the words need its room. */
const ROOM_FOR_BADGE = 700;

/**
 * Taken from what the hook returns, so a handler renamed there fails to compile here instead of
 * leaving a dead button.
 */
type Props = { consent: ReturnType<typeof useAIConsent> };

/** Asks whether trip details may go to AI services. Stands in every screen that uses the consent. */
export function ConsentSheet({ consent }: Props) {
  const t = useTexts(consentTexts, commonTexts);
  const locale = useLocale();
  const { colors } = useColors();
  // Follows the window as it turns or is resized: at a height of 667 the badge is left out, at 844
  // it is shown.
  const { height } = useWindowDimensions();
  // May be empty, and then the whole point about the policy is left out rather than shown with a
  // link that leads nowhere.
  const policy = legalUrl('privacy-policy', locale);
  return (
    <BottomSheet
      visible={consent.showConsentModal}
      label={t('ai_consent.title')}
      onClose={consent.handleCancel}
      footer={
        <>
          <Button wide title={t('ai_consent.agree_button')} onPress={consent.handleAgree} />
          <Button wide kind="quiet" title={t('common.cancel')} onPress={consent.handleCancel} />
        </>
      }
    >
      <View style={styles.content}>
        {height >= ROOM_FOR_BADGE && (
          <View style={[styles.badge, { backgroundColor: colors.primaryLight }]}>
            <Icon name="sparkles" size={30} color="primary" />
          </View>
        )}
        <Text heading size="title" weight="bold" align="center">
          {t('ai_consent.title')}
        </Text>
        <Text color="textSecondary" align="center">
          {t('ai_consent.description')}
        </Text>
        <View style={styles.points}>
          {points.map(({ key, icon }) => (
            <Point key={key} icon={icon}>
              {t(key)}
            </Point>
          ))}
          {policy && (
            <Point icon="document">
              <LinkedText
                size="small"
                text={t('ai_consent.point_privacy_policy')}
                links={{ link: { title: t('ai_consent.privacy_policy_link'), address: policy } }}
              />
            </Point>
          )}
        </View>
      </View>
    </BottomSheet>
  );
}

/**
 * One row for the fixed points and the policy alike, so their icons and words line up. The
 * children may be plain text or an element with a link.
 */
function Point({ icon, children }: { icon: IconName; children: React.ReactNode }) {
  return (
    <View style={styles.point}>
      <Icon name={icon} size={20} color="primary" />
      <Text size="small" style={styles.words}>
        {children}
      </Text>
    </View>
  );
}

/**
 * The words take the width that the icon leaves. Without their flex a long sentence could run past
 * the edge of the row instead of wrapping.
 */
const styles = StyleSheet.create({
  content: { gap: space.m },
  badge: {
    width: 64,
    height: 64,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
    alignSelf: 'center',
  },
  points: { gap: space.l, paddingVertical: space.m },
  point: { flexDirection: 'row', gap: space.m },
  words: { flex: 1 },
});
