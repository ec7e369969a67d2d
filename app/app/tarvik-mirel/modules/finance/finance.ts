import { EMPTY, html, pageHead, panel } from '#kit';
import { createButton, xRows, xView } from '#records';
import { mod } from '#shell';
import { apprList } from '../approvals/queue.ts';

const waiting = () => html`<span class="cnt">${xRows('approval').length}</span>`;

mod({
  id: 'finance',
  name: 'Финансы',
  icon: 'wallet',
  kw: 'деньги платежи счета бюджеты банки налоги эцп документы',
  badge: () => (xRows('approval').length ? waiting() : EMPTY),
  head: () => pageHead('Финансы', 'Согласования и документы всех компаний'),
  tabs: [
    [
      'payments',
      'Согласования',
      () => html`
        ${panel(html`Ждут вашего решения ${waiting()}`, apprList(), {
          sub: 'Mirel проверил бюджет и документы по каждому запросу',
          acts: createButton('approval', 'Новый запрос', { cls: 'sm' }),
          flush: true,
        })}
        ${xView('apprlog', {
          title: 'История решений',
          sub: 'Кто, когда и почему согласовал или отклонил запросы',
        })}`,
    ],
    [
      'docs',
      'Документы и ЭЦП',
      () =>
        xView('doc', {
          title: 'Электронный документооборот',
          sub: 'Договоры, акты, УПД и доверенности. Подпись УКЭП и МЧД, обмен через оператора ЭДО (Контур.Диадок)',
        }),
    ],
  ],
});
