/** Ids in the order of their keys, smallest first. An id may be in it several times. */
export class MinHeap {
  size = 0;
  private ids = new Int32Array(1024);
  private keys = new Float64Array(1024);

  /** Only while something is in it. */
  peekKey(): number {
    return this.keys[0];
  }

  push(id: number, key: number): void {
    if (this.size === this.ids.length) this.grow();
    const { ids, keys } = this;
    let at = this.size++;
    while (at > 0) {
      const parent = (at - 1) >> 1;
      if (keys[parent] <= key) break;
      ids[at] = ids[parent];
      keys[at] = keys[parent];
      at = parent;
    }
    ids[at] = id;
    keys[at] = key;
  }

  /** Only while something is in it. */
  pop(): number {
    const { ids, keys } = this;
    const first = ids[0];
    const size = --this.size;
    const id = ids[size];
    const key = keys[size];
    let at = 0;
    for (let child = 1; child < size; child = at * 2 + 1) {
      if (child + 1 < size && keys[child + 1] < keys[child]) child++;
      if (keys[child] >= key) break;
      ids[at] = ids[child];
      keys[at] = keys[child];
      at = child;
    }
    ids[at] = id;
    keys[at] = key;
    return first;
  }

  private grow(): void {
    const { ids, keys } = this;
    this.ids = new Int32Array(ids.length * 2);
    this.keys = new Float64Array(keys.length * 2);
    this.ids.set(ids);
    this.keys.set(keys);
  }
}
