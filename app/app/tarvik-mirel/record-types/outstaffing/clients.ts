import { CO, OS_ORDERS, PARTY } from '#data';

/** Who may order workers: the holding's own businesses and the largest client first, then all other known companies. */
export const osClients = (): string[] => [
  ...new Set(['Tarvik Logistics', 'Tarvik Café', PARTY.mall, ...OS_ORDERS.map(({ cl }) => cl), ...CO.map(({ n }) => n)]),
];
