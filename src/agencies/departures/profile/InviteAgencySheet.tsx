import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { ENV } from '@/core/client/env';
import { useLoaded } from '@/core/client/useLoaded';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { radius, space } from '@/core/ui/scale';
import { Skeleton } from '@/core/ui/Skeleton';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { clipboard } from '@/platform/sharing/clipboard';
import { shareOrCopy } from '@/sharing/shareOrCopy';

import { fetchAgencyInviteUrl } from '../departureCalls';
import { inviteTexts } from './inviteTexts';

/** Where agencies register, until the backend has a link of the traveller's own. */
const registration = () => `${ENV.WEBSITE_URL || ENV.API_URL}/agency/register`;
const findLink = async () => (await fetchAgencyInviteUrl()) ?? registration();

type Props = { visible: boolean; onClose: () => void };

/** A link with which a traveller brings their agency into the app. */
export function InviteAgencySheet({ visible, onClose }: Props) {
  const t = useTexts(inviteTexts);
  const { data: link, error } = useLoaded(visible ? findLink : null, null);
  return (
    <BottomSheet visible={visible} title={t('agency_invite.row_title')} onClose={onClose}>
      <Invitation link={link ?? (error ? registration() : null)} />
    </BottomSheet>
  );
}

function Invitation({ link }: { link: string | null }) {
  const t = useTexts(inviteTexts, commonTexts);
  const { colors } = useColors();
  const [isCopied, setCopied] = useState(false);
  const url = link ?? registration();
  return (
    <View style={styles.sheet}>
      <Text color="textSecondary">{t('agency_invite.sheet_body')}</Text>
      <View style={[styles.link, { borderColor: colors.border }]}>
        {link ? (
          <Text selectable numberOfLines={1}>
            {link.replace(/^https?:\/\//, '')}
          </Text>
        ) : (
          <Skeleton height={24} />
        )}
      </View>
      <View style={styles.ways}>
        <View style={styles.way}>
          <Button
            wide
            icon="share"
            title={t('common.share')}
            onPress={() =>
              void shareOrCopy(
                t('agency_invite.share_message', { url }),
                t('agency_invite.row_title'),
              )
            }
          />
        </View>
        <View style={styles.way}>
          <Button
            wide
            kind="secondary"
            icon={isCopied ? 'check' : 'copy'}
            title={isCopied ? t('common.copied') : t('agency_invite.copy')}
            onPress={() => void clipboard.write(url).then(setCopied, () => setCopied(false))}
          />
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  sheet: { gap: space.l },
  link: { padding: space.m, borderWidth: 1, borderRadius: radius.m },
  ways: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  way: { flexGrow: 1, flexBasis: '45%' },
});
