/*
 * Runs the drawer of one agent: its settings, rights, journal and metrics. DRAWER.data holds the
 * agent's id, and opened() looks the agent up anew each time, so handlers work with the current
 * record. There are two ways to change something: rights and the on/off switch are stored at once,
 * while the other fields wait as a draft until agSave. The footer depends on that draft, so
 * whatever alters the fields or redraws the body has to call showFoot afterwards.
 */
import type { Agent } from '#data';
import {
  $,
  $$,
  A,
  aboutItem,
  btn,
  closeDrawer,
  DRAWER,
  FN,
  field,
  formVals,
  html,
  inp,
  inSentence,
  isTouched,
  type Markup,
  openDrawer,
  panes,
  patch,
  pill,
  run,
  says,
  sel,
  setting,
  sw,
  toast,
  txa,
  untouch,
} from '#kit';
import { changeSwitch, guardChange, mayChange } from '#records';
import { chosenTools, heatField, limitField, modelField, toolsField } from './fields.ts';
import { approvalOf, rightsOf } from './rights.ts';
import { agentOf, agentTile, setAgent } from './table.ts';
import { journal, metrics } from './work.ts';

const TIMES = ['Постоянно', 'В рабочие часы 09:00–19:00', 'По событиям', 'Раз в день в 08:00'];

/** A model where the holding runs it itself is the same model. */
const modelOf = ({ model }: Agent): string => model.replace('Локальная ', '');

/**
 * Used as long as the agent has no text of its own. The full stop after the role is added here,
 * and an empty role adds nothing at all.
 */
const instruction = ({ n, role }: Agent): string =>
  `Ты — ${inSentence(n)} холдинга Tarvik Group.${role && ` ${role}.`} Пиши по-русски или по-английски, как клиент. Не обещай скидки больше 5% без согласования. Перед действием с деньгами всегда проси подтверждение.`;

/**
 * The budget slider appears only for an agent that has a limit. For the others formVals has no
 * agLimit, and agSave leaves the limit undefined.
 */
const settings = (agent: Agent): Markup => html`
  ${field('Инструкция', txa('agText', '', agent.text ?? instruction(agent), 5))}
  ${modelField(modelOf(agent))}
  ${heatField(agent.heat)}
  ${toolsField(agent.tools)}
  ${field('Расписание', sel('agTime', TIMES, agent.time))}
  ${agent.limit && limitField(agent.limit)}`;

/**
 * Each switch goes straight to FN.agentMay, but the approval text below them is an ordinary field
 * that is stored on saving.
 */
const rights = (agent: Agent): Markup => html`
  <div>${Object.entries(rightsOf(agent)).map(([right, on]) =>
    setting(right, '', sw(on, 'sw', { fn: 'agentMay', right }, right)),
  )}</div>
  ${field('Требует подтверждения', inp('agAppr', '', approvalOf(agent)))}`;

/**
 * Those who may not change AI settings get the journal and metrics only. Both data-in and data-ch
 * name agField, so the footer follows typing as well as choices.
 */
function body(agent: Agent): Markup {
  const { id, on, model } = agent;
  const words = ['Работает', 'Остановлен'] as const;
  const may = mayChange('ai');
  return aboutItem(
    `agent ${id}`,
    html`<div class="row">
        ${changeSwitch('ai', on, words, { fn: 'agentToggle', id }, 'Агент включён')}
        <span class="grow">${may && words[on ? 0 : 1]}</span>${pill(model, 'acc', 'nd')}
      </div>
      ${panes([
        ...(may
          ? ([
              ['Настройки', settings(agent)],
              ['Права', rights(agent)],
            ] as const)
          : []),
        ['Журнал', journal(agent)],
        ['Метрики', metrics(agent)],
      ])}`,
    html`class="stack" data-in="agField" data-ch="agField"`,
  );
}

