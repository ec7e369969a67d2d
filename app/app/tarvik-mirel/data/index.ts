export * from './businesses.ts';
export * from './parties.ts';
export * from './people.ts';
