/** What a control holds, as the record will keep it. */
export const xReadOne = (control: HTMLElement): unknown => (control as HTMLInputElement).value.trim();
