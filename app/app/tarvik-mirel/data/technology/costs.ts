/** What each provider of servers costs now, in dollars a month. */
export const COST_PROV: [prov: string, usd: number][] = [
  ['On-prem GPU',     7800],
  ['AWS',             2800],
  ['Yandex Cloud',    1650],
  ['Selectel',        1000],
  ['Hetzner',         290],
  ['CDN и хранилища', 700],
];
