import { noteDenial } from './failures.ts';
import { LM, lmKnown, lmLive } from './lm.ts';

const LONGEST = 60_000;

/** A short text by the model, for any screen. Nothing when there is none, and the screen uses its own. */
export async function mirelText(prompt: string): Promise<string | undefined> {
  await lmKnown();
  if (!lmLive()) return;
  try {
    const { text } = await LM.fn!(prompt.slice(0, LONGEST), { modelTier: 'quick', cache: false });
    return text.trim() || undefined;
  } catch (error) {
    noteDenial((error as { code?: unknown }).code);
  }
}
