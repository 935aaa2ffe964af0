/*
 * Paints outing scenes by sending shapes to the Scene it is given, in colours from that scene's
 * palette. Positions are absolute on a canvas 1200 wide and 800 high, with y growing downwards.
 * Call order sets depth: hills and ground go down first, structures next and people near the end,
 * so moving a draw call changes what hides what.
 */
import { mix } from '../canvas';
import { GROUND, type Scene } from '../scenery';
import { band, oval, rect, turned } from '../shapes';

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
  // Balusters stand 46 apart and span 30, from x - 6 to x + 24, leaving gaps of 16. Their feet at
  // 680 run 2 under the lower rail, which is therefore drawn after them.
  for (let x = 10; x < 1200; x += 46) {
    scene.draw([x, 606, x + 18, 606, x + 24, 640, x + 16, 680, x + 2, 680, x - 6, 640], wall);
    scene.draw([x + 11, 606, x + 18, 606, x + 24, 640, x + 16, 680, x + 10, 680], shade);
  }
  scene.draw(rect(0, 678, 1200, 14), wall);
  scene.draw(rect(800, 470, 12, 220), detail);
  scene.draw([776, 690, 836, 690, 820, 662, 792, 662], detail);
  // Both pieces turn by -14 about (806, 446), a point on the post's centre line (800 + 12 / 2).
  // Pivot and angle must match in the two calls or the pieces come apart.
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
  for (let i = 0; i < 13; i++)
    scene.draw(band([200 + i * 66, 520, 246 + i * 58, GROUND + 18], 9), shade);
  scene.draw(oval(600, 490, 400, 126), roof);
  // Scatters the crowd by shrinking a random point on the 400 by 126 rim. At the smallest share
  // the ring is still 0.74 * 400 = 296 to the side, clear of the pitch drawn next, which reaches
  // 280.
  for (let i = 0; i < 140; i++) {
    const angle = scene.random() * Math.PI * 2;
    const out = scene.between(0.74, 0.97);
    scene.draw(
      oval(600 + Math.cos(angle) * 400 * out, 490 + Math.sin(angle) * 126 * out, 6),
      scene.pick([wall, accent, water, detail]),
    );
  }
  scene.draw(oval(600, 496, 280, 80), leaf);
  scene.draw(oval(600, 496, 52, 15), wall, 0.8);
  scene.draw(oval(600, 496, 46, 12), leaf);
  scene.draw(rect(598, 417, 4, 158), wall, 0.8);
  for (const x of [210, 990]) {
    scene.draw(rect(x - 5, 220, 10, 300), detail);
    scene.draw(rect(x - 46, 190, 92, 50), detail);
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
  for (let i = 0; i <= 40; i++)
    rail.push(680 + i * 14, 450 - 120 * Math.sin(i / 5.2) * (1 - i / 70));
  // The list is flat x, y pairs, so this step must stay even; 6 puts a prop under every third
  // point. The track is drawn afterwards and covers the tops.
  for (let i = 0; i < rail.length; i += 6)
    scene.draw(rect(rail[i] - 2, rail[i + 1], 4, GROUND - rail[i + 1]), detail, 0.55);
  scene.draw(band(rail, 10), roof);
  const [x, y, size] = [450, 370, 226];
  scene.draw(
    [x, y, x + 120, GROUND, x + 100, GROUND, x, y + 30, x - 100, GROUND, x - 120, GROUND],
    detail,
  );
  // The inner oval runs from 360 back to 0, against the outer one, which turns the disc into a
  // ring 10 wide.
  scene.draw([oval(x, y, size), oval(x, y, size - 10, size - 10, 360, 0)], wall);
  scene.draw([oval(x, y, size * 0.8), oval(x, y, size * 0.8 - 6, size * 0.8 - 6, 360, 0)], wall);
  for (let i = 0; i < 12; i++) {
    const angle = (i / 12) * Math.PI * 2 + 0.13;
    const [cx, cy] = [x + Math.cos(angle) * size, y + Math.sin(angle) * size];
    scene.draw(band([x, y, cx, cy], 4), wall);
    scene.draw(rect(cx - 19, cy + 4, 38, 26), [roof, accent, water][i % 3]);
    scene.draw(rect(cx - 22, cy, 44, 7), detail);
  }
  scene.draw(oval(x, y, 24), accent);
  scene.draw([800, 560, 900, 470, 1000, 560], roof);
  for (let i = 0; i < 5; i++) scene.draw([900, 470, 800 + i * 40, 560, 820 + i * 40, 560], wall);
  scene.draw(rect(812, 560, 176, 80), mix(accent, wall, 0.5));
  for (const at of [120, 170, 1080]) scene.draw(oval(at, GROUND, 50, 40), leaf);
  scene.people(9, GROUND + 56);
}
