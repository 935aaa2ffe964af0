import { mix } from '../canvas';
import type { Scene } from '../scenery';
import { arch, band, oval, rect } from '../shapes';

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
  const cable = (fromX: number, fromY: number, toX: number, toY: number, sag: number) => {
    const line: number[] = [];
    for (let i = 0; i <= 24; i++) {
      const share = i / 24;
      const [x, y] = [
        fromX + (toX - fromX) * share,
        fromY + (toY - fromY) * share + sag * 4 * share * (1 - share),
      ];
      line.push(x, y);
      if (y < 500) scene.draw(rect(x - 1.2, y, 2.4, 506 - y), roof, 0.8);
    }
    scene.draw(band(line, 7), roof);
  };
  cable(-160, 470, 330, 196, 60);
  cable(330, 196, 870, 196, 280);
  cable(870, 196, 1360, 470, 60);
  scene.draw(rect(0, 500, 1200, 20), roof);
  scene.draw(rect(0, 516, 1200, 9), mix(roof, detail, 0.4));
}

export function stoneBridge(scene: Scene): void {
  const { wall, shade, detail } = scene.colours;
  river(scene);
  const deck = (x: number) => 500 - 44 * Math.sin((x / 1200) * Math.PI);
  const top: number[] = [];
  for (let x = 0; x <= 1200; x += 40) top.push(x, deck(x));
  const holes = [150, 375, 600, 825, 1050].map((x) => arch(x, 664, 176, 664 - deck(x) - 38));
  scene.draw([...top, 1200, 664, 0, 664], wall);
  for (const hole of holes) {
    scene.draw(hole, {
      from: scene.colours.sky[1],
      to: scene.colours.water,
      top: 470,
      bottom: 664,
    });
    scene.draw(
      hole.map((value, i) => (i % 2 === 0 ? value + 12 : value + 9)),
      scene.colours.water,
      0.6,
    );
  }
  scene.draw(band(top, 13), shade);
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
