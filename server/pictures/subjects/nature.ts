/*
 * Paints landscape pictures onto a Scene, one exported function per subject, on a field 1200 wide
 * and 800 high with y growing downwards. Shapes are flat lists of alternating x and y values,
 * filled with a colour or a vertical gradient. Work goes roughly from the far background to the
 * foreground and later shapes cover earlier ones, so the order of calls is part of the picture.
 * The palette comes from scene.colours, while scene.between varies some places and sizes. Motifs
 * that repeat, such as boats, peaks, parasols and fish, have helpers that draw around an anchor
 * point.
 */
import { mix } from '../canvas';
import { GROUND, type Scene } from '../scenery';
import { arch, band, below, curve, dome, oval, rect } from '../shapes';
import { houses } from './town';

export function park(scene: Scene): void {
  const { leaf, leafShade, wall, shade, detail, roof, hill, far } = scene.colours;
  scene.hills(470);
  scene.skyline(560, 110, mix(far, hill, 0.4));
  scene.ridge(590, 40, leafShade, 5);
  // Nine trees stand 140 apart from x 40 to x 1160. Each is moved by up to 30 either way, so
  // neighbours stay at least 80 apart. They end at y 610, about where the meadow drawn next
  // begins.
  for (let i = 0; i < 9; i++)
    scene.tree(40 + i * 140 + scene.between(-30, 30), 610, scene.between(130, 200));
  scene.draw(below(curve([-10, 610, 420, 630, 820, 606, 1210, 626])), {
    from: leaf,
    to: mix(leaf, leafShade, 0.7),
    top: 610,
    bottom: 800,
  });
  // The curve is the winding left edge of the path, running down to the lower border. The points
  // after it go along that border and back up on the right, so the path is 30 wide at the top,
  // from 560 to 590, and 320 wide at the bottom, from 360 to 680.
  const left = curve([560, 614, 620, 660, 470, 720, 360, 800]);
  scene.draw([...left, 680, 800, 650, 730, 700, 664, 590, 614], mix(wall, shade, 0.4));
  scene.draw(oval(930, 700, 190, 42), scene.colours.water);
  // This smaller oval lies 6 higher than the one below it, so the darker water shows as a rim: 2
  // at the top (658 against 660) and 14 at the bottom (728 against 742).
  scene.draw(oval(930, 694, 176, 34), mix(scene.colours.water, scene.colours.sun, 0.25));
  scene.draw(rect(230, 690, 150, 9), roof);
  scene.draw(rect(230, 668, 150, 8), roof);
  for (const x of [244, 360]) scene.draw(rect(x, 664, 6, 56), detail);
  scene.tree(150, 740, 380);
  scene.tree(1090, 700, 300);
  scene.people(4, 690, 470, 640);
}

export function garden(scene: Scene): void {
  const { leaf, leafShade, roof, accent, wall, water, shade, detail } = scene.colours;
  scene.hills(480);
  scene.ridge(590, 30, leafShade, 5);
  for (const x of [70, 130, 1070, 1130]) scene.cypress(x, 640, scene.between(210, 290));
  scene.block(500, 440, 200, 600);
  scene.draw([480, 444, 600, 366, 720, 444], roof);
  for (const x of [545, 600, 655]) scene.draw(arch(x, 600, 38, 110), detail, 0.75);
  scene.draw(rect(0, 596, 1200, 204), {
    from: leaf,
    to: mix(leaf, leafShade, 0.6),
    top: 596,
    bottom: 800,
  });
  scene.draw([566, 598, 634, 598, 760, 800, 440, 800], mix(wall, shade, 0.4));
  scene.draw([582, 640, 618, 640, 664, 770, 536, 770], water);
  // Mirrors the beds about x 600, the middle of the path. Rows move outwards as they come nearer,
  // because the path widens too: in row 0 the bush starts 69 from the middle where the path is
  // about 49 wide on that side, in row 4 it starts 153 away against about 144.
  for (const side of [-1, 1]) {
    for (let row = 0; row < 5; row++) {
      const y = 622 + row * 38;
      const near = 62 + row * 25;
      scene.draw(oval(600 + side * (near + 24), y, 17 + row * 4, 15 + row * 4), leafShade);
      for (let i = 0; i < 12; i++) {
        const x = 600 + side * (near + 66 + i * (27 + row * 6));
        // Flowers change colour in pairs, and each row starts one colour further on. In row 0
        // flowers 0 and 1 take roof, 2 and 3 accent, 4 and 5 wall. Odd flowers sit 5 lower, which
        // breaks up the line.
        scene.draw(
          oval(x, y + 6 + (i % 2) * 5, 9 + row * 2),
          [roof, accent, wall][(row + (i >> 1)) % 3],
        );
      }
    }
  }
}

