// What the page and the program around it have agreed on about language models.

export interface Turn {
  role: 'user' | 'assistant';
  content: string;
}

/** Something in the page that the model may use while it answers. What it throws, the model reads. */
export interface PageTool {
  name: string;
  description: string;
  /** A JSON schema. */
  inputSchema: { type: 'object'; properties: Record<string, object>; required: string[] };
  execute(input: Record<string, unknown>): unknown;
}

/** How much a model may think: an answer in seconds, or a thorough one. */
export type Tier = 'quick' | 'default';

export interface SampleOptions {
  modelTier: Tier;
  cache: false;
  signal?: AbortSignal;
  /** Hears the whole answer so far, whenever it has grown. */
  onText?(answer: { text: string }): void;
  tools?: PageTool[];
}

export interface SampleResult {
  text: string;
  /** The answer has reached the length that it may have. */
  truncated?: boolean;
  modelTierApplied?: Tier;
}

/** How a request fails: why, and what had been answered by then. */
export interface SampleError extends Error {
  code?: string;
  text?: string;
}

export interface Sample {
  (messages: string | readonly Turn[], options: SampleOptions): Promise<SampleResult>;
  /** How many tools a request may bring. */
  limits?(): Promise<{ tools?: { maxCount?: unknown } }>;
}

declare module '#records/exchange/save-file.ts' {
  interface HostServices {
    sample: Sample;
  }
}
