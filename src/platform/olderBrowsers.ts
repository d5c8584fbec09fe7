/** What arrays lack in Chromium 109, the last one for Windows 7 and 8. */
const later: ThisType<readonly unknown[]> = {
  toReversed() {
    return [...this].reverse();
  },
  toSorted(order?: (a: unknown, b: unknown) => number) {
    return [...this].sort(order);
  },
  toSpliced(start: number, count: number, ...items: unknown[]) {
    return [...this.slice(0, start), ...items, ...this.slice(start + count)];
  },
  with(place: number, value: unknown) {
    // The copy takes the new value; the array itself stays unchanged.
    return Object.assign([...this], {[place]: value});
  },
};
// A method the browser already has is kept. One added this way is not enumerable, so for...in over
// an array doesn't list it.
for (const [name, value] of Object.entries(later)) if (!(name in Array.prototype)) Object.defineProperty(Array.prototype, name, {value});
