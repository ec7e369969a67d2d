import type { Secret } from '#data';
import { btn, closeModal, hashStr, html, openModal } from '#kit';
import { xAsk, xAudit } from '#records';
import { endCode, isCode, sendCode } from './authenticator.ts';
import { valueBox } from './value.ts';

/** How long a value stays on the screen. */
const SHOWN = 30_000;

/** Shows a secret to who has the code for it. */
export function revealSecret({ n }: Secret): void {
  sendCode(`Просмотр секрета «${n}»`);
  xAsk({
    title: 'Подтвердите доступ',
    sub: n,
    text: 'Просмотр секрета записывается в журнал аудита.',
    ok: 'Показать',
    fields: [{ k: 'code', l: 'Код из приложения-аутентификатора', req: true, max: 6, w: 2, check: checkCode }],
    onOk() {
      endCode();
      xAudit('Просмотрел секрет', n, 'warn');
      show(n);
    },
  });
}

function checkCode(code: string): string | undefined {
  if (!/^\d{6}$/.test(code)) return '6 цифр';
  return isCode(code) ? undefined : 'Неверный код';
}

/** The vault is imitated, too: it has a value for each name, not the one that was entered. */
function show(name: string): void {
  const modal = openModal({
    title: name,
    size: 'sm',
    body: html`<div class="stack">
      ${valueBox(`secret_${hashStr(name).toString(36)}`)}
      <p class="muted">Окно закроется через 30 секунд</p>
    </div>`,
    foot: btn('Готово', { cls: 'pri', a: 'closeModal' }),
  });
  setTimeout(() => closeModal(true, modal), SHOWN);
}
