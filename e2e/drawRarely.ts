import type { Phone } from './phone';

interface Frames {
  requestAnimationFrame(draw: FrameRequestCallback): number;
  cancelAnimationFrame(frame: number): void;
  /** As the browser has them. */
  own?: Pick<Frames, 'requestAnimationFrame' | 'cancelAnimationFrame'>;
}

/**
 * While something goes on, its pictures come twice a second: without a graphics card, a picture of the
 * map takes far longer than all that the app does for it.
 */
export async function drawRarely(phone: Phone, goesOn: () => Promise<void>): Promise<void> {
  await phone.page.evaluate(() => {
    const page = globalThis as unknown as Frames;
    const { requestAnimationFrame, cancelAnimationFrame } = page;
    page.own = { requestAnimationFrame, cancelAnimationFrame };
    // Below zero, so that they are told from the browser's own.
    page.requestAnimationFrame = (draw) => -Number(setTimeout(() => draw(performance.now()), 500));
    page.cancelAnimationFrame = (frame) =>
      frame < 0 ? clearTimeout(-frame) : cancelAnimationFrame(frame);
  });
  await goesOn();
  await phone.page.evaluate(() => {
    const page = globalThis as unknown as Frames;
    page.requestAnimationFrame = page.own!.requestAnimationFrame;
  });
}
