/*
 * Paints city emblems on a scene from fixed coordinates, in a space 1200 wide and 800 high where y
 * grows downwards. Shapes are flat lists of alternating x and y values, and later shapes cover
 * earlier ones, so the order of the calls is the order of depth: backdrop, emblem, then whatever
 * stands in front. Openings and shadows are not cut out but painted on top in another colour.
 * Colours come from the scene's palette, apart from a few fixed ones, so the same emblem changes
 * with the mood.
 */
import { mix } from '../canvas';
import { GROUND, type Scene } from '../scenery';
import { arch, band, dome, onion, oval, rect, turned } from '../shapes';
import { houses } from './town';

/** What a city is known by from afar. */

export function ironTower(scene: Scene): void {
  const { roof, detail, leaf, leafShade, wall, shade } = scene.colours;
  scene.hills(500);
  scene.skyline(610, 110, mix(scene.colours.far, scene.colours.hill, 0.45));
  scene.plain(GROUND, { from: leaf, to: leafShade, top: GROUND, bottom: 800 });
  const iron = mix(detail, roof, 0.35);
  // Builds half of the tower's outline, mirrored about x 600 by the sign: at(150) is 450 for -1
  // and 750 for 1. The halves are drawn separately so that the right one can be darker.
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
  // The arch between the legs is a half oval in a mix of sky and leaf, painted over the iron. Its
  // ends at 512 and 688 meet the inner edges of the feet, at(88).
  scene.draw(
    [512, GROUND + 6, ...oval(600, GROUND + 6, 88, 102, 180, 360), 688, GROUND + 6],
    mix(scene.colours.sky[1], leaf, 0.2),
  );
  // Each belt is centred on 600 and given by its half width, so 26 spans 574 to 626.
  for (const [y, half] of [
    [225, 26],
    [372, 50],
    [500, 92],
  ])
    scene.draw(rect(600 - half, y, half * 2, 15), mix(iron, wall, 0.25));
  // Nine crosses fill the space between the two upper belts. Each begins where the last one ended,
  // from y 242 down to 368, and widens from a half width of 15 to 32.6 with the tower.
  for (let i = 0; i < 9; i++) {
    const [top, foot] = [242 + i * 14, 256 + i * 14];
    const half = 15 + i * 2.2;
    scene.draw(band([600 - half, top, 600 + half, foot], 2.5), wall, 0.3);
    scene.draw(band([600 + half, top, 600 - half, foot], 2.5), wall, 0.3);
  }
  scene.draw([566, GROUND + 6, 634, GROUND + 6, 780, 800, 420, 800], mix(wall, shade, 0.4));
  // Pairs of trees move outwards, down and up in size together, from 140 at 230 off centre to 242
  // at 530, which makes the outer ones look nearer.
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
  // Comes after the row of spikes, so the tower hides those that fall behind it.
  scene.block(1000, 330, 100, 620);
  scene.draw([1000, 332, 1012, 290, 1024, 332], shade);
  scene.draw([1076, 332, 1088, 290, 1100, 332], shade);
  scene.block(330, 230, 120, 620);
  scene.block(320, 218, 140, 350);
  scene.draw(oval(390, 284, 50), accent);
  scene.draw(oval(390, 284, 42), wall);
  scene.draw(rect(387, 250, 6, 38), detail);
  // The second hand starts upright and is turned by 110 around 390, 284, the centre of the face.
  // If the clock moves, this pivot has to move with it.
  scene.draw(turned(rect(387, 256, 6, 32), 390, 284, 110), detail);
  scene.draw([314, 220, 352, 160, 428, 160, 466, 220], roof);
  scene.draw(rect(358, 130, 64, 32), wall);
  scene.draw([350, 132, 390, 40, 430, 132], roof);
  scene.draw([396, 132, 390, 40, 430, 132], mix(roof, detail, 0.3));
  for (const x of [352, 376, 400, 424]) scene.draw(rect(x, 372, 7, 230), shade);
  scene.draw(rect(0, 616, 1200, 18), shade);
  scene.water(632);
  // Windows and wheels are placed relative to this left edge, so the whole bus moves with one
  // number. It is drawn after the water and the embankment and covers both.
  const bus = 90;
  scene.draw(rect(bus, 526, 170, 92), '#d8433f');
  for (const y of [536, 574])
    for (let i = 0; i < 5; i++) scene.draw(rect(bus + 10 + i * 32, y, 24, 22), wall);
  for (const x of [bus + 36, bus + 134]) scene.draw(oval(x, 618, 15), detail);
}

