import { table } from '#kit';

/** A switch by which the apps get a new feature. */
export interface Flag {
  /** The name by which the apps ask for it. */
  id: string;
  d: string;
  /** Whether it is on in each environment. */
  prod: boolean;
  stage: boolean;
  dev: boolean;
  /** The percentage of users who get it. */
  roll: number;
}

export const FLAGS: Flag[] = table<Flag>()(
  ['id',                'd',                                            'prod', 'stage', 'dev', 'roll'], [
  ['new_checkout',      'Оплата в два шага в Tarvik Retail',            true,   true,    true,  35],
  ['pay_in_parts',      'Рассрочка «Долями» в корзине',                 true,   true,    true,  50],
  ['preorder_by_time',  'Заказ в кофейне к назначенному времени',       true,   true,    true,  100],
  ['courier_offline',   'Маршрут курьера без связи',                    false,  true,    true,  10],
  ['voice_input',       'Голосовой ввод для Mirel AI',                  false,  true,    true,  10],
  ['dark_charts',       'Тёмная тема для графиков в десктоп-приложении', false,  false,   true,  5],
]);
