/*
 * Adds the commands for Russia to the command list. They are built once, on loading, but which of
 * them a person gets is decided anew whenever the list is asked for.
 */
import { A, run } from '#kit';
import { can, openLink } from '#records';
import { cmdItems, command, go } from '#shell';

const line = (icon: string, label: string, hint: string, words: string, act: () => unknown) =>
  command('Россия', icon, label, hint, act, words);

const companies = line('building', 'Юрлица и режимы в России', 'ООО и ИП', 'усн осно патент ндс пороги', () =>
  go('ru', 'legal'),
);
const returns = line(
  'undo',
  'Можно ли принять возврат',
  'Закон о защите прав потребителей',
  'возврат зозпп обмен покупатель',
  () => go('ru', 'consumer'),
);
const priceTags = line('printer', 'Ценники магазина в Москве', 'Покупатели', 'ценник печать', () => run('ruTags'));
const calendar = line('calcheck', 'Календарь ЕНС', 'Налоги', 'енп енс уведомление срок', () => go('ru', 'tax'));
const alcohol = line('box', 'ЕГАИС', 'Алкоголь и пиво', 'егаис утм ттн кега', () => go('gov', 'egais'));

// Whoever can't open `ru` gets the inner list untouched. `A.ruTags` is tested because that action
// exists only once its module has been loaded; without the test the command could run nothing.
cmdItems.wrap((inner) => () => {
  if (!openLink('ru')) return inner();
  const seesCompanies = can('rulegal', 'view');
  return [
    ...inner(),
    ...[
      seesCompanies && companies,
      returns,
      A.ruTags && priceTags,
      seesCompanies && calendar,
      openLink('gov', 'egais') && alcohol,
    ].filter((one) => !!one),
  ];
});
