export * from './businesses.ts';
export * from './people.ts';
