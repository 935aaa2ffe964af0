/*
 * Paints waterside scenes, working from the far shore through the water to what lies in front of
 * or on it. The order matters because the water hides the lower edges of land and houses drawn
 * before it. The row of houses behind the cruise comes from the town module, and small local
 * painters repeat the parasols and sailing boats at different places, so a change to one of those
 * shows in both copies.
 */
import { mix } from '../canvas';
import type { Scene } from '../scenery';
import { below, curve, dome, oval, rect } from '../shapes';
import { houses } from './town';

export function beach(scene: Scene): void {
  const { accent, wall, roof, water, detail, hill, sun } = scene.colours;
  const sand = mix(accent, wall, 0.68);
  scene.draw(
    below(curve([760, 520, 900, 440, 1040, 400, 1210, 450]), 530),
    mix(hill, scene.colours.far, 0.4),
  );
  scene.water(500, 720);
  scene.draw([300, 500, 300, 390, 380, 484], wall);
  scene.draw([292, 494, 292, 420, 244, 488], roof);
  scene.draw([236, 500, 396, 500, 374, 522, 258, 522], detail);
  // The bright strip and the sand share one curve, with the sand 16 lower at each point. Drawn
  // second, the sand leaves a 16-deep band of surf, so the two lists must be edited together.
  scene.draw(below(curve([-10, 640, 300, 668, 640, 640, 920, 690, 1210, 640])), sun, 0.8);
  scene.draw(below(curve([-10, 656, 300, 684, 640, 656, 920, 706, 1210, 656])), {
    from: sand,
    to: mix(sand, accent, 0.35),
    top: 650,
    bottom: 800,
  });
  const parasol = (x: number, foot: number, colour: string) => {
    scene.draw(rect(x - 3, foot - 150, 6, 150), detail);
    scene.draw(dome(x, foot - 128, 112, 74), colour);
    for (const [from, to] of [
      [-74, -38],
      [0, 38],
      [74, 112],
    ]) {
      // Gives a shoulder point and then a rim point for an offset from the pole. The stripe goes
      // from the tip down one edge and back up the other, so the second edge is sliced to put its
      // rim first; without that the outline would cross itself. Stripes such as 0 to 38 leave the
      // canopy colour showing between them.
      const bend = (at: number) => [x + at * 0.82, foot - 168, x + at, foot - 128];
      scene.draw(
        [x, foot - 202, ...bend(to), ...bend(from).slice(2), ...bend(from).slice(0, 2)],
        wall,
      );
    }
    scene.draw(
      [
        x + 30,
        foot,
        x + 150,
        foot - 14,
        x + 176,
        foot - 52,
        x + 184,
        foot - 48,
        x + 160,
        foot + 2,
        x + 30,
        foot + 10,
      ],
      colour,
    );
  };
  parasol(330, 740, roof);
  parasol(660, 760, water);
  scene.palm(1010, 760, 420);
  scene.palm(1110, 780, 300);
  scene.people(4, 680, 430, 900);
}

/**
 * Offsets are multiplied by size around (x, y), so the boat keeps its proportions. At size 0.7 and
 * x = 220 the hull spans 220 - 63 to 220 + 63, that is 157 to 283.
 */
function boat(scene: Scene, x: number, y: number, size: number): void {
  const { wall, roof, detail, shade } = scene.colours;
  scene.draw(
    [x - 4 * size, y - 150 * size, x - 4 * size, y - 12 * size, x - 76 * size, y - 12 * size],
    wall,
  );
  scene.draw(
    [x + 6 * size, y - 120 * size, x + 6 * size, y - 12 * size, x + 56 * size, y - 12 * size],
    shade,
  );
  scene.draw(
    [
      x - 90 * size,
      y - 6 * size,
      x + 90 * size,
      y - 6 * size,
      x + 62 * size,
      y + 22 * size,
      x - 66 * size,
      y + 22 * size,
    ],
    roof,
  );
  scene.draw(rect(x - 90 * size, y - 8 * size, 180 * size, 6 * size), detail);
}

export function island(scene: Scene): void {
  const { wall, roof, leaf, leafShade, detail, far } = scene.colours;
  scene.ridge(520, 60, mix(far, scene.colours.sky[1], 0.4), 4);
  scene.water(510);
  scene.draw([...curve([270, 610, 400, 500, 560, 440, 740, 470, 950, 610])], leafShade);
  scene.draw([...curve([270, 610, 400, 510, 540, 456, 640, 500, 760, 610])], leaf);
  // Drawn over both slopes, this flat oval covers the straight base at 610 where their outlines
  // close.
  scene.draw(oval(610, 612, 350, 17), mix(scene.colours.accent, wall, 0.6));
  for (const [x, foot] of [
    [430, 590],
    [500, 560],
    [580, 576],
    [680, 570],
    [760, 590],
  ]) {
    scene.block(x, foot - 44, 56, foot);
    scene.draw([x - 6, foot - 42, x + 28, foot - 76, x + 62, foot - 42], roof);
    scene.draw(rect(x + 12, foot - 28, 14, 16), detail, 0.8);
  }
  scene.block(596, 330, 42, 462);
  for (const y of [362, 412]) scene.draw(rect(596, y, 42, 22), roof);
  scene.draw(rect(590, 322, 54, 10), detail);
  scene.draw(rect(602, 298, 30, 26), scene.colours.accent);
  scene.draw([596, 300, 617, 278, 638, 300], roof);
  boat(scene, 960, 700, 1);
  boat(scene, 220, 690, 0.7);
}

export function cruise(scene: Scene): void {
  const { wall, shade, roof, detail, accent } = scene.colours;
  scene.hills(440);
  // The houses stand at 560 and the water starts at 556, so their feet are hidden.
  houses(scene, 560, -30, 1230, 190);
  scene.water(556);
  scene.draw([250, 640, 980, 640, 930, 710, 310, 710], wall);
  scene.draw([250, 660, 966, 660, 958, 672, 262, 672], roof);
  scene.draw(rect(340, 580, 540, 62), wall);
  for (let i = 0; i < 10; i++) scene.draw(rect(356 + i * 52, 592, 40, 32), detail, 0.8);
  scene.draw(rect(320, 568, 590, 14), shade);
  // The figures' feet at 570 fall just inside the deck strip, which starts at 568. The awning
  // posts come later and pass in front of them.
  for (let i = 0; i < 9; i++) scene.person(380 + i * 56, 570, 44);
  scene.draw(rect(320, 500, 470, 10), accent);
  for (const x of [330, 480, 630, 776]) scene.draw(rect(x, 506, 5, 64), detail);
  scene.draw(rect(826, 520, 62, 50), wall);
  scene.draw(rect(836, 528, 42, 22), detail, 0.8);
  for (const [x, y, wide] of [
    [600, 716, 400],
    [560, 736, 320],
    [640, 756, 240],
  ])
    scene.draw(oval(x, y, wide, 4), scene.colours.sun, 0.6);
}
