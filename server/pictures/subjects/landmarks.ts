/*
 * Paints monuments, bridges and other large sights on a scene, in the same 1200 by 800 space with
 * flat x, y lists. Later shapes cover earlier ones, so backdrops come first and trees or people
 * last. Three monuments share their surroundings through the wrapper standing, and both bridges
 * share river as their backdrop. Fixed numbers give the buildings their form, while the scene's
 * random draws vary details such as pines, spectators and walkers.
 */
import { mix } from '../canvas';
import { GROUND, type Scene } from '../scenery';
import { arch, band, oval, pointedArch, rect, turned } from '../shapes';
import { flag } from './civic';

export function castle(scene: Scene): void {
  const { wall, shade, roof, detail, hill, ground } = scene.colours;
  scene.hills(480);
  scene.draw([120, 800, 260, 640, 400, 560, 800, 552, 960, 640, 1120, 800], {
    from: mix(hill, ground, 0.5),
    to: ground,
    top: 550,
    bottom: 800,
  });
  // Spreads battlements evenly over a width, one per 24 or so, each filling 58 percent of its
  // slot. A width of 520 gives 22 of them, and those past 70 percent of the way are shaded. They
  // reach 2 below top, so they join the wall.
  const crown = (x: number, top: number, wide: number) => {
    const count = Math.round(wide / 24);
    for (let i = 0; i < count; i++)
      scene.draw(
        rect(x + (i * wide) / count, top - 15, (wide / count) * 0.58, 17),
        i / count > 0.7 ? shade : wall,
      );
  };
  // A tower is a shaft with a head 7 wider on each side, topped by a pointed roof or a crown.
  const tower = (x: number, top: number, wide: number, pointed: boolean) => {
    scene.block(x, top, wide, 580);
    scene.block(x - 7, top - 26, wide + 14, top + 4);
    if (pointed) {
      scene.draw([x - 14, top - 24, x + wide / 2, top - 130, x + wide + 14, top - 24], roof);
      scene.draw(
        [x + wide * 0.6, top - 24, x + wide / 2, top - 130, x + wide + 14, top - 24],
        mix(roof, detail, 0.32),
      );
    } else crown(x - 7, top - 26, wide + 14);
    // Windows repeat every 82 while y stays under 540, so higher towers get more: a top at 380
    // gives two, one at 290 gives three.
    for (let y = top + 46; y < 540; y += 82)
      scene.draw(arch(x + wide / 2, y + 30, 15, 38), detail, 0.8);
  };
  // The wall comes first, then the towers in front of it, then flag and gate.
  scene.block(340, 450, 520, 580);
  crown(340, 450, 520);
  tower(300, 380, 78, true);
  tower(822, 400, 78, true);
  tower(540, 290, 112, false);
  tower(446, 360, 60, true);
  flag(scene, 596, 252, 84);
  scene.draw(pointedArch(700, 580, 62, 92), detail);
  for (let i = 0; i < 12; i++) {
    const x = 160 + i * 80 + scene.between(-16, 16);
    // Pines stand lower the further they are from x 600, by 88 at x 160 before the random shift,
    // which follows the slope of the mound.
    scene.pine(x, 660 + Math.abs(x - 600) * 0.2 + scene.between(0, 30), scene.between(80, 130));
  }
  scene.frame();
}

function triumphalArch(scene: Scene): void {
  const { wall, shade, detail } = scene.colours;
  scene.block(380, 300, 440, GROUND);
  scene.draw(rect(362, 286, 476, 24), wall);
  scene.draw(rect(362, 386, 476, 15), shade);
  // The openings are painted in a mix of sky and detail, since the block behind them is solid.
  scene.draw(arch(600, GROUND, 150, 214), mix(scene.colours.sky[1], detail, 0.22));
  for (const x of [448, 752]) {
    scene.draw(arch(x, GROUND, 62, 140), mix(scene.colours.sky[1], detail, 0.3));
    scene.draw(oval(x, 446, 26), shade);
  }
  for (const x of [396, 496, 682, 784]) scene.draw(rect(x, 402, 17, 238), shade);
  scene.draw(rect(470, 326, 260, 42), shade);
}

