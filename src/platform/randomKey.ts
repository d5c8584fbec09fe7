const FIRST = 10_000_000;
const LAST = 99_999_999;
/** The largest multiple of the range that a draw may fall into, so that each key is equally likely. */
const EVEN = 2 ** 32 - (2 ** 32 % (LAST - FIRST + 1));

/** The key of a report or of an entry in one of its lists; stored as text. */
export function randomKey(): number {
  const [draw = 0] = crypto.getRandomValues(new Uint32Array(1));
  return draw < EVEN ? FIRST + (draw % (LAST - FIRST + 1)) : randomKey();
}
