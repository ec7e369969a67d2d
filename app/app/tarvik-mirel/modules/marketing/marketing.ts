import { pageHead } from '#kit';
import { xView } from '#records';
import { mod } from '#shell';

mod({
  id: 'marketing',
  name: 'Маркетинг',
  icon: 'megaphone',
  kw: 'реклама кампании бюджет roas',
  head: () => pageHead('Маркетинг', 'Рекламные кампании всех бизнесов: бюджеты, расходы и отдача'),
  tabs: [['campaigns', 'Кампании', () => xView('campaign')]],
});
