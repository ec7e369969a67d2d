import { $ } from '../basics/dom.ts';

/**
 * In a table with the class `sheet`, the arrows up and down lead from cell to cell, as `focusgroup="toolbar inline"` on its
 * rows does it to the left and right. For Tab, each row is one stop. The option `sheet` of `tableHTML` sets both.
 */
document.addEventListener('keydown', (event) => {
  const cell = (event.target as Element).closest<HTMLTableCellElement>('.sheet td');
  const step = ({ ArrowUp: 'previousElementSibling', ArrowDown: 'nextElementSibling' } as const)[event.key];
  if (!cell || !step || event.ctrlKey || event.altKey || event.metaKey) return;
  event.preventDefault();
  for (let row = cell.parentElement![step]; row; row = row[step]) {
    const next = $('button:not(:disabled), [tabindex]', (row as HTMLTableRowElement).cells[cell.cellIndex]);
    if (next) return next.focus();
  }
});
