import { useState } from 'react';

import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';
import { stillWanted } from '@/core/tools/leaving';

type Kind = 'flight' | 'hotel';

interface Typed {
  /** What they were typed for. Whoever types for something else has given that up. */
  purchase: string;
  form: unknown;
}

/** Only ever in memory: it is what stands in passports. */
const typed = createStateStore<Partial<Record<Kind, Typed | null>>>({}, { name: 'typedPeople' });
session.onLeaving('account', { forget: () => typed.replaceState({}) });

/** It is paid. */
export const forgetTyped = (kind: Kind): void => typed.setState({ [kind]: null });

/**
 * State of a checkout that is there again when the traveller comes back to the same purchase, whatever
 * closed its screen meanwhile. `begin` gets what was typed before.
 */
export function useTypedPeople<F>(kind: Kind, purchase: string, begin: (before: F | null) => F) {
  const find = () => {
    const before = typed.state[kind];
    return before?.purchase === purchase ? (before.form as F) : null;
  };
  const [form, setForm] = useState(() => begin(find()));
  // A new price may still be on its way to somebody who has signed out.
  const [isWanted] = useState(stillWanted);
  function change(next: (form: F) => F): void {
    const changed = next(find() ?? form);
    setForm(changed);
    if (isWanted()) typed.setState({ [kind]: { purchase, form: changed } });
  }
  return [form, change] as const;
}
