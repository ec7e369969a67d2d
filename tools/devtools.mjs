/**
 * Speaks with a browser in the DevTools protocol, over the pipes that `--remote-debugging-pipe` opens.
 * @param {import('node:child_process').ChildProcess} browser
 * @param {(method: string, params: any) => void} hear hears the browser's events
 */
export function devtools({ stdio }, hear) {
  const commands = /** @type {import('node:stream').Writable} */ (stdio[3]);
  const events = /** @type {import('node:stream').Readable} */ (stdio[4]);
  /** @type {Map<number, (result: any) => void>} */
  const waiting = new Map();
  let said = 0;
  let text = '';
  events.setEncoding('utf8').on('data', (chunk) => {
    const messages = (text + chunk).split('\0');
    text = messages.pop() ?? '';
    for (const message of messages) {
      const { id, result, method, params } = JSON.parse(message);
      if (method) hear(method, params);
      waiting.get(id)?.(result ?? {});
      waiting.delete(id);
    }
  });
  // A browser that hands over to one already running closes its pipes at once.
  for (const pipe of [commands, events]) pipe.on('error', () => {});

  /**
   * Gives a command, to the browser or to a page's session, and returns the result.
   * @param {string} method
   * @param {object} [params]
   * @param {string} [sessionId]
   */
  return (method, params = {}, sessionId) =>
    new Promise((resolve) => {
      waiting.set(++said, resolve);
      commands.write(`${JSON.stringify({ id: said, method, params, sessionId })}\0`);
    });
}
