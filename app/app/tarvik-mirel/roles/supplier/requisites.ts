import { VD } from '#data';
import { A, toast } from '#kit';
import { guardChange, rsErr, xAsk, xLog, xNotify } from '#records';

/** The BIK that a text about a bank names: nine digits of their own that begin with 04. */
export const vdBik = (text: string): string => /(?<!\d)04\d{7}(?!\d)/.exec(text)?.[0] ?? '';

/** By which banks abroad are known. */
const SWIFT = /(?<![A-Z])[A-Z]{6}[A-Z\d]{2}(?:[A-Z\d]{3})?(?![A-Z\d])/;

/** The buyer looks at new requisites first: whoever changes them could have the next payment sent elsewhere. */
A.vdReq = () => {
  if (!guardChange('vendor')) return;
  xAsk({
    title: 'Изменить реквизиты',
    sub: 'Изменения вступят в силу после проверки закупщиком',
    ok: 'Отправить на проверку',
    fields: [
      { k: 'bin', l: 'ИНН', t: 'bin', req: true, def: VD.bin },
      {
        k: 'bank',
        l: 'Банк и БИК',
        req: true,
        w: 2,
        def: `${VD.bank}, БИК ${VD.bik}`,
        check: (bank) =>
          vdBik(bank) || SWIFT.test(bank)
            ? undefined
            : 'Укажите БИК банка: 9 цифр, начинается с 04, например 044525225. У банка за рубежом — SWIFT',
      },
      {
        k: 'iban',
        l: 'Расчётный счёт',
        req: true,
        max: 42,
        w: 2,
        def: VD.iban,
        hint: 'У ООО — 40702…, у ИП — 40802…',
        check: (account, { bank }) => rsErr(account, vdBik(String(bank))) || undefined,
      },
    ],
    onOk({ bin, bank, iban }) {
      // Beside the supplier's record, the buyer finds what there is to check.
      xLog('supplier', VD.id, `Просит изменить реквизиты: ИНН ${bin}, ${bank}, счёт ${iban}`);
      xNotify({
        ic: 'bank',
        sev: 'warn',
        kind: 'imp',
        t: `${VD.co} изменил банковские реквизиты`,
        d: 'Проверьте перед следующей оплатой',
        route: 'procurement',
        tab: 'suppliers',
      });
      toast('Реквизиты отправлены на проверку. До подтверждения оплаты идут на старый счёт', 'info');
    },
  });
};
