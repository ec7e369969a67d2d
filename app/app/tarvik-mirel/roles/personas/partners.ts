/*
 * Defines the personas of outside users, a client and a supplier, with their rights, texts and
 * first notifications. `partner` turns a record from `extUsers()` into a `Person`, so that code
 * written for employees can handle these users as well. Names, companies and persons are getters
 * over `CL`, `VD` and `extUsers()`, read anew at each access. In `levels` the first list is `full`
 * and the second `read`: the client has `b2b` in full and may read `invoice` and `ticket`, while
 * the supplier's empty first list leaves `rfq` and `po` at `read`.
 */
import { CL, extUsers, type Person, VD } from '#data';
import { levels, N, type Persona } from './persona.ts';

/**
 * Derived from what `extUsers` returns, so a field renamed there shows up as a type error in
 * `partner`.
 */
type PartnerUser = ReturnType<typeof extUsers>[number];

/** The person of a partner's user, who has neither salary nor manager here. */
const partner = ({ id, name, email, org, tfa }: PartnerUser, role: string, ph = ''): Person => ({
  id,
  name,
  role,
  dept: org,
  biz: 'all',
  city: 'Москва',
  status: 'online',
  email,
  salary: 0,
  since: '',
  ph,
  tfa,
});

/**
 * The id must exist: `partner` destructures the result and would throw on undefined.
 */
const user = (id: string) => extUsers().find((one) => one.id === id)!;

/** Those who work for a client or a supplier, and see what concerns their company. */
export const PARTNERS: Persona[] = [
  {
    id: 'client',
    n: 'Клиент B2B',
    grp: 'Внешние пользователи',
    icon: 'briefcase',
    home: ['client', 'home'],
    ext: true,
    app: 'client',
    // Copying the persona with a spread would run this getter once and freeze the name in the
    // copy.
    get who() {
      return CL.contact;
    },
    get org() {
      return CL.co;
    },
    // Builds a new object at each read, so compare persons by `id`, not by reference.
    get person() {
      return partner(user('x1'), 'Директор по закупкам', CL.ph);
    },
    mods: levels('client settings'),
    ents: levels('b2b', 'invoice ticket'),
    desc: 'Каталог, заказы, оплата и документы',
    can: [
      'Заказывать товары по ценам договора',
      'Платить по счетам через СБП или банк',
      'Следить за доставкой',
      'Подписывать документы и писать менеджеру',
    ],
    sees: 'ваши заказы, счета и доставки',
    sugg: ['Где мой заказ?', 'Сколько мне нужно оплатить?', 'Когда ближайшая доставка?'],
    notifs: [
      N('Заказ B2B-2042 в пути', 'Водитель уже выехал', 'truck', 'info', 'client.track', 25),
      N('Договор ДГ-118 ждёт вашей подписи', 'Подпишите УКЭП в «Документах»', 'signature', 'warn', 'client.docs', 120),
      N('Скоро срок оплаты', 'Счёт СЧ-2026-0912', 'receipt', 'warn', 'client.invoices', 1440),
    ],
  },
  {
    id: 'supplier',
    n: 'Поставщик',
    grp: 'Внешние пользователи',
    icon: 'factory',
    home: ['vendor', 'home'],
    ext: true,
    get who() {
      return VD.contact;
    },
    get org() {
      return VD.co;
    },
    // `personPerson` takes this before it searches by `uid`, which this persona doesn't have.
    get person() {
      return partner(user('x4'), 'Менеджер по работе с клиентами', VD.ph);
    },
    mods: levels('vendor settings'),
    ents: levels('', 'rfq po'),
    desc: 'Тендеры, заказы, отгрузки и оплаты',
    can: [
      'Подавать предложения в тендерах',
      'Подтверждать и отгружать заказы',
      'Следить за оплатами',
      'Отвечать на претензии',
    ],
    sees: 'ваши тендеры, заказы и оплаты',
    sugg: ['Какие заказы ждут подтверждения?', 'Когда мне заплатят?'],
    notifs: [
      N('Приглашение в тендер ТН-033', 'Кофе в зёрнах для Tarvik Café', 'scale', 'info', 'vendor.rfq', 15),
      N('Подтвердите заказ ЗП-2209', 'Закупщик ждёт ответа 24 часа', 'truck', 'warn', 'vendor.po', 120),
      N('Претензия ПР-14 ждёт ответа', 'Недовложение сиропа', 'alert', 'warn', 'vendor.claims', 2880),
    ],
  },
];
