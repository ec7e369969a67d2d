import { CL } from '#data';
import { ENT, mayChange } from '#records';
import { toChat } from '#shell';

// The next message to those who look after the client begins with the order that it is about.
ENT.b2b!.acts!.push({
  l: 'Написать менеджеру',
  icon: 'msg',
  perm: 'view',
  when: () => mayChange('client') && !!toChat(CL.chat),
  run: ({ id }) => toChat(CL.chat)?.(`По заказу ${id}: `),
});
