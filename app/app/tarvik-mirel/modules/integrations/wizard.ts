/*
 * Leads through connecting a service in three steps inside a single modal. connect checks the
 * right and draws step 1; the buttons in the foot carry the service id and the number of the next
 * step, from which igStep draws that step into the same modal. On the last step igCheck shows an
 * answer without changing the service, while igDone switches it on, replaces the form with a
 * closing message and reports the event.
 */
import type { Integ } from '#data';
import {
  $,
  A,
  anyOf,
  btn,
  type Data,
  data,
  empty,
  field,
  html,
  inp,
  type Markup,
  named,
  note,
  openModal,
  optsHTML,
  place,
  type Status,
  seg,
  sel,
  setModal,
  stepsHTML,
  topModal,
} from '#kit';
import { guard, guardFields, xEvent, xRedraw } from '#records';
import { integTile, service, setService } from './service.ts';

/**
 * The keys have to equal the step number as text, and the order has to match BODIES. The length
 * decides which step gets the connect button, so a step is added in both lists.
 */
const STEPS: Status[] = [
  ['1', 'Доступ'],
  ['2', 'Данные'],
  ['3', 'Синхронизация'],
];

/** What a service of a category may be allowed to do. */
const SCOPES: Record<string, string[]> = {
  pay: ['Чтение платежей', 'Возвраты', 'Выписки'],
  mkt: ['Каталог и цены', 'Остатки', 'Заказы', 'Отзывы'],
  msg: ['Отправка сообщений', 'Чтение переписки', 'Контакты'],
  erp: ['Номенклатура', 'Контрагенты', 'Документы', 'Проводки'],
  cloud: ['Серверы', 'Метрики', 'Биллинг'],
  ai: ['Генерация текста', 'Эмбеддинги', 'Распознавание речи'],
  exch: ['Котировки', 'Торговля', 'Балансы'],
  dev: ['Репозитории', 'Сборки', 'Отчёты об ошибках'],
  ads: ['Кампании', 'Расходы', 'Конверсии'],
  docs: ['Чтение документов', 'Создание документов'],
  gov: ['Проверка ИНН и контрагентов', 'Подписание УКЭП', 'Отправка УПД и отчётности'],
  custom: ['Чтение', 'Запись'],
};

const TARGETS = ['CRM', 'ERP', 'Финансы', 'BI', 'Поддержка', 'Маркетинг'];

/** Controls that belong together, below what they are for. */
const group = (label: string, controls: Markup): Markup =>
  html`<div class="field"><span class="fl">${label}</span>${controls}</div>`;

const access = (x: Integ): Markup => html`
  ${named(integTile(x, 44), x.n, x.d)}
  ${group(
    'Способ подключения',
    optsHTML('igWay', [
      ['oauth', `Войти через ${x.n}`, 'OAuth, без передачи пароля', 'login'],
      ['key', 'API-ключ', 'Ключ из кабинета сервиса', 'key'],
      ['login', 'Логин и пароль', 'Хранится в сейфе Tarvik Mirel', 'lock'],
    ]),
  )}
  ${field('API-ключ или токен', inp('igKey', 'Вставьте ключ, если выбрали этот способ', '', 'password', html`autocomplete="new-password"`))}`;

/**
 * A category without a list of its own falls back to the custom one. The first two scopes start
 * ticked: for pay these are 'Чтение платежей' and 'Возвраты', while 'Выписки' is left to choose.
 */
const scopes = ({ c }: Integ): Markup => html`
  ${group(
    'Права доступа',
    html`<div class="row" role="group" aria-label="Права доступа" style="gap:8px 16px">${(
      SCOPES[c] ?? SCOPES.custom
    ).map(
      (scope, i) => html`<label class="row"><input type="checkbox"${i < 2 && html` checked`}>${scope}</label>`,
    )}</div>`,
  )}
  ${group(
    'Направление',
    seg(
      [
        ['in', 'В Mirel'],
        ['out', 'Из Mirel'],
        ['both', 'В обе стороны'],
      ],
      'both',
      'segv',
      {},
      'Направление',
    ),
  )}
  ${group(
    'Куда записывать данные',
    anyOf(
      'Куда записывать данные',
      TARGETS.map((target) => [target, target]),
      3,
    ),
  )}
  ${note('spark', 'Mirel сопоставит поля автоматически. Поле «Номер заказа» станет «order_id», «Сумма» — «amount».')}`;

/**
 * The empty igAnswer is where igCheck writes, so it belongs to the same step as the check button.
 */
