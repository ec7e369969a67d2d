/** What a file says that the page saves meanwhile. */
export async function saved(act: () => unknown): Promise<string> {
  let text = '';
  globalThis.TVKAndroid = {
    save(_, content) {
      text = content;
      return 'Загрузки';
    },
  };
  await act();
  globalThis.TVKAndroid = undefined;
  return text;
}