/** What is set and not saved yet is there again when the drawer is, so it says so. */
const foot = ({ on }: Agent, isDraft: boolean): Markup | false =>
  mayChange('ai') &&
  html`${btn('Тестовый запуск', {
    icon: 'play',
    data: says('Агент выполнил тестовую задачу за 2,3 с', 'info'),
    disabled: !on,
    title: on ? undefined : 'Агент остановлен. Сначала включите его',
  })}<span class="grow muted">${isDraft && 'Не сохранено'}</span>
  ${isDraft && btn('Отменить', { a: 'agReset' })}${btn('Сохранить', { cls: 'pri', a: 'agSave' })}`;

/** Opens what can be set of an agent, and what it has done. */
A.openAgent = ({ dataset: { id } }) => {
  const agent = agentOf(id);
  if (!agent) return;
  openDrawer({
    title: agent.n,
    sub: agent.role,
    head: agentTile(agent, 44),
    wide: true,
    data: id,
    body: body(agent),
    foot: foot(agent, false),
  });
  // This comes after openDrawer because it works on DRAWER. The footer was first drawn as if there
  // were no draft, and this corrects it if fields came back with unsaved values.
  followFields();
};

/** The agent whose drawer is open. */
const opened = (): Agent | undefined => agentOf(DRAWER?.data as string);

/** The numbers beside the sliders follow them when nobody has moved them by hand. */
function followFields(): void {
  for (const slider of $$('[type=range]', DRAWER)) run(slider.dataset.in!, slider);
  showFoot();
}

/**
 * Does nothing when no known agent is open or the drawer has no footer. Whether there is a draft
 * is read from the fields themselves, not from a flag.
 */
function showFoot(): void {
  const agent = opened();
  const footer = agent && $(':scope > footer', DRAWER);
  if (footer) patch(footer, html`${foot(agent, isTouched($('.body', DRAWER)!))}`);
}

A.agField = showFoot;

// Putting the fields back doesn't rewrite the numbers beside the sliders, so followFields has to
// come second.
A.agReset = () => {
  untouch($('.body', DRAWER)!);
  followFields();
};

/** Brings an open drawer up to date with its agent. */
export function showAgent(id?: string): void {
  // Calls for another agent, or with no drawer for an agent open, end here, so callers needn't
  // check first. The body is patched before the footer, which reads its state from the body.
  const agent = opened();
  if (!agent || agent.id !== id) return;
  patch($('.body', DRAWER)!, body(agent));
  showFoot();
}

FN.agentMay = (on: boolean, { dataset: { right } }) => {
  const agent = opened();
  if (!agent) return;
  if (guardChange('ai')) {
    // The whole set is stored, not just the one right. An agent still on the starting rights
    // thereby gets its own copy in "may", and from then on rightsOf returns that copy and no
    // longer looks at the starting list.
    setAgent(agent.id, { may: { ...rightsOf(agent), [right!]: on } });
    toast(on ? 'Разрешено' : 'Запрещено', on ? 'ok' : 'info');
  }
  showAgent(agent.id);
};

// An empty instruction stops the saving before anything is stored, and the drawer stays open with
// what was entered.
A.agSave = () => {
  const drawer = DRAWER!;
  const agent = opened();
  if (!agent || !guardChange('ai')) return;
  const { agText, agModel, agHeat, agTime, agAppr, agLimit } = formVals(drawer);
  if (!agText) return toast('Напишите инструкцию для агента', 'warn');
  // The field shows the model without the prefix "Локальная ". If the choice still equals that
  // short name, the stored name is kept, so saving other settings doesn't turn a local model into
  // a plain one.
  setAgent(agent.id, {
    text: agText,
    model: agModel === modelOf(agent) ? agent.model : agModel,
    heat: Number(agHeat),
    tools: chosenTools(drawer),
    time: agTime,
    appr: agAppr || 'Нет',
    limit: agLimit ? Number(agLimit) : undefined,
  });
  closeDrawer();
  toast('Настройки агента сохранены');
};
