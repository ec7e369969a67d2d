/*
 * Puts together the courier's profile: the person with some figures, rows that lead to the chat
 * and the papers, and the rows for changing the role. The person comes from `aMe` and the working
 * data from `myCour`, which may find nothing. `./documents.ts` is imported just so that it
 * registers 'crDocs', which the row of documents calls.
 */
import { dispatcher, zoneN } from '#data';
import { fnum, html, says } from '#kit';
import { aMe } from '../../shell/apps.ts';
import { mHead, mRow, mSec } from '../../shell/parts.ts';
import { mProfile } from '../../shell/profile.ts';
import { mRoleRows } from '../../shell/role.ts';
import { MS, toScreen } from '../../shell/screens.ts';
import './documents.ts';
import { myCour } from './own.ts';

MS.c_me = {
  title: 'Профиль курьера',
  app: 'courier',
  tab: 'c_me',
  desc: 'Профиль курьера: рейтинг, транспорт, зона, статистика, документы, чат с диспетчером и настройки.',
  hints: ['Рейтинг и статистика', 'Документы', 'Чат с диспетчером'],
  render() {
    // A user who isn't among the couriers has no record here. The screen still works: `about`
    // keeps its first part alone, and `figures` is undefined.
    const courier = myCour();
    const about = ['Курьер Tarvik Logistics', ...(courier ? [courier.tr, zoneN(courier.zone)] : [])].join(' · ');
    // The rating is read from the courier's record, while the other three figures are fixed and
    // the same for whoever is shown.
    const figures = courier && [
      { label: 'Рейтинг', value: fnum(courier.rating, 1) },
      { label: 'За неделю', value: 64 },
      { label: 'Вовремя', value: '97%' },
      { label: 'Отзывы', value: '4,9' },
    ];
    return html`
      ${mHead('Профиль')}${mProfile(aMe('courier'), about, figures)}
      ${mSec(null, [
        mRow({ icon: 'msgc', title: 'Чат с диспетчером', sub: `${dispatcher()}, в сети`, use: toScreen('c_chat') }),
        mRow({
          icon: 'file',
          title: 'Документы',
          sub: 'Договор, материальная ответственность, приходные ордера',
          use: { a: 'crDocs' },
        }),
        mRow({
          icon: 'grad',
          title: 'Обучение',
          sub: 'Безопасная езда и доставка — 80%',
          use: says('Курс продолжится с урока 4'),
        }),
        mRow({
          icon: 'alert',
          title: 'Сообщить о проблеме',
          sub: 'ДТП, поломка транспорта, конфликт',
          use: says('Старший смены перезвонит в течение 2 минут'),
        }),
      ])}
      ${mSec(null, mRoleRows())}`;
  },
};
