import { data, FN, html, item, type Markup, note, type Pane, toast } from '#kit';
import { changeSwitch, demoValue, guardChange } from '#records';
import { link, refresh } from '#shell';

/** Where the data for the conversations come from, and whether they do at first. */
const SOURCES: [name: string, on: boolean][] = [
  ['CRM и продажи', true],
  ['ERP и склад', true],
  ['Финансы и банки', true],
  ['BI и хранилище', true],
  ['Серверы', true],
  ['Трейдинг', false],
  ['Документы и почта', true],
];

const switched = demoValue<Record<string, boolean | undefined>>('aiSources', {});

const MEMORY = [
  'Отчёты присылать по понедельникам в 09:00',
  'Валюта отчётов — рубли',
  'Платежи больше 20 млн ₽ всегда показывать мне',
];

const source = ([name, on]: (typeof SOURCES)[number]): Markup =>
  item(html`<div>${name}</div>
    ${changeSwitch('ai', switched.get()[name] ?? on, ['Подключён', 'Отключён'], { fn: 'aiSource', id: name }, name)}`);

/** What the assistant knows in its conversations. */
export const contextPane = (): Pane => ({
  title: 'Контекст',
  body: html`<div class="stack">
    <section><h3>Источники данных</h3>${SOURCES.map(source)}</section>
    <section><h3>Память Mirel</h3>${MEMORY.map((line) => item(line))}</section>
    ${note(
      'shield',
      html`Mirel не видит зарплаты и паспортные данные. Это закреплено <button type="button" class="link"${data(link('ai', 'policy'))}>в правилах</button>.`,
    )}
  </div>`,
});

FN.aiSource = (on: boolean, { dataset }) => {
  if (guardChange('ai')) {
    switched.set({ ...switched.get(), [dataset.id!]: on });
    toast(on ? 'Источник подключён к чату' : 'Источник отключён от чата', on ? 'ok' : 'info');
  }
  refresh();
};
