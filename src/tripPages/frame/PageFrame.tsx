import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { space } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import { useTabClearance } from '@/core/ui/useLayout';

import { PageBlock } from './PageBlock';
import { PageScroll, type PageScrollProps } from './PageScroll';
import { TITLE_BAR_HEIGHT, TitleBar } from './TitleBar';
import type { Block, BlockProps } from './tripPage.types';
import { useAwake } from './useAwake';

/** From here on the title row names what has scrolled out of the page. */
const PICTURE_GONE = 300;
const NAME_GONE = 72;

type Props<Page> = Omit<PageScrollProps<Page>, 'page' | 'covered'> & {
  /** Null until there is something to show. */
  page: Page | null;
  skeleton: ReactNode;
  /** Why there is nothing to show. */
  problem?: ReactNode;
  /** Left out where a column has a title row of its own. */
  title?: string;
  scrolledTitle?: string;
  onBack?: () => void;
};

/** The page of a trip or of one of its days: a title row, a map, and blocks to scroll through. */
export function PageFrame<Page>({
  blocks,
  page,
  skeleton,
  problem,
  title,
  scrolledTitle,
  onBack,
  onScroll,
  contentContainerStyle,
  ...scrolling
}: Props<Page>) {
  const { embedded, isWide, isUnderBar, onLayout } = scrolling.frame;
  const { colors } = useColors();
  const insets = useSafeAreaInsets();
  const clearance = useTabClearance(space.m);
  const { awake, wake } = useAwake();
  const [scrolled, setScrolled] = useState(false);
  const [floatingHeight, setFloatingHeight] = useState(0);

  const shown = page ? blocks.filter((block) => block.when(page)) : [];
  const draw = (at: Block<Page>['place'], given?: Omit<BlockProps<Page>, 'page'>) =>
    shown
      .filter(({ place }) => place === at)
      .map((block) => <PageBlock key={block.key} block={block} page={page!} {...given} />);
  const column = isWide ? draw('map') : [];
  const isOver = isUnderBar && (!!page || !problem);
  const isClear = isOver && !scrolled;

  return (
    <View
      style={[styles.fill, { backgroundColor: colors.background }]}
      onLayout={onLayout}
      // A short page has nothing to scroll, so any touch counts.
      onStartShouldSetResponderCapture={() => {
        wake();
        return false;
      }}
    >
      {/* May lie over the page, and is read and reached before it. */}
      {title !== undefined && (
        <TitleBar
          title={(scrolled && scrolledTitle) || title}
          over={isOver ? (isClear ? 'clear' : 'plain') : undefined}
          embedded={embedded}
          onBack={onBack}
          actions={draw('actions', { buttonKind: isClear ? 'floating' : 'plain' })}
        />
      )}
      <View style={[styles.fill, styles.columns]}>
        {column.length > 0 && (
          <View style={[styles.mapColumn, { borderColor: colors.border }]}>{column}</View>
        )}
        <View style={styles.fill}>
          {page ? (
            <PageScroll
              {...scrolling}
              page={page}
              blocks={shown.filter(({ place }) => place === 'page' || (place === 'map' && !isWide))}
              covered={isOver ? insets.top + TITLE_BAR_HEIGHT : 0}
              contentContainerStyle={[
                contentContainerStyle,
                { paddingBottom: clearance + floatingHeight + space.l },
              ]}
              onScroll={(event) => {
                const { y } = event.nativeEvent.contentOffset;
                setScrolled(y > (isUnderBar ? PICTURE_GONE : NAME_GONE));
                wake();
                onScroll?.(event);
              }}
            />
          ) : (
            problem || skeleton
          )}
          <View
            style={[styles.floating, { bottom: clearance }]}
            onLayout={({ nativeEvent }) => setFloatingHeight(nativeEvent.layout.height)}
          >
            {draw('floating', { awake })}
          </View>
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  columns: { flexDirection: 'row' },
  // What stands in for the map stands in its middle.
  mapColumn: { flex: 1, justifyContent: 'center', borderEndWidth: StyleSheet.hairlineWidth },
  floating: {
    position: 'absolute',
    start: 0,
    end: 0,
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: space.m,
    pointerEvents: 'box-none',
    // Or a phone would put what lies at the back of it behind the whole page.
    zIndex: 0,
  },
});
