import { headDept } from '../../shell/apps.ts';
import { MS, type Screen } from '../../shell/screens.ts';
import { aHead } from './own.ts';

/** The screen of the head's department; where that is a list, also the type of its records. */
function own(): readonly [screen: Screen, type: string] {
  const [id, type = ''] = headDept(aHead())[2].split(' ');
  return [MS[id]!, type];
}

/** Does what the department's own screen does there. */
const asOwn =
  <K extends 'render' | 'foot' | 'fab'>(part: K) =>
  () => {
    const [screen, type] = own();
    return screen[part]?.(type);
  };

MS.h_dept = {
  title: 'Подразделение',
  app: 'head',
  tab: 'h_dept',
  desc: 'Главный раздел подразделения руководителя: продажи, склад, финансы, охрана, закупки и другие — по роли.',
  hints: ['Основной раздел роли'],
  get mod() {
    return own()[0].mod;
  },
  get type() {
    return own()[1];
  },
  render: asOwn('render'),
  foot: asOwn('foot'),
  fab: asOwn('fab'),
  mount(body) {
    const [screen, type] = own();
    screen.mount?.(body, type);
  },
};
