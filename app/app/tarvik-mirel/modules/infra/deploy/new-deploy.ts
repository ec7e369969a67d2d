/*
 * Opens the dialog in which a deploy is set up. Its confirming button calls `A.deployGo` from
 * `run.ts`, which is imported here so that the action exists by the time of the click. That action
 * reads the service and the environment from the open dialog by the names of their fields.
 */
import { A, btn, field, html, inp, type Markup, note, openModal, optsHTML, sel } from '#kit';
import { guard, guardFields } from '#records';
import './run.ts';

const SERVICES = ['api', 'web-retail', 'orders-svc', 'ai-router', 'trade-engine', 'cms'];

/**
 * The first of each pair is the value that is passed on and compared with `prod` in `run.ts`; the
 * second is only shown.
 */
const ENVIRONMENTS = [
  ['stage', 'Тест (stage)'],
  ['prod', 'Продакшен'],
] as const;

const ALONG = [
  'Прогнать тесты перед выкаткой',
  'Автоматический откат при ошибках 5xx выше 1%',
  'Сообщить в Slack #releases',
];

const tick = (label: string): Markup => html`<label class="row"><input type="checkbox" checked>${label}</label>`;

// `dpS` and `dpE` must keep these names, as `A.deployGo` reads them from the form. Production is
// chosen beforehand.
A.deploy = () => {
  if (!guard('deploy', 'create')) return;
  guardFields(
    openModal({
      title: 'Новый деплой',
      size: 'lg',
      body: html`<div class="fields">
      ${field('Сервис', sel('dpS', SERVICES))}
      ${field('Ветка или тег', inp('dpB', '', 'main'))}
      ${field('Окружение', sel('dpE', ENVIRONMENTS, 'prod'), undefined, 'wide')}
      <div class="field wide">
        <span class="fl">Стратегия</span>
        ${optsHTML('dpHow', [
          ['canary', 'Канареечный', 'Сначала 10% трафика, затем все'],
          ['blue', 'Сине-зелёный', 'Мгновенное переключение и откат'],
          ['rolling', 'Последовательный', 'Узел за узлом без простоя'],
        ])}
      </div>
      <div class="stack wide">
        ${ALONG.map(tick)}
        ${note('alert', 'Деплой в продакшен в пятницу после 16:00 требует подтверждения руководителя DevOps.', 'warn')}
      </div>
    </div>`,
      foot: html`${btn('Отмена', { a: 'closeModal' })}${btn('Выкатить', { cls: 'pri', a: 'deployGo', icon: 'rocket' })}`,
    }),
  );
};
