import { ME, PEOPLE, type Person } from '#data';
import { A, toast, verb } from '#kit';
import { guardChange, PER, xAsk } from '#records';
import { addMessage, changeChat, chatById } from '../chats.ts';
import { cxMarkRead } from '../marks.ts';
import { cxCur } from '../mine.ts';
import { cxShort } from '../people.ts';
import { cxTitle } from '../words.ts';

A.cxAdd = () => {
  const chat = cxCur();
  if (!chat?.members || PER()?.ext || !guardChange('chat')) return;
  xAsk({
    title: 'Добавить участника',
    sub: cxTitle(chat),
    ok: 'Добавить',
    fields: [
      {
        k: 'who',
        l: 'Сотрудник',
        t: 'user',
        req: true,
        filter: ({ id }: Person) => !chatById(chat.id)?.members?.includes(id),
      },
    ],
    onOk: ({ who }) => addMember(chat.id, PEOPLE.find(({ name }) => name === who)!),
  });
};

/** Lets somebody read a chat and write there. What was said before they have no need to catch up on. */
function addMember(id: string, { id: who, name }: Person): void {
  const chat = chatById(id);
  if (!chat?.members || chat.members.includes(who)) return;
  const members = [...chat.members, who];
  cxMarkRead(chat, who);
  // Of two people who talk alone it becomes a group.
  changeChat(chat, chat.kind === 'dm' ? { members, kind: 'group', n: members.map(cxShort).join(', ') } : { members });
  addMessage(chat, { a: ME.id, t: `${ME.name} ${verb(ME.name, 'добавил', 'добавила')} участника: ${name}`, sys: true });
  toast(`${name} ${verb(name, 'добавлен', 'добавлена')} в чат`);
}
