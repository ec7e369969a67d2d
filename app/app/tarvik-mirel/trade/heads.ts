import { type Markup, type Piece, pageHead } from '#kit';

type Head = readonly [title: string, subtitle: string, buttons?: () => Piece];

/** The head of a module whose tabs have titles of their own, by the ids of the tabs. */
export const heads =
  (of: Record<string, Head>) =>
  (tab: string | null): Markup => {
    const [title, subtitle, buttons] = of[tab ?? ''] ?? Object.values(of)[0];
    return pageHead(title, subtitle, buttons?.());
  };
