import { type Activity, ME } from '#data';
import { dateStr, hhmm, toast } from '#kit';
import { guard, xCreate } from '#records';

/** The ways to reach a person with one click: what the journal keeps of it, and what the user hears. */
const TOUCHES = {
  call: {
    subj: 'Звонок',
    res: 'Mirel ведёт запись и расшифровку',
    told: 'Звонок через IP-телефонию начат. Mirel запишет итоги в карточку',
  },
  msg: {
    subj: 'WhatsApp',
    res: 'Отправлено из карточки',
    told: 'Открыт чат WhatsApp, сообщение сохранено в истории',
  },
  mail: {
    subj: 'Письмо',
    res: 'Отправлено из карточки',
    told: 'Черновик письма создан, Mirel предложил текст',
  },
};

export type Touch = keyof typeof TOUCHES;

/** Reaches a person and notes it among the activities. Returns false when the user may not. */
export function xTouch(type: Touch, whom: Pick<Activity, 'deal' | 'co' | 'contact'>): boolean {
  if (!guard('activity', 'create')) return false;
  const { subj, res, told } = TOUCHES[type];
  const activity: Omit<Activity, 'id'> = {
    ...whom,
    type,
    subj: `${subj}: ${whom.contact || whom.co}`,
    who: ME.name,
    when: dateStr(0),
    time: hhmm(new Date()),
    dur: 0,
    st: 'done',
    res,
  };
  xCreate('activity', activity);
  toast(told, 'info');
  return true;
}
