/** The holding's own sites, as passes, guard posts and orders name them. */
export const PLACE = {
  office: 'БЦ «Вереск»',
  moscow: 'Склад Tarvik Logistics, Москва',
  petersburg: 'Склад Tarvik Logistics, Санкт-Петербург',
  cafe: 'Tarvik Café, Садовая 9',
};

/** Where the holding opens new legal entities. */
export const RU_CITIES = ['Москва', 'Санкт-Петербург', 'Казань', 'Новосибирск', 'Екатеринбург'];
