import { type Markup, slot } from '#kit';

/** Answers a question at once, once there is an assistant. Until then nothing here offers to ask. */
export const answerAtOnce = slot<(question: string) => { html: Markup }>();
