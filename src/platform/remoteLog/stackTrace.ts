/** Where an error, or else this call, has come from: a text for each frame, without the error's message. */
export async function readStack(error: Error = new Error()): Promise<readonly string[]> {
  const lines = error.stack?.split('\n').map(line => line.trim()) ?? [];
  // "at f (address:1:2)" in Chromium, "f@address:1:2" elsewhere.
  const frames = lines.filter(line => /^at .|@.*:\d+$/.test(line));
  if (!frames.length) throw new Error('No stack');
  return frames;
}
