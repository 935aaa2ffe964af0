/*
 * Paints city landmarks, with distant hills or skyline first and the main building over them.
 * Towers are built from two tones, the right side usually darker, which gives flat shapes some
 * depth. Several are generated by loops whose width and height depend on the index, so changing a
 * count also changes where the top ends up. Where there is water, it goes down after the buildings
 * and covers their feet.
 */
import { mix } from '../canvas';
import { GROUND, type Scene } from '../scenery';
import { arch, band, oval, rect, turned } from '../shapes';

/** What a city is known by from afar. */

export function ironTower(scene: Scene): void {
  const { roof, detail, leaf, leafShade, wall, shade } = scene.colours;
  scene.hills(500);
  scene.skyline(610, 110, mix(scene.colours.far, scene.colours.hill, 0.45));
  scene.plain(GROUND, { from: leaf, to: leafShade, top: GROUND, bottom: 800 });
  const iron = mix(detail, roof, 0.35);
  // Outlines one half of the tower as distances from the centre line x = 600, with sign choosing
  // the side. Both halves share the points at distance 0, so they meet without a gap yet can take
  // different colours.
  const side = (sign: number) => {
    const at = (out: number) => 600 + sign * out;
    return [
      at(0),
      90,
      at(7),
      90,
      at(14),
      230,
      at(34),
      380,
      at(72),
      505,
      at(150),
      GROUND + 6,
      at(88),
      GROUND + 6,
      at(44),
      520,
      at(0),
      520,
    ];
  };
  scene.draw(side(-1), iron);
  scene.draw(side(1), mix(iron, detail, 0.45));
  scene.draw(rect(597, 46, 6, 50), iron);
  // The opening under the tower is painted on, in a tone mixed from sky and grass, not cut out.
  // Its half width of 88 equals the inner leg distance in side, so the two must change together.
  scene.draw(
    [512, GROUND + 6, ...oval(600, GROUND + 6, 88, 102, 180, 360), 688, GROUND + 6],
    mix(scene.colours.sky[1], leaf, 0.2),
  );
  for (const [y, half] of [
    [225, 26],
    [372, 50],
    [500, 92],
  ])
    scene.draw(rect(600 - half, y, half * 2, 15), mix(iron, wall, 0.25));
  // Crosses stack without gaps, since one foot (256 + i * 14) is the next top. The half width
  // grows from 15 to 32.6, following the tower's own flare from 14 at y = 230 to 34 at y = 380.
  for (let i = 0; i < 9; i++) {
    const [top, foot] = [242 + i * 14, 256 + i * 14];
    const half = 15 + i * 2.2;
    scene.draw(band([600 - half, top, 600 + half, foot], 2.5), wall, 0.3);
    scene.draw(band([600 + half, top, 600 - half, foot], 2.5), wall, 0.3);
  }
  scene.draw([566, GROUND + 6, 634, GROUND + 6, 780, 800, 420, 800], mix(wall, shade, 0.4));
  for (let i = 0; i < 4; i++) {
    for (const sign of [-1, 1])
      scene.tree(600 + sign * (230 + i * 100), GROUND + 14 + i * 12, 140 + i * 34);
  }
  scene.people(6, 690, 480, 720);
}

export function clockTower(scene: Scene): void {
  const { wall, shade, roof, detail, accent } = scene.colours;
  scene.hills(500);
  scene.skyline(600, 120, mix(scene.colours.far, scene.colours.hill, 0.45));
  scene.block(470, 450, 620, 620);
  scene.windows(490, 466, 590, 610, 13, 2, true);
  for (let i = 0; i < 11; i++)
    scene.draw([480 + i * 58, 452, 490 + i * 58, 398, 500 + i * 58, 452], shade);
  scene.block(1000, 330, 100, 620);
  scene.draw([1000, 332, 1012, 290, 1024, 332], shade);
  scene.draw([1076, 332, 1088, 290, 1100, 332], shade);
  scene.block(330, 230, 120, 620);
  scene.block(320, 218, 140, 350);
  scene.draw(oval(390, 284, 50), accent);
  scene.draw(oval(390, 284, 42), wall);
  scene.draw(rect(387, 250, 6, 38), detail);
  // Turned about (390, 284), the centre of the face. Both hands run to y = 288 before turning, so
  // they pass 4 beyond the centre and overlap there.
  scene.draw(turned(rect(387, 256, 6, 32), 390, 284, 110), detail);
  scene.draw([314, 220, 352, 160, 428, 160, 466, 220], roof);
  scene.draw(rect(358, 130, 64, 32), wall);
  scene.draw([350, 132, 390, 40, 430, 132], roof);
  scene.draw([396, 132, 390, 40, 430, 132], mix(roof, detail, 0.3));
  for (const x of [352, 376, 400, 424]) scene.draw(rect(x, 372, 7, 230), shade);
  scene.draw(rect(0, 616, 1200, 18), shade);
  scene.water(632);
  const bus = 90;
  // A literal colour, so the bus keeps it whatever the scene's palette is. The other bus parts
  // take their x from bus and move with it.
  scene.draw(rect(bus, 526, 170, 92), '#d8433f');
  for (const y of [536, 574])
    for (let i = 0; i < 5; i++) scene.draw(rect(bus + 10 + i * 32, y, 24, 22), wall);
  for (const x of [bus + 36, bus + 134]) scene.draw(oval(x, 618, 15), detail);
}

