/*
 * Paints places of worship, centred on x = 600, the middle of the canvas, so shifting one side
 * usually means changing its mirrored twin. Two private painters draw just a building, and a
 * wrapper puts landscape, trees and people around it; the other scenes lay out their own setting.
 * Walls run down to the shared GROUND line, and parts overlap by a few units to hide the joins.
 */
import { mix } from '../canvas';
import { GROUND, type Scene } from '../scenery';
import { arch, dome, onion, oval, pointedArch, rect } from '../shapes';

/**
 * Draws a full triangle and then a second one over its right part with the same tip, giving a
 * shaded side. The cathedral passes 126 for a tower 110 wide, so the eaves stand out by 8 on both
 * sides.
 */
function spire(scene: Scene, x: number, top: number, wide: number, high: number): void {
  const { roof, detail } = scene.colours;
  scene.draw([x - wide / 2, top, x, top - high, x + wide / 2, top], roof);
  scene.draw([x + wide * 0.08, top, x, top - high, x + wide / 2, top], mix(roof, detail, 0.35));
}

function cathedral(scene: Scene): void {
  const { detail, accent, wall, shade } = scene.colours;
  scene.block(450, 380, 300, GROUND);
  scene.draw([440, 384, 600, 262, 760, 384], scene.colours.roof);
  for (const x of [395, 695]) {
    scene.block(x, 290, 110, GROUND);
    spire(scene, x + 55, 292, 126, 170);
    scene.draw(pointedArch(x + 55, 420, 34, 90), detail, 0.8);
    scene.draw(pointedArch(x + 55, 560, 30, 80), detail, 0.8);
    scene.draw(rect(x - 6, 440, 122, 9), shade);
  }
  scene.draw(oval(600, 440, 48), detail, 0.85);
  // Eight petals of radius 10 sit on a circle of radius 28. Neighbours are about 21.4 apart, so
  // they just miss touching, and their outer edge at 38 stays inside the 48 disc.
  for (let i = 0; i < 8; i++) {
    const angle = (i / 8) * Math.PI * 2;
    scene.draw(oval(600 + Math.cos(angle) * 28, 440 + Math.sin(angle) * 28, 10), accent);
  }
  scene.draw(oval(600, 440, 11), accent);
  scene.draw(pointedArch(600, GROUND, 92, 130), wall);
  scene.draw(pointedArch(600, GROUND, 68, 112), detail);
}

function domedChurch(scene: Scene): void {
  const { detail, roof, shade, accent } = scene.colours;
  scene.block(350, 470, 500, GROUND);
  scene.draw([470, 472, 600, 392, 730, 472], shade);
  scene.block(500, 330, 200, 440);
  scene.draw(dome(600, 332, 112, 128), roof);
  // Shades the right of the dome. The path starts at the top (332 - 128 = 204), follows the dome's
  // own ellipse from 290 to 360 degrees, then cuts back along the base to 640. Centre and radii
  // must match the dome above.
  scene.draw([600, 204, ...oval(600, 332, 112, 128, 290, 360), 640, 332], mix(roof, detail, 0.28));
  scene.draw(rect(586, 168, 28, 40), scene.colours.wall);
  scene.draw(dome(600, 170, 18, 20), roof);
  scene.draw(rect(598, 116, 4, 40), accent);
  scene.draw(rect(589, 126, 22, 4), accent);
  for (let i = 0; i < 5; i++) scene.draw(arch(520 + i * 40, 420, 17, 62), detail, 0.75);
  for (const x of [400, 470, 730, 800]) scene.draw(arch(x, 590, 30, 78), detail, 0.72);
  scene.draw(arch(600, GROUND, 74, 122), detail);
  for (const x of [330, 810]) {
    scene.block(x, 400, 60, GROUND);
    scene.draw(dome(x + 30, 402, 34, 40), roof);
    scene.draw(arch(x + 30, 470, 22, 48), detail, 0.75);
  }
}

/**
 * Turns a bare building painter into a complete scene with the same signature as the other
 * exports. Being a const, it has to stand above the exports that call it on load. The trees are
 * drawn after the building at 290 and 915, so a building wider than the present 330 to 870 would
 * end up behind them.
 */
