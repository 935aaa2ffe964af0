import { mix } from '../canvas';
import { GROUND, type Scene } from '../scenery';
import { arch, band, oval, pointedArch, rect } from '../shapes';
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
  const crown = (x: number, top: number, wide: number) => {
    const count = Math.round(wide / 24);
    for (let i = 0; i < count; i++)
      scene.draw(
        rect(x + (i * wide) / count, top - 15, (wide / count) * 0.58, 17),
        i / count > 0.7 ? shade : wall,
      );
  };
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
    for (let y = top + 46; y < 540; y += 82)
      scene.draw(arch(x + wide / 2, y + 30, 15, 38), detail, 0.8);
  };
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
    scene.pine(x, 660 + Math.abs(x - 600) * 0.2 + scene.between(0, 30), scene.between(80, 130));
  }
  scene.frame();
}

function triumphalArch(scene: Scene): void {
  const { wall, shade, detail } = scene.colours;
  scene.block(380, 300, 440, GROUND);
  scene.draw(rect(362, 286, 476, 24), wall);
  scene.draw(rect(362, 386, 476, 15), shade);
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
      if (row === 2 && x > 690) continue;
      scene.draw(arch(x, foot - 12, 34, 64), detail, 0.78);
    }
    if (row < 2) scene.draw(rect(250, foot - 92, 700, 8), shade);
  }
}

function column(scene: Scene): void {
  const { wall, shade, accent, detail } = scene.colours;
  for (let i = 0; i < 4; i++) scene.block(500 - i * 22, 560 + i * 20, 200 + i * 44, 582 + i * 20);
  scene.draw([572, 240, 628, 240, 640, 562, 560, 562], wall);
  scene.draw([612, 240, 628, 240, 640, 562, 616, 562], shade);
  for (let i = 0; i < 6; i++)
    scene.draw(band([562 + i, 540 - i * 52, 638 - i, 520 - i * 52], 5), shade);
  scene.draw(rect(552, 222, 96, 20), wall);
  scene.draw([600, 90, 622, 150, 614, 222, 586, 222, 578, 150], accent);
  scene.draw([600, 150, 672, 104, 640, 172], accent);
  scene.draw([600, 150, 528, 104, 560, 172], mix(accent, detail, 0.15));
  scene.draw(oval(600, 92, 15), accent);
}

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

export const monument = (scene: Scene) => scene.pick([archMonument, columnMonument])(scene);

export function pyramids(scene: Scene): void {
  const { wall, shade, accent, detail } = scene.colours;
  const sand = mix(accent, wall, 0.45);
  scene.ridge(620, 30, mix(sand, detail, 0.08));
  for (const [x, size] of [
    [880, 200],
    [310, 260],
    [600, 350],
  ]) {
    scene.draw(
      [x, GROUND - size, x + size * 0.8, GROUND + 10, x - size * 0.8, GROUND + 10],
      mix(sand, wall, 0.3),
    );
    scene.draw(
      [x, GROUND - size, x + size * 0.8, GROUND + 10, x + size * 0.18, GROUND + 10],
      mix(shade, detail, 0.28),
    );
  }
  scene.ridge(680, 40, { from: sand, to: mix(sand, detail, 0.3), top: 640, bottom: 800 }, 4);
  for (let i = 0; i < 3; i++) {
    const x = 330 + i * 96;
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