function arena(scene: Scene): void {
  const { wall, shade, detail } = scene.colours;
  scene.draw(
    [250, GROUND, 250, 372, 300, 350, 640, 330, 700, 392, 860, 424, 950, 462, 950, GROUND],
    wall,
  );
  scene.draw([800, GROUND, 800, 412, 860, 424, 950, 462, 950, GROUND], shade);
  for (let row = 0; row < 3; row++) {
    const foot = GROUND - row * 92;
    for (let i = 0; i < 12; i++) {
      const x = 284 + i * 57.5;
      // The wall's rim drops to the right, so the top row stops early: arch 7 at 686.5 is drawn,
      // arch 8 at 744 is not.
      if (row === 2 && x > 690) continue;
      scene.draw(arch(x, foot - 12, 34, 64), detail, 0.78);
    }
    // The ledges only separate the storeys; the top row has none because the broken rim ends it.
    if (row < 2) scene.draw(rect(250, foot - 92, 700, 8), shade);
  }
}

function column(scene: Scene): void {
  const { wall, shade, accent, detail } = scene.colours;
  // Each lower step is 44 wider and starts 22 further left, so all four stay centred on x 600.
  for (let i = 0; i < 4; i++) scene.block(500 - i * 22, 560 + i * 20, 200 + i * 44, 582 + i * 20);
  scene.draw([572, 240, 628, 240, 640, 562, 560, 562], wall);
  scene.draw([612, 240, 628, 240, 640, 562, 616, 562], shade);
  // The slanted bands suggest a spiral. Their ends move in by 1 per turn to follow the shaft,
  // which narrows towards the top.
  for (let i = 0; i < 6; i++)
    scene.draw(band([562 + i, 540 - i * 52, 638 - i, 520 - i * 52], 5), shade);
  scene.draw(rect(552, 222, 96, 20), wall);
  scene.draw([600, 90, 622, 150, 614, 222, 586, 222, 578, 150], accent);
  scene.draw([600, 150, 672, 104, 640, 172], accent);
  scene.draw([600, 150, 528, 104, 560, 172], mix(accent, detail, 0.15));
  scene.draw(oval(600, 92, 15), accent);
}

/**
 * Wraps a bare monument in a full scene: hills and ground go under it, trees and people over it.
 * The wrapped functions paint no ground of their own and rely on this.
 */
const standing = (subject: (scene: Scene) => void) => (scene: Scene) => {
  scene.hills();
  scene.plain();
  subject(scene);
  for (const x of [170, 1030]) scene.tree(x, GROUND + 10, scene.between(170, 220));
  scene.people(8, GROUND + 54);
};

export const archMonument = standing(triumphalArch);
export const arenaMonument = standing(arena);
export const columnMonument = standing(column);
/**
 * The choice is made anew on each call, between arch and column only; the arena has its own
 * subject.
 */
export const monument = (scene: Scene) => scene.pick([archMonument, columnMonument])(scene);

