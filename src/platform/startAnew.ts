/**
 * Starts the application again, if its site can be reached. Browsers don't ask twice for code that was out of reach,
 * and servers drop that of former versions.
 */
export async function startAnew(): Promise<void> {
  const page = await fetch('/')
    .then(reply => reply.text())
    .catch(() => '');
  // That of a network's sign-in would take the place of the open chart.
  if (page.includes('<div id="root">')) location.reload();
}
