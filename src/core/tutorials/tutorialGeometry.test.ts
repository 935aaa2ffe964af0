import {
  adjacentDockFits,
  arrowOffsetForSpot,
  cardPosition,
  cardSlotLayout,
  measuredSpot,
  placementForSpot,
} from './tutorialGeometry';

const at = (y: number, height = 40, x = 100, width = 60) => ({ x, y, width, height });

test('the card stands on the side where there is more room', () => {
  expect(placementForSpot(at(379), 800)).toBe('below');
  expect(placementForSpot(at(380), 800)).toBe('above');
  // What is gone or scrolled away has no side.
  for (const away of [at(10, 0), at(-60), at(800)])
    expect(placementForSpot(measuredSpot(away, 800), 800)).toBeNull();
});

test('it stands beside its target when it just fits, and until it is measured', () => {
  const room = { padding: 8, windowHeight: 800, insetTop: 30, insetBottom: 20 };
  const fits = (placement: 'above' | 'below', y: number, height: number) =>
    adjacentDockFits(placement, at(y), height, room);
  expect([fits('below', 100, 610), fits('below', 100, 611)]).toEqual([true, false]);
  expect([fits('above', 500, 440), fits('above', 500, 441)]).toEqual([true, false]);
  expect(fits('above', 10, 0)).toBe(true);

  // A target that fills the window leaves no room, so the card lies over it and points nowhere.
  expect(cardPosition(at(60, 700), 'bottom', 200, room)).toEqual({ top: 484, arrow: 'none' });
  expect(cardPosition(at(60, 400), 'bottom', 200, room)).toEqual({ top: 482, arrow: 'up' });
  expect(cardPosition(null, 'top', 200, room)).toEqual({ top: 86, arrow: null });

  // On a small phone, it moves to the window's edge rather than over what it explains.
  const small = { padding: 8, windowHeight: 568, insetTop: 0, insetBottom: 0 };
  expect(cardPosition(at(200, 84), 'bottom', 260, small)).toEqual({ top: 300, arrow: 'up' });
  expect(cardPosition(at(290, 100), 'bottom', 270, small)).toEqual({ top: 8, arrow: 'down' });
});

test.each([
  ['a narrow window', 280, at(0, 40, 200), { width: 240, start: 20 }, 210],
  ['a target at the edge', 390, at(0, 40, 0, 20), { width: 320, start: 20 }, 24],
  ['a target in the middle of a tablet', 1024, at(0, 40, 500, 24), { width: 320, start: 352 }, 160],
])('the card keeps inside %s and its arrow inside the card', (_, width, spot, card, arrow) => {
  expect(cardSlotLayout(spot, width)).toEqual(card);
  expect(arrowOffsetForSpot(spot, card)).toBe(arrow);
});
