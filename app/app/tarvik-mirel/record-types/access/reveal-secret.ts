import type { Secret } from '#data';
import { btn, closeModal, hashStr, html, openModal } from '#kit';
import { xAsk, xAudit } from '#records';
import { checkCode, codeAgain, endCode, sendCode } from './authenticator.ts';
import { valueBox } from './value.ts';

/** How long a value stays on the screen. */
const SHOWN = 30_000;

/** Shows a secret to who has the code for it. */
export function revealSecret({ n }: Secret): void {
  const purpose = `Просмотр секрета «${n}»`;
  sendCode(purpose);
  xAsk({
    title: 'Подтвердите доступ',
    sub: n,
    text: html`Просмотр секрета записывается в журнал аудита. ${codeAgain(purpose)}`,
    ok: 'Показать',
    fields: [{ k: 'code', l: 'Код из приложения-аутентификатора', req: true, max: 6, w: 2, check: checkCode }],
    onOk() {
      endCode();
      xAudit('Просмотрел секрет', n, 'warn');
      show(n);
    },
  });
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