export function tallTower(scene: Scene): void {
  const { wall, shade, water, detail, hill, far } = scene.colours;
  scene.ridge(600, 40, mix(far, scene.colours.sky[1], 0.3));
  scene.skyline(620, 260, mix(far, hill, 0.45), scene.colours.night);
  const glass = mix(water, wall, 0.45);
  // Later sections are narrower and taller but still reach down to 640, so they cover the middle
  // of the earlier ones and leave stepped edges. The right half starts 26 lower, and its height of
  // 614 - top brings it to the same foot. The half width runs from 84 to 12; an eighth section
  // would have none.
  for (let i = 0; i < 7; i++) {
    const half = 84 - i * 12;
    const top = 500 - i * 64;
    scene.draw(rect(600 - half, top, half, 640 - top), i % 2 ? glass : mix(glass, wall, 0.35));
    scene.draw(
      rect(600, top + 26, half * 0.92, 614 - top),
      mix(glass, detail, 0.3 + (i % 2) * 0.08),
    );
  }
  scene.draw([594, 130, 600, 24, 606, 130], shade);
  scene.water(636);
  for (const [x, size] of [
    [160, 260],
    [240, 200],
    [980, 220],
    [1060, 280],
  ])
    scene.palm(x, 668, size);
  for (let i = 0; i < 7; i++) {
    const x = 420 + i * 60;
    const high = 70 + 60 * Math.sin((i / 6) * Math.PI);
    scene.draw([x - 3, 690, x, 690 - high, x + 3, 690], scene.colours.sun, 0.9);
    scene.draw(oval(x, 692, 17, 4), scene.colours.sun, 0.8);
  }
}

export function skyscrapers(scene: Scene): void {
  const { wall, shade, detail, roof, accent, hill, far, water } = scene.colours;
  scene.skyline(620, 330, mix(far, scene.colours.sky[1], 0.3));
  scene.skyline(625, 250, mix(far, hill, 0.6), scene.colours.night);
  const faces = [wall, mix(water, wall, 0.4), mix(roof, wall, 0.5), mix(accent, wall, 0.4), shade];
  let x = 40;
  // Ends on x, not on a count, because widths and gaps are random; i just drives the pattern. With
  // i % 3 at 1 a tower may rise 460 and gets a setback and a spire, otherwise 330 and a roof box.
  // Starts stay below 1120, but the last tower may run past the right edge.
  for (let i = 0; x < 1120; i++) {
    const wide = scene.between(78, 128);
    const top = 640 - scene.between(0.5, 1) * (i % 3 === 1 ? 460 : 330);
    scene.block(x, top, wide, 640, faces[i % 5]);
    // One row of windows for about 36 units of height: a top at 280 gives 360 / 36 = 10 rows.
    scene.windows(x + 8, top + 12, wide - 16, 630, 4, Math.round((640 - top) / 36));
    if (i % 3 === 1) {
      scene.block(x + wide * 0.2, top - 40, wide * 0.6, top, faces[i % 5]);
      scene.draw(
        [x + wide * 0.38, top - 40, x + wide / 2, top - 132, x + wide * 0.62, top - 40],
        roof,
      );
    } else scene.draw(rect(x + wide * 0.3, top - 17, wide * 0.4, 17), detail);
    x += wide + scene.between(2, 14);
  }
  scene.draw(rect(0, 636, 1200, 12), detail);
  scene.water(648);
  scene.draw([380, 716, 640, 716, 610, 748, 410, 748], accent);
  scene.draw(rect(430, 684, 150, 34), wall);
  for (let i = 0; i < 5; i++) scene.draw(rect(440 + i * 28, 692, 18, 14), detail);
}

