import { mix } from '../canvas';
import { GROUND, type Scene } from '../scenery';
import { arch, dome, oval, rect } from '../shapes';

export function flag(scene: Scene, x: number, foot: number, high = 70): void {
  scene.draw(rect(x - 1.5, foot - high, 3, high), scene.colours.detail);
  scene.draw(
    [
      x,
      foot - high,
      x + 40,
      foot - high + 6,
      x + 36,
      foot - high + 15,
      x + 40,
      foot - high + 25,
      x,
      foot - high + 22,
    ],
    scene.colours.accent,
  );
}

function columnedMuseum(scene: Scene): void {
  const { wall, shade, detail, roof, accent } = scene.colours;
  scene.hills();
  scene.plain();
  scene.block(230, 420, 740, GROUND);
  scene.windows(240, 440, 150, 620, 3, 2, true);
  scene.windows(810, 440, 150, 620, 3, 2, true);
  scene.draw(rect(220, 404, 760, 20), shade);
  scene.draw(rect(420, 390, 360, 230), mix(shade, detail, 0.5));
  for (let i = 0; i < 6; i++) {
    const x = 428 + i * 62;
    scene.draw(rect(x, 396, 34, 222), wall);
    scene.draw(rect(x + 23, 396, 11, 222), shade);
    scene.draw(rect(x - 5, 386, 44, 14), wall);
  }
  for (const x of [478, 664]) {
    scene.draw(rect(x - 6, 416, 36, 128), x < 600 ? roof : accent);
  }
  scene.draw(rect(402, 358, 396, 32), wall);
  scene.draw([392, 360, 600, 266, 808, 360], wall);
  scene.draw([440, 350, 600, 282, 760, 350], shade);
  scene.draw(oval(600, 326, 17), roof);
  for (let i = 0; i < 4; i++)
    scene.draw(rect(400 - i * 14, 612 + i * 12, 400 + i * 28, 13), i % 2 ? wall : shade);
  for (const x of [150, 1050]) scene.tree(x, GROUND + 14, 200);
  scene.people(7, GROUND + 60);
}

export function gallery(scene: Scene): void {
  const { wall, shade, detail, accent, roof, water } = scene.colours;
  scene.hills(540);
  scene.plain();
  scene.draw([250, 380, 700, 300, 700, GROUND, 250, GROUND], wall);
  scene.draw([700, 300, 960, 420, 960, GROUND, 700, GROUND], shade);
  scene.draw([300, 430, 650, 376, 650, 590, 300, 590], mix(water, detail, 0.35));
  const panes = [roof, accent, water, wall];
  for (let i = 0; i < 4; i++) {
    const x = 314 + i * 84;
    scene.draw(rect(x, 452 - i * 8, 70, 128 + i * 8), wall, 0.92);
    scene.draw(rect(x + 9, 464 - i * 8, 52, 104 + i * 8), panes[(i + 1) % 4]);
    if (i % 2) scene.draw(oval(x + 35, 520, 17), panes[i]);
    else scene.draw([x + 12, 566, x + 35, 498, x + 58, 566], panes[(i + 3) % 4]);
  }
  for (let i = 0; i < 5; i++)
    scene.draw(rect(736 + i * 42, 470 + i * 10, 16, 130 - i * 10), detail, 0.6);
  scene.draw(oval(1020, 560, 46), accent);
  scene.draw(oval(1020, 560, 24), scene.colours.hill);
  scene.draw(rect(1013, 604, 14, 40), detail);
  scene.tree(170, GROUND + 10, 210);
  scene.people(7, GROUND + 56);
}

export function palace(scene: Scene): void {
  const { wall, shade, detail, roof, leaf, leafShade } = scene.colours;
  scene.hills();
  scene.plain(GROUND, leaf);
  scene.block(190, 440, 820, GROUND);
  scene.draw([180, 442, 210, 396, 990, 396, 1020, 442], roof);
  scene.windows(206, 456, 250, 626, 6, 2, true);
  scene.windows(744, 456, 250, 626, 6, 2, true);
  scene.block(470, 380, 260, GROUND);
  scene.draw([456, 384, 600, 318, 744, 384], wall);
  scene.draw(dome(600, 322, 70, 86), roof);
  scene.draw([600, 236, ...oval(600, 322, 70, 86, 285, 360), 626, 322], mix(roof, detail, 0.3));
  scene.draw(rect(594, 206, 12, 34), wall);
  flag(scene, 600, 208, 66);
  scene.windows(486, 400, 228, 520, 4, 1, true);
  scene.draw(arch(600, GROUND, 70, 100), detail);
  for (const x of [260, 940]) scene.draw([x - 70, 400, x, 344, x + 70, 400], shade);
  scene.draw([560, GROUND, 640, GROUND, 820, 800, 380, 800], mix(wall, shade, 0.5));
  for (let i = 0; i < 4; i++) {
    const out = 90 + i * 52;
    for (const x of [600 - out - i * 12, 600 + out + i * 12]) {
      scene.draw(oval(x, 664 + i * 34, 24 + i * 8, 20 + i * 7), leafShade);
    }
  }
  scene.people(5, 690, 480, 720);
}

