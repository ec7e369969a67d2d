import { $, A, phone, run, S } from '#kit';
import { setDevice, toggleCop } from '#shell';

/** Opens a menu of the frame around the screens where it always opens: at its own button. */
const atItsButton = (action: string) => () => {
  const button = $(`:is(#side, #top) [data-a=${action}]`)!;
  // In a narrow window the sidebar is away.
  if (!button.checkVisibility({ visibilityProperty: true })) run('sideOpen');
  run(action, button);
};

A.mapNotif = atItsButton('notifs');
A.mapCreate = atItsButton('quickCreate');
A.mapBiz = atItsButton('bizMenu');
A.mapUser = atItsButton('userMenu');

A.mapMirel = () => {
  if (S.cop) $('#copin')!.focus();
  else toggleCop();
};

/** Shows a screen of the phone, from which no way leads back to an earlier one. */
A.mapMobile = ({ dataset: { id = '' } }) => {
  setDevice('mobile');
  phone.now!.openScreen(id);
};
