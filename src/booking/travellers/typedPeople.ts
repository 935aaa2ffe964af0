import { useRef, useState } from 'react';

import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';
import { stillWanted } from '@/core/tools/leaving';

type Kind = 'flight' | 'hotel';

interface Typed<F> {
  form: F;
  whenPaid?: (form: F) => void;
}

/** What was left before it was paid. Only ever in memory: it is what stands in passports. */
const typed = createStateStore<Partial<Record<Kind, Typed<unknown> | null>>>(
  {},
  { name: 'typedPeople' },
);
session.onLeaving('account', { forget: () => typed.replaceState({}) });

/** It is paid, wherever the traveller is by now. */
export function endTyping(kind: Kind): void {
  const before = typed.state[kind];
  typed.setState({ [kind]: null });
  before?.whenPaid?.(before.form);
}

/**
 * State of a checkout that outlives its screen until something is paid. `begin` gets what was typed
 * last, maybe for another offer: a price expires, and the same people take the next flight.
 */
export function useTypedPeople<F>(
  kind: Kind,
  begin: (before: F | null) => F,
  whenPaid?: (form: F) => void,
) {
  const [form, setForm] = useState(() => begin((typed.state[kind]?.form as F | undefined) ?? null));
  const latest = useRef(form);
  // A new price may still be on its way to somebody who has signed out.
  const [isWanted] = useState(stillWanted);
  function change(next: (form: F) => F): void {
    latest.current = next(latest.current);
    setForm(latest.current);
    if (isWanted()) typed.setState({ [kind]: { form: latest.current, whenPaid } });
  }
  return [form, change] as const;
}
