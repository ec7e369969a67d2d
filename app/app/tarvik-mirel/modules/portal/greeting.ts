import { ME } from '#data';
import { av, firstName, html, inSentence, type Markup, spokenDay, today0 } from '#kit';
import { createButton } from '#records';
import { greeting, LIVE, live } from '#shell';

// A page that was left open in the evening says it right in the morning.
LIVE.greeting = () => `${greeting()}, сегодня ${spokenDay(today0())}`;

/** Greets the user, with what everybody asks for most. */
export const hello = (): Markup => html`<header class="page-head faced">
  ${av(ME.name, 52)}
  <hgroup><p>${live('greeting')}</p><h1>${firstName(ME.name)}, ${inSentence(ME.role)}</h1></hgroup>
  <div class="acts">
    ${createButton('req', 'Заявка', { icon: 'inbox', a: 'deskNew' })}
    ${createButton('leave', 'Отпуск', { icon: 'cal', a: 'ptlLeave' })}
    ${createButton('visitor', 'Пропуск гостю', { icon: 'idcard', a: 'ptlPass' })}
    ${createButton('booking', 'Переговорная', { icon: 'users', a: 'ptlRoom' })}
  </div>
</header>`;
