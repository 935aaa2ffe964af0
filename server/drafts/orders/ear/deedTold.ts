/** What orders do, by how `told` writes them: "eat seafood dinner on 1" is about a dish, and two are several deeds. */
export function deedTold(orders: string): string | null {
  const told = orders.trim().replace(/^\? |^instead /, '');
  if (told === '-') return 'told';
  // What is asked back sounds like nothing.
  if (/^ask\b/.test(told)) return null;
  if (told.includes('; ')) return 'several';
  const [deed = '', next = ''] = told.split(' ');
  if (deed === 'eat') return /^(?:other|cheap|good)$/.test(next) ? `eat ${next}` : 'eat dish';
  if (deed === 'ease' || deed === 'refuse') return `${deed} ${next}`;
  if (deed === 'day') return next.startsWith('begin') ? 'day begin' : 'day end';
  return deed === 'put' && told.includes('instead of') ? 'put instead' : deed;
}
