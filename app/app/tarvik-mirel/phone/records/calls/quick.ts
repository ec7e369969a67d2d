import { ME } from '#data';
import { btn, data, html, type Markup, toast } from '#kit';
import { reachContact } from '#record-types/crm/contact.ts';
import { can, onRecord, type Row, xNew, xSeen, xTitle } from '#records';
import { onPhone } from '../../shell/on-phone.ts';
import { startCall } from './call.ts';
import { writeLetter } from './letter.ts';
import { noteTouch, type Whom, whomOf } from './whom.ts';

/** What is offered beside reaching somebody: to meet a client, or else to remember it as a task. */
const later = ({ client }: Whom): Markup | false =>
  client && can('activity', 'create')
    ? btn('Встреча', { icon: 'cal', a: 'mxMeet' })
    : can('task', 'create') && btn('Задача', { icon: 'listtodo', a: 'mxTaskFor' });

/** How to reach whom a record is about, with one press; nothing for records that are about nobody. */
export function mxQuick(type: string, r: Row): Markup | undefined {
  const whom = whomOf(type, r);
  if (!whom) return;
  const { id, ph, em } = whom;
  return html`<section class="m-quick" aria-label="Связаться"${data({ t: type, id })}>
    ${btn('Позвонить', { icon: 'call', a: 'mxCall', disabled: !ph })}
    ${btn('WhatsApp', { icon: 'msgc', a: 'mxWa', disabled: !ph })}
    ${btn('Письмо', { icon: 'mail', a: 'mxMail', disabled: !em })}
    ${later(whom)}
  </section>`;
}

function openWhatsApp(whom: Whom): void {
  if (!whom.ph) return void toast('Телефон не указан', 'warn');
  noteTouch(whom, 'Сообщение в WhatsApp');
  toast(`Открываю WhatsApp: ${whom.name}`, 'info');
}

const WAYS = { call: startCall, msg: openWhatsApp, mail: writeLetter };

/** Lets a button do something about whom its record is about. */
const onWhom = (name: string, run: (whom: Whom, r: Row) => unknown) =>
  onRecord(name, (type, id) => {
    const r = xSeen(type, id) as Row | null;
    const whom = r && whomOf(type, r);
    return whom && run(whom, r);
  });

onWhom('mxCall', WAYS.call);
onWhom('mxWa', WAYS.msg);
onWhom('mxMail', WAYS.mail);
onWhom('mxMeet', ({ type, client }, r) =>
  xNew('activity', { ...client, type: 'meet', subj: `Встреча: ${xTitle(type, r)}` }),
);
onWhom('mxTaskFor', ({ name }) => xNew('task', { t: `Связаться: ${name}`, who: ME.name }));

// The buttons of a contact itself do the same here as those above.
onPhone(reachContact, (_, how, r) => WAYS[how](whomOf('contact', r)!));
