/*
 * Drives the module catalog in a real browser and checks what follows when a business gets or
 * loses a module: the sidebar, the create menu, the palette, toasts, the journal and the
 * assistant. The tests share BIZ_MODS, a map from business ids to lists of module ids, which they
 * change in place. Before a test the industry modules are cut down to a small known set, and then
 * the catalog is opened, because the page is drawn from those sets. Tests click elements by their
 * data-a action and read the outcome from the page or from BIZ_MODS, waiting for drawn where the
 * page follows later.
 */
import { afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import '../page/whole.ts';
import { aiAnswer } from '#assistant/answers/answer.ts';
import { typeIn } from '#assistant/answers/forms/named-type.ts';
import { AUDIT, BIZ, BIZ_BY, PILLARS } from '#data';
import { VMODS } from '#industries/engine/registry.ts';
import { addLaterModules } from '#industries/sets/later-modules.ts';
import { bmCount } from '#industries/sets/module-choice.ts';
import { BIZ_MODS, bizModsSave, catOn, modsOf, modUse, vertConn } from '#industries/sets/module-sets.ts';
import { TPL, TPL_BY } from '#industries/sets/templates.ts';
import { $, $$, closePop, element, html, plainText, run, S, store, topModal } from '#kit';
import { DB, undo } from '#records';
import { POV } from '#roles/rights/levels.ts';
import { personaApply } from '#roles/switching/apply.ts';
import { closeAll, cmdItems, go, MODS, MODULE_IDS, setBiz } from '#shell';
import { drawn } from '../page/drawn.ts';
import { figures, text, words } from '../page/read.ts';
import { start } from '../page/start.ts';

/**
 * Ids of the industry modules. The helpers below take away just these, so general ones such as crm
 * stay in the sets of the businesses.
 */
const INDUSTRIES = Object.keys(VMODS);

/**
 * Gives a business a new filtered list instead of cutting the old one, so a list that somebody
 * else still holds stays as it was. The order of the remaining ids is kept.
 */
function disconnectAll(): void {
  for (const id in BIZ_MODS) BIZ_MODS[id] = BIZ_MODS[id]!.filter((one) => !INDUSTRIES.includes(one));
  bizModsSave();
}

/** The sets of a new installation: only the cash desk and the menu are in use. */
function begin(): void {
  // Without this step first, the pushes below would add a second pos or menu to sets left by the
  // test before. It also means that the pushed ids stand last, on which the undo test relies when
  // it looks at the end of a list.
  disconnectAll();
  BIZ_MODS.retail!.push('pos');
  BIZ_MODS.cafe!.push('pos', 'menu');
  bizModsSave();
}

/**
 * Clicks the first match and throws where there is none, so a missing button fails the test at the
 * place where it is pressed.
 */
const press = (selector: string) => $(selector)!.click();
const said = () => words($$('.toast p').at(-1));
/**
 * A click toggles: a business that already has the module gets unticked. The same call therefore
 * serves to connect and to disconnect, depending on the state in which the dialog opens.
 */
const tick = (...businesses: string[]) => {
  for (const biz of businesses) press(`.modal input[value=${biz}]`);
};
/**
 * Looked up at each call, as the dialog of one module may have been closed and another opened in
 * between.
 */
const main = () => $('[data-a=catOnOk]')!;
const users = (id: string) => modUse(id).map((biz) => biz.id);

/** Where the people of a business find a module. */
function places(id: string): boolean[] {
  // The option makes an element under visibility: hidden count as absent, which checkVisibility
  // ignores by default. A link that isn't there at all gives undefined, and the double negation
  // turns it into false.
  const inSidebar = !!$(`#side nav [data-r=${id}]`)?.checkVisibility({ visibilityProperty: true });
  // The create menu has to be opened to be read, and is closed again so that it isn't in the way
  // of the next step.
  press('[data-a=quickCreate]');
  const inMenu = !!$(`.create [data-t=${VMODS[id]!.ent.type}]`);
  closePop();
  const inPalette = cmdItems().some(({ g, label }) => g === 'Разделы' && label === VMODS[id]!.n);
  return [inSidebar, inMenu, inPalette];
}

beforeAll(() => DB.init());
beforeEach(() => {
  begin();
  start('catalog');
});
// POV is a shared object, so the rights are deleted from it one by one. The persona is applied
// after that, or the rights given by a test would still be in force in the next one.
afterEach(() => {
  closeAll();
  for (const el of $$('.toast')) el.remove();
  for (const id in POV) delete POV[id];
  personaApply();
});

test.each(INDUSTRIES)('connecting "%s" brings it everywhere at once, and disconnecting takes it away', async (id) => {
  disconnectAll();
  // The page of a module that nobody has can still be reached. It shows an empty state with a
  // button to connect, which is used here instead of the catalog.
  go(id);
  expect([text('.empty b'), ...places(id)]).toEqual(['Модуль не подключён', false, false, false]);
  press('[data-a=catOn]');
  tick('tech');
  main().click();
  await drawn();
  expect(places(id)).toEqual([true, true, true]);
  // The module's own tabs are there now, in the place of the empty state.
  expect($$('#view [role=tab]').length).toBeGreaterThan(2);

  go('catalog');
  press(`.panel[data-id=${id}] [data-a=catInfo]`);
  press('.modal [data-a=catOn]');
  // The business is ticked already when the dialog opens, so this click unticks it. No business is
  // left then, and the main button offers to disconnect the module.
  tick('tech');
  expect(words(main())).toBe('Отключить модуль');
  main().click();
  // Taking a module from its last business has to be confirmed, while connecting it above took
  // effect at once.
  press('[data-a=confirmOk]');
  await drawn();
  expect([catOn(id), ...places(id)]).toEqual([false, false, false, false]);
});

test('a second window follows, with the page that it shows', async () => {
  go('clinic');
  const sets = { ...BIZ_MODS, tech: [...BIZ_MODS.tech!, 'clinic'] };
  // Writes to the store and leaves BIZ_MODS alone, as another window would. The event is sent by
  // hand because browsers fire storage only in the other windows, not in the one that wrote.
  store.set('bizmods', sets);
  dispatchEvent(new StorageEvent('storage', { key: 'kolmo.bizmods' }));
  await drawn();
  expect([text('.empty b'), ...places('clinic')]).toEqual([undefined, true, true, true]);
});

test('under a single business, the sidebar has its own industries alone', async () => {
  const own = () => $$('#side [aria-label="Отраслевые модули"] [data-r]').map(({ dataset }) => dataset.r);
  expect(own()).toEqual(['pos', 'menu']);
  start('catalog', { biz: 'retail' });
  expect(own()).toEqual(['pos']);
  start('catalog', { biz: 'tech' });
  expect(own()).toEqual([]);
  // A business without any entry differs from one whose set has no industries: the sidebar then
  // shows those of the whole holding, pos and menu, instead of none.
  delete BIZ_MODS.tech;
  start('catalog', { biz: 'tech' });
  expect(own()).toEqual(['pos', 'menu']);
});

test('whoever chooses a business without the industry on show comes to its main page', () => {
  go('menu');
  // The café has the menu, so the route stays. The shop has only the cash desk, so the page of the
  // menu is left for the dashboard.
  const shown = ['cafe', 'retail'].map((biz) => {
    setBiz(biz);
    return S.route;
  });
  expect(shown).toEqual(['menu', 'dashboard']);
  // An accountant has no command center.
  personaApply('acc');
  go('pos');
  setBiz('media');
  expect(S.route).toBe('accounting');
});

test('a role finds the industries that have been opened to it, also where its own business has none', () => {
  // The business chosen here has neither of the two. The menu is listed because the right opens
  // it, and the cash desk is missing because its right is none.
  POV.employee = { menu: 'full', pos: 'none' };
  personaApply('employee');
  start('portal', { biz: 'tech' });
  expect($$('#side [aria-label="Отраслевые модули"] [data-r]').map(({ dataset }) => dataset.r)).toEqual(['menu']);
});

test('the palette connects a module by the name that people have for it', () => {
  // The word searched for isn't part of the module's name. It comes from the search words, which
  // kw returns when called.
  const line = cmdItems().find(({ g, kw }) => g === 'Действия' && kw().includes('гостиница'))!;
  line.run();
  expect([line.label, text('.modal h2')]).toEqual(Array(2).fill('Подключить «Номерной фонд»'));
});

test('a module moves between businesses, which the journal tells', () => {
  press('.panel[data-id=pos] [data-a=catInfo]');
  press('.modal [data-a=catOn]');
  expect(text('.modal h2')).toBe('Бизнесы модуля «Касса и смены»');
  // The cash desk starts out in the shop and the café. The three clicks take it from the café and
  // give it to two others, so retail, tech and media have it afterwards.
  tick('cafe', 'tech', 'media');
  main().click();
  expect(AUDIT[0]).toMatchObject({
    what: 'Изменил подключение модуля',
    obj: 'Касса и смены, + Tarvik Tech, Tarvik Media, − Tarvik Café',
  });
  // The toast tells of the new businesses alone, while the journal entry above lists gains and
  // losses together.
  expect(said()).toBe('«Касса и смены» подключён: Tarvik Tech, Tarvik Media. Mirel настроит права за минуту');
  expect(users('pos')).toEqual(['retail', 'tech', 'media']);

  const change = (...businesses: string[]) => {
    press('.panel[data-id=pos] [data-a=catInfo]');
    press('.modal [data-a=catOn]');
    tick(...businesses);
    main().click();
    return said();
  };
  expect(change()).toBe('Без изменений');
  // No confirmation is pressed here: one business still keeps the module, so the change is made
  // right away.
  expect(change('retail', 'tech')).toBe('«Касса и смены» отключён в 2 бизнесах');
  expect(users('pos')).toEqual(['media']);
});

test('taking a disconnection back leaves alone what has changed since', () => {
  press('.panel[data-id=pos] [data-a=catInfo]');
  press('.modal [data-a=catOn]');
  // These two are the businesses that have the module, so it is taken away completely and the
  // dialog asks for confirmation.
  tick('retail', 'cafe');
  main().click();
  press('[data-a=confirmOk]');
  expect(users('pos')).toEqual([]);
  BIZ_MODS.tech!.push('pos');
  BIZ_MODS.cafe!.push('salon');
  bizModsSave();
  undo();
  // Undo adds the module again to the two businesses that lost it and doesn't restore their old
  // lists. So tech keeps its own, and in the café pos comes after salon, which was added in the
  // meantime.
  expect([users('pos'), BIZ_MODS.cafe!.slice(-2)]).toEqual([
    ['retail', 'tech', 'cafe'],
    ['salon', 'pos'],
  ]);
});

test('nobody connects a module to nothing, and the chosen business is offered first', () => {
  press('.panel[data-id=hotel] [data-a=catOn]');
  main().click();
  expect(text('.modal [role=alert]')).toBe('Выберите хотя бы один бизнес');
  // The first click on a business clears the alert, and the label of the button follows the number
  // of ticks.
  tick('retail', 'tech');
  expect([text('.modal [role=alert]'), words(main())]).toEqual(['', 'Подключить к 2 бизнесам']);
  start('catalog', { biz: 'tech' });
  press('.panel[data-id=hotel] [data-a=catOn]');
  expect($$<HTMLInputElement>('.modal :checked').map(({ value }) => value)).toEqual(['tech']);
});

test('the modules of a business are chosen, counted and taken back, without what has come since', async () => {
  go('catalog', 'usage');
  // A copy, since the set itself changes below and the undo is compared with this state.
  const before = [...BIZ_MODS.security!];
  const box = (id: string) => $<HTMLInputElement>(`.modal [data-id=${id}][type=checkbox]`)!;
  press('.panel[data-id=security] [data-a=bizMods]');
  const known = modsOf(before).length;
  expect(text('.modal [role=status]')).toBe(bmCount(known));
  // Two of the three were on and one was off, so the count changes by +1 − 2 = −1, as the toast
  // after saving confirms.
  for (const id of ['crm', 'guard', 'salon']) box(id).click();
  expect(text('.modal [role=status]')).toBe(bmCount(known - 1));
  press('[data-a=bizModsOk]');
  await drawn();
  expect(said()).toBe('Tarvik Security: подключено 1, отключено 2');
  expect(text('.panel[data-id=security] footer')).toMatch(/из них отраслевых: 1 · 29 000 ₽ в месяц$/);
  BIZ_MODS.security!.push('hotel');
  undo();
  // The set is as before, followed by the module that came after the change. An undo that put back
  // the whole old list would lose hotel.
  expect(BIZ_MODS.security).toEqual([...before, 'hotel']);

  press('.panel[data-id=security] [data-a=bizMods]');
  // Unticks whatever is on. An empty set is refused, and the dialog stays open so that the choice
  // can be mended.
  for (const el of $$<HTMLInputElement>('.modal :checked')) el.click();
  press('[data-a=bizModsOk]');
  expect([said(), !!topModal()]).toEqual(['Оставьте хотя бы один модуль', true]);
});

test('the search keeps the caret and leaves the rest of the page alone', async () => {
  const input = $<HTMLInputElement>('#view .find input')!;
  const head = $('#view .kpis')!;
  const changed: MutationRecord[] = [];
  const observer = new MutationObserver((all) => changed.push(...all));
  // Watches the figures above the cards for any change of nodes, texts or attributes. If typing
  // redrew the whole page, the records would show it.
  observer.observe(head, { subtree: true, childList: true, characterData: true, attributes: true });
  await userEvent.type(input, 'касс');
  await userEvent.keyboard('{ArrowLeft}{ArrowLeft}');
  await userEvent.keyboard('а{Backspace}');
  // Four letters put the caret at 4, two steps to the left at 2. The extra letter moves it to 3
  // and Backspace returns it to 2, so a field that was replaced or refilled while typing would
  // show another position or lose the focus.
  expect([document.activeElement, input.selectionStart, changed]).toEqual([input, 2, []]);
  expect($$('#view .cards .panel').map(({ dataset }) => dataset.id)).toContain('pos');
  observer.disconnect();

  // The group works together with the search words still in the field, so nothing is left. The
  // reset has to clear both, after which there are as many cards as the first figure says.
  press('[data-a=catG][data-v="Люди"]');
  expect(text('#view .empty b')).toBe('Модуль не найден');
  press('[data-a=catReset]');
  expect([S.catG, S.catQ, $$('#view .cards .panel').length]).toEqual(['', '', Number(figures()[0])]);
});

test('the assistant knows what the catalog suggests to ask where nothing is found', async () => {
  S.catQ = 'йцукен';
  start('catalog');
  // The question is read from the page instead of being written here, so the hint and the
  // assistant can't drift apart. It must be read before the reset takes the empty state away.
  const [, question] = /«(.+)»/.exec(text('#view .empty')!)!;
  press('[data-a=catReset]');
  const { html: answer, acts } = await aiAnswer(question!);
  expect(plainText(answer)).toContain(`${MODS.fitness!.name}, пока не подключён`);
  expect(acts).toEqual([['Каталог модулей', 'go:catalog.modules']]);
  // What nobody has connected isn't told of, nor is something else in its place.
  expect(plainText((await aiAnswer('Что просрочено в аптеке?')).html)).toMatch(/^Модуль «Аптека.*» не подключён/);
  // The search words of a module have the name of one business.
  const other = await aiAnswer('какие модули у Tarvik Café');
  expect(plainText(other.html)).not.toContain('в каталоге');
});

test('a template tells what it consists of, and what the holding has of it', () => {
  go('catalog', 'templates');
  press('.panel[data-id=horeca] [data-a=tplInfo]');
  // Ids in a template that MODS doesn't know are left out of the count, as the dialog does it.
  const there = TPL_BY.horeca!.mods.filter((id) => MODS[id]).length;
  expect([text('.modal header p'), text('.modal h3')]).toEqual([
    'Состав шаблона отрасли · в холдинге: Tarvik Café',
    `Модули · ${there}`,
  ]);
  closeAll();
  press('.panel[data-id=production] [data-a=tplInfo]');
  // No business of the holding matches this template, so the part of the line that would name one
  // is missing.
  expect(text('.modal header p')).toBe('Состав шаблона отрасли');
});

test('who may only look finds nothing to change', () => {
  POV.cfo = { catalog: 'read' };
  personaApply('cfo');
  const offers = ['modules', 'templates', 'usage'].flatMap((tab) => {
    go('catalog', tab);
    return $$('#view :is([data-a=bizWizard], [data-a=catOn], [data-a=bizMods])');
  });
  expect(offers).toEqual([]);
  expect(cmdItems().map(({ label }) => label)).not.toContain('Подключить модуль');
  go('catalog');
  press('.panel[data-id=finance] [data-a=catInfo]');
  expect($('.modal [data-a=catOn]')).toBeNull();
  press('.modal [data-a=go]');
  expect(S.route).toBe('finance');
  // A button that stood there before the role changed does nothing either.
  for (const [action, id, message] of [
    ['catOn', 'hotel', 'Подключать модули может администратор или владелец'],
    ['bizMods', 'cafe', 'Менять модули бизнеса может администратор или владелец'],
  ] as const) {
    // Calls the action directly with a made-up button, past the page, which no longer offers one.
    // The action itself must check the right: it says why and opens no dialog.
    run(action, element(html`<button data-id="${id}"></button>`));
    expect([said(), topModal()]).toEqual([message, undefined]);
  }
});

test('what nobody uses is only meant where nothing else can be', () => {
  const meant = (sentence: string) => typeIn(sentence)?.d.type;
  const sentences = ['создай запись: встреча с Альфой', 'создай запись', 'создай партию'];
  // The word in the first two sentences can mean an activity or an appointment. While no business
  // has the salon, the activity wins where the sentence fits it, and the appointment is taken
  // where nothing else does. The batch is understood although nobody uses its module.
  expect(sentences.map(meant)).toEqual(['activity', 'appt', 'batch']);
  BIZ_MODS.media!.push('salon');
  expect(sentences.map(meant)).toEqual(['appt', 'appt', 'batch']);
});

test('stored sets are read as far as they make sense', () => {
  const { retail } = BIZ_MODS;
  // Three cases at once: a list with a foreign value, from which the number is dropped, a string
  // in the place of a list, for which the template's set is used, and a sound list, which is kept.
  store.set('bizmods', { cafe: ['pos', 7, 'menu'], tech: 'crm', retail });
  dispatchEvent(new StorageEvent('storage', { key: 'kolmo.bizmods' }));
  expect([BIZ_MODS.cafe, BIZ_MODS.tech, BIZ_MODS.retail]).toEqual([['pos', 'menu'], TPL_BY.it!.mods, retail]);
  expect(vertConn()).toEqual(['pos', 'menu']);
});

test('stored sets get the modules that came later once, and then stay as people want them', () => {
  store.set('bizmods', { retail: ['crm', 'gov'], new1: ['crm'], tech: 'crm' });
  // Forgetting this mark lets the addition run once more. The second call below finds it set again
  // and leaves the stored sets alone.
  store.forget('bm4');
  addLaterModules();
  const sets = {
    retail: ['crm', 'gov', 'trade', 'whdocs', 'onec', 'chat', 'flows'],
    new1: ['crm', 'onec', 'chat', 'flows'],
  };
  expect(store.get('bizmods', {})).toEqual({ ...sets, tech: 'crm' });
  store.set('bizmods', { retail: ['crm'] });
  addLaterModules();
  expect(store.get('bizmods', {})).toEqual({ retail: ['crm'] });
  store.forget('bizmods');
});

test('a business that is called as the whole holding is one of many', async () => {
  const all = { ...BIZ[0], id: 'all', name: 'All' };
  BIZ.push(all);
  BIZ_BY.all = all;
  BIZ_MODS.all = ['crm'];
  start('catalog');
  // The set of the new business has no industries at all. If its id were mistaken for the choice
  // of the whole holding, or the other way round, this list would be empty.
  expect($$('#side [aria-label="Отраслевые модули"] [data-r]')).toHaveLength(2);
  press('.panel[data-id=hotel] [data-a=catOn]');
  expect($$('.modal :checked')).toEqual([]);

  // It goes while its modules are being chosen.
  go('catalog', 'usage');
  press('.panel[data-id=all] [data-a=bizMods]');
  // The business is removed while the dialog is open. Saving then has to be refused, and its set
  // stays untouched.
  BIZ.pop();
  delete BIZ_BY.all;
  press('[data-a=bizModsOk]');
  expect([said(), BIZ_MODS.all]).toEqual(['Этого бизнеса больше нет', ['crm']]);
  delete BIZ_MODS.all;
});

test('templates and departments name modules by ids that there are', () => {
  const known: readonly string[] = MODULE_IDS;
  // Templates hold their ids in arrays and departments in one string separated by spaces, so both
  // are brought to the same shape. Comparing with an empty list makes a failure show the unknown
  // ids.
  const named = [...TPL, ...PILLARS.map(({ mods }) => ({ mods: mods.split(' ') }))].flatMap(({ mods }) => mods);
  expect(named.filter((id) => !known.includes(id))).toEqual([]);
});
