import type { ApiKey } from '#data';
import { btn, confirmBox, dateStr, html, note, openModal } from '#kit';
import { xUpdate } from '#records';
import { randomHex, valueBox } from './value.ts';

export const genKey = (env: ApiKey['env']): string => `tvk_${env === 'prod' ? 'live' : 'test'}_${randomHex(32)}`;

/** What a key is recognised by. */
export const keyStart = (key: string): string => key.slice(0, 12);

/** A key as it is kept. */
export const keyMask = (key: string): string => `${keyStart(key)}••••${key.slice(-4)}`;

/** Shows a whole key, for the only time. */
export const xKeyShow = ({ n, key, scopes }: ApiKey, title: string): void =>
  void openModal({
    title,
    sub: n,
    size: 'sm',
    body: html`<div class="stack">
      ${note('alert', 'Скопируйте ключ сейчас. После закрытия окна он будет скрыт навсегда.', 'warn')}
      ${valueBox(key)}
      <p class="muted">Права: ${scopes.join(', ')}</p>
    </div>`,
    foot: btn('Я сохранил ключ', { cls: 'pri', a: 'closeModal' }),
  });

/** Gives a new record its key. */
export function issueKey(r: ApiKey): void {
  const key = genKey(r.env);
  r.key = keyMask(key);
  // The form of the record closes first.
  queueMicrotask(() => xKeyShow({ ...r, key }, 'Ключ создан'));
}

export function reissueKey(r: ApiKey): void {
  confirmBox({
    title: 'Перевыпустить ключ?',
    text: `Старый ключ «${r.n}» перестанет работать через 24 часа. Новый будет показан один раз.`,
    ok: 'Перевыпустить',
    onOk() {
      const key = genKey(r.env);
      if (xUpdate('apikey', r.id, { key: keyMask(key), renewed: dateStr(0) })) xKeyShow({ ...r, key }, 'Ключ перевыпущен');
    },
  });
}
