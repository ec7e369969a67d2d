import type { Agent } from '#data';

const PAYMENTS = 'Готовить платежи';

/** The rights, and the agents that have them from the start. */
const RIGHTS: [right: string, agents?: string[]][] = [
  ['Читать данные клиентов'],
  ['Создавать и менять сделки', ['ag-sales']],
  ['Отправлять сообщения клиентам', ['ag-sales', 'ag-support']],
  [PAYMENTS, ['ag-fin']],
  ['Действия в продакшене', ['ag-devops']],
];

export const rightsOf = ({ id, may }: Agent): Record<string, boolean> =>
  may ?? Object.fromEntries(RIGHTS.map(([right, agents]) => [right, agents?.includes(id) ?? true]));

/** What a person has to approve of its work. Payments are always among that. */
export const approvalOf = (agent: Agent): string =>
  /^нет$/i.test(agent.appr) && rightsOf(agent)[PAYMENTS] ? 'Любой платёж' : agent.appr;
