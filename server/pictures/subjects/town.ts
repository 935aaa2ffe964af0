/*
 * Paints town scenes onto a Scene in the same 1200 by 800 field, back to front, so the order of
 * calls decides what covers what. The row of houses is shared: several scenes here use it as a
 * backdrop, and the nature pictures import it for theirs. Scenes then add their own foreground,
 * with awning serving both the market and the restaurant. Inner functions such as stall, table and
 * glass draw one motif at a given place. Palette and random choices come from the scene, and night
 * changes the windows and the skyline in some of the pictures.
 */
import { mix, type Colour } from '../canvas';
import { GROUND, type Scene } from '../scenery';
import { arch, band, dome, oval, rect } from '../shapes';

/** A row of narrow gabled houses. */
export function houses(scene: Scene, foot: number, from = -30, to = 1230, tall = 300): void {
  const { wall, roof, accent, water, shade, detail } = scene.colours;
  const faces: Colour[] = [
    wall,
    mix(roof, wall, 0.45),
    mix(accent, wall, 0.3),
    mix(water, wall, 0.35),
    shade,
  ];
  let last = '';
  // There is no step in the loop head, since x moves on by the width of the house just drawn. That
  // is at least 92, so the loop ends. The last house may reach beyond to by almost its whole
  // width.
  for (let x = from; x < to;) {
    const wide = scene.between(92, 150);
    // A house is between 62 and 100 percent of tall, without its roof. With foot 600 and tall 250
    // its top lies between 350 and 445.
    const top = foot - tall * scene.between(0.62, 1);
    let face = scene.pick(faces);
    // Keeps two neighbours from having the same front: a repeated pick moves on to the next colour
    // in the list, and from the last one back to the first.
    if (face === last) face = faces[(faces.indexOf(face) + 1) % faces.length];
    last = face;
    scene.block(x, top, wide, foot, face);
    // About six in ten houses get a gable that rises 58 above the wall, with its right part
    // darkened. The others get a flat cornice.
    if (scene.random() < 0.6) {
      scene.draw([x - 6, top + 2, x + wide / 2, top - 58, x + wide + 6, top + 2], roof);
      scene.draw(
        [x + wide * 0.62, top + 2, x + wide / 2, top - 58, x + wide + 6, top + 2],
        mix(roof, detail, 0.3),
      );
    } else scene.draw(rect(x - 5, top - 12, wide + 10, 16), mix(roof, detail, 0.2));
    // The windows stop 74 above the ground to leave room for the door, which is 60 high, and the
    // shop window. Rows follow the height: 250 / 90 rounds to 3, and the lowest house with tall
    // 190, about 118 high, still gets 1.
    scene.windows(
      x + 8,
      top + 12,
      wide - 16,
      foot - 74,
      wide > 120 ? 3 : 2,
      Math.round((foot - top) / 90),
    );
    // Door and shop window are placed by fractions of the width but must not meet. In the
    // narrowest house, 92 wide, the door ends at about 43 and the window starts at about 50.
    scene.draw(arch(x + wide * 0.3, foot, 30, 60), detail, 0.85);
    scene.draw(
      rect(x + wide * 0.54, foot - 56, wide * 0.34, 42),
      scene.colours.night ? accent : detail,
      0.8,
    );
    x += wide;
  }
}

export function street(scene: Scene): void {
  scene.hills(470);
  houses(scene, GROUND);
  const { shade, wall, ground, accent, roof, water } = scene.colours;
  scene.plain(GROUND, { from: mix(ground, shade, 0.45), to: ground, top: GROUND, bottom: 800 });
  for (const [fromY, toY] of [
    [300, 330],
    [360, 330],
  ]) {
    const line: number[] = [];
    for (let i = 0; i <= 12; i++) {
      const share = i / 12;
      // Thirteen points on a straight line from fromY to toY, lowered by half a sine wave. The
      // ends stay put and the middle sags by 60: the first cord hangs at 315 + 60 = 375 there.
      line.push(1200 * share, fromY + (toY - fromY) * share + Math.sin(share * Math.PI) * 60);
    }
    scene.draw(band(line, 2.5), wall, 0.9);
    // The list holds x and y in turn, so i moves by 2. Starting at 2 and stopping before the last
    // pair leaves the two ends without a pennant, which gives 11 of them, 100 apart.
    for (let i = 2; i < line.length - 2; i += 2) {
      const [x, y] = [line[i], line[i + 1]];
      scene.draw([x - 17, y, x + 17, y, x, y + 34], [accent, roof, water][(i / 2) % 3]);
    }
  }
  scene.people(9, GROUND + 60);
}

