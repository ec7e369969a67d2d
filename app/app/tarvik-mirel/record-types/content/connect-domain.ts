import { SITE, type Site } from '#data';
import { btn, facts, html, openModal, toast } from '#kit';
import { type Later, xUpdate } from '#records';

/** Where the holding's sites are hosted. */
const HOSTING_IP = '198.51.100.20';

/** Says how to point the domain of a new site to it, and has that checked. */
export function connectDomain({ id, d }: Site): void {
  // The form of the new site closes first.
  queueMicrotask(() =>
    openModal({
      title: 'Подключите домен',
      sub: d,
      size: 'sm',
      body: html`<div class="stack">
        <p>Добавьте у регистратора две записи. Mirel проверит их автоматически.</p>
        <div class="note mute code">${facts([
          ['A  @', HOSTING_IP],
          ['CNAME  www', `${d}.cdn.${SITE.mirel}`],
        ])}</div>
      </div>`,
      foot: html`${btn('Отмена', { a: 'closeModal' })}${btn('Проверить DNS', { cls: 'pri', a: 'confirmOk' })}`,
      onSubmit() {
        toast('Проверяю DNS…', 'info');
        xUpdate('site', id, { st: 'check' });
      },
    }),
  );
}

export const domainCheck: Later<Site> = {
  ms: 1600,
  when: ({ st }) => st === 'check',
  run({ id, d }) {
    xUpdate('site', id, { st: 'ok' });
    toast(`Домен ${d} подключён, HTTPS-сертификат выпущен`);
  },
};