export function pyramids(scene: Scene): void {
  const { wall, shade, accent, detail } = scene.colours;
  const sand = mix(accent, wall, 0.45);
  scene.ridge(620, 30, mix(sand, detail, 0.08));
  // Listed from back to front, so the largest, in the middle, overlaps the others.
  for (const [x, size] of [
    [880, 200],
    [310, 260],
    [600, 350],
  ]) {
    scene.draw(
      [x, GROUND - size, x + size * 0.8, GROUND + 10, x - size * 0.8, GROUND + 10],
      mix(sand, wall, 0.3),
    );
    // The shaded face shares apex and right corner with the full shape. For size 350 at x 600 the
    // base runs from 320 to 880 and the shade starts at 663.
    scene.draw(
      [x, GROUND - size, x + size * 0.8, GROUND + 10, x + size * 0.18, GROUND + 10],
      mix(shade, detail, 0.28),
    );
  }
  scene.ridge(680, 40, { from: sand, to: mix(sand, detail, 0.3), top: 640, bottom: 800 }, 4);
  for (let i = 0; i < 3; i++) {
    const x = 330 + i * 96;
    // Heights of the body, head and legs are measured from this line, so changing it moves the
    // whole animal. The outline has two humps, 16 to either side of x.
    const back = 664;
    scene.draw(
      [
        x - 30,
        back,
        x - 16,
        back - 24,
        x,
        back - 12,
        x + 16,
        back - 24,
        x + 30,
        back,
        x + 50,
        back - 34,
        x + 58,
        back - 30,
        x + 38,
        back + 12,
        x - 30,
        back + 12,
      ],
      detail,
    );
    scene.draw(oval(x + 58, back - 36, 11, 7), detail);
    for (const leg of [-26, -16, 22, 32]) scene.draw(rect(x + leg, back + 8, 5, 36), detail);
  }
  scene.palm(1010, 700, 240);
  scene.palm(1070, 720, 180);
}

/**
 * Has to be called before the bridge is drawn, as its hills, skyline and water would cover it.
 */
function river(scene: Scene): void {
  const { far, hill } = scene.colours;
  scene.hills(470);
  scene.skyline(580, 150, mix(far, hill, 0.5), scene.colours.night);
  scene.water(580);
}

export function suspensionBridge(scene: Scene): void {
  const { roof, shade, detail } = scene.colours;
  river(scene);
  for (const x of [330, 870]) {
    scene.draw(rect(x - 22, 190, 16, 470), roof);
    scene.draw(rect(x + 8, 190, 16, 470), mix(roof, detail, 0.3));
    for (const y of [210, 300, 390]) scene.draw(rect(x - 22, y, 46, 14), roof);
    scene.draw(rect(x - 36, 648, 74, 26), shade);
  }
  // The term 4 * share * (1 - share) is 0 at both ends and 1 in the middle, so sag is the drop
  // below a straight line. The main cable hangs from 196 to 196 + 280 = 476, just above the deck
  // at 500.
  const cable = (fromX: number, fromY: number, toX: number, toY: number, sag: number) => {
    const line: number[] = [];
    for (let i = 0; i <= 24; i++) {
      const share = i / 24;
      const [x, y] = [
        fromX + (toX - fromX) * share,
        fromY + (toY - fromY) * share + sag * 4 * share * (1 - share),
      ];
      line.push(x, y);
      // The test keeps the height of the hanger positive. Hangers run to 506, and the deck, drawn
      // afterwards, covers their ends.
      if (y < 500) scene.draw(rect(x - 1.2, y, 2.4, 506 - y), roof, 0.8);
    }
    scene.draw(band(line, 7), roof);
  };
  // The side cables begin and end outside the picture, at -160 and 1360, so they run out of view
  // instead of stopping.
  cable(-160, 470, 330, 196, 60);
  cable(330, 196, 870, 196, 280);
  cable(870, 196, 1360, 470, 60);
  scene.draw(rect(0, 500, 1200, 20), roof);
  scene.draw(rect(0, 516, 1200, 9), mix(roof, detail, 0.4));
}

