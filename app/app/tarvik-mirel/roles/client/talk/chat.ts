import { CL } from '#data';
import { A } from '#kit';
import { ENT, guardChange, mayChange } from '#records';
import { toChat } from '#shell';

/** Opens the chat with those who look after the client. About an order, the next message begins with it. */
function write(order?: string): void {
  if (guardChange('client')) toChat(CL.chat)?.(order && `По заказу ${order}: `);
}

A.clChat = ({ dataset: { id } }) => write(id);

ENT.b2b!.acts!.push({
  l: 'Написать менеджеру',
  icon: 'msg',
  perm: 'view',
  when: () => mayChange('client') && !!toChat(CL.chat),
  run: ({ id }) => write(String(id)),
});
