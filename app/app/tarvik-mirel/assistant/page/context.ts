/*
 * Builds the pane beside the chat, with a switch for each source and a list of remembered facts,
 * and the deed that leads to it. A switch calls FN.aiSource with the source's name as its id,
 * which goes on to switchSource; line reads the result back through isOn.
 */
import { $, FN, html, item, type Markup, note, type Pane, run, textLink, toast } from '#kit';
import { changeSwitch, guardChange, modDenial, xModDenied } from '#records';
import { DO, go, link, refresh } from '#shell';
import { isOn, SOURCES, type Source, switchSource } from '../context/sources.ts';
import { deed } from '../deeds/deed.ts';

const MEMORY = [
  'Отчёты присылать по понедельникам в 09:00',
  'Валюта отчётов — рубли',
  'Платежи больше 20 млн ₽ всегда показывать мне',
];

const line = (source: Source): Markup => {
  const { name } = source;
  const use = { fn: 'aiSource', id: name };
  return item(html`<div>${name}</div>${changeSwitch('ai', isOn(source), ['Подключён', 'Отключён'], use, name)}`);
};

/** What the assistant knows in its conversations. */
export const contextPane = (): Pane => ({
  title: 'Контекст',
  body: html`<div class="stack" style="--row:40px">
    <section><h3>Источники данных</h3>${SOURCES.map(line)}</section>
    <section><h3>Память Mirel</h3>${MEMORY.map((fact) => item(fact))}</section>
    ${note(
      'shield',
      html`Mirel не видит зарплаты и паспортные данные. Это закреплено ${textLink('в правилах', link('ai', 'policy'))}.`,
    )}
  </div>`,
});

DO.showSources = deed({
  idle: () => xModDenied('ai') && [modDenial('ai')],
  run() {
    // The page has to be open first, as the next line looks up an element in it.
    go('ai', 'chat');
    run('showPane', $('#aichat .ahead')!);
  },
});

FN.aiSource = (on: boolean, { dataset }) => {
  if (guardChange('ai')) {
    switchSource(dataset.id!, on);
    toast(on ? 'Источник подключён к чату' : 'Источник отключён от чата', on ? 'ok' : 'info');
  }
  // Runs after a refusal too, so that the switch is drawn again from isOn.
  refresh();
};