export function whiteSails(scene: Scene): void {
  const { wall, shade, detail, roof } = scene.colours;
  scene.hills(480);
  scene.skyline(560, 210, mix(scene.colours.far, scene.colours.hill, 0.5));
  const span: number[] = [];
  // The arc is stored as x, y pairs, so point i has its height at index i * 2 + 1. It peaks at
  // point 10, at x 940 and y 370.
  for (let i = 0; i <= 20; i++) span.push(700 + i * 24, 520 - 150 * Math.sin((i / 20) * Math.PI));
  scene.draw(band(span, 9), detail);
  // The hangers skip the points near both ends and run from the arc to y 540, just inside the
  // deck. At point 10 that is 540 - 370 = 170 long.
  for (let i = 2; i < 19; i++)
    scene.draw(rect(698 + i * 24, span[i * 2 + 1], 3, 540 - span[i * 2 + 1]), detail, 0.8);
  scene.draw(rect(640, 536, 560, 11), detail);
  scene.water(570);
  scene.draw([130, 590, 830, 590, 800, 640, 170, 640], mix(roof, shade, 0.5));
  // Traces a curved shell from its foot to its tip and back to the base line, with sign choosing
  // the side it leans to. The power of 0.75 makes the curve rise fast at first. For x 250 and size
  // 150 the tip lies near 382, 440, and the shaded face ends almost at the same point.
  const sail = (x: number, size: number, sign: number) => {
    const shell: number[] = [x, 592];
    for (let i = 0; i <= 10; i++) {
      const share = i / 10;
      shell.push(
        x + sign * size * (0.02 + share * 0.86),
        592 - size * 1.02 * Math.sin(Math.pow(share, 0.75) * 1.45),
      );
    }
    shell.push(x + sign * size * 0.62, 592);
    scene.draw(shell, wall);
    scene.draw(
      [x + sign * size * 0.88, 592 - size, x + sign * size * 0.62, 592, x + sign * size * 0.3, 592],
      shade,
    );
  };
  sail(250, 150, 1);
  sail(350, 230, 1);
  sail(470, 290, 1);
  sail(790, 140, -1);
  // The strip is drawn last to cover the lower edges of the shells, which end at y 592.
  scene.draw(rect(150, 590, 660, 10), wall);
}

