/*
 * Builds the menu that opens from the attach button of a chat. The items only name actions: files
 * and photos are attached here at once, while papers and polls go on to dialogs that the imported
 * modules register.
 */
import { A, type MenuItem, menuHTML, openPop } from '#kit';
import { cxCur } from '../mine.ts';
import { attach } from '../writing/push.ts';
import './choose-paper.ts';
import { type Paper, papersFor } from './papers.ts';
import './poll.ts';

const PAPERS: readonly [type: Paper, label: string, icon: string][] = [
  ['invoice', 'Счёт', 'receipt'],
  ['order', 'Заказ клиента', 'cart'],
  ['po', 'Заказ поставщику', 'truck'],
  ['contract', 'Договор', 'signature'],
];

/** What can be sent to the open chat besides files: the papers that its people may see, and a poll. */
export function toSend(): MenuItem[] {
  const chat = cxCur()!;
  // A type without a single paper for this chat gets no item, so the menu doesn't lead to an empty
  // list.
  const papers = PAPERS.filter(([type]) => papersFor(chat, type).length).map(
    ([t, label, icon]): MenuItem => ({ label, icon, a: 'cxAttDoc', data: { t } }),
  );
  // The separator comes only after papers, as it would otherwise follow the one that cxAttach puts
  // before these items.
  return [...papers, ...(papers.length ? (['sep'] as const) : []), { label: 'Опрос', icon: 'chart', a: 'cxPollNew' }];
}

A.cxAttach = (button) => {
  const items: MenuItem[] = [
    { label: 'Файл с компьютера', icon: 'file', a: 'cxAttFile' },
    { label: 'Фото', icon: 'image', a: 'cxAttImg' },
    'sep',
    ...toSend(),
  ];
  openPop(button, menuHTML(items), { w: 230 });
};

A.cxAttFile = () => attach({ kind: 'file', n: 'Коммерческое предложение.pdf', size: '480 КБ' });

A.cxAttImg = () => attach({ kind: 'img', cap: 'Фото с телефона' });
