/*
 * Keeps the rules for AI and draws the panel where they are switched. RULES has the starting
 * state, "switched" has only what people changed, and holds() puts the two together, so other code
 * such as routes.ts should ask holds() and not read either one directly. A switch in the panel
 * reports to FN.aiRule, which stores the change and refreshes the page.
 */
import { FN, type Markup, panel, pill, setting, toast } from '#kit';
import { changeSwitch, demoValue, guardChange } from '#records';
import { refresh } from '#shell';

/** What holds for all AI in the holding, and whether it does at first. What the system sees to by itself can't be switched off. */
const RULES: [id: string, rule: string, text: string, on: boolean | 'always'][] = [
  ['pay', 'Платежи и переводы только после подтверждения человека', 'Действует для всех агентов', 'always'],
  [
    'mask',
    'Маскировать персональные данные клиентов',
    'Паспорта, СНИЛС, телефоны и адреса заменяются метками',
    'always',
  ],
  ['hide', 'Скрывать зарплаты и данные о здоровье', 'Mirel не видит их даже по запросу', 'always'],
  [
    'local',
    'Персональные данные граждан РФ обрабатывать только локально',
    'Llama 70B на собственных серверах в Москве (152-ФЗ)',
    true,
  ],
  ['audit', 'Записывать все действия агентов в аудит', 'С входными данными и результатом', 'always'],
  ['write', 'Разрешить агентам писать клиентам без проверки', 'Только по шаблонам', false],
];

/**
 * A stored false wins over a starting true, because holds() falls back only when there is no
 * entry.
 */
const switched = demoValue<Record<string, boolean | undefined>>('aiRules', {});

/** Whether a rule holds. */
export const holds = (rule: string): boolean => switched.get()[rule] ?? !!RULES.find(([id]) => id === rule)?.[3];

export const rules = (): Markup =>
  panel(
    'Правила для AI',
    RULES.map(([id, rule, text, on]) =>
      setting(
        rule,
        text,
        on === 'always'
          ? pill('Всегда', 'ok')
          : changeSwitch('ai', holds(id), ['Включено', 'Выключено'], { fn: 'aiRule', id }, rule),
      ),
    ),
    { cls: 'c7' },
  );

FN.aiRule = (on: boolean, { dataset }) => {
  if (guardChange('ai')) {
    // Spreading the old entries keeps the other changes: with write on, turning local off gives
    // write true and local false.
    switched.set({ ...switched.get(), [dataset.id!]: on });
    toast(on ? 'Правило включено' : 'Правило выключено', on ? 'ok' : 'info');
  }
  // This runs after a refusal too, so that the switch shows the stored state again.
  refresh();
};
