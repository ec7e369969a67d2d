/** The hands of somebody who tries everything. It runs in the window, so it takes nothing from outside. */
export function hands() {
  const all = (selector: string, root: ParentNode = document) => [...root.querySelectorAll<HTMLElement>(selector)];
  const pause = (ms = 20) => new Promise((done) => setTimeout(done, ms));
  const tell = (el: HTMLElement, type: string) => el.dispatchEvent(new Event(type, { bubbles: true }));

  /** Opens a screen by its address: "crm.deals". */
  function open(screen: string): void {
    const [r, t] = screen.split('.');
    const link = document.createElement('button');
    Object.assign(link.dataset, { a: 'go', r }, t && { t });
    document.body.append(link);
    link.click();
    link.remove();
  }

  /** The addresses of all screens in the sidebar and behind their tabs. */
  const screens = (): string[] =>
    [...new Set(all('#side [data-r]').map(({ dataset }) => dataset.r!))].flatMap((module) => {
      open(module);
      const tabs = all(`[role=tab][data-a=go][data-r=${module}]`);
      return tabs.length ? tabs.map(({ dataset }) => `${module}.${dataset.t}`) : [module];
    });

  /** The first screen invents these whenever it starts. */
  const INVENTED = '.pulse, [data-feed]';

  /** What a screen says, with all that is typed, chosen and switched on there. */
  function read(screen: string): string[] {
    open(screen);
    const said: string[] = [];
    const walk = document.createTreeWalker(document.querySelector('#view')!, NodeFilter.SHOW_ALL, (node) =>
      node instanceof Element && node.matches(INVENTED) ? NodeFilter.FILTER_REJECT : NodeFilter.FILTER_ACCEPT,
    );
    for (let node = walk.nextNode(); node; node = walk.nextNode()) {
      if (node instanceof Text) said.push(node.data.replace(/\s+/g, ' ').trim());
      if (!(node instanceof Element)) continue;
      if (node.matches('input:not([type=search], [type=file]), select, textarea')) {
        const { type, checked, value } = node as HTMLInputElement;
        said.push(type === 'checkbox' || type === 'radio' ? `${checked}` : value);
      }
      said.push(
        ...['aria-checked', 'disabled'].flatMap((name) =>
          node.hasAttribute(name) ? name + node.getAttribute(name) : [],
        ),
      );
    }
    return said.filter(Boolean);
  }

  const ANSWERS: Record<string, string> = {
    date: 'завтра',
    email: 'proba@tarvik.ru',
    money: '1500',
    number: '3',
    pct: '10',
    phone: '+7 916 204-37-15',
  };

  /** Fills in what is still empty in a dialog. */
  async function fill(dialog: HTMLElement): Promise<void> {
    for (const field of all('.ctl:not(:disabled)', dialog)) {
      const [pick] = all('[role=combobox]:has(.muted)', field);
      if (pick) {
        pick.click();
        await pause();
        all('#choices [role=option]')[0]?.click();
      }
    }
    const fields = all(
      '.body :is(input:not([type=checkbox], [type=radio], [type=file], [type=range]), select, textarea)',
      dialog,
    );
    for (const field of fields as (HTMLInputElement | HTMLSelectElement)[]) {
      if (field.value || field.disabled) continue;
      const type = field.closest<HTMLElement>('.ctl')?.dataset.ft ?? '';
      if (field instanceof HTMLSelectElement) field.selectedIndex = field.options.length - 1;
      else field.value = ANSWERS[type] ?? (/\d:\d/.test(field.placeholder) ? '11:30' : 'Проба');
      tell(field, 'input');
      tell(field, 'change');
    }
  }

  /** Goes through what a click has opened: takes the first choice of a menu, answers and agrees, and closes the rest. */
  async function finish(): Promise<void> {
    for (let step = 0; step < 6; step++) {
      await pause();
      const choice = all('[role=menu] [role=menuitem]:not(:disabled, [aria-disabled=true], .danger)')[0];
      const dialog = all('.modal').at(-1);
      if (dialog && !choice) await fill(dialog);
      const next = choice ?? (dialog && all(':scope > footer :is(.pri, .dangerfill):not(:disabled)', dialog)[0]);
      if (!next) break;
      next.click();
    }
    for (let left = 0; left < 3; left++)
      for (const close of all('[data-a=closeModal], [data-a=closeDrawer]')) close.click();
  }

  /** Presses a button for each action of a screen, but for those in `done`, which gets them. */
  async function press(screen: string, done: string[]): Promise<string[]> {
    for (;;) {
      open(screen);
      const use = ({ dataset: { a, fn } }: HTMLElement) => fn ?? a!;
      // Lists of records have tests of their own, and so has the phone.
      const others = '[data-a=go], [data-a=setDevice], [data-a=mapMobile], record-list *';
      const buttons = all(`#view [data-a]:not(:disabled, ${others})`);
      const button = buttons.find((el) => !done.includes(use(el)));
      if (!button) return done;
      done.push(use(button));
      button.click();
      await finish();
    }
  }

  return { screens, read, press };
}
