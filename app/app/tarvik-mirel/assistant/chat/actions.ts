import { A, S } from '#kit';
import { type Chat, chatSend, deedOf, go, mayAsk, setBiz, takeBack } from '#shell';
import '../deeds/deeds.ts';

/**
 * Does what a button of an answer says: "go:crm.deals", "ask:Что важного сегодня?" or "do:createPO". After another colon
 * stands the business to show there ("go:crm.deals:cafe"), for dashboards also the days that they cover
 * ("go:bi.dash:cafe:365"), or what the deed is about ("do:sendKp:D-1042"). "again:Что важного сегодня?" asks anew, in
 * place of the attempt that the button belongs to.
 */
A.aiAct = (el) => {
  const [, kind, what] = /^(\w+):(.*)/s.exec(el.dataset.v ?? '') ?? [];
  if (kind === 'go') {
    const [target, biz, days] = what.split(':');
    const [route, tab] = target.split('.');
    if (days) S.biRange = Number(days) as typeof S.biRange;
    if (biz && biz !== S.biz) setBiz(biz);
    go(route, tab);
  } else if (kind === 'do') {
    const [deed, about] = deedOf(what);
    deed?.(about);
  } else if (kind === 'ask' || kind === 'again') {
    const chat = el.closest('.chat')?.id as Chat | undefined;
    if (!chat || !mayAsk()) return;
    if (kind === 'again') takeBack(chat, el);
    chatSend.now?.(chat, what);
  }
};
