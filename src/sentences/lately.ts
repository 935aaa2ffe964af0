/** Remembers what was made of the last texts, since a request is looked at again and again. */
export function lately<T, Text = string>(make: (text: Text) => T, most = 100): (text: Text) => T {
  const kept = new Map<Text, T>();
  return (text) => {
    const known = kept.get(text);
    if (known !== undefined) return known;
    const made = make(text);
    if (kept.size >= most) kept.delete(kept.keys().next().value!);
    kept.set(text, made);
    return made;
  };
}
