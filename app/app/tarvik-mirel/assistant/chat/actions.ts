import { A } from '#kit';
import { type Chat, chatSend, go } from '#shell';
import { DO } from '../deeds/deeds.ts';

/** Does what a button of an answer says: "go:crm.deals", "ask:Что важного сегодня?" or "do:createPO". */
A.aiAct = (el) => {
  const [, kind, what] = /^(\w+):(.*)/s.exec(el.dataset.v ?? '') ?? [];
  if (kind === 'go') {
    const [route, tab] = what.split('.');
    go(route, tab);
  } else if (kind === 'do') DO[what]?.();
  else if (kind === 'ask') {
    const chat = el.closest('.chat');
    if (chat) chatSend.now?.(chat.id as Chat, what);
  }
};