export function stoneBridge(scene: Scene): void {
  const { wall, shade, detail } = scene.colours;
  river(scene);
  // Gives the height of the road at x: 500 at both ends and 456 in the middle. Arches, lamps and
  // walkers all use it, so they follow the curve together.
  const deck = (x: number) => 500 - 44 * Math.sin((x / 1200) * Math.PI);
  const top: number[] = [];
  for (let x = 0; x <= 1200; x += 40) top.push(x, deck(x));
  // Each arch stops 38 below the road at its centre, so the middle one is 664 - 456 - 38 = 170
  // high.
  const holes = [150, 375, 600, 825, 1050].map((x) => arch(x, 664, 176, 664 - deck(x) - 38));
  scene.draw([...top, 1200, 664, 0, 664], wall);
  for (const hole of holes) {
    scene.draw(hole, {
      from: scene.colours.sky[1],
      to: scene.colours.water,
      top: 470,
      bottom: 664,
    });
    // Even indexes hold x and odd ones y, so this shifts the opening 12 right and 9 down. The part
    // left uncovered reads as the inner side of the arch.
    scene.draw(
      hole.map((value, i) => (i % 2 === 0 ? value + 12 : value + 9)),
      scene.colours.water,
      0.6,
    );
  }
  scene.draw(band(top, 13), shade);
  // These positions lie midway between neighbouring arches, where the piers are.
  for (const x of [262, 487, 713, 938]) {
    scene.draw([x - 26, 664, x, 560, x + 26, 664], shade);
    scene.draw(rect(x - 2.5, deck(x) - 60, 5, 56), detail);
    scene.draw(oval(x, deck(x) - 64, 9), scene.colours.accent);
  }
  for (let i = 0; i < 8; i++) {
    const x = scene.between(60, 1140);
    scene.person(x, deck(x) - 2, 42);
  }
}

export function viewpoint(scene: Scene): void {
  const { far, hill, wall, shade, detail, ground, roof, accent } = scene.colours;
  scene.hills(430);
  scene.skyline(560, 130, mix(far, hill, 0.55), scene.colours.night);
  scene.skyline(610, 100, mix(hill, ground, 0.3), scene.colours.night);
  scene.draw(rect(0, 604, 1200, 196), {
    from: mix(wall, shade, 0.6),
    to: shade,
    top: 604,
    bottom: 800,
  });
  scene.draw(rect(0, 590, 1200, 16), wall);
  // The balusters reach 680, and the lower rail, drawn after them from 678, covers their feet.
  for (let x = 10; x < 1200; x += 46) {
    scene.draw([x, 606, x + 18, 606, x + 24, 640, x + 16, 680, x + 2, 680, x - 6, 640], wall);
    scene.draw([x + 11, 606, x + 18, 606, x + 24, 640, x + 16, 680, x + 10, 680], shade);
  }
  scene.draw(rect(0, 678, 1200, 14), wall);
  scene.draw(rect(800, 470, 12, 220), detail);
  scene.draw([776, 690, 836, 690, 820, 662, 792, 662], detail);
  // The tube and its end piece take the same pivot and angle, so they stay joined. The pivot lies
  // on the stand, which spans 800 to 812.
  const scope = turned([742, 430, 880, 418, 880, 466, 742, 454], 806, 446, -14);
  scene.draw(scope, roof);
  scene.draw(turned(rect(868, 410, 22, 64), 806, 446, -14), accent);
  scene.person(420, 760, 150);
  scene.person(490, 764, 136);
  scene.tree(80, 740, 330);
}

