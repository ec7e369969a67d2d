import { updateLive } from '#shell';
import { LM } from './lm.ts';

/** The codes of requests that fail because the model may not be used here. */
const LM_DENY: readonly unknown[] = [
  'not_granted',
  'sampling_disabled',
  'not_declared',
  'capability_disabled',
  'capability_removed',
];

export const KEY_HINT = 'Проверьте ключ ANTHROPIC_API_KEY в переменных среды Windows и откройте программу заново.';

/** What people read when an answer has failed, by its code. */
export const LM_ERR: Record<string, string | undefined> = {
  cancelled: 'Остановлено.',
  rate_limited: 'Слишком много запросов подряд. Попробуйте через минуту.',
  refused: 'Claude не стал отвечать на этот запрос. Переформулируйте его.',
  empty_completion: 'Claude не дал ответа. Спросите иначе или короче.',
  prompt_too_large: 'Диалог стал слишком длинным. Начните новый — кнопка + вверху.',
  session_expired:
    'Ключ доступа к Claude больше не действует. Замените ANTHROPIC_API_KEY в переменных среды Windows и откройте программу заново.',
  model_not_found:
    'Claude не найден по адресу или имени модели из настроек. Проверьте ANTHROPIC_BASE_URL, TARVIK_MODEL и TARVIK_MODEL_QUICK в переменных среды Windows и откройте программу заново.',
  bad_settings:
    'Связаться с Claude не удалось: ключ или адрес записан неверно. Проверьте ANTHROPIC_API_KEY и ANTHROPIC_BASE_URL в переменных среды Windows и откройте программу заново.',
  no_credit: 'На счёте Claude закончились деньги. Пополните его или замените ключ ANTHROPIC_API_KEY.',
  tools_unavailable: 'Инструменты в этом окне недоступны. Повторите вопрос — отвечу по сводке данных.',
  upstream_error: 'Связь с Claude прервалась.',
};

/** Remembers, until the page is reloaded, that the model may not be used, if a request has failed because of that. */
export function noteDenial(code: unknown): boolean {
  const denied = LM_DENY.includes(code);
  if (denied) {
    LM.state = 'denied';
    updateLive();
  }
  return denied;
}
