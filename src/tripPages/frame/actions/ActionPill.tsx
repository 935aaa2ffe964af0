import { useRef } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { TutorialTarget } from '@/core/tutorials/tutorialTargets';
import { Icon } from '@/core/ui/Icon';
import { radius, space, touch } from '@/core/ui/scale';
import { SoftEdge } from '@/core/ui/SoftEdge';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { showSide } from '@/platform/screen/scrolledBy';
import { likeTexts } from '@/sharing/likeTexts';
import { useCloneTrip } from '@/sharing/useCloneTrip';

import { FloatingFoot } from '../FloatingFoot';
import type { BlockProps, TripPage } from '../tripPage.types';
import { formatCount } from './formatCount';
import { PillButton } from './PillButton';
import { tripActions } from './tripActions';
import { type ShownAction, useActions } from './useActions';

type Props = BlockProps<TripPage>;

const isMain = (item: ShownAction) => !!item.isMain;

function PillItem({ item, reveal }: { item: ShownAction; reveal?: () => void }) {
  const { key: _key, tutorialTarget, ...shown } = item;
  const button = <PillButton {...shown} />;
  if (!tutorialTarget) return button;
  return (
    <TutorialTarget name={tutorialTarget} reveal={reveal}>
      {button}
    </TutorialTarget>
  );
}

function Pill({ page }: Props) {
  const t = useTexts(likeTexts);
  const { colors } = useColors();
  const row = useRef<ScrollView>(null);
  const copying = useCloneTrip();
  const { items, sheet } = useActions({ ...page, copying }, tripActions, 'pill');
  const views = page.trip?.views_count ?? 0;
  const icons = items.filter((item) => !isMain(item));
  return (
    <FloatingFoot>
      <View
        style={[
          styles.pill,
          {
            backgroundColor: colors.cardBackground,
            boxShadow: `0px 4px 20px ${colors.cardShadow}`,
          },
        ]}
      >
        <View style={styles.shrinks}>
          <ScrollView
            ref={row}
            horizontal
            showsHorizontalScrollIndicator={false}
            style={styles.scroll}
            contentContainerStyle={styles.row}
          >
            {views > 0 && (
              <View
                accessible
                accessibilityLabel={t('sharing.views', { count: views })}
                style={styles.views}
              >
                <Text size="small" color="textSecondary" maxFontSizeMultiplier={1.3}>
                  {formatCount(views)}
                </Text>
                <Icon name="eye" size={20} color="textSecondary" />
              </View>
            )}
            {icons.map((item, index) => (
              <PillItem
                key={item.key}
                item={item}
                // On small phones the last ones lie beyond the edge.
                reveal={() => showSide(row.current, index < icons.length - 1 ? 'start' : 'end')}
              />
            ))}
          </ScrollView>
          <SoftEdge side="start" />
          <SoftEdge side="end" />
        </View>
        {/* What one comes for stays whole in sight. */}
        {items.filter(isMain).map((item) => (
          <View key={item.key} style={styles.main}>
            <PillItem item={item} />
          </View>
        ))}
      </View>
      {sheet}
    </FloatingFoot>
  );
}

/** What can be done with the trip, at hand over the foot of its page. */
export const ActionPill = (props: Props) => <Pill key={useLocale()} {...props} />;

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    maxWidth: '100%',
    borderRadius: radius.round,
    overflow: 'hidden',
  },
  shrinks: { flexShrink: 1 },
  main: { paddingEnd: space.xs },
  scroll: { flexGrow: 0 },
  row: { alignItems: 'center', paddingHorizontal: space.l },
  views: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    minHeight: touch,
    paddingHorizontal: space.xs,
  },
});
