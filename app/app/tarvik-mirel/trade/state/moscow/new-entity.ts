/*
 * Registers the template for a new Russian company and the assistant deed that opens the wizard
 * with it. The id 'branch_ru' has to stay the same in the template, the deed and the button in
 * moscow.ts.
 */
import { deed } from '#assistant/deeds/deed.ts';
import { addTemplate } from '#industries/sets/templates.ts';
import { late } from '#kit';
import { DO } from '#shell';

const { bizWizard } = late(() => import('#industries/wizard/wizard.ts'));

addTemplate({
  id: 'branch_ru',
  n: 'Новое юрлицо в России',
  icon: 'globe',
  ru: true,
  mods: 'trade whdocs crm client erp procurement delivery pos finance accounting onec gov ru hr chat desk portal bi ai flows'.split(
    ' ',
  ),
  roles: ['Генеральный директор', 'Главный бухгалтер', 'Менеджер по продажам', 'Кладовщик', 'Курьер'],
  agents: ['Агент продаж', 'Контроль сроков отчётности'],
  integ: [
    'Контур.Диадок',
    'Честный знак',
    'Меркурий',
    'ГИС ЭПД через оператора',
    'ОФД и онлайн-кассы',
    'Сбер Бизнес и СБП',
    'ЕГАИС',
  ],
});

// The name is the one that the assistant's answer uses in 'do:branchRu'.
DO.branchRu = deed({
  may: () => ['biz', 'create'],
  run: () => bizWizard('branch_ru'),
});
