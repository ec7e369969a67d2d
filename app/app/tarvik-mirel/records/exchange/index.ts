export * from './choose-file.ts';
export * from './csv.ts';
export * from './save-file.ts';
