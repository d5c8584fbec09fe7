/**
 * Starts the application again, if its site can be reached. Browsers don't ask twice for code that was out of reach,
 * and servers drop that of former versions.
 */
export async function startAnew(): Promise<void> {
  const reply = await fetch('/').catch(() => undefined);
  if (reply?.ok) location.reload();
}
