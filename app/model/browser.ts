import { offerClaude } from './claude.ts';
import { modelService } from './service.ts';

export { hasModel } from './service.ts';

/**
 * Offers the language model to a page in a browser, by way of the DevTools protocol: `tell` gives the page's session a
 * command. What the page says then comes as the payload of "Runtime.bindingCalled". Pages that begin later know it.
 */
export async function offerInBrowser(tell: (method: string, params?: object) => Promise<unknown>) {
  const hear = modelService((message) => {
    void tell('Runtime.evaluate', { expression: `hearModel(${JSON.stringify(message)})` });
  });
  await Promise.all([
    tell('Page.enable'),
    tell('Runtime.enable'),
    tell('Runtime.addBinding', { name: 'askModel' }),
    tell('Page.addScriptToEvaluateOnNewDocument', {
      source: `(${offerClaude})((message) => askModel(JSON.stringify(message)), (hear) => { self.hearModel = hear; });`,
    }),
  ]);
  return {
    hear: (payload: string) => hear(JSON.parse(payload)),
    /** The page is gone. */
    close: () => hear({ kind: 'stop' }),
  };
}