export const museum = (scene: Scene) => scene.pick([columnedMuseum, gallery, palace])(scene);

export function theatre(scene: Scene): void {
  const { roof, detail, accent, wall, shade, night } = scene.colours;
  scene.hills();
  scene.plain();
  scene.block(300, 400, 600, GROUND);
  scene.draw(rect(284, 384, 632, 22), shade);
  scene.draw(dome(600, 388, 160, 92), roof);
  scene.draw([620, 298, ...oval(600, 388, 160, 92, 300, 360), 680, 388], mix(roof, detail, 0.3));
  scene.draw(oval(600, 290, 14), accent);
  for (let i = 0; i < 5; i++) {
    const x = 372 + i * 114;
    scene.draw(arch(x, 520, 60, 96), night ? accent : detail, 0.85);
    scene.draw(arch(x, GROUND, 66, 100), accent);
    scene.draw(arch(x, GROUND, 50, 88), mix(roof, detail, 0.55));
  }
  scene.draw(rect(300, 526, 600, 12), wall);
  for (const x of [340, 860]) {
    scene.draw(rect(x - 17, 428, 34, 118), roof);
    scene.draw(oval(x, 466, 10), accent);
  }
  scene.draw([420, GROUND, 780, GROUND, 850, 800, 350, 800], roof);
  for (const x of [230, 970]) {
    scene.draw(rect(x - 3, 520, 6, 130), detail);
    scene.draw(oval(x, 512, 17), accent);
  }
  scene.people(8, GROUND + 50);
}

export function library(scene: Scene): void {
  const { wall, detail, roof, accent, water, leaf, ground } = scene.colours;
  scene.draw(rect(0, 0, 1200, 800), {
    from: mix(wall, accent, 0.2),
    to: wall,
    top: 0,
    bottom: 700,
  });
  const spines = [roof, water, accent, leaf, detail, ground];
  const shelf = (x: number, wide: number) => {
    scene.draw(rect(x, 90, wide, 560), mix(detail, roof, 0.25));
    for (let row = 0; row < 5; row++) {
      const base = 196 + row * 108;
      scene.draw(rect(x + 10, base - 90, wide - 20, 92), mix(detail, '#000000', 0.25));
      for (let at = x + 14; at < x + wide - 28;) {
        const thick = scene.between(10, 24);
        const high = scene.between(56, 84);
        scene.draw(rect(at, base - high, thick, high), scene.pick(spines));
        scene.draw(rect(at, base - high + 12, thick, 4), wall, 0.7);
        at += thick + 1.5;
      }
    }
  };
  shelf(40, 330);
  shelf(830, 330);
  scene.draw(arch(600, 650, 380, 560), mix(detail, roof, 0.15));
  scene.draw(arch(600, 650, 346, 540), {
    from: scene.colours.sky[0],
    to: scene.colours.sky[1],
    top: 120,
    bottom: 600,
  });
  scene.draw(oval(640, 300, 54), scene.colours.sun);
  for (const x of [512, 596, 680]) scene.draw(rect(x, 130, 8, 520), detail);
  for (const y of [280, 430]) scene.draw(rect(428, y, 344, 8), detail);
  scene.draw(rect(0, 648, 1200, 152), {
    from: ground,
    to: mix(ground, detail, 0.5),
    top: 648,
    bottom: 800,
  });
  scene.draw(rect(330, 610, 540, 22), mix(roof, detail, 0.3));
  for (const x of [360, 820]) scene.draw(rect(x, 630, 20, 100), mix(roof, detail, 0.5));
  for (const x of [450, 740]) {
    scene.draw(rect(x - 3, 556, 6, 54), detail);
    scene.draw(dome(x, 562, 34, 26), accent);
  }
  scene.draw([560, 610, 600, 598, 640, 610, 640, 602, 600, 588, 560, 602], wall);
}