const among = (building: (scene: Scene) => void) => (scene: Scene) => {
  scene.hills();
  scene.plain();
  building(scene);
  for (const x of [240, 290, 915, 965]) scene.cypress(x, GROUND + 8, scene.between(120, 190));
  scene.people(6, GROUND + 50);
};

export const towerChurch = among(cathedral);
export const domeChurch = among(domedChurch);
export const church = (scene: Scene) => scene.pick([towerChurch, domeChurch])(scene);

export function mosque(scene: Scene): void {
  const { roof, detail, accent, wall, shade } = scene.colours;
  scene.hills(540);
  scene.plain();
  const minaret = (x: number, top: number) => {
    scene.block(x - 14, top, 28, GROUND);
    for (const ring of [top + 70, top + 170]) scene.draw(rect(x - 22, ring, 44, 11), shade);
    scene.draw([x - 16, top, x, top - 74, x + 16, top], roof);
    scene.draw(oval(x, top - 80, 5), accent);
  };
  minaret(330, 240);
  minaret(870, 240);
  scene.block(380, 470, 440, GROUND);
  for (const x of [445, 755]) scene.draw(onion(x, 474, 56, 100), mix(roof, wall, 0.12));
  scene.block(490, 400, 220, 480);
  scene.draw(onion(600, 404, 112, 196), roof);
  scene.draw(
    [600, 208, 640, 262, 686, 318, 700, 360, 690, 404, 640, 404, 654, 330],
    mix(roof, detail, 0.25),
  );
  scene.draw(rect(598, 172, 4, 42), accent);
  scene.draw(oval(600, 170, 9), accent);
  for (let i = 0; i < 7; i++) {
    // Index 3 falls at 420 + 3 * 60 = 600, where the main door goes, so that window is left out.
    if (i !== 3) scene.draw(pointedArch(420 + i * 60, GROUND, 36, 104), detail, 0.75);
  }
  scene.draw(pointedArch(600, GROUND, 78, 148), accent, 0.9);
  scene.draw(pointedArch(600, GROUND, 60, 130), detail);
  for (const x of [240, 955]) scene.palm(x, GROUND + 12, scene.between(170, 210));
  scene.people(6, GROUND + 50);
}

export function pagoda(scene: Scene): void {
  const { roof, detail, accent } = scene.colours;
  scene.hills();
  scene.plain();
  const floors = 5;
  // Works from the ground up, because the next storey must cover the ridge of the roof below: the
  // ridge is at base - 96, while the next wall comes down to base - 80. The half width shrinks by
  // 13 a floor, from 100 to 48 on the fifth; a ninth floor would get 100 - 8 * 13 = -4.
  for (let i = 0; i < floors; i++) {
    const base = GROUND - 20 - i * 84;
    const half = 100 - i * 13;
    scene.block(600 - half, base - 62, half * 2, base + 4);
    for (let post = -1; post <= 1; post++) {
      scene.draw(rect(600 + post * half * 0.62 - 9, base - 46, 18, 48), detail, 0.75);
    }
    const eave = base - 52;
    const out = half + 58;
    const shape = [
      600 - out,
      eave - 12,
      600 - out * 0.7,
      eave - 12,
      600 - half * 0.5,
      eave - 44,
      600 + half * 0.5,
      eave - 44,
      600 + out * 0.7,
      eave - 12,
      600 + out,
      eave - 12,
      600 + out * 0.82,
      eave + 7,
      600 - out * 0.82,
      eave + 7,
    ];
    scene.draw(shape, roof);
    scene.draw(rect(600 - out * 0.82, eave + 3, out * 1.64, 6), mix(roof, detail, 0.4));
  }
  // Derived from the floor count, so the mast and its rings move with the roof when floors
  // changes.
  const top = GROUND - 20 - floors * 84 + 24;
  scene.draw(rect(597, top - 92, 6, 96), accent);
  for (let i = 0; i < 4; i++) scene.draw(oval(600, top - 22 - i * 16, 13 - i * 2, 4), accent);
  scene.draw(rect(470, GROUND - 20, 260, 24), scene.colours.shade);
  for (const [x, size] of [
    [290, 210],
    [380, 150],
    [850, 170],
    [940, 230],
  ])
    scene.tree(x, GROUND + 12, size);
  scene.people(5, GROUND + 50);
}

