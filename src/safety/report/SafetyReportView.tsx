/*
 * Draws a finished safety report from top to bottom: two levels, the summary, trend charts,
 * alerts, tips, sources and a disclaimer. The report comes in as a prop and nothing here loads or
 * changes it. Most parts vanish when their data is absent, while an empty list of alerts is
 * replaced by a sentence. One colour lookup, `levelInk`, serves the level tiles, the charts and
 * the dots beside the alerts, so that a level looks the same throughout.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { MonthTrend } from '@/core/ui/charts/MonthTrend';
import { Icon, type IconName } from '@/core/ui/Icon';
import { openLink, webAddress } from '@/core/ui/links';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { SafetyAlert } from '@/records/tripReports';

import { levelInk, levelText } from './levels';
import { safetyTexts } from './safetyTexts';
import { tipsToLines } from './tipsToLines';

/** A finished report: how safe the trip is, why, and what to look out for. */
export function SafetyReportView({ report }: { report: SafetyAlert }) {
  const { crime_level, disease_level, summary } = report;
  const t = useTexts(safetyTexts);
  const { colorScheme } = useColors();
  // Tips come as HTML or as plain lines and leave as plain lines, so no markup reaches the screen.
  // Null gives an empty list, which hides the whole block below.
  const tips = tipsToLines(report.tips);
  const alerts = report.alerts ?? [];
  // `as const` keeps `of` and `unit` as literals instead of plain strings, so the text keys built
  // from them below stay tied to these two rows: "crime" leads to `travel_safety.crime_trend` and
  // `travel_safety.axis_incidents`. Both charts appear as soon as one has points, so `MonthTrend`
  // must cope with an empty list.
  const trends = [
    { of: 'crime', points: report.crime_trend ?? [], level: crime_level, unit: 'incidents' },
    { of: 'disease', points: report.disease_trend ?? [], level: disease_level, unit: 'cases' },
  ] as const;
  // The `!!` matters: an empty text would otherwise be left as a bare string in a `View`, where
  // React Native wants strings inside `Text`. Alerts and tips carry no id, so their index is the
  // key, which is enough for lists without state of their own.
  return (
    <View style={styles.report}>
      <View style={styles.levels}>
        <Level icon="shield" title={t('travel_safety.crime_risk')} level={crime_level} />
        <Level icon="medical" title={t('travel_safety.health_risk')} level={disease_level} />
      </View>
      {!!summary && <Text>{summary}</Text>}
      {trends.some(({ points }) => points.length > 0) && (
        <View style={styles.trends}>
          {trends.map(({ of, points, level, unit }) => (
            <MonthTrend
              key={of}
              title={t(`travel_safety.${of}_trend`)}
              points={points}
              color={levelInk(level)[colorScheme]}
              xLabel={t('travel_safety.axis_date')}
              yLabel={t(`travel_safety.axis_${unit}`)}
            />
          ))}
        </View>
      )}
      {alerts.length > 0 ? (
        <View style={styles.list}>
          <Text weight="bold">{t('travel_safety.alerts')}</Text>
          {alerts.map(({ title, detail, severity }, i) => (
            <View key={i} style={styles.alert}>
              <View style={[styles.dot, { backgroundColor: levelInk(severity)[colorScheme] }]} />
              <View style={styles.words}>
                <Text size="small" weight="bold">
                  {title}
                </Text>
                {!!detail && (
                  <Text size="small" color="textSecondary">
                    {detail}
                  </Text>
                )}
              </View>
            </View>
          ))}
        </View>
      ) : (
        <Text size="small" color="textSecondary">
          {t('travel_safety.empty')}
        </Text>
      )}
      {tips.length > 0 && (
        <View style={styles.list}>
          <Text weight="bold">{t('travel_safety.tips')}</Text>
          {tips.map((tip, i) => (
            <Text key={i} size="small" color="textSecondary">
              {tip}
            </Text>
          ))}
        </View>
      )}
      <Sources sources={report.sources ?? []} />
      <Text size="caption" color="textSecondary" style={styles.disclaimer}>
        {t('travel_safety.disclaimer')}
      </Text>
    </View>
  );
}

type LevelProps = { icon: IconName; title: string; level: string | null | undefined };

/**
 * One tile with a heading and the level under it. `accessible` makes a screen reader take both as
 * one element, so the level is not read without its heading. The large text grows by 1.2 at most,
 * because two tiles share the width.
 */
function Level({ icon, title, level }: LevelProps) {
  const t = useTexts(safetyTexts);
  const { colors } = useColors();
  // Both inks are handed on and `Text` picks one, whereas charts and dots take a plain colour and
  // must choose by `colorScheme` themselves.
  const { light, dark } = levelInk(level);
  return (
    <View accessible style={[styles.level, { backgroundColor: colors.backgroundTertiary }]}>
      <View style={styles.levelTitle}>
        <Icon name={icon} size={16} color="textSecondary" />
        <Text tinted size="small" color="textSecondary" style={styles.words}>
          {title}
        </Text>
      </View>
      <Text
        size="title"
        weight="bold"
        lightColor={light}
        darkColor={dark}
        maxFontSizeMultiplier={1.2}
      >
        {levelText(level, t)}
      </Text>
    </View>
  );
}

/** The news that it was made from. What is no web page is only named. */
function Sources({ sources }: { sources: NonNullable<SafetyAlert['sources']> }) {
  const t = useTexts(safetyTexts);
  // An entry needs a title or an address to be worth a line. With neither it would be an empty
  // text, and if no entry is left the heading goes too.
  const named = sources.filter(({ title, url }) => title || url);
  if (!named.length) return null;
  return (
    <View style={styles.sources}>
      <Text size="small" weight="bold">
        {t('travel_safety.sources')}
      </Text>
      {named.map(({ title, url }, i) => {
        // This one value decides colour, role, press and underline together, so a source never
        // looks like a link without being one. For example, `javascript:alert(1)` titled "Trap"
        // yields no address and stays plain text. An empty title falls back to the raw `url`.
        const address = webAddress(url ?? '');
        return (
          <Text
            key={i}
            size="small"
            color={address ? 'link' : 'textSecondary'}
            accessibilityRole={address ? 'link' : undefined}
            onPress={address ? () => void openLink(address) : undefined}
            style={address && styles.link}
          >
            {title || url}
          </Text>
        );
      })}
    </View>
  );
}

/**
 * `words` takes the room left beside a dot or an icon, so that long texts wrap there instead of
 * running out of the row. Trends and sources wrap to further rows when the width is used up.
 */
const styles = StyleSheet.create({
  report: { gap: space.l },
  levels: { flexDirection: 'row', gap: space.m },
  level: { flex: 1, gap: 2, padding: space.m, borderRadius: radius.m },
  levelTitle: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  trends: { flexDirection: 'row', flexWrap: 'wrap', gap: space.l },
  list: { gap: space.s },
  alert: { flexDirection: 'row', gap: space.s },
  dot: { width: 10, height: 10, marginTop: 5, borderRadius: radius.round },
  words: { flex: 1 },
  sources: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.m, rowGap: space.xs },
  link: { textDecorationLine: 'underline' },
  disclaimer: { fontStyle: 'italic' },
});
