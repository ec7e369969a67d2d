export * from './businesses.ts';
export * from './parties.ts';
export * from './people.ts';
export * from './sales/deals.ts';
export * from './technology/servers.ts';