export function stupa(scene: Scene): void {
  const { accent, roof, detail, wall } = scene.colours;
  scene.hills(540);
  scene.plain();
  const gold = accent;
  const dark = mix(gold, detail, 0.3);
  const chedi = (x: number, size: number) => {
    const foot = GROUND;
    // Rows give start height, width and thickness as shares of size. A row starts where the one
    // before ends (0.16 + 0.14 = 0.3), and the last ends at 0.42, where the bell begins, so a
    // change here carries through to the bell's first pair.
    for (const [up, half, high] of [
      [0, 1, 0.16],
      [0.16, 0.84, 0.14],
      [0.3, 0.68, 0.12],
    ]) {
      scene.draw(
        rect(x - half * size * 0.5, foot - (up + high) * size, half * size, high * size),
        wall,
      );
      scene.draw(
        rect(x + half * size * 0.2, foot - (up + high) * size, half * size * 0.3, high * size),
        scene.colours.shade,
      );
    }
    const bell = [0.3, 0.42, 0.27, 0.6, 0.2, 0.78, 0.09, 0.92, 0.06, 1.2, 0, 1.75];
    const right: number[] = [];
    const left: number[] = [];
    // Reads half width and height in pairs, from rim to tip. push builds the right side upwards,
    // while unshift puts whole pairs in front so the left side runs downwards; joined, they form
    // one outline that does not cross itself. At size 270 the tip is 1.75 * 270 = 472.5 above the
    // foot.
    for (let i = 0; i < bell.length; i += 2) {
      right.push(x + bell[i] * size, foot - bell[i + 1] * size);
      left.unshift(x - bell[i] * size, foot - bell[i + 1] * size);
    }
    scene.draw([...right, ...left], gold);
    scene.draw(
      [...right, x + 0.02 * size, foot - 1.2 * size, x + 0.1 * size, foot - 0.42 * size],
      dark,
    );
  };
  chedi(360, 170);
  chedi(840, 170);
  chedi(600, 270);
  for (const x of [480, 720]) {
    scene.block(x - 40, 560, 80, GROUND);
    scene.draw([x - 62, 564, x, 486, x + 62, 564], roof);
    scene.draw(pointedArch(x, GROUND, 28, 56), detail);
  }
  for (const x of [210, 985]) scene.palm(x, GROUND + 10, 220);
  scene.people(5, GROUND + 50);
}

/** A columned temple of the ancients. */
export function ancientTemple(scene: Scene): void {
  const { wall, shade, detail } = scene.colours;
  scene.hills(500);
  scene.ridge(640, 30, scene.colours.ground, 4);
  // Steps are 17 high but 16 apart, so they overlap by 1 and leave no seam.
  for (let i = 0; i < 3; i++)
    scene.draw(rect(300 - i * 12, 590 + i * 16, 600 + i * 24, 17), i % 2 ? shade : wall);
  scene.draw(rect(330, 400, 540, 190), mix(shade, detail, 0.45));
  for (let i = 0; i < 8; i++) {
    const x = 322 + i * 72;
    scene.draw([x + 5, 404, x + 45, 404, x + 50, 592, x, 592], wall);
    scene.draw([x + 32, 404, x + 45, 404, x + 50, 592, x + 34, 592], shade);
    scene.draw(rect(x - 4, 396, 58, 14), wall);
  }
  scene.draw(rect(300, 366, 600, 34), wall);
  scene.draw(rect(300, 392, 600, 8), shade);
  scene.draw([290, 368, 600, 278, 910, 368], wall);
  scene.draw([352, 360, 600, 292, 848, 360], shade);
  for (const x of [190, 235, 960, 1010]) scene.cypress(x, GROUND, scene.between(120, 190));
  scene.people(6, GROUND + 40);
}
