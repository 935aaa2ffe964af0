/*
 * Asks before it deletes the account. `confirm` first gathers what has not been sent yet, so that
 * the question can name what would be lost, and `performDelete` runs from the question's
 * destructive button. The request comes before the sign-out: if it fails, the traveller stays
 * signed in and can try again. `busy` covers both waits, and a guard taken at the start of
 * `confirm` stops the work if the account is no longer the same.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { ENV } from '@/core/client/env';
import { sameUser } from '@/core/session/sameUser';
import { session } from '@/core/session/session';
import { useAuth } from '@/core/session/useAuth';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { dialog } from '@/core/ui/dialog';
import { Icon } from '@/core/ui/Icon';
import { openMail } from '@/core/ui/links';
import { space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';
import { Text } from '@/core/ui/Text';
import { router } from '@/core/ui/router';
import { Redirect } from '@/core/ui/Redirect';

import { unsentWords } from '../signOut/unsentWords';
import { requestDeletion } from './accountDeletion';
import { deletionTexts } from './deletionTexts';

/**
 * `as const` keeps the icon names and text keys as exact literals instead of widening them to
 * plain strings.
 */
const DELETED = [
  ['map', 'delete_account.data_trips'],
  ['settings', 'delete_account.data_preferences'],
  ['message', 'delete_account.data_messages'],
  ['user', 'delete_account.data_profile'],
] as const;

/** What deleting the account means, and the way to do it. `home` is where it leads. */
export function DeleteAccountScreen({ home }: { home: string }) {
  const t = useTexts(deletionTexts, commonTexts);
  const { user, isLoading, isAuthenticated, signOut, refreshUser } = useAuth();
  const [busy, setBusy] = useState(false);

  // Lifts `busy` on the failing path alone. After a success it stays set, so Cancel remains
  // disabled while the sign-out and the closing notice run.
  async function performDelete(): Promise<void> {
    setBusy(true);
    try {
      await requestDeletion();
    } catch (error) {
      console.warn('[deletion] failed:', error);
      dialog.notice(t('delete_account.error_title'), t('delete_account.error_message'));
      // Perhaps only the answer was lost; then the profile offers the way back.
      await refreshUser();
      return setBusy(false);
    }
    // The account is gone for the backend, whatever becomes of the sign-out.
    await signOut().catch((error) => console.warn('[deletion] could not sign out:', error));
    // Shown even if the sign-out failed, since that failure is caught above. Going home is left to
    // the notice's callback and does not happen right here.
    dialog.notice(t('delete_account.success_title'), t('delete_account.success_message'), () =>
      router.replace(home),
    );
  }

  async function confirm(): Promise<void> {
    // Taken before the first wait, so that it stands for whoever pressed the button. Taken after
    // it, a change of account during the wait would go unnoticed.
    const isHere = sameUser();
    setBusy(true);
    // `finally` lifts `busy` whether or not the unsent things could be read; the question itself
    // comes only after a successful read.
    const unsent = await session.unsent().finally(() => setBusy(false));
    if (!isHere()) return;
    const lost = t('delete_account.confirm_unsent', { list: unsentWords(unsent) });
    // With nothing unsent the message is the plain confirmation. With one or more things, a blank
    // line and the sentence that lists them follow it.
    dialog.ask({
      title: t('delete_account.confirm_title'),
      message: `${t('delete_account.confirm_message')}${unsent.length ? `\n\n${lost}` : ''}`,
      buttons: [
        { text: t('common.cancel'), style: 'cancel' },
        {
          text: t('common.delete'),
          style: 'destructive',
          // The session may end while the question stands, and another account take its place.
          onPress: () => void (isHere() && performDelete()),
        },
      ],
    });
  }

  // Stands below the hooks, because React needs them called in the same order on every render.
  // While the session is still loading nothing is drawn, so a signed-in traveller isn't sent away
  // too early.
  if (!isAuthenticated) return isLoading ? null : <Redirect href="/profile" />;
  return (
    <Screen
      back
      title={t('delete_account.title')}
      contentStyle={styles.page}
      footer={
        <View style={styles.buttons}>
          <Button
            wide
            kind="danger"
            title={t('delete_account.delete_button')}
            busy={busy}
            onPress={() => void confirm()}
          />
          <Button
            wide
            kind="quiet"
            title={t('common.cancel')}
            disabled={busy}
            onPress={() => router.back()}
          />
        </View>
      }
    >
      <Text color="textSecondary">
        {t('delete_account.description')}
        {'\n'}
        {!!user?.email && t('delete_account.logged_in_message', { email: user.email })}
      </Text>
      <Card style={styles.card}>
        <Text heading weight="bold">
          {t('delete_account.what_happens_title')}
        </Text>
        <Text size="small" color="textSecondary">
          {t('delete_account.what_happens_description')}
        </Text>
        {DELETED.map(([icon, key]) => (
          <View key={key} style={styles.row}>
            <Icon name={icon} size={20} color="errorText" />
            <Text style={styles.words}>{t(key)}</Text>
          </View>
        ))}
      </Card>
      <Banner
        kind="error"
        icon="warning"
        title={t('delete_account.warning_title')}
        text={t('delete_account.warning_message')}
      />
      {!!ENV.SUPPORT_EMAIL && (
        <Text size="small" color="textSecondary" align="center">
          {t('delete_account.contact_support')}{' '}
          <Text
            size="small"
            color="link"
            accessibilityRole="link"
            style={styles.mail}
            onPress={() => void openMail(ENV.SUPPORT_EMAIL, 'Account Deletion Help')}
          >
            {ENV.SUPPORT_EMAIL}
          </Text>
        </Text>
      )}
    </Screen>
  );
}

const styles = StyleSheet.create({
  page: { gap: space.l },
  card: { gap: space.m },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  words: { flex: 1 },
  mail: { textDecorationLine: 'underline' },
  buttons: { gap: space.xs },
});
