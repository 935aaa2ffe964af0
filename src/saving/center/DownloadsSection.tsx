/*
 * Lists the items of the download center under a heading, and starts the center when the section
 * first appears. The heading offers to resume everything at once when more than one download can
 * go on; otherwise it tells how many are running. If a trip is among the items, a switch for
 * reminders closes the list.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { setRemindersEnabled, useRemindersEnabled } from '../reminders/remindersSwitch';
import { initDownloadCenter, resumeAll, useDownloadCenter } from './downloadCenter';
import { downloadCenterTexts } from './downloadCenterTexts';
import { DownloadRow } from './DownloadRow';

/** Every download of this phone, with what can be done about it. Nothing, while there is none. */
export function DownloadsSection() {
  const t = useTexts(downloadCenterTexts);
  // Needed only for the keys of the rows: a change of language gives each row a new key, so it is
  // built afresh.
  const locale = useLocale();
  const { items, runningCount: count, resumableCount } = useDownloadCenter();
  const isReminded = useRemindersEnabled();
  // Runs once per mount. `void` drops the promise, because an effect may return only a cleanup
  // function. It stands above the early return, as hooks must run in the same order on each
  // render, and an empty list still has to be started.
  useEffect(() => void initDownloadCenter(), []);
  if (!items.length) return null;
  const running =
    count === 1 ? 'downloadCenter.section_running_one' : 'downloadCenter.section_running';
  return (
    <View testID="downloads-section" style={styles.section}>
      <View style={styles.head}>
        <Text heading size="title" weight="bold">
          {t('downloadCenter.section_title')}
        </Text>
        {resumableCount > 1 ? (
          <Button
            small
            kind="quiet"
            title={t('downloadCenter.resume_all', { count: resumableCount })}
            onPress={resumeAll}
          />
        ) : (
          count > 0 && (
            <Text size="small" color="textSecondary" style={styles.note}>
              {t(running, { count })}
            </Text>
          )
        )}
      </View>
      <RowGroup>
        {items.map((item) => (
          <DownloadRow key={`${item.id} ${locale}`} item={item} />
        ))}
        {items.some(({ kind }) => kind === 'trip') && (
          <Row
            icon="bell"
            title={t('downloadCenter.reminders_title')}
            text={t('downloadCenter.reminders_subtitle')}
            checked={isReminded}
            onPress={() => void setRemindersEnabled(!isReminded)}
          />
        )}
      </RowGroup>
    </View>
  );
}

/**
 * The least height keeps the head from jumping when the button or the note comes and goes.
 */
const styles = StyleSheet.create({
  section: { gap: space.s, marginBottom: space.l },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.m, minHeight: 44 },
  note: { flex: 1 },
});
