import { demoValue } from '#records';
import { holds } from './rules.ts';

/** Which model answers what. */
const ROUTES: [id: string, what: string, model: string][] = [
  ['short', 'Короткие вопросы и классификация', 'Claude Haiku'],
  ['money', 'Аналитика, финансы, решения больше 20 млн ₽', 'Claude Opus'],
  ['personal', 'Персональные данные граждан РФ', 'Llama 70B'],
  ['rest', 'Всё остальное', 'Claude Sonnet'],
  ['reserve', 'Если модель недоступна', 'GPT'],
];

/** What people have changed of that. */
const routed = demoValue<Record<string, string | undefined>>('aiRoutes', {});

export const setRoute = (id: string, model: string): void => routed.set({ ...routed.get(), [id]: model });

/** What each model answers now. While the rule holds, personal data stay with the one that they begin with. */
export const routes = () =>
  ROUTES.map(([id, what, first]) => {
    const isFixed = id === 'personal' && holds('local');
    return { id, what, isFixed, model: isFixed ? `${first}, локально` : (routed.get()[id] ?? first) };
  });
