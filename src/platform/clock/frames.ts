/** Runs before each picture that the screen draws, until what it answers is called. */
export function everyFrame(run: () => void): () => void {
  let next = requestAnimationFrame(function draw() {
    next = requestAnimationFrame(draw);
    run();
  });
  return () => cancelAnimationFrame(next);
}
