export * from './app.ts';
export * from './boot.ts';
export * from './live/feed.ts';
export * from './live/tick.ts';
export * from './notifications.ts';
export * from './router/go.ts';
export * from './router/modules.ts';
export * from './router/view.ts';
