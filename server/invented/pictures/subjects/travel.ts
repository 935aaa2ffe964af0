/*
 * Paints an airport, a station and a hotel, each as one run of drawing calls on the given scene.
 * Land or skyline comes first, then buildings, then whatever stands in front of them, so moving a
 * call changes what is hidden. Many numbers depend on each other across calls, because details are
 * placed by hand on shapes drawn earlier.
 */
import { mix } from '../canvas';
import { GROUND, type Scene } from '../scenery';
import { arch, oval, rect } from '../shapes';

export function airport(scene: Scene): void {
  const { wall, shade, roof, detail, accent } = scene.colours;
  scene.hills(540);
  scene.plain(GROUND, {
    from: mix(scene.colours.ground, shade, 0.4),
    to: scene.colours.ground,
    top: GROUND,
    bottom: 800,
  });
  scene.block(880, 430, 46, GROUND);
  scene.draw([856, 380, 950, 380, 936, 434, 870, 434], detail);
  scene.draw(rect(850, 366, 106, 16), wall);
  scene.draw([60, GROUND, 60, 560, 330, 530, 620, 560, 620, GROUND], wall);
  for (let i = 0; i < 11; i++) scene.draw(rect(80 + i * 48, 574, 38, 50), detail, 0.7);
  // The body is one outline; the shaded underside reuses its lower corners, so both must be
  // changed together. The wings and the tail follow and lie over it.
  scene.draw([230, 330, 800, 214, 880, 214, 910, 236, 880, 258, 330, 372], wall);
  scene.draw([330, 372, 880, 258, 910, 236, 560, 306], shade);
  scene.draw([560, 296, 690, 268, 560, 456, 510, 462], shade);
  scene.draw([600, 262, 690, 240, 560, 166, 530, 172], wall);
  scene.draw([230, 330, 190, 222, 246, 214, 330, 312], roof);
  // Rising 6.6 for every 32 keeps the row parallel to the body, whose lower edge climbs 114 over
  // 550.
  for (let i = 0; i < 13; i++) scene.draw(oval(390 + i * 32, 318 - i * 6.6, 6), detail);
  scene.draw(rect(0, 716, 1200, 5), wall, 0.7);
  for (let i = 0; i < 9; i++)
    scene.draw(rect(40 + i * 140, 750, 76, 9), i % 2 ? accent : wall, 0.9);
}

export function station(scene: Scene): void {
  const { wall, shade, detail, roof, accent, water } = scene.colours;
  scene.hills();
  scene.plain();
  scene.block(250, 420, 700, GROUND);
  scene.draw(arch(600, GROUND, 420, 330), wall);
  // Smaller than the arch behind it by 40 in width and 22 in height, which leaves a frame 20 wide
  // at each side.
  scene.draw(arch(600, GROUND, 380, 308), mix(water, detail, 0.4));
  // Seven bars split the 380 wide opening into eight parts of 47.5; the 3 taken off centres each
  // bar on its line.
  for (let i = 1; i < 8; i++) scene.draw(rect(410 + i * 47.5 - 3, 350, 6, 290), wall, 0.7);
  scene.draw(rect(410, 500, 380, 8), wall);
  scene.draw(oval(600, 400, 44), wall);
  scene.draw(oval(600, 400, 36), shade);
  // The long hand points up and the short one to the right, so the clock shows three.
  scene.draw(rect(597, 372, 5, 30), detail);
  scene.draw(rect(598, 398, 22, 5), detail);
  for (const x of [240, 880]) {
    scene.block(x, 350, 80, GROUND);
    scene.draw([x - 10, 352, x + 40, 282, x + 90, 352], roof);
    scene.draw(arch(x + 40, 450, 30, 66), detail, 0.8);
    scene.draw(arch(x + 40, 590, 30, 76), detail, 0.8);
  }
  scene.draw(rect(0, 706, 1200, 8), shade);
  scene.draw([120, 694, 120, 600, 1010, 600, 1090, 650, 1100, 694], accent);
  scene.draw(rect(120, 660, 976, 12), wall);
  for (let i = 0; i < 10; i++) scene.draw(rect(150 + i * 84, 614, 60, 32), detail, 0.85);
  // Wheels come last: they reach from 689 to 711 and so overlap both the train's lower edge at 694
  // and the rail at 706.
  for (let i = 0; i < 12; i++) scene.draw(oval(170 + i * 78, 700, 11), detail);
}

export function hotel(scene: Scene): void {
  const { wall, detail, roof, accent, shade } = scene.colours;
  scene.hills();
  scene.skyline(GROUND, 200, mix(scene.colours.hill, scene.colours.far, 0.4), scene.colours.night);
  scene.plain();
  scene.block(400, 230, 400, GROUND);
  scene.draw([386, 234, 420, 184, 780, 184, 814, 234], roof);
  scene.windows(420, 250, 360, 550, 6, 4);
  // The steps repeat the window grid above: 360 over 6 columns is 60, and 300 over 4 rows is 75.
  // Change both together.
  for (let row = 0; row < 4; row++) {
    for (let i = 0; i < 6; i++) scene.draw(rect(428 + i * 60, 306 + row * 75, 44, 9), shade);
  }
  scene.draw(rect(470, 140, 260, 44), detail);
  for (let i = 0; i < 5; i++) scene.draw(oval(506 + i * 47, 162, 10), accent);
  // Each piece widens by 3 at both sides towards the bottom, so neighbours overlap by 6 there and
  // the later one lies on top.
  for (let i = 0; i < 8; i++) {
    scene.draw(
      [420 + i * 45, 560, 465 + i * 45, 560, 468 + i * 45, 592, 417 + i * 45, 592],
      i % 2 ? wall : roof,
    );
  }
  scene.draw(rect(562, 592, 76, 48), accent, 0.9);
  scene.draw(rect(598, 592, 4, 48), detail);
  for (const x of [446, 752]) scene.draw(rect(x - 36, 598, 72, 40), detail, 0.75);
  for (const x of [330, 870]) scene.palm(x, GROUND + 12, 190);
  scene.people(4, GROUND + 50, 300, 900);
}
