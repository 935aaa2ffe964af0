/*
 * Paints three scenes on a canvas that the coordinates treat as 1200 wide and 800 high, with y
 * growing downwards. Each scene takes its colours from the scene it is given and draws from the
 * background to the foreground, so the order of the calls decides what covers what. Nothing is
 * returned: the drawing calls on the scene are the whole result. Repeated things come from small
 * local helpers or loops with fixed steps, and the striped awning is shared with the market
 * stalls.
 */
import { mix, type Colour } from '../canvas';
import { GROUND, type Scene } from '../scenery';
import { arch, band, oval, rect } from '../shapes';
import { houses } from './town';

/**
 * Stripes are about 30 wide: 300 gives ten, 370 gives twelve of 30.8. A width under 15 rounds to
 * no stripes and draws nothing.
 */
export function awning(scene: Scene, x: number, top: number, wide: number, colour: Colour): void {
  const stripes = Math.round(wide / 30);
  // Dividing again by the rounded count makes the stripes fill the width exactly.
  const step = wide / stripes;
  for (let i = 0; i < stripes; i++) {
    const paint = i % 2 ? scene.colours.wall : colour;
    const [left, right] = [x + i * step, x + (i + 1) * step];
    // Spreads the lower edge: the left end moves 18 out, the middle stays and the right end moves
    // 18 out, so the hem is 36 wider than the top.
    const lean = (at: number) => at + ((at - x - wide / 2) / wide) * 36;
    scene.draw([left, top, right, top, lean(right), top + 66, lean(left), top + 66], paint);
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
  // The awning comes last because it must hide the post tops, which begin at top + 40 while the
  // cloth reaches top + 66.
  const stall = (x: number, top: number, wide: number, colour: Colour) => {
    for (const post of [x + 12, x + wide - 20]) scene.draw(rect(post, top + 40, 8, 236), detail);
    scene.draw(rect(x + 6, top + 176, wide - 12, 92), mix(roof, detail, 0.45));
    scene.draw(rect(x, top + 164, wide, 16), mix(accent, detail, 0.35));
    for (let i = 0; i < Math.floor(wide / 38); i++) {
      // Two neighbouring heaps share a colour: seven heaps give roof, roof, accent, accent, leaf,
      // leaf, water. A ninth starts again with roof.
      const fruit = [roof, accent, leaf, water][(i >> 1) % 4];
      for (const [right, up] of [
        [0, 0],
        [18, 0],
        [9, 14],
      ])
        scene.draw(oval(x + 18 + i * 38 + right, top + 156 - up, 10.5), fruit);
    }
    awning(scene, x, top, wide, colour);
  };
  stall(60, 430, 300, roof);
  stall(850, 430, 300, water);
  stall(420, 462, 370, accent);
  scene.draw(rect(0, 780, 1200, 20), detail, 0.25);
  scene.people(4, 744, 380, 430);
  scene.people(4, 750, 800, 850);
  for (let i = 0; i < 9; i++)
    scene.draw(oval(90 + i * 128, 384 + Math.sin(i) * 14, 11, 15), i % 2 ? accent : wall);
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
  // The nine lines start 150 apart at the top edge and end 40 apart at y 330, which makes the
  // ceiling run into the distance.
  for (let i = 0; i <= 8; i++)
    scene.draw(band([i * 150, 0, 440 + i * 40, 330], 9, 3), detail, 0.75);
  // Each inset is four thirds of its y, the slope of the ceiling's edge from 0, 0 to 440, 330. At
  // y 150 that gives 200, so the bar ends on the edge.
  for (const [y, inset] of [
    [60, 80],
    [150, 200],
    [230, 307],
    [290, 387],
  ])
    scene.draw(rect(inset, y, 1200 - inset * 2, 5), detail, 0.7);
  const colours = [roof, accent, water];
  for (const side of [0, 1]) {
    // The shops are laid out for the left side only; the right side mirrors x, so 175 becomes
    // 1025.
    const at = (x: number) => (side === 0 ? x : 1200 - x);
    [
      [0, 165],
      [175, 305],
      [313, 400],
    ].forEach(([from, to], i) => {
      // Top and foot close in on each other with depth: the front is 550 high at x 0 but 222 at x
      // 400.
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
      // Drawn after the window because it covers the window's upper edge, by 16 at the near end
      // and 14 at the far end.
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

export function nightlife(scene: Scene): void {
  const { accent, roof, water, detail, wall, ground } = scene.colours;
  scene.skyline(600, 330, mix(scene.colours.hill, scene.colours.far, 0.5), true);
  scene.draw(rect(170, 330, 860, 320), mix(ground, detail, 0.4));
  scene.draw(rect(150, 316, 900, 18), roof);
  // The gap between the second window, which ends at 640, and the third at 790 leaves room for the
  // door.
  for (const [x, colour] of [
    [230, roof],
    [470, water],
    [790, accent],
  ] as const) {
    scene.draw(rect(x, 430, 170, 180), colour, 0.28);
    scene.draw(rect(x + 8, 438, 154, 164), accent, 0.75);
    for (let i = 0; i < 3; i++) {
      scene.draw(oval(x + 40 + i * 44, 560, 13), detail);
      scene.draw(rect(x + 26 + i * 44, 570, 28, 34), detail);
    }
  }
  scene.draw(rect(672, 440, 84, 210), mix(roof, detail, 0.3));
  // Apart from the thickness of stem and foot, everything scales with size around x, y. The stem
  // starts a little above the bowl's tip and runs into the foot, so that no gaps show.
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
  // The foot ends at about 309, just above the roof edge at 316.
  glass(600, 226, 88);
  scene.draw(rect(0, 648, 1200, 152), {
    from: mix(ground, roof, 0.2),
    to: detail,
    top: 648,
    bottom: 800,
  });
  // Each glow lies under the middle of a window: 230 plus half of 170 is 315. Move a window and
  // its glow must follow.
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
