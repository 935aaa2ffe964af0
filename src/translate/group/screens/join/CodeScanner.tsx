import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { clock } from '@/platform/clock/clock';
import { CodeCamera, useCameraPermission } from '@/platform/scanning/codeCamera';

import { joinTexts } from './joinTexts';

const NOTICE_MS = 2500;
/** The camera tells the same code many times a second. */
const NOTICE_AGAIN_MS = 1500;

/** Reads the guide's code. `onCode` answers whether it was one. */
export function CodeScanner({ onCode }: { onCode: (text: string) => boolean }) {
  const t = useTexts(joinTexts);
  const { colors } = useColors();
  const { isGranted, ask } = useCameraPermission();
  const [refusedAt, setRefusedAt] = useState<number | null>(null);
  useEffect(() => {
    if (refusedAt !== null) return clock.after(NOTICE_MS, () => setRefusedAt(null));
  }, [refusedAt]);

  function read(text: string): void {
    const now = clock.running();
    const isTold = refusedAt !== null && now - refusedAt < NOTICE_AGAIN_MS;
    if (!onCode(text) && !isTold) setRefusedAt(now);
  }

  return (
    <View style={styles.scanner}>
      <View style={[styles.sight, { backgroundColor: isGranted ? '#000' : colors.primaryLight }]}>
        {isGranted ? (
          <CodeCamera onCode={read} />
        ) : (
          <>
            <Icon name="camera" size={40} color="primary" strokeWidth={1.75} />
            <Text tinted color="textSecondary" align="center">
              {t('group_translate.camera_permission_hint')}
            </Text>
            <Button small title={t('group_translate.enable_camera')} onPress={ask} />
          </>
        )}
      </View>
      <Text
        size="small"
        color={refusedAt === null ? 'textSecondary' : 'errorText'}
        align="center"
        aria-live="polite"
      >
        {t(`group_translate.${refusedAt === null ? 'scan_hint' : 'error_invalid_code'}`)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  scanner: { gap: space.s },
  sight: {
    width: '100%',
    maxWidth: 320,
    // Phones take the height of a square from its width before that is limited.
    maxHeight: 320,
    aspectRatio: 1,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.l,
    padding: space.xl,
    borderRadius: radius.l + 4,
    overflow: 'hidden',
  },
});