export function square(scene: Scene): void {
  const { wall, shade, water, ground, detail } = scene.colours;
  scene.hills(470);
  houses(scene, 600, -30, 1230, 250);
  scene.draw(rect(0, 598, 1200, 202), {
    from: mix(ground, shade, 0.6),
    to: mix(ground, shade, 0.25),
    top: 600,
    bottom: 800,
  });
  scene.draw(oval(600, 690, 230, 46), wall);
  scene.draw(oval(600, 682, 206, 36), water);
  scene.draw(rect(584, 520, 32, 160), shade);
  scene.draw(oval(600, 586, 92, 17), wall);
  scene.draw(oval(600, 582, 78, 11), water);
  scene.draw(oval(600, 512, 44, 10), wall);
  for (const side of [-1, 1]) {
    // Reach, start and end of the jets: one pair falls from the top bowl into the middle one, the
    // other from there into the pool. A reach of 66 stays within the water's 78, and 150 within
    // 206.
    for (const [reach, from, to] of [
      [66, 508, 580],
      [150, 584, 680],
    ]) {
      const jet: number[] = [];
      for (let i = 0; i <= 8; i++) {
        const share = i / 8;
        // At share 0 the height is from and at share 1 it is to. In between, the sine lifts the
        // water before the square term pulls it down: halfway, the upper jet is at 508 - 23 + 18 =
        // 503.
        jet.push(
          600 + side * reach * share,
          from - 46 * Math.sin(share * Math.PI) * (1 - share) + (to - from) * share * share,
        );
      }
      scene.draw(band(jet, 6, 3), scene.colours.sun, 0.85);
    }
  }
  scene.draw(oval(600, 498, 13), detail);
  // The two groups stand left and right of the pool, whose rim runs from 370 to 830.
  scene.people(5, 650, 100, 380);
  scene.people(5, 650, 820, 1100);
}

function awning(scene: Scene, x: number, top: number, wide: number, colour: Colour): void {
  // Rounds to whole stripes of about 30 and then stretches them to fill the width: 370 gives 12
  // stripes of 30.8. A width below 15 would give none and draw nothing.
  const stripes = Math.round(wide / 30);
  const step = wide / stripes;
  for (let i = 0; i < stripes; i++) {
    const paint = i % 2 ? scene.colours.wall : colour;
    const [left, right] = [x + i * step, x + (i + 1) * step];
    // Moves a point away from the middle in proportion to its distance, by 18 at the edges. An
    // awning from 60 to 360 is thus 42 to 378 wide at its lower edge, and neighbouring stripes
    // still share their borders.
    const lean = (at: number) => at + ((at - x - wide / 2) / wide) * 36;
    scene.draw([left, top, right, top, lean(right), top + 66, lean(left), top + 66], paint);
    // The lower half of an oval closes each stripe with a scallop. It starts 1 above the end of
    // the stripe, so no thin line shows between them.
    scene.draw(
      oval((lean(left) + lean(right)) / 2, top + 65, (lean(right) - lean(left)) / 2, 13, 0, 180),
      paint,
    );
  }
}

export function market(scene: Scene): void {
  const { roof, accent, water, leaf, detail, wall, ground, shade } = scene.colours;
  scene.hills(480);
  houses(scene, 560, -30, 1230, 230);
  scene.draw(rect(0, 556, 1200, 244), {
    from: mix(ground, shade, 0.5),
    to: ground,
    top: 556,
    bottom: 800,
  });
  const stall = (x: number, top: number, wide: number, colour: Colour) => {
    for (const post of [x + 12, x + wide - 20]) scene.draw(rect(post, top + 40, 8, 236), detail);
    scene.draw(rect(x + 6, top + 176, wide - 12, 92), mix(roof, detail, 0.45));
    scene.draw(rect(x, top + 164, wide, 16), mix(accent, detail, 0.35));
    // One heap per 38 of width, so a stall of 300 has 7. Heaps come in pairs of one kind: 0 and 1
    // roof, 2 and 3 accent, 4 and 5 leaf, 6 water. Two fruits lie side by side, with the third 14
    // higher between them.
    for (let i = 0; i < Math.floor(wide / 38); i++) {
      const fruit = [roof, accent, leaf, water][(i >> 1) % 4];
      for (const [right, up] of [
        [0, 0],
        [18, 0],
        [9, 14],
      ])
        scene.draw(oval(x + 18 + i * 38 + right, top + 156 - up, 10.5), fruit);
    }
    // The awning comes last, as it covers the upper ends of the posts, which start 40 below its
    // top.
    awning(scene, x, top, wide, colour);
  };
  stall(60, 430, 300, roof);
  stall(850, 430, 300, water);
  // The middle stall is drawn after the others and sits 32 lower, so it appears nearer. It leaves
  // gaps from 360 to 420 and from 790 to 850, and the two groups of people are placed around
  // these.
  stall(420, 462, 370, accent);
  scene.draw(rect(0, 780, 1200, 20), detail, 0.25);
  scene.people(4, 744, 380, 430);
  scene.people(4, 750, 800, 850);
  for (let i = 0; i < 9; i++)
    scene.draw(oval(90 + i * 128, 384 + Math.sin(i) * 14, 11, 15), i % 2 ? accent : wall);
}

