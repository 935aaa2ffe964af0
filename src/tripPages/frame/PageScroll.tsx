import { useState } from 'react';
import {
  ScrollView,
  type ScrollViewProps,
  StyleSheet,
  useWindowDimensions,
  View,
} from 'react-native';

import { Refresh } from '@/core/ui/refresh';
import { space } from '@/core/ui/scale';

import { PageBlock } from './PageBlock';
import type { Block } from './tripPage.types';
import type { PageFrameState } from './usePageFrame';

export type PageScrollProps<Page> = Omit<ScrollViewProps, 'children' | 'refreshControl'> & {
  frame: PageFrameState;
  blocks: readonly Block<Page>[];
  page: Page;
  reload: () => Promise<void>;
  /** How much of the page's head lies under the title row. */
  covered?: number;
  onBlockLayout?: (key: string, top: number) => void;
};

type PlacedProps<Page> = Pick<PageScrollProps<Page>, 'page' | 'onBlockLayout'> & {
  block: Block<Page>;
  /** How far down the page blocks load. */
  reach: number;
};

function PlacedBlock<Page>({ block, page, reach, onBlockLayout }: PlacedProps<Page>) {
  const [top, setTop] = useState(Infinity);
  return (
    <View
      style={!block.bleeds && styles.inset}
      onLayout={({ nativeEvent: { layout } }) => {
        if ('late' in block) setTop(layout.y);
        onBlockLayout?.(block.key, layout.y);
      }}
    >
      <PageBlock block={block} page={page} isNear={top < reach} />
    </View>
  );
}

/** The blocks of a page, one below the other. */
export function PageScroll<Page>({
  frame: { scroll },
  blocks,
  page,
  reload,
  covered = 0,
  onBlockLayout,
  onScroll,
  ...more
}: PageScrollProps<Page>) {
  const { height } = useWindowDimensions();
  /** In whole windows, so that scrolling seldom draws anything anew. */
  const [depth, setDepth] = useState(0);
  return (
    <ScrollView
      ref={scroll}
      // What is being read stays where it is when something above it arrives or goes.
      maintainVisibleContentPosition={{ minIndexForVisible: 0 }}
      onScroll={(event) => {
        const { contentOffset, layoutMeasurement } = event.nativeEvent;
        // Browsers tell the end of scrolling late: a page that has been left by then says it is at its top.
        if (layoutMeasurement.height === 0) return;
        setDepth(Math.ceil(contentOffset.y / height));
        onScroll?.(event);
      }}
      // A phone leaves out what comes any sooner than this after the last event, also where it stops.
      scrollEventThrottle={16}
      refreshControl={<Refresh run={reload} offset={covered && covered - space.s} />}
      {...more}
    >
      {blocks.map((block) => (
        <PlacedBlock
          key={block.key}
          block={block}
          page={page}
          reach={(depth + 2) * height}
          onBlockLayout={onBlockLayout}
        />
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({ inset: { marginTop: space.xl, marginHorizontal: space.l } });
