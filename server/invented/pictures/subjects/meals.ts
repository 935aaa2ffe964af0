import { mix } from '../canvas';
import { GROUND, type Scene } from '../scenery';
import { arch, backwards, band, oval, rect } from '../shapes';
import { awning } from './trade';

function cafe(scene: Scene): void {
  const { wall, detail, roof, accent, leaf, shade, ground, water } = scene.colours;
  const colour = scene.pick([roof, water, leaf, accent]);
  scene.hills(460);
  scene.block(150, 180, 900, GROUND, mix(colour, wall, 0.72));
  scene.draw(rect(134, 166, 932, 22), shade);
  for (let i = 0; i < 4; i++) {
    const x = 262 + i * 225;
    scene.draw(rect(x - 40, 222, 80, 116), scene.colours.night ? accent : detail, 0.82);
    scene.draw(rect(x - 3, 222, 6, 116), wall);
    scene.draw(rect(x - 68, 222, 24, 116), colour);
    scene.draw(rect(x + 44, 222, 24, 116), colour);
    for (let flower = 0; flower < 6; flower++)
      scene.draw(oval(x - 38 + flower * 15, 342, 10), flower % 2 ? roof : leaf);
  }
  scene.draw(rect(190, 440, 820, 200), mix(detail, colour, 0.2));
  for (const x of [216, 420, 700, 850]) scene.draw(rect(x, 464, 130, 140), accent, 0.85);
  scene.draw(rect(576, 464, 96, 176), mix(colour, detail, 0.35));
  awning(scene, 180, 392, 840, colour);
  scene.plain(GROUND, { from: mix(ground, shade, 0.4), to: ground, top: GROUND, bottom: 800 });
  const table = (x: number, foot: number) => {
    scene.draw(rect(x - 4, foot - 66, 8, 66), detail);
    scene.draw(oval(x, foot - 68, 62, 11), wall);
    scene.draw([x - 62, foot - 68, x + 62, foot - 68, x + 52, foot - 40, x - 52, foot - 40], wall);
    scene.draw([x + 14, foot - 58, x + 60, foot - 64, x + 52, foot - 40, x + 20, foot - 40], shade);
    scene.draw(rect(x - 20, foot - 92, 8, 22), leaf);
    scene.draw(oval(x - 16, foot - 98, 10), roof);
    scene.draw(oval(x + 16, foot - 72, 17, 4), accent);
    for (const side of [-1, 1]) {
      const seat = x + side * 92;
      scene.draw(rect(seat - 22, foot - 42, 44, 8), colour);
      scene.draw(rect(seat + side * 18 - 3, foot - 96, 7, 96), colour);
      scene.draw(rect(seat - side * 18 - 3, foot - 42, 7, 42), colour);
    }
  };
  table(300, 760);
  table(880, 760);
  table(590, 790);
}

function bowl(scene: Scene): void {
  const { roof, wall, accent, leaf, shade, detail } = scene.colours;
  for (const [x, bend] of [
    [520, 26],
    [600, -30],
    [680, 24],
  ]) {
    const steam: number[] = [];
    for (let i = 0; i <= 10; i++) steam.push(x + Math.sin(i * 0.8) * bend, 400 - i * 20);
    scene.draw(band(steam, 11, 2), wall, 0.5);
  }
  scene.draw([...oval(600, 478, 226, 190, 0, 180)], roof);
  scene.draw([...oval(600, 478, 226, 190, 0, 70), 600, 478], mix(roof, detail, 0.25));
  scene.draw(rect(530, 652, 140, 22), mix(roof, detail, 0.35));
  scene.draw(oval(600, 478, 226, 52), wall);
  scene.draw(oval(600, 482, 206, 42), mix(accent, roof, 0.35));
  for (let i = 0; i < 6; i++)
    scene.draw(
      band([430 + i * 22, 480, 480 + i * 24, 466 + (i % 2) * 12, 540 + i * 26, 490], 7),
      mix(accent, wall, 0.6),
    );
  scene.draw(oval(530, 476, 44, 22), wall);
  scene.draw(oval(530, 476, 20, 11), accent);
  for (const [x, y] of [
    [640, 470],
    [676, 484],
    [610, 498],
    [704, 470],
  ])
    scene.draw(oval(x, y, 21, 10), leaf);
  scene.draw(band([650, 494, 930, 330], 10), detail);
  scene.draw(band([684, 500, 964, 356], 10), detail);
  scene.draw(oval(600, 684, 280, 14), shade, 0.5);
}

function plate(scene: Scene): void {
  const { roof, wall, accent, leaf, shade, detail, water } = scene.colours;
  scene.draw(oval(600, 640, 300, 66), shade);
  scene.draw(oval(600, 630, 300, 64), wall);
  scene.draw(oval(600, 630, 222, 44), mix(wall, shade, 0.4));
  scene.draw(
    [
      430, 618, 520, 576, 650, 580, 730, 612, 800, 572, 784, 620, 806, 660, 730, 632, 640, 656, 510,
      650,
    ],
    water,
  );
  scene.draw(
    [430, 618, 520, 634, 650, 630, 730, 620, 640, 656, 510, 650],
    mix(water, detail, 0.25),
  );
  scene.draw(oval(480, 612, 6), detail);
  for (const x of [560, 600, 640]) scene.draw(oval(x, 606, 24, 14), accent);
  for (const x of [560, 600, 640]) scene.draw(oval(x, 606, 17, 9), wall);
  for (let i = 0; i < 5; i++)
    scene.draw(oval(480 + i * 21, 662 + (i % 2) * 6, 15, 9), i % 2 ? leaf : roof);
  scene.draw(rect(870, 330, 60, 230), leaf);
  scene.draw([870, 332, 888, 290, 888, 220, 912, 220, 912, 290, 930, 332], leaf);
  scene.draw(rect(870, 400, 60, 84), wall);
  scene.draw(oval(900, 442, 20), roof);
  scene.draw([300, 380, 400, 380, 384, 466, 316, 466], wall, 0.6);
  scene.draw([305, 410, 395, 410, 384, 466, 316, 466], roof);
  scene.draw(rect(346, 464, 8, 92), wall, 0.8);
  scene.draw(oval(350, 558, 40, 9), wall, 0.8);
}

/** A laid table at a window. */
function laidTable(scene: Scene): void {
  const { wall, shade, detail, roof, accent, ground } = scene.colours;
  scene.hills(430);
  scene.skyline(520, 130, mix(scene.colours.far, scene.colours.hill, 0.5));
  const frame = mix(detail, roof, 0.2);
  scene.draw(
    [[0, 0, 1200, 0, 1200, 560, 0, 560], backwards(arch(600, 560, 980, 520))],
    mix(wall, accent, 0.22),
  );
  for (const [x, top] of [
    [592, 44],
    [270, 164],
    [914, 164],
  ])
    scene.draw(rect(x, top, 16, 380 + 164 - top), frame);
  scene.draw(rect(148, 330, 904, 13), frame);
  scene.draw(rect(0, 540, 1200, 260), {
    from: mix(roof, ground, 0.55),
    to: mix(ground, detail, 0.4),
    top: 540,
    bottom: 800,
  });
  scene.draw(rect(0, 540, 1200, 14), shade, 0.6);
  scene.pick([bowl, plate])(scene);
}

export const meal = (scene: Scene) => scene.pick([cafe, laidTable])(scene);
