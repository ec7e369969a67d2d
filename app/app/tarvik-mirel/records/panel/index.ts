import './actions.ts';
import './files/actions.ts';
import './panel.ts';

export * from './activity/activity.ts';
export { commentHTML } from './activity/comment.ts';
export * from './activity/comments.ts';
export { commentBox } from './activity/composer.ts';
export * from './activity/history.ts';
export * from './activity/mentions.ts';
export * from './files/documents.ts';
export * from './files/files.ts';
export * from './files/upload.ts';
export { mainActs } from './foot.ts';
export { statusButton, subOf } from './head.ts';
export * from './overview.ts';
export * from './related.ts';
export * from './shown.ts';