export function skyGarden(scene: Scene): void {
  const { wall, shade, leaf, leafShade, water, detail, accent, roof } = scene.colours;
  scene.skyline(610, 240, mix(scene.colours.far, scene.colours.hill, 0.4), scene.colours.night);
  for (const x of [520, 680, 840]) {
    scene.draw([x, 280, x + 74, 280, x + 96, 620, x - 22, 620], mix(water, wall, 0.5));
    scene.draw([x + 44, 280, x + 74, 280, x + 96, 620, x + 50, 620], mix(water, detail, 0.25));
    for (let y = 300; y < 610; y += 17) scene.draw(rect(x - 12, y, 96, 3), wall, 0.5);
  }
  scene.draw([450, 250, 1000, 236, 960, 282, 490, 284], wall);
  scene.draw([480, 270, 976, 262, 960, 282, 490, 284], shade);
  for (let i = 0; i < 11; i++)
    scene.draw(oval(520 + i * 41, 244 - i, 16, 13), i % 2 ? leaf : leafShade);
  scene.draw(rect(0, 616, 1200, 14), detail);
  for (const [x, size] of [
    [130, 330],
    [270, 250],
    [390, 180],
  ]) {
    scene.draw([x - 8, 640, x - 5, 640 - size, x + 5, 640 - size, x + 8, 640], roof);
    for (let i = 0; i <= 10; i++) {
      // Angles from half a turn to a full turn have a sine of zero or less, so the branches fan
      // upwards. For size 330 the middle one climbs from 491.5 to 277, and the crown drawn
      // afterwards covers the outer tips.
      const angle = Math.PI + (i / 10) * Math.PI;
      scene.draw(
        band(
          [
            x,
            640 - size * 0.45,
            x + Math.cos(angle) * size * 0.34,
            640 - size + Math.sin(angle) * size * 0.1,
          ],
          5,
          4,
        ),
        i % 2 ? roof : accent,
      );
    }
    scene.draw(oval(x, 640 - size, size * 0.35, size * 0.05), leaf);
  }
  scene.water(630);
}

export function leaningTower(scene: Scene): void {
  const { leaf, leafShade, wall, shade, detail, accent } = scene.colours;
  scene.hills(520);
  scene.plain(GROUND, { from: leaf, to: leafShade, top: GROUND, bottom: 800 });
  // Tilts an outline by 5 about one fixed point near the foot. Tower parts must go through here
  // with that same pivot to stay aligned; trees and people do not, and stay upright.
  const lean = (outline: number[]) => turned(outline, 600, GROUND + 20, 5);
  // Gives the foot of storey i, so storey(i + 1) is its top and storey(8) the top of the whole
  // tower, where the flagpole starts.
  const storey = (i: number) => GROUND + 24 - i * 64;
  for (let i = 0; i < 8; i++) {
    // The last storey drops to 62 as a narrower top; the ones below taper gently from 88 to 79.
    const half = i === 7 ? 62 : 88 - i * 1.5;
    scene.draw(lean(rect(600 - half, storey(i + 1), half * 2, 64)), wall);
    scene.draw(lean(rect(600 + half * 0.3, storey(i + 1), half * 0.7, 64)), shade, 0.7);
    for (let column = -3; column <= 3; column++)
      scene.draw(
        lean(arch(600 + column * half * 0.27, storey(i) - 4, half * 0.17, 42)),
        detail,
        0.7,
      );
    scene.draw(lean(rect(594 - half, storey(i + 1) - 3, half * 2 + 12, 9)), wall);
  }
  scene.draw(lean(band([600, storey(8) - 4, 600, storey(8) - 46], 4)), detail);
  scene.draw(lean([602, storey(8) - 46, 640, storey(8) - 36, 602, storey(8) - 26]), accent);
  for (const x of [250, 330, 880, 960]) scene.tree(x, GROUND + 26, 150);
  scene.people(6, 690, 400, 800);
}
