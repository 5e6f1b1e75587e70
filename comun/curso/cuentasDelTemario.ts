/** Cómo escribe un temario su número N según el signo con que empieza a contar. */
const ESCRIBIR = {
  I: aRomano,
  i: (numero: number) => aRomano(numero).toLowerCase(),
  A: (numero: number) => String.fromCharCode(64 + numero),
  a: (numero: number) => String.fromCharCode(96 + numero),
};

type SignoQueCuenta = keyof typeof ESCRIBIR;

export const esSignoQueCuenta = (signo: string | null | undefined): signo is SignoQueCuenta =>
  signo != null && Object.hasOwn(ESCRIBIR, signo);

/** Cada vez que una lista cuenta desde el principio, «I, II, III…», los lugares de sus números. Uno solo no cuenta. */
export function buscarCuentas(numeros: readonly (string | undefined)[], signo: SignoQueCuenta): number[][] {
  const cuentas: number[][] = [];
  numeros.forEach((numero, lugar) => {
    const abierta = cuentas.at(-1);
    if (numero === signo) cuentas.push([lugar]);
    else if (abierta && numero === ESCRIBIR[signo](abierta.length + 1)) abierta.push(lugar);
  });
  return cuentas.filter((cuenta) => cuenta.length > 1);
}

function aRomano(valor: number): string {
  const decenas = ["", "X", "XX", "XXX", "XL", "L", "LX", "LXX", "LXXX", "XC"][Math.trunc(valor / 10) % 10]!;
  const unidades = ["", "I", "II", "III", "IV", "V", "VI", "VII", "VIII", "IX"][valor % 10]!;
  return "C".repeat(Math.trunc(valor / 100)) + decenas + unidades;
}
