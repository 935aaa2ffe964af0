import { mix } from '../canvas';
import type { Scene } from '../scenery';
import { arch, band, dome, onion, oval, rect, turned } from '../shapes';
import { houses } from './town';

export function whiteSails(scene: Scene): void {
  const { wall, shade, detail, roof } = scene.colours;
  scene.hills(480);
  scene.skyline(560, 210, mix(scene.colours.far, scene.colours.hill, 0.5));
  const span: number[] = [];
  for (let i = 0; i <= 20; i++) span.push(700 + i * 24, 520 - 150 * Math.sin((i / 20) * Math.PI));
  scene.draw(band(span, 9), detail);
  for (let i = 2; i < 19; i++)
    scene.draw(rect(698 + i * 24, span[i * 2 + 1], 3, 540 - span[i * 2 + 1]), detail, 0.8);
  scene.draw(rect(640, 536, 560, 11), detail);
  scene.water(570);
  scene.draw([130, 590, 830, 590, 800, 640, 170, 640], mix(roof, shade, 0.5));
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
  scene.draw(rect(150, 590, 660, 10), wall);
}

export function windmills(scene: Scene): void {
  const { wall, detail, roof, leaf, leafShade, accent, shade } = scene.colours;
  scene.hills(560);
  houses(scene, 600, 560, 1230, 240);
  scene.draw(rect(0, 598, 1200, 202), { from: leaf, to: leafShade, top: 598, bottom: 800 });
  scene.draw([254, 330, 366, 330, 410, 620, 210, 620], roof);
  scene.draw([326, 330, 366, 330, 410, 620, 340, 620], mix(roof, detail, 0.3));
  scene.draw(dome(310, 334, 64, 62), detail);
  scene.draw(rect(190, 500, 240, 12), wall);
  scene.draw(arch(310, 620, 48, 84), detail);
  for (let i = 0; i < 4; i++) {
    const blade = [...rect(306, 70, 8, 240)];
    scene.draw(turned(blade, 310, 310, 28 + i * 90), detail);
    scene.draw(turned(rect(314, 80, 42, 190), 310, 310, 28 + i * 90), wall);
    for (let bar = 0; bar < 6; bar++) {
      scene.draw(turned(rect(314, 80 + bar * 36, 42, 4), 310, 310, 28 + i * 90), shade);
    }
  }
  scene.draw(oval(310, 310, 13), accent);
  scene.draw([0, 660, 1200, 640, 1200, 700, 0, 730], scene.colours.water);
  for (let row = 0; row < 3; row++) {
    for (let i = 0; i < 38; i++) {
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
  scene.draw(band([600, 420, 650, 320, 610, 242], 5), detail);
  const body = mix(accent, '#ffc531', 0.6);
  scene.draw([370, 440, 400, 410, 800, 410, 830, 440], wall);
  scene.draw(rect(372, 436, 456, 264), body);
  scene.draw(rect(372, 436, 456, 116), wall);
  for (let i = 0; i < 6; i++) scene.draw(rect(388 + i * 72, 450, 58, 90), detail, 0.85);
  scene.draw(rect(372, 588, 456, 8), wall);
  scene.draw(oval(600, 638, 26), wall);
  scene.draw(oval(600, 638, 18), body);
  for (const x of [410, 790]) scene.draw(oval(x, 640, 13), scene.colours.sun);
  scene.draw(rect(390, 700, 420, 18), detail);
  for (const x of [450, 750]) scene.draw(oval(x, 714, 24), detail);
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
  scene.block(410, 418, 180, 580);
  scene.windows(420, 440, 160, 560, 4, 1, true);
  scene.water(576);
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
  scene.person(780, 674, 128);
  scene.draw(oval(780, 554, 26, 6), wall);
  scene.draw(band([806, 590, 730, 740], 6), accent);
  scene.person(540, 668, 66);
  scene.person(590, 668, 62);
}
