/** What this edition of the product is called and where it works. */
export const APP = {
  name: 'Tarvik Mirel RU',
  short: 'RU',
  region: 'RU',
  sub: 'Экосистема Tarvik Group · Москва',
  city: 'Москва',
  cur: 'RUB',
};