export function tallTower(scene: Scene): void {
  const { wall, shade, water, detail, hill, far } = scene.colours;
  scene.ridge(600, 40, mix(far, scene.colours.sky[1], 0.3));
  scene.skyline(620, 260, mix(far, hill, 0.45), scene.colours.night);
  const glass = mix(water, wall, 0.45);
  // Seven tiers all stand on y 640, each later one narrower and taller, so the edges of the
  // earlier ones remain visible as steps. They go from a half width of 84 with its top at 500 to
  // 12 with its top at 116.
  for (let i = 0; i < 7; i++) {
    const half = 84 - i * 12;
    const top = 500 - i * 64;
    scene.draw(rect(600 - half, top, half, 640 - top), i % 2 ? glass : mix(glass, wall, 0.35));
    // The darker right side starts 26 lower than the left; its height of 614 - top brings it back
    // to the same foot at 640.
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
  // The jets follow half a sine wave: 70 high at both ends and 130 in the middle, at x 600.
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
  // The row ends by position, not by count, since widths and gaps are random. i only chooses the
  // colour and the kind of building.
  for (let i = 0; x < 1120; i++) {
    const wide = scene.between(78, 128);
    // Buildings 1, 4, 7 and so on are the high ones, 230 to 460 tall against 165 to 330 for the
    // others, and they alone get a set-back top and a spire.
    const top = 640 - scene.between(0.5, 1) * (i % 3 === 1 ? 460 : 330);
    scene.block(x, top, wide, 640, faces[i % 5]);
    // The row count follows the height, about one for every 36: a top at 280 gives 360 / 36 = 10.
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

export function windmills(scene: Scene): void {
  const { wall, detail, roof, leaf, leafShade, accent, shade } = scene.colours;
  scene.hills(560);
  houses(scene, 600, 560, 1230, 240);
  scene.draw(rect(0, 598, 1200, 202), { from: leaf, to: leafShade, top: 598, bottom: 800 });
  scene.draw([254, 330, 366, 330, 410, 620, 210, 620], roof);
  // Repeats the right edge of the body in a darker tone, which gives the flat shape a shaded side.
  scene.draw([326, 330, 366, 330, 410, 620, 340, 620], mix(roof, detail, 0.3));
  scene.draw(dome(310, 334, 64, 62), detail);
  scene.draw(rect(190, 500, 240, 12), wall);
  scene.draw(arch(310, 620, 48, 84), detail);
  // Each blade is laid out upright above the hub and then turned around 310, 310, to 28, 118, 208
  // and 298. Spar, cloth and bars must share pivot and angle, or they would come apart.
  for (let i = 0; i < 4; i++) {
    const blade = [...rect(306, 70, 8, 240)];
    scene.draw(turned(blade, 310, 310, 28 + i * 90), detail);
    scene.draw(turned(rect(314, 80, 42, 190), 310, 310, 28 + i * 90), wall);
    for (let bar = 0; bar < 6; bar++) {
      scene.draw(turned(rect(314, 80 + bar * 36, 42, 4), 310, 310, 28 + i * 90), shade);
    }
  }
  // Drawn after the blades to hide where they meet.
  scene.draw(oval(310, 310, 13), accent);
  scene.draw([0, 660, 1200, 640, 1200, 700, 0, 730], scene.colours.water);
  for (let row = 0; row < 3; row++) {
    for (let i = 0; i < 38; i++) {
      // Shifting i by 2 gives the flowers their colours in runs of four: in row 0, flowers 0 to 3
      // take roof and 4 to 7 accent. Each further row starts one colour later.
      scene.draw(
        oval(14 + i * 32 + row * 11, 742 + row * 22, 11, 13),
        [roof, accent, wall][(row + (i >> 2)) % 3],
      );
    }
  }
}

export function tram(scene: Scene): void {
  const { wall, detail, shade, ground, accent } = scene.colours;
  scene.hills(450);
  houses(scene, 610, -30, 1230, 330);
  scene.draw(rect(0, 606, 1200, 194), {
    from: mix(ground, shade, 0.6),
    to: mix(ground, shade, 0.2),
    top: 606,
    bottom: 800,
  });
  for (const y of [716, 738]) scene.draw(rect(0, y, 1200, 5), detail, 0.7);
  scene.draw(rect(0, 238, 1200, 3), detail);
  // The pole reaches from the wire at y 238 to y 420, below the roof's upper edge at 410. The roof
  // is drawn later and covers its foot.
  scene.draw(band([600, 420, 650, 320, 610, 242], 5), detail);
  const body = mix(accent, '#ffc531', 0.6);
  scene.draw([370, 440, 400, 410, 800, 410, 830, 440], wall);
  scene.draw(rect(372, 436, 456, 264), body);
  scene.draw(rect(372, 436, 456, 116), wall);
  // The six windows start at 388 and the last ends at 806, inside the body, which spans 372 to
  // 828.
  for (let i = 0; i < 6; i++) scene.draw(rect(388 + i * 72, 450, 58, 90), detail, 0.85);
  scene.draw(rect(372, 588, 456, 8), wall);
  scene.draw(oval(600, 638, 26), wall);
  scene.draw(oval(600, 638, 18), body);
  for (const x of [410, 790]) scene.draw(oval(x, 640, 13), scene.colours.sun);
  scene.draw(rect(390, 700, 420, 18), detail);
  for (const x of [450, 750]) scene.draw(oval(x, 714, 24), detail);
  // The two groups keep to either side of the car, which reaches from 370 to 830.
  scene.people(4, 690, 130, 330);
  scene.people(4, 690, 880, 1080);
}

export function gondola(scene: Scene): void {
  const { wall, detail, roof, accent, shade } = scene.colours;
  scene.hills(500);
  houses(scene, 580, -30, 1230, 280);
  scene.block(760, 190, 74, 580, mix(roof, wall, 0.35));
  scene.draw(rect(752, 180, 90, 14), wall);
  scene.draw([756, 182, 797, 84, 838, 182], roof);
  scene.draw(dome(500, 420, 86, 96), shade);
  scene.draw(dome(486, 420, 70, 92), wall);
  scene.draw(onion(500, 326, 13, 34), accent);
  // Overlaps the flat undersides of the domes by 2, so no gap shows between them and the walls.
  scene.block(410, 418, 180, 580);
  scene.windows(420, 440, 160, 560, 4, 1, true);
  scene.water(576);
  // The poles follow the water so that they stand in it. Each stripe is a slanted four-sided
  // patch, 8 higher on the right, repeated every 32 down the pole.
  for (const x of [90, 130, 1060, 1108]) {
    scene.draw(rect(x, 500, 13, 170), wall);
    for (let i = 0; i < 5; i++)
      scene.draw(
        [x, 512 + i * 32, x + 13, 504 + i * 32, x + 13, 518 + i * 32, x, 526 + i * 32],
        roof,
      );
  }
  scene.draw(
    [
      300, 620, 330, 650, 400, 672, 800, 672, 880, 640, 916, 580, 926, 584, 908, 660, 850, 706, 400,
      710, 330, 680,
    ],
    detail,
  );
  scene.draw([470, 650, 660, 650, 680, 674, 450, 674], roof);
  scene.draw(oval(900, 576, 13, 6), accent);
  // The order matters from here: the standing figure covers the hull, the hat covers the head, and
  // the oar crosses both figure and hull before ending at y 740, below the keel.
  scene.person(780, 674, 128);
  scene.draw(oval(780, 554, 26, 6), wall);
  scene.draw(band([806, 590, 730, 740], 6), accent);
  // At about half the height of the standing figure, these two look seated.
  scene.person(540, 668, 66);
  scene.person(590, 668, 62);
}

export function skyGarden(scene: Scene): void {
  const { wall, shade, leaf, leafShade, water, detail, accent, roof } = scene.colours;
  scene.skyline(610, 240, mix(scene.colours.far, scene.colours.hill, 0.4), scene.colours.night);
  // Each tower flares from 74 wide at the top to 118 at the foot; the second shape darkens its
  // right side.
  for (const x of [520, 680, 840]) {
    scene.draw([x, 280, x + 74, 280, x + 96, 620, x - 22, 620], mix(water, wall, 0.5));
    scene.draw([x + 44, 280, x + 74, 280, x + 96, 620, x + 50, 620], mix(water, detail, 0.25));
    for (let y = 300; y < 610; y += 17) scene.draw(rect(x - 12, y, 96, 3), wall, 0.5);
  }
  // Follows the towers so that the deck hides their flat tops at y 280.
  scene.draw([450, 250, 1000, 236, 960, 282, 490, 284], wall);
  scene.draw([480, 270, 976, 262, 960, 282, 490, 284], shade);
  // The greenery rises by 1 per step because the upper edge of the deck climbs from 250 to 236.
  for (let i = 0; i < 11; i++)
    scene.draw(oval(520 + i * 41, 244 - i, 16, 13), i % 2 ? leaf : leafShade);
  scene.draw(rect(0, 616, 1200, 14), detail);
  for (const [x, size] of [
    [130, 330],
    [270, 250],
    [390, 180],
  ]) {
    scene.draw([x - 8, 640, x - 5, 640 - size, x + 5, 640 - size, x + 8, 640], roof);
    // Eleven ribs leave the trunk at 45 percent of its height and end on the upper half of a flat
    // oval. For size 330 at x 130 the tips run from about x 18 to 242, the middle one highest at y
    // 277.
    for (let i = 0; i <= 10; i++) {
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
  // Starts at 630, above the trunks' ends at 640, so it has to come last to cover them.
  scene.water(630);
}
