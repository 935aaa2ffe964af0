/** A browser's window has the shape that its user gives it. */
const nothing = (): void => undefined;

export const freeOrientation = () => nothing;
export const applyAppOrientationLock: (width?: number) => void = nothing;
export const restoreAppOrientationLock = nothing;