const timing = (): Markup => html`
  ${group(
    'Как часто синхронизировать',
    optsHTML('igPace', [
      ['live', 'В реальном времени', 'Через вебхуки'],
      ['quarter', 'Каждые 15 минут', 'Оптимально для отчётов'],
      ['hour', 'Раз в час', 'Минимальная нагрузка'],
    ]),
  )}
  ${field('Загрузить историю', sel('igPast', ['За 30 дней', 'За 90 дней', 'За год', 'Всю историю']))}
  <label class="row"><input type="checkbox" checked>Сообщать об ошибках в Telegram</label>
  <div id="igAnswer" role="status"></div>`;

/**
 * Steps count from 1 and this array from 0, hence the step - 1 where it is used.
 */
const BODIES = [access, scopes, timing];

/** The button that leads on, as Enter does in any field. */
const onward = (label: string, use: Data): Markup =>
  html`<button class="btn pri" form="igForm"${data(use)}>${label}</button>`;

/** Every step begins anew: nothing of a step outlives it, least of all a key. */
function integWizard(x: Integ, step: number): void {
  const { id, n } = x;
  // The buttons stand in the foot, outside this form, and reach it by its id through their form
  // attribute. Renaming it here alone would cut the way on by Enter.
  const body = html`<form id="igForm" class="stack">${stepsHTML('Подключение', STEPS, String(step))}${BODIES[step - 1](x)}</form>`;
  const foot = html`
    ${step === 1 ? btn('Отмена', { a: 'closeModal' }) : btn('Назад', { a: 'igStep', data: { id, step: step - 1 } })}
    <span class="grow"></span>
    ${
      step < STEPS.length
        ? onward('Далее', { a: 'igStep', id, step: step + 1 })
        : html`${btn('Проверить', { a: 'igCheck' })}${onward('Подключить', { a: 'igDone', id })}`
    }`;
  // The modal keeps the service id as its data, which tells an open wizard for this service from
  // anything else on top. Going from step to step therefore swaps body and foot, and guardFields
  // runs once, on opening.
  if (topModal()?.data === id) setModal({ body, foot });
  else guardFields(openModal({ title: `Подключение ${n}`, size: 'lg', data: id, body, foot, noFocus: true }));
}

/** Leads through connecting a service, whoever may do that. */
export function connect(x: Integ): void {
  // The right is checked here, at the way in; the later steps rely on it.
  if (guard('apikey', 'create')) integWizard(x, 1);
}

A.igStep = ({ dataset: { id, step } }) => {
  // This is the guard of the open modal against losing entries, which hides the imported guard for
  // rights within this handler.
  const { guard } = topModal()!;
  // What was entered in a step would be lost from the next one as well.
  if (guard?.dirty()) guard.dirty = () => true;
  // Data attributes are text: without Number, step '2' plus 1 would lead to '21', and step '1'
  // would not equal 1 when the buttons are chosen.
  integWizard(service(id)!, Number(step));
};

A.igCheck = () => {
  const answer = $('#igAnswer')!;
  // A spinner still in place means that a check is running, so another press doesn't start a
  // second timer.
  if ($('.spin', answer)) return;
  place(answer, html`<div class="row"><i class="spin"></i>Проверяю подключение…</div>`);
  // The step may have gone by then, and its place with it.
  setTimeout(
    () => place(answer, note('okc', 'Подключение работает: ответ за 124 мс, найдено 18 240 записей.', 'ok')),
    1000,
  );
};

A.igDone = ({ dataset: { id = '' } }) => {
  const x = service(id)!;
  // A second press would otherwise store new figures and report the connection twice.
  if (x.on) return;
  // The guard goes before the form does, so that closing the final message doesn't count as
  // dropping entries.
  topModal()!.guard = undefined;
  // The number of records is drawn between 1000 and 21 000; a random value of 0.5 gives 11 000.
  // The time set here lets freshness start from zero.
  setService(id, { on: true, st: 'ok', at: Date.now(), rec: Math.round(1000 + Math.random() * 20_000) });
  setModal({
    body: empty('okc', `${x.n} подключён`, 'Загружаем историю, это займёт несколько минут. Mirel пришлёт уведомление.'),
    foot: btn('Готово', { cls: 'pri', a: 'closeModal' }),
  });
  xRedraw();
  xEvent({
    ic: 'plug',
    sev: 'ok',
    ch: 'ai',
    route: 'integrations',
    t: `Подключён ${x.n}`,
    d: 'Загружается история',
  });
};
