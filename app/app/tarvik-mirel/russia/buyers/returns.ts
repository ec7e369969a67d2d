import { parseNum } from '#kit';

/** What decides whether a buyer may return something. All are texts, as the form has them. */
export interface Purchase {
  cat: string;
  /** Of proper quality, or with a defect. */
  q: 'good' | 'bad';
  where: 'shop' | 'online';
  /** How many days ago it was bought. */
  days: string;
  used: 'no' | 'yes';
  /** Whether there is a receipt. */
  check: 'yes' | 'no';
}

export interface Verdict {
  v: 'ok' | 'no' | 'warn';
  t: string;
  /** What it rests on, and what else is good to know. */
  L: string[];
}

export const RET_CAT = [
  ['wear', 'Одежда и обувь'],
  ['tech', 'Бытовая техника и электроника (технически сложные)'],
  ['simple', 'Посуда из стекла и металла, аксессуары'],
  ['cosm', 'Парфюмерия и косметика'],
  ['food', 'Продукты питания и напитки'],
  ['chem', 'Бытовая химия'],
  ['plast', 'Пластиковая посуда и товары для кухни'],
  ['jewel', 'Ювелирные изделия'],
] as const;

/** What shops needn't take back as long as nothing is wrong with it. */
const RET_NO = ['tech', 'cosm', 'food', 'chem', 'plast', 'jewel'];

const LAW = 'Закона о защите прав потребителей';
const USED = 'Товар был в употреблении или утратил товарный вид';

const accept = (t: string, article: string): Verdict => ({ v: 'ok', t, L: [`${article} ${LAW}`] });
const refuse = (t: string, ...L: string[]): Verdict => ({ v: 'no', t, L });

function online(days: number, isUsed: boolean): Verdict {
  if (days > 7)
    return refuse(
      'Срок отказа от товара, купленного онлайн, — 7 дней (3 месяца, если продавец не сообщил покупателю о порядке возврата)',
    );
  if (isUsed) return refuse(USED);
  return accept(
    'Вернуть деньги в течение 10 дней: при покупке онлайн покупатель может отказаться от товара надлежащего качества в течение 7 дней после получения',
    'ст. 26.1',
  );
}

function inShop(cat: string, days: number, isUsed: boolean): Verdict {
  if (RET_NO.includes(cat))
    return refuse(
      'Товар надлежащего качества этой категории не подлежит обмену и возврату',
      'Перечень, утверждённый постановлением Правительства № 2463',
    );
  if (days > 14) return refuse('Срок обмена товара надлежащего качества — 14 дней, не считая дня покупки');
  if (isUsed) return refuse(USED);
  return accept(
    'Обменять или вернуть деньги в течение 3 дней: товар не был в употреблении, сохранены вид, ярлыки и чек (или другое доказательство покупки)',
    'ст. 25',
  );
}

function defective(cat: string, days: number): Verdict {
  if (cat === 'tech' && days > 15)
    return {
      v: 'warn',
      t: 'Технически сложный товар старше 15 дней: возврат только при существенном недостатке, нарушении сроков ремонта или если товар больше 30 дней в году в ремонте. Иначе — бесплатный ремонт',
      L: [`ст. 18 ${LAW}`],
    };
  return accept(
    'Покупатель выбирает: замена, уценка, ремонт или возврат денег. Деньги вернуть в течение 10 дней; при споре о причине недостатка — провести проверку качества за наш счёт',
    'ст. 18 и 22',
  );
}

/** Whether the law lets a buyer return something. */
export function ruRet({ cat, q, where, used, check, ...bought }: Purchase): Verdict {
  const days = parseNum(bought.days) || 0;
  const isUsed = used === 'yes';
  const verdict =
    q === 'bad' ? defective(cat, days) : where === 'online' ? online(days, isUsed) : inShop(cat, days, isUsed);
  if (check === 'no')
    verdict.L.push('Отсутствие чека не лишает права на возврат: подойдут показания свидетелей или выписка по карте');
  return verdict;
}