export function restaurant(scene: Scene): void {
  const { wall, detail, roof, accent, leaf, shade, ground, water } = scene.colours;
  // One pick colours the whole house: walls, shutters, door, awning and chairs all derive from it,
  // so they match.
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
  // The panes leave 550 to 700 free, where the door goes from 576 to 672.
  for (const x of [216, 420, 700, 850]) scene.draw(rect(x, 464, 130, 140), accent, 0.85);
  scene.draw(rect(576, 464, 96, 176), mix(colour, detail, 0.35));
  // Drawn after the shop front, because the awning hangs from 392 to about 470 and has to cover
  // its upper edge at 440.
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
      // The back of the chair is on the side away from the table and the short leg on the near
      // side; multiplying by side mirrors both. For the left chair at table 300, seat is 208, the
      // back starts at 187 and the leg at 223.
      scene.draw(rect(seat + side * 18 - 3, foot - 96, 7, 96), colour);
      scene.draw(rect(seat - side * 18 - 3, foot - 42, 7, 42), colour);
    }
  };
  table(300, 760);
  table(880, 760);
  // The table nearest to the viewer comes last so that it can cover parts of the others.
  table(590, 790);
}

export function nightlife(scene: Scene): void {
  const { accent, roof, water, detail, wall, ground } = scene.colours;
  scene.skyline(600, 330, mix(scene.colours.hill, scene.colours.far, 0.5), true);
  scene.draw(rect(170, 330, 860, 320), mix(ground, detail, 0.4));
  scene.draw(rect(150, 316, 900, 18), roof);
  // as const keeps each entry a pair of number and colour. Without it both would get one mixed
  // type, and the arithmetic on x would not compile.
  for (const [x, colour] of [
    [230, roof],
    [470, water],
    [790, accent],
  ] as const) {
    // A faint panel 8 larger than the window on all sides, which reads as its glow.
    scene.draw(rect(x, 430, 170, 180), colour, 0.28);
    scene.draw(rect(x + 8, 438, 154, 164), accent, 0.75);
    for (let i = 0; i < 3; i++) {
      scene.draw(oval(x + 40 + i * 44, 560, 13), detail);
      scene.draw(rect(x + 26 + i * 44, 570, 28, 34), detail);
    }
  }
  scene.draw(rect(672, 440, 84, 210), mix(roof, detail, 0.3));
  // All parts scale around x, y. The stem starts at 0.2 of size, above the tip of the bowl at 0.3,
  // and runs to 0.9, past the top of the base at 0.86, so the pieces join. At size 88 the base
  // ends near 309, above the roof edge at 316.
  const glass = (x: number, y: number, size: number) => {
    scene.draw(oval(x, y - 6, size * 1.35), roof, 0.22);
    const edge = [x - size, y - size * 0.7, x + size, y - size * 0.7, x, y + size * 0.3];
    scene.draw(edge, wall);
    scene.draw(
      [x - size * 0.72, y - size * 0.5, x + size * 0.72, y - size * 0.5, x, y + size * 0.2],
      roof,
    );
    scene.draw(rect(x - 3.5, y + size * 0.2, 7, size * 0.7), wall);
    scene.draw(rect(x - size * 0.45, y + size * 0.86, size * 0.9, 7), wall);
    scene.draw(oval(x + size * 0.5, y - size * 0.78, size * 0.2), accent);
  };
  glass(600, 226, 88);
  scene.draw(rect(0, 648, 1200, 152), {
    from: mix(ground, roof, 0.2),
    to: detail,
    top: 648,
    bottom: 800,
  });
  // Pools of light on the floor, centred under the windows: 230 + 85 = 315, 470 + 85 = 555 and 790
  // + 85 = 875. They need the floor beneath them, and must move when a window moves.
  for (const [x, colour] of [
    [315, roof],
    [555, water],
    [875, accent],
  ] as const)
    scene.draw(oval(x, 690, 130, 22), colour, 0.3);
  for (let i = 0; i < 17; i++)
    scene.draw(oval(180 + i * 52, 372 + Math.sin(i * 1.05) * 9, 7), i % 3 ? accent : wall);
  scene.people(10, GROUND + 62);
}

