import { table } from '#kit';
import { HOST } from '../technology/servers.ts';

/** A language model that the assistant and the AI agents use. */
export interface Model {
  n: string;
  /** Its vendor, or the place where it is kept. */
  p: string;
  /** Where it runs. */
  w: string;
  /** How much it reads at once, and how soon it answers. */
  ctx: string;
  lat: string;
  /** What a million tokens costs, read and written. */
  price: string;
  /** Its share of all requests, percent. */
  share: number;
  st: 'ok' | 'warn';
}

export const CLOUD = 'Облако';

const OWN = 'ЦОД Москва';

export const MODELS: Model[] = table<Model>()(
  ['n',             'p',                                    'w',   'ctx',     'lat',                    'price',          'share', 'st'], [
  ['Claude Opus',   'Anthropic',                            CLOUD, '200 тыс', '2,1 с',                  '15 / 75 $',      14,      'ok'],
  ['Claude Sonnet', 'Anthropic',                            CLOUD, '200 тыс', '1,2 с',                  '3 / 15 $',       46,      'ok'],
  ['Claude Haiku',  'Anthropic',                            CLOUD, '200 тыс', '0,4 с',                  '0,8 / 4 $',      22,      'ok'],
  ['GPT',           'OpenAI',                               CLOUD, '128 тыс', '1,4 с',                  '2,5 / 10 $',     4,       'ok'],
  ['Llama 70B',     `Локально, ${HOST.gpu1}, ${HOST.gpu2}`, OWN,   '128 тыс', '1,9 с',                  '0 $ (свои GPU)', 12,      'warn'],
  ['Whisper',       'Локально',                             OWN,   '—',       '0,6× реального времени', '0 $',            2,       'ok'],
]);

/** The models that can hold a conversation: all but the one that only listens. */
export const CHAT_MODELS = MODELS.filter(({ n }) => n !== 'Whisper');

/** What this month's use of all models has cost, in dollars: by the agents, and by people who ask. */
export const AI_SPENT = 956;
