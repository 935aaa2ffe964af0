import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { TextField } from '@/core/ui/TextField';

import { SSID_MAX_LENGTH, WIFI_PASSWORD_MAX_LENGTH } from '../../protocol/limits';
import { hostTexts } from './hostTexts';
import type { HostForm } from './useHostForm';

type Props = { form: HostForm; onChange: (changed: Partial<HostForm>) => void };

const TIPS = ['bluetooth', 'visible', 'close'] as const;

/** With the guide's hotspot in the code, one scan brings a phone into the network and the group. */
export function HotspotFields({ form, onChange }: Props) {
  const t = useTexts(hostTexts);
  const asTyped = { autoCapitalize: 'none', autoCorrect: false, labelHidden: true } as const;
  const name = t('group_translate.hotspot_ssid_placeholder');
  const password = t('group_translate.hotspot_password_placeholder');
  return (
    <View style={styles.section}>
      <Text heading size="small" weight="bold" color="textSecondary">
        {t('group_translate.hotspot_section_label')}
      </Text>
      <TextField
        {...asTyped}
        label={name}
        placeholder={name}
        value={form.ssid}
        onChangeText={(ssid) => onChange({ ssid })}
        maxLength={SSID_MAX_LENGTH}
      />
      <TextField
        {...asTyped}
        secureTextEntry
        autoComplete="off"
        label={password}
        placeholder={password}
        value={form.password}
        onChangeText={(typed) => onChange({ password: typed })}
        maxLength={WIFI_PASSWORD_MAX_LENGTH}
      />
      {(['hotspot_one_scan_hint', 'hotspot_privacy_hint'] as const).map((hint) => (
        <Text key={hint} size="small" color="textSecondary">
          {t(`group_translate.${hint}`)}
        </Text>
      ))}
      <Banner
        icon="bulb"
        title={t('group_translate.sharing_tips_title')}
        text={TIPS.map((tip) => `• ${t(`group_translate.sharing_tip_${tip}`)}`).join('\n')}
      />
    </View>
  );
}

const styles = StyleSheet.create({ section: { gap: space.m } });