export function shopping(scene: Scene): void {
  const { wall, shade, roof, accent, water, detail, ground, sky } = scene.colours;
  scene.draw(rect(0, 0, 1200, 800), { from: mix(wall, shade, 0.5), to: wall, top: 0, bottom: 800 });
  scene.draw([0, 0, 1200, 0, 760, 330, 440, 330], {
    from: sky[0],
    to: sky[1],
    top: 0,
    bottom: 330,
  });
  // Nine beams run from the full width at the top to 440 to 760 at the far end, which gives the
  // glass roof its depth.
  for (let i = 0; i <= 8; i++)
    scene.draw(band([i * 150, 0, 440 + i * 40, 330], 9, 3), detail, 0.75);
  // Each inset is four thirds of y, the slope of the roof's edges (440 over 330), so the crossbars
  // end on those edges: 150 gives 200, and 230 gives about 307.
  for (const [y, inset] of [
    [60, 80],
    [150, 200],
    [230, 307],
    [290, 387],
  ])
    scene.draw(rect(inset, y, 1200 - inset * 2, 5), detail, 0.7);
  const colours = [roof, accent, water];
  for (const side of [0, 1]) {
    // The shops are laid out for the left wall only; on the right side x is mirrored to 1200 - x.
    const at = (x: number) => (side === 0 ? x : 1200 - x);
    [
      [0, 165],
      [175, 305],
      [313, 400],
    ].forEach(([from, to], i) => {
      // Top and foot of the wall close in on each other with depth. At x 0 it goes from 250 to
      // 800, at x 400 from 378 to 600, level with the foot of the far wall.
      const top = (x: number) => 250 + x * 0.32;
      const foot = (x: number) => 800 - x * 0.5;
      scene.draw(
        [at(from), top(from), at(to), top(to), at(to), foot(to), at(from), foot(from)],
        colours[i],
      );
      const inner = [from + 16, to - 12];
      scene.draw(
        [
          at(inner[0]),
          top(inner[0]) + 110,
          at(inner[1]),
          top(inner[1]) + 86,
          at(inner[1]),
          foot(inner[1]) - 26,
          at(inner[0]),
          foot(inner[0]) - 34,
        ],
        scene.colours.sun,
      );
      // The sign overlaps the upper edge of the lit window, by 16 at the near end and 14 at the
      // far end, so it must be drawn after it.
      scene.draw(
        [
          at(inner[0]),
          top(inner[0]) + 70,
          at(inner[1]),
          top(inner[1]) + 54,
          at(inner[1]),
          top(inner[1]) + 100,
          at(inner[0]),
          top(inner[0]) + 126,
        ],
        wall,
      );
    });
  }
  scene.draw(rect(440, 330, 320, 270), mix(wall, accent, 0.35));
  scene.draw(arch(600, 600, 200, 220), scene.colours.sun);
  scene.draw([440, 600, 760, 600, 1200, 800, 0, 800], {
    from: mix(ground, shade, 0.6),
    to: ground,
    top: 600,
    bottom: 800,
  });
  scene.people(9, 660, 330, 870);
}

/** A whole city at the water's edge. */
export function cityView(scene: Scene): void {
  const { hill, far, wall, roof, shade, detail, leaf } = scene.colours;
  scene.hills(470);
  scene.skyline(590, 230, mix(far, hill, 0.6), scene.colours.night);
  houses(scene, 640, -30, 1230, 190);
  // One random x places both the tower and the domed hall, so they move together. At most the hall
  // ends at 700 + 320 = 1020, well inside the picture.
  const landmark = scene.between(430, 700);
  scene.block(landmark, 300, 76, 640);
  scene.draw([landmark - 8, 302, landmark + 38, 180, landmark + 84, 302], roof);
  scene.draw(oval(landmark + 38, 356, 23), shade);
  // Both hands of the clock meet near its centre at landmark + 38, 356; one points up and the
  // other to the right.
  scene.draw(rect(landmark + 36, 340, 4, 18), detail);
  scene.draw(rect(landmark + 38, 355, 12, 4), detail);
  scene.draw(arch(landmark + 38, 470, 28, 66), detail, 0.8);
  // The dome spans 180 to 320 from landmark, exactly the width of the block drawn next, which
  // covers its base by 2.
  scene.draw(dome(landmark + 250, 470, 70, 76), roof);
  scene.block(landmark + 180, 468, 140, 640);
  scene.windows(landmark + 186, 480, 128, 600, 4, 1, true);
  for (let i = 0; i < 11; i++) scene.draw(oval(i * 118 + scene.between(0, 40), 646, 36, 24), leaf);
  // Quay and water come after the bushes, whose ovals reach down to 670, and cut them off at a
  // straight line.
  scene.draw(rect(0, 650, 1200, 14), wall);
  scene.water(664);
}
