/** "MS" for Maya Santos, "MA" for Maya. */
export function generateUserInitials(name: string | null | undefined, fallback = 'Me'): string {
  const parts = (typeof name === 'string' ? name : '').split(/\s+/).filter(Boolean);
  if (!parts.length) return fallback;
  const [first, last] = [parts[0], parts[parts.length - 1]];
  const letters = parts.length === 1 ? [...first].slice(0, 2) : [[...first][0], [...last][0]];
  return letters.join('').toUpperCase();
}
