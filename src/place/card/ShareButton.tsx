import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import { IconButton } from '@/core/ui/IconButton';
import { webAddress } from '@/core/ui/links';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { clipboard } from '@/platform/sharing/clipboard';
import { Picture } from '@/platform/pictures/pictures';
import { shareText } from '@/platform/sharing/shareText';
import type { TripStop } from '@/records/trip';
import { destinationIdOf } from '@/trips/facts/stopKey';

import { shareTexts } from './shareTexts';

interface ShareData {
  success?: boolean;
  qr_code_url?: string | null;
  shareable_url?: string | null;
}

/** The page of a place for others: as a code to scan, and as a link. */
export function ShareButton({ stop }: { stop: TripStop }) {
  const t = useTexts(shareTexts, commonTexts);
  const id = destinationIdOf(stop);
  const [isLoading, setLoading] = useState(false);
  const [shared, setShared] = useState<{ link: string; code: string | null } | null>(null);
  if (!id) return null;
  const name = stop.name ?? '';

  async function open(): Promise<void> {
    setLoading(true);
    const found = await apiFetchJSON<ShareData>(
      apiPath`/destinations/${id!}/share_data.json`,
    ).catch((error: unknown) => console.warn('[ShareButton] Failed to fetch share data:', error));
    setLoading(false);
    const link = found?.success && webAddress(found.shareable_url ?? '');
    if (link) setShared({ link, code: found.qr_code_url ?? null });
    else dialog.notice(t('destination.not_shared'));
  }
  async function send(link: string): Promise<void> {
    // Whoever closes the list of apps has changed their mind.
    if (await shareText(`${name}\n${link}`, name).catch(() => true)) return;
    if (await clipboard.write(link).catch(() => false))
      dialog.notice(t('destination.link_copied'), link);
  }
  return (
    <>
      <IconButton
        kind="tinted"
        icon="share"
        size={20}
        label={t('common.labelled', { label: t('common.share'), text: name })}
        busy={isLoading}
        onPress={() => void open()}
      />
      <BottomSheet visible={!!shared} title={name} onClose={() => setShared(null)}>
        {shared && (
          <View style={styles.sheet}>
            <Text color="textSecondary" align="center">
              {t('destination.scan_to_open')}
            </Text>
            {shared.code && (
              <Picture
                uri={shared.code}
                alt={t('destination.qr_code')}
                contentFit="contain"
                style={styles.code}
              />
            )}
            <Button
              icon="share"
              title={t('destination.send_link')}
              onPress={() => void send(shared.link)}
            />
          </View>
        )}
      </BottomSheet>
    </>
  );
}

const styles = StyleSheet.create({
  sheet: { alignItems: 'center', gap: space.l, paddingBottom: space.l },
  code: { width: 220, height: 220, borderRadius: radius.m, backgroundColor: '#FFFFFF' },
});
