import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { OWN_SITE } from '@/core/client/ownDomain';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { router } from '@/core/ui/router';
import { radius, space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';
import { Text } from '@/core/ui/Text';
import { TextField } from '@/core/ui/TextField';
import { CodeCamera, useCameraPermission } from '@/platform/scanning/codeCamera';
import { clipboard } from '@/platform/sharing/clipboard';
import type { JoinSource } from '@/records/departure';

import { parseDepartureCode } from '../departureCode';
import { joinTexts } from '../join/joinTexts';
import { codeTexts } from './codeTexts';

const LONGEST = 80;

/** For who got a code, a link or a QR code from an agency. */
export function JoinByCodeScreen() {
  const t = useTexts(codeTexts, joinTexts);
  const camera = useCameraPermission();
  const [text, setText] = useState('');
  const [isInvalid, setInvalid] = useState(false);
  const [isScanning, setScanning] = useState(false);
  // The camera tells the same code many times.
  const isLeaving = useRef(false);

  function open(given: string, source: JoinSource): void {
    const code = parseDepartureCode(given);
    setInvalid(!code);
    if (!code) return setScanning(false);
    if (isLeaving.current) return;
    isLeaving.current = true;
    router.replace(`/departure/${code}?source=${source}`);
  }

  async function paste(): Promise<void> {
    const copied = await clipboard.read().catch(() => '');
    setText(copied.trim().slice(0, LONGEST));
    open(copied, 'link');
  }

  function scan(): void {
    setInvalid(false);
    setScanning(true);
    if (!camera.isGranted) camera.ask();
  }

  return (
    <Screen back title={t('agency_departure.code_title')} contentStyle={styles.page}>
      <TextField
        label={
          OWN_SITE
            ? t('agency_departure.code_label', { site: OWN_SITE })
            : t('agency_departure.code_label_plain')
        }
        placeholder={t('agency_departure.code_placeholder')}
        error={isInvalid ? t('agency_departure.code_invalid') : null}
        value={text}
        onChangeText={(typed) => {
          setText(typed);
          setInvalid(false);
        }}
        maxLength={LONGEST}
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="off"
        returnKeyType="go"
        onSubmitEditing={() => open(text, 'code')}
      />
      <View style={styles.ways}>
        <View style={styles.way}>
          <Button
            wide
            small
            kind="secondary"
            icon="clipboard"
            title={t('agency_departure.code_paste')}
            onPress={() => void paste()}
          />
        </View>
        <View style={styles.way}>
          <Button
            wide
            small
            kind="secondary"
            icon="qr-code"
            title={t('agency_departure.code_scan')}
            onPress={scan}
          />
        </View>
      </View>
      {isScanning &&
        (camera.isGranted ? (
          <View style={styles.sight}>
            <CodeCamera onCode={(seen) => open(seen, 'qr')} />
          </View>
        ) : (
          <Text color="textSecondary" align="center">
            {t('agency_departure.camera_permission')}
          </Text>
        ))}
      <Button wide title={t('agency_departure.join')} onPress={() => open(text, 'code')} />
    </Screen>
  );
}

const styles = StyleSheet.create({
  page: { gap: space.l },
  ways: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  way: { flexGrow: 1, flexBasis: '45%' },
  sight: {
    width: '100%',
    maxWidth: 320,
    // Phones take the height of a square from its width before that is limited.
    maxHeight: 320,
    aspectRatio: 1,
    alignSelf: 'center',
    borderRadius: radius.xl,
    overflow: 'hidden',
    backgroundColor: '#000',
  },
});