export function stadium(scene: Scene): void {
  const { wall, shade, leaf, roof, detail, accent, water } = scene.colours;
  scene.hills();
  scene.plain();
  scene.draw(oval(600, 500, 430, 150), shade);
  scene.draw([170, 500, 230, GROUND + 20, 970, GROUND + 20, 1030, 500], wall);
  scene.draw([800, 590, 970, GROUND + 20, 1030, 500], shade);
  // The ribs are 66 apart at the top but 58 at the foot, so they lean inwards like the outer wall.
  for (let i = 0; i < 13; i++)
    scene.draw(band([200 + i * 66, 520, 246 + i * 58, GROUND + 18], 9), shade);
  scene.draw(oval(600, 490, 400, 126), roof);
  // Spectators fall between 74 and 97 percent of the way out to the rim, which leaves the middle
  // free for the pitch.
  for (let i = 0; i < 140; i++) {
    const angle = scene.random() * Math.PI * 2;
    const out = scene.between(0.74, 0.97);
    scene.draw(
      oval(600 + Math.cos(angle) * 400 * out, 490 + Math.sin(angle) * 126 * out, 6),
      scene.pick([wall, accent, water, detail]),
    );
  }
  scene.draw(oval(600, 496, 280, 80), leaf);
  // The centre circle is a pale oval with a smaller one in the pitch colour on top. The halfway
  // line follows, or the smaller oval would erase its middle.
  scene.draw(oval(600, 496, 52, 15), wall, 0.8);
  scene.draw(oval(600, 496, 46, 12), leaf);
  scene.draw(rect(598, 417, 4, 158), wall, 0.8);
  for (const x of [210, 990]) {
    scene.draw(rect(x - 5, 220, 10, 300), detail);
    scene.draw(rect(x - 46, 190, 92, 50), detail);
    // i % 4 gives the column and i / 4, rounded down, the row: two rows of four lamps.
    for (let i = 0; i < 8; i++)
      scene.draw(oval(x - 33 + (i % 4) * 22, 204 + Math.floor(i / 4) * 22, 8), accent);
  }
  scene.people(8, GROUND + 62);
}

export function themePark(scene: Scene): void {
  const { roof, accent, water, wall, detail, leaf } = scene.colours;
  scene.hills();
  scene.plain();
  const rail: number[] = [];
  // The factor 1 - i / 70 flattens the waves to the right, from full height to about 43 percent at
  // i 40.
  for (let i = 0; i <= 40; i++)
    rail.push(680 + i * 14, 450 - 120 * Math.sin(i / 5.2) * (1 - i / 70));
  // A step of 6 is three x, y pairs, so every third point gets a post. The step has to stay even,
  // or x and y would be swapped.
  for (let i = 0; i < rail.length; i += 6)
    scene.draw(rect(rail[i] - 2, rail[i + 1], 4, GROUND - rail[i + 1]), detail, 0.55);
  scene.draw(band(rail, 10), roof);
  const [x, y, size] = [450, 370, 226];
  scene.draw(
    [x, y, x + 120, GROUND, x + 100, GROUND, x, y + 30, x - 100, GROUND, x - 120, GROUND],
    detail,
  );
  // The inner oval is traced backwards, from 360 to 0, so the pair leaves a ring 10 wide instead
  // of a full disc.
  scene.draw([oval(x, y, size), oval(x, y, size - 10, size - 10, 360, 0)], wall);
  scene.draw([oval(x, y, size * 0.8), oval(x, y, size * 0.8 - 6, size * 0.8 - 6, 360, 0)], wall);
  for (let i = 0; i < 12; i++) {
    const angle = (i / 12) * Math.PI * 2 + 0.13;
    const [cx, cy] = [x + Math.cos(angle) * size, y + Math.sin(angle) * size];
    scene.draw(band([x, y, cx, cy], 4), wall);
    // The cabins are placed from the end of each spoke without being turned, so they hang upright
    // all round the wheel.
    scene.draw(rect(cx - 19, cy + 4, 38, 26), [roof, accent, water][i % 3]);
    scene.draw(rect(cx - 22, cy, 44, 7), detail);
  }
  scene.draw(oval(x, y, 24), accent);
  scene.draw([800, 560, 900, 470, 1000, 560], roof);
  // The stripes meet at the tent's peak and are 20 wide with gaps of 20 along its lower edge.
  for (let i = 0; i < 5; i++) scene.draw([900, 470, 800 + i * 40, 560, 820 + i * 40, 560], wall);
  scene.draw(rect(812, 560, 176, 80), mix(accent, wall, 0.5));
  for (const at of [120, 170, 1080]) scene.draw(oval(at, GROUND, 50, 40), leaf);
  scene.people(9, GROUND + 56);
}
