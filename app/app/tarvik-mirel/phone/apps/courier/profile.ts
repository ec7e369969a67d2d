import { dispatcher, zoneN } from '#data';
import { av, fnum, html, kpi, says } from '#kit';
import { cxRowM } from '../../messenger/entry.ts';
import { aMe } from '../../shell/apps.ts';
import { mHead, mRow, mSec } from '../../shell/parts.ts';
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
    const { name } = aMe('courier');
    const courier = myCour();
    const about = ['Курьер Tarvik Logistics', ...(courier ? [courier.tr, zoneN(courier.zone)] : [])].join(' · ');
    return html`
      ${mHead('Профиль')}
      ${mSec(null, mRow({ lead: av(name, 48), title: name, sub: about }))}
      ${
        courier &&
        html`<div class="strip m-figures">
          ${kpi({ label: 'Рейтинг', value: fnum(courier.rating, 1), icon: 'star' })}
          ${kpi({ label: 'За неделю', value: 64, icon: 'box' })}
          ${kpi({ label: 'Вовремя', value: '97%', icon: 'clock' })}
          ${kpi({ label: 'Отзывы', value: '4,9', icon: 'smile' })}
        </div>`
      }
      ${mSec(null, [
        cxRowM(),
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
