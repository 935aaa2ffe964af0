import { StyleSheet } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { QrCode } from '@/core/ui/QrCode';
import { Text } from '@/core/ui/Text';

import type { GroupSession } from '../../groupState.types';
import { encodeJoinPayload, formatManualCode } from '../../protocol/joinPayload';
import { groupTexts } from '../groupTexts';

/** All that somebody needs to join: a code to scan, and one to type. */
export function GroupCode({ session, size }: { session: GroupSession; size: number }) {
  const t = useTexts(groupTexts, commonTexts);
  const title = t('group_translate.scan_to_join');
  return (
    <>
      <Text weight="bold" align="center">
        {title}
      </Text>
      <QrCode text={encodeJoinPayload({ ...session, v: 1 })} size={size} label={title} />
      <Text selectable size="small" color="textSecondary" align="center" style={styles.code}>
        {t('common.labelled', {
          label: t('group_translate.manual_code_label'),
          text: formatManualCode(session),
        })}
      </Text>
    </>
  );
}

const styles = StyleSheet.create({ code: { fontVariant: ['tabular-nums'] } });