export function beach(scene: Scene): void {
  const { accent, wall, roof, water, detail, hill, sun } = scene.colours;
  const sand = mix(accent, wall, 0.68);
  scene.draw(
    below(curve([760, 520, 900, 440, 1040, 400, 1210, 450]), 530),
    mix(hill, scene.colours.far, 0.4),
  );
  // The headland reaches down to 530 while the water starts at 500, so the water has to come
  // second to cover its lower edge.
  scene.water(500, 720);
  scene.draw([300, 500, 300, 390, 380, 484], wall);
  scene.draw([292, 494, 292, 420, 244, 488], roof);
  scene.draw([236, 500, 396, 500, 374, 522, 258, 522], detail);
  // This curve has the same points as the sand below it, but 16 higher. The sand then leaves only
  // a strip of 16 visible as a bright edge along the water, so both curves must be changed
  // together.
  scene.draw(below(curve([-10, 640, 300, 668, 640, 640, 920, 690, 1210, 640])), sun, 0.8);
  scene.draw(below(curve([-10, 656, 300, 684, 640, 656, 920, 706, 1210, 656])), {
    from: sand,
    to: mix(sand, accent, 0.35),
    top: 650,
    bottom: 800,
  });
  // Takes the point where the pole meets the sand. The pole is 150 high, and the dome spans 112 to
  // either side with its top at foot - 202.
  const parasol = (x: number, foot: number, colour: string) => {
    scene.draw(rect(x - 3, foot - 150, 6, 150), detail);
    scene.draw(dome(x, foot - 128, 112, 74), colour);
    // Three panels in the wall colour lie over the dome, given by their left and right offsets at
    // the rim. The gaps from -112 to -74, -38 to 0 and 38 to 74 keep the parasol's own colour,
    // which makes six stripes.
    for (const [from, to] of [
      [-74, -38],
      [0, 38],
      [74, 112],
    ]) {
      // Gives two points on a seam: one at 0.82 of the offset, 40 above the rim, and one on the
      // rim. At the outermost seam that is about 92 from the middle, just inside the dome's width
      // of about 94 at that height.
      const bend = (at: number) => [x + at * 0.82, foot - 168, x + at, foot - 128];
      // Goes from the top down the right seam and back up the left one. The two slices put the
      // lower left point before the upper one; without that swap the outline would cross itself.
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

export function island(scene: Scene): void {
  const { wall, roof, leaf, leafShade, detail, far } = scene.colours;
  scene.ridge(520, 60, mix(far, scene.colours.sky[1], 0.4), 4);
  scene.water(510);
  // The curve starts and ends at y 610, so closing the outline gives the hill a flat base. The
  // lighter hill is drawn within its width, and the oval of shore then covers both bases.
  scene.draw([...curve([270, 610, 400, 500, 560, 440, 740, 470, 950, 610])], leafShade);
  scene.draw([...curve([270, 610, 400, 510, 540, 456, 640, 500, 760, 610])], leaf);
  scene.draw(oval(610, 612, 350, 17), mix(scene.colours.accent, wall, 0.6));
  for (const [x, foot] of [
    [430, 590],
    [500, 560],
    [580, 576],
    [680, 570],
    [760, 590],
  ]) {
    // The roof starts 2 below the top of the wall, so no gap can show between them, and it
    // overhangs by 6 on both sides. For the house at 430, 590 the wall runs from 546 to 590 and
    // the roof peaks at 458, 514.
    scene.block(x, foot - 44, 56, foot);
    scene.draw([x - 6, foot - 42, x + 28, foot - 76, x + 62, foot - 42], roof);
    scene.draw(rect(x + 12, foot - 28, 14, 16), detail, 0.8);
  }
  // The tower ends at 462, close to the crest of the back hill, which falls from 440 to 470 on
  // this stretch. Its bands, gallery, lamp and roof follow in that order, since they lie on top of
  // it.
  scene.block(596, 330, 42, 462);
  for (const y of [362, 412]) scene.draw(rect(596, y, 42, 22), roof);
  scene.draw(rect(590, 322, 54, 10), detail);
  scene.draw(rect(602, 298, 30, 26), scene.colours.accent);
  scene.draw([596, 300, 617, 278, 638, 300], roof);
  boat(scene, 960, 700, 1);
  boat(scene, 220, 690, 0.7);
}

function boat(scene: Scene, x: number, y: number, size: number): void {
  const { wall, roof, detail, shade } = scene.colours;
  // Every offset is multiplied by size, so x and y stay fixed while the boat grows around them. At
  // size 1 the hull is 180 wide, at 0.7 it is 126. The larger sail is left of the mast gap, the
  // smaller one right of it.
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

export function cruise(scene: Scene): void {
  const { wall, shade, roof, detail, accent } = scene.colours;
  scene.hills(440);
  houses(scene, 560, -30, 1230, 190);
  // The houses stand on 560 and the water begins at 556, so it covers the last 4 of their fronts
  // and they seem to rise from the shore.
  scene.water(556);
  scene.draw([250, 640, 980, 640, 930, 710, 310, 710], wall);
  scene.draw([250, 660, 966, 660, 958, 672, 262, 672], roof);
  scene.draw(rect(340, 580, 540, 62), wall);
  for (let i = 0; i < 10; i++) scene.draw(rect(356 + i * 52, 592, 40, 32), detail, 0.8);
  scene.draw(rect(320, 568, 590, 14), shade);
  // The deck slab is drawn before the people standing on it. The posts below run from 506 to 570
  // and overlap both the canopy, which ends at 510, and the deck, which starts at 568.
  for (let i = 0; i < 9; i++) scene.person(380 + i * 56, 570, 44);
  scene.draw(rect(320, 500, 470, 10), accent);
  for (const x of [330, 480, 630, 776]) scene.draw(rect(x, 506, 5, 64), detail);
  scene.draw(rect(826, 520, 62, 50), wall);
  scene.draw(rect(836, 528, 42, 22), detail, 0.8);
  // Thin streaks of light under the hull, narrower the nearer they are to the viewer: 400, 320 and
  // 240 to either side.
  for (const [x, y, wide] of [
    [600, 716, 400],
    [560, 736, 320],
    [640, 756, 240],
  ])
    scene.draw(oval(x, y, wide, 4), scene.colours.sun, 0.6);
}

/**
 * Draws a triangular mountain with its top at x, top and a base reaching half to both sides of x.
 * foot has to be greater than top, because the height is used as a divisor below.
 */
function peak(scene: Scene, x: number, top: number, foot: number, half: number): void {
  const { hill, detail, wall, shade } = scene.colours;
  const rock = mix(hill, scene.colours.far, 0.35);
  scene.draw([x, top, x + half, foot, x - half, foot], rock);
  // The darker face shares the top and the right foot with the triangle. Its inner edge bends left
  // of x halfway down, so the ridge line does not look ruled.
  scene.draw(
    [x, top, x + half, foot, x + half * 0.12, foot, x - half * 0.06, top + (foot - top) * 0.5],
    mix(rock, detail, 0.35),
  );
  const snow = (foot - top) * 0.34;
  // Half the width of the triangle at the snow line, so the snow ends exactly on the slopes. For
  // the peak from 150 to 660 with half 430, the snow is 173.4 deep and reaches 146.2 to each side.
  const out = (half * snow) / (foot - top);
  scene.draw(
    [
      x,
      top,
      x + out,
      top + snow,
      x + out * 0.5,
      top + snow * 0.76,
      x,
      top + snow * 1.1,
      x - out * 0.42,
      top + snow * 0.78,
      x - out,
      top + snow,
    ],
    wall,
  );
  // Shades the right part of the snow. It reuses the right-hand points of the white shape, so a
  // change to that edge has to be made in both lists.
  scene.draw(
    [
      x,
      top,
      x + out,
      top + snow,
      x + out * 0.5,
      top + snow * 0.76,
      x + out * 0.1,
      top + snow * 0.95,
    ],
    shade,
  );
}

export function mountain(scene: Scene): void {
  const { leafShade, ground } = scene.colours;
  scene.ridge(470, 90, mix(scene.colours.far, scene.colours.sky[1], 0.3));
  peak(scene, 290, 300, 640, 330);
  peak(scene, 930, 270, 640, 350);
  // The tallest peak comes last of the three because it stands in front and overlaps both others.
  peak(scene, 610, 150, 660, 430);
  scene.ridge(640, 60, leafShade, 5);
  // Twenty pines go from about x 0 to 1216. The shift of up to 16 is small against the spacing of
  // 64, so the row looks uneven but has no large holes.
  for (let i = 0; i < 20; i++)
    scene.pine(
      i * 64 + scene.between(-16, 16),
      690 + scene.between(-16, 26),
      scene.between(90, 170),
    );
  scene.ridge(730, 30, ground, 4);
  scene.person(560, 738, 62);
  scene.person(610, 740, 56);
}

export function lake(scene: Scene): void {
  const { leafShade, roof, detail } = scene.colours;
  peak(scene, 320, 230, 520, 340);
  peak(scene, 820, 190, 520, 400);
  scene.ridge(520, 50, leafShade, 6);
  for (let i = 0; i < 17; i++)
    scene.pine(i * 76 + scene.between(-18, 18), 536, scene.between(60, 120));
  // The water starts at 532, while the pines stand on 536. Drawn after them, it covers their
  // lowest 4.
  scene.water(532);
  scene.draw([320, 534, 820, 534, 700, 640, 560, 590], detail, 0.1);
  scene.draw([470, 660, 730, 660, 690, 694, 510, 694], roof);
  scene.draw(band([520, 640, 420, 700], 6), detail);
  scene.draw(band([680, 640, 780, 700], 6), detail);
  scene.person(572, 672, 66);
  scene.person(640, 672, 60);
  scene.frame();
}

export function waterfall(scene: Scene): void {
  const { hill, ground, detail, sun, water, leaf, leafShade } = scene.colours;
  const rock = mix(hill, detail, 0.3);
  scene.hills(380);
  scene.draw([0, 250, 420, 262, 470, 300, 450, 660, 0, 700], {
    from: rock,
    to: mix(rock, ground, 0.6),
    top: 250,
    bottom: 700,
  });
  scene.draw([1200, 230, 760, 258, 720, 300, 750, 660, 1200, 700], {
    from: mix(rock, detail, 0.2),
    to: ground,
    top: 250,
    bottom: 700,
  });
  // Fills the gap between the two cliffs, which have slanted inner edges. It overlaps them on both
  // sides, so no background shows beside the falling water.
  scene.draw(rect(440, 290, 310, 380), mix(rock, detail, 0.35));
  scene.draw([460, 286, 730, 286, 744, 670, 448, 670], {
    from: mix(water, sun, 0.75),
    to: sun,
    top: 286,
    bottom: 670,
  });
  // Sixteen streaks fill the fall from x 464 to 724. The lowest possible end is 420 + 240 = 660,
  // just where the pool begins.
  for (let i = 0; i < 16; i++)
    scene.draw(
      rect(464 + i * 17, 300 + scene.between(0, 120), 5, scene.between(120, 240)),
      water,
      0.55,
    );
  for (const [from, to] of [
    [0, 440],
    [750, 1200],
  ]) {
    // x / 34 goes up by one per bush, so the remainder alternates. On the right it starts at 750 /
    // 34, about 22.06, and is never whole; that is why the test is below 1 and not equal to 0.
    for (let x = from; x < to; x += 34)
      scene.draw(oval(x, 254, 32, 20), (x / 34) % 2 < 1 ? leaf : leafShade);
  }
  scene.water(660);
  // Foam goes on after the pool, because it has to hide the straight seam at 660 where fall and
  // pool meet.
  for (let i = 0; i < 18; i++)
    scene.draw(oval(420 + i * 21, 664 + scene.between(-16, 14), scene.between(20, 40)), sun, 0.42);
  scene.draw(below(curve([-10, 720, 240, 700, 460, 800])), detail);
  scene.person(200, 716, 74);
  scene.person(250, 718, 66);
}

export function zoo(scene: Scene): void {
  const { accent, leaf, leafShade, detail, wall, roof } = scene.colours;
  scene.hills(500);
  scene.ridge(640, 30, { from: leaf, to: leafShade, top: 620, bottom: 800 }, 5);
  const giraffe = (x: number, foot: number, size: number) => {
    // Turns points measured from the animal's feet into picture points: even places are x, odd
    // ones y, and negative y is upwards. For the giraffe at 360, 690 with size 1.1, the point 156,
    // -368 becomes 531.6, 285.2.
    const at = (points: number[]) =>
      points.map((value, i) => (i % 2 === 0 ? x + value * size : foot + value * size));
    // The legs start at -130 and the lower edge of the body lies at -122, so the body drawn next
    // covers their upper ends.
    for (const leg of [-46, -32, 22, 36])
      scene.draw(at([leg, -130, leg + 12, -130, leg + 9, 0, leg + 1, 0]), accent);
    scene.draw(
      at([-56, -172, 30, -196, 58, -210, 92, -372, 118, -372, 74, -180, 50, -122, -48, -122]),
      accent,
    );
    scene.draw(at([86, -382, 108, -396, 156, -368, 150, -354, 108, -352]), accent);
    for (const horn of [94, 106])
      scene.draw(at([horn, -414, horn + 5, -414, horn + 5, -388, horn, -388]), detail);
    const spots = [
      [-34, -154],
      [-10, -146],
      [12, -168],
      [36, -150],
      [58, -186],
      [70, -230],
      [82, -276],
      [92, -320],
      [-20, -172],
    ];
    // Ovals take a centre and radii, not a list of points, so they are scaled here by hand and not
    // through at.
    for (const [right, up] of spots)
      scene.draw(oval(x + right * size, foot + up * size, 10 * size, 8 * size), roof);
    scene.draw(oval(x + 122 * size, foot - 376 * size, 3.4 * size), detail);
  };
  scene.tree(950, 660, 400);
  giraffe(360, 690, 1.1);
  giraffe(620, 680, 0.78);
  scene.draw(rect(0, 700, 1200, 9), wall);
  scene.draw(rect(0, 736, 1200, 9), wall);
  for (let x = 20; x < 1200; x += 90) scene.draw(rect(x, 688, 12, 84), wall);
  scene.people(5, 790, 300, 1100);
}

export function aquarium(scene: Scene): void {
  const { accent, roof, wall, detail, leaf, sun } = scene.colours;
  const deep = mix(scene.colours.water, detail, 0.55);
  scene.draw(rect(0, 0, 1200, 800), {
    from: mix(scene.colours.water, sun, 0.25),
    to: deep,
    top: 0,
    bottom: 760,
  });
  // Slanted beams of light, 100 wide at the surface and 230 at the bottom. The one at 180 covers
  // 180 to 280 above and -40 to 190 below, faint enough to overlap.
  for (const x of [180, 430, 700, 960])
    scene.draw([x, 0, x + 100, 0, x + 10, 800, x - 220, 800], sun, 0.09);
  // The fish looks left, with its eye at -0.62 and its tail from 0.8 to 1.55 of size. All parts
  // are fractions of size, so the same code draws one of 15 and one of 92.
  const fish = (x: number, y: number, size: number, colour: string) => {
    scene.draw(oval(x, y, size, size * 0.56), colour);
    scene.draw(
      [
        x + size * 0.8,
        y,
        x + size * 1.55,
        y - size * 0.5,
        x + size * 1.38,
        y,
        x + size * 1.55,
        y + size * 0.5,
      ],
      colour,
    );
    scene.draw(
      [
        x - size * 0.2,
        y - size * 0.5,
        x + size * 0.5,
        y - size * 0.9,
        x + size * 0.5,
        y - size * 0.4,
      ],
      colour,
    );
    // The stripes reach 0.5 of size up and down. At their outermost edge, 0.35 from the middle,
    // the body is still about 0.52 high on each side, so they stay within it.
    scene.draw(rect(x - size * 0.26, y - size * 0.5, size * 0.15, size), wall, 0.9);
    scene.draw(rect(x + size * 0.2, y - size * 0.5, size * 0.15, size), wall, 0.9);
    scene.draw(oval(x - size * 0.62, y - size * 0.1, size * 0.1), detail);
  };
  // The curve forms the back of the big shape, the next points its tail, and the last ones lead
  // back along the belly. Its colour is close to the water, and the fish drawn later pass in front
  // of it.
  scene.draw(
    [
      ...curve([250, 300, 480, 210, 760, 230, 980, 320]),
      1090,
      250,
      1070,
      340,
      1100,
      400,
      960,
      352,
      760,
      380,
      480,
      390,
      300,
      350,
    ],
    mix(deep, scene.colours.water, 0.35),
  );
  scene.draw([300, 350, 480, 390, 700, 384, 480, 364], wall, 0.6);
  scene.draw([520, 370, 640, 368, 560, 460], mix(deep, detail, 0.2));
  scene.draw(oval(330, 318, 7), wall);
  fish(280, 520, 74, roof);
  fish(760, 560, 92, accent);
  for (let i = 0; i < 9; i++)
    fish(
      scene.between(80, 1100),
      scene.between(80, 640),
      scene.between(15, 28),
      scene.pick([accent, wall, roof]),
    );
  for (let i = 0; i < 15; i++) {
    const x = 20 + i * 86;
    const line: number[] = [];
    // Step 0 multiplies the random height away, so each plant is rooted at exactly 800; its tip
    // ends 136 to 216 higher. Adding i to the sine shifts the sway from plant to plant.
    for (let step = 0; step <= 8; step++)
      line.push(x + Math.sin(step * 0.9 + i) * 17, 800 - step * scene.between(17, 27));
    scene.draw(band(line, 24, 5), i % 3 ? leaf : roof);
  }
  for (let i = 0; i < 24; i++)
    scene.draw(oval(scene.between(0, 1200), scene.between(40, 700), scene.between(3, 9)), sun, 0.4);
}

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
  // The aircraft climbs to the right, and its body is painted before the belly shadow, wings and
  // tail that lie on it.
  scene.draw([230, 330, 800, 214, 880, 214, 910, 236, 880, 258, 330, 372], wall);
  scene.draw([330, 372, 880, 258, 910, 236, 560, 306], shade);
  scene.draw([560, 296, 690, 268, 560, 456, 510, 462], shade);
  scene.draw([600, 262, 690, 240, 560, 166, 530, 172], wall);
  scene.draw([230, 330, 190, 222, 246, 214, 330, 312], roof);
  // The windows rise 6.6 for every 32 to the right, about 0.21, which is the slope of the body's
  // edges. If the body is tilted differently, this step must change too.
  for (let i = 0; i < 13; i++) scene.draw(oval(390 + i * 32, 318 - i * 6.6, 6), detail);
  scene.draw(rect(0, 716, 1200, 5), wall, 0.7);
  for (let i = 0; i < 9; i++)
    scene.draw(rect(40 + i * 140, 750, 76, 9), i % 2 ? accent : wall, 0.9);
}
