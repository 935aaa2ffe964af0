import { createLatestWatch, jumpToLatestOffset, shouldShowJumpToLatest } from './jumpToLatest';

const seen = { viewportHeight: 800, obscuredBottom: 200, offsetY: 1000, spanTop: 500 };

it.each([
  ['more than a page away', { spanBottom: 2300 }, true, true, 1708],
  ['half a page away: only for news', { spanBottom: 2100 }, false, true, 1508],
  ['at the latest', { spanBottom: 1648 }, false, false, 1056],
  ['just above it', { spanBottom: 1649 }, false, true, 1057],
  ['not on screen', { spanTop: 1700, spanBottom: 2600 }, false, false, 2008],
  ['wholly covered', { obscuredBottom: 900, spanBottom: 2300 }, true, true, 2308],
])('a way back, %s', (_, span, plain, withNews, offset) => {
  const metrics = { ...seen, ...span };
  const shows = (hasUnseen: boolean) =>
    shouldShowJumpToLatest({ ...metrics, userScrolled: true, hasUnseen });
  expect([shows(false), shows(true), jumpToLatestOffset(metrics)]).toEqual([
    plain,
    withNews,
    offset,
  ]);
});

it('shows after the traveller scrolled away, and keeps the end in sight for who reads it', () => {
  const shown: boolean[] = [];
  const ends: boolean[] = [];
  const watch = createLatestWatch({
    measureAnchor: () => undefined,
    scrollTo: () => undefined,
    scrollToEnd: (animated) => ends.push(animated),
    show: ({ visible }) => shown.push(visible),
  });
  watch.set({ enabled: true, followContent: true });
  watch.resized(500);
  watch.contentResized(600);
  watch.scrolled(100, 500, 600);
  watch.contentResized(2000);
  expect([ends, shown]).toEqual([[false, false], []]);

  watch.dragBegan();
  watch.scrolled(300, 500, 2000);
  watch.gestureEnded();
  watch.contentResized(2100);
  expect([ends.length, shown, watch.isAtLatest()]).toEqual([2, [true], false]);

  watch.jump();
  expect([ends.at(-1), shown.at(-1), watch.isAtLatest()]).toEqual([true, false, true]);
});

it.each([
  ['stays about there', 20, true],
  ['goes back up', -300, false],
])('whoever waits for the latest far above it, and %s, is led to it: %s', (_, by, isLed) => {
  const watch = createLatestWatch({
    measureAnchor: (done) => done(1700, 300),
    scrollTo: () => undefined,
    scrollToEnd: () => undefined,
    show: () => undefined,
  });
  watch.set({ enabled: true, anchored: true });
  watch.scrolled(400, 500, 2000);
  watch.awaitLatest();
  watch.dragBegan();
  watch.scrolled(400 + by, 500, 2000);
  watch.gestureEnded();
  expect(watch.isAtLatest()).toBe(isLed);
});
