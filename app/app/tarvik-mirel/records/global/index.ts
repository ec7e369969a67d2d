export * from './creatable.ts';
