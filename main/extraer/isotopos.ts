/** Cada uno en el sitio de su número atómico; el neutrón no tiene protones. */
const SIMBOLOS = (
  "n H He Li Be B C N O F Ne Na Mg Al Si P S Cl Ar K Ca Sc Ti V Cr Mn Fe Co Ni Cu Zn Ga Ge As Se Br Kr Rb Sr Y Zr Nb Mo " +
  "Tc Ru Rh Pd Ag Cd In Sn Sb Te I Xe Cs Ba La Ce Pr Nd Pm Sm Eu Gd Tb Dy Ho Er Tm Yb Lu Hf Ta W Re Os Ir Pt Au Hg Tl Pb " +
  "Bi Po At Rn Fr Ra Ac Th Pa U Np Pu Am Cm Bk Cf Es Fm Md No Lr Rf Db Sg Bh Hs Mt Ds Rg Cn Nh Fl Mc Lv Ts Og"
).split(" ");

/** Los números pequeños que un elemento lleva delante, «^14_6 » en «^14_6 C»; nada si no son los de un isótopo. */
export const numerosDeIsotopo = (texto: string, arriba: string, abajo?: string): string =>
  esIsotopo(texto, arriba, abajo) ? `^${arriba}${abajo ? `_${abajo}` : ""} ` : "";

/**
 * Si son los de un isótopo, «¹⁴C», y no la llamada a una nota ni un quebrado: el de abajo es el de su elemento, y el de
 * arriba cuenta también sus neutrones.
 */
function esIsotopo(texto: string, arriba: string, abajo?: string): boolean {
  const protones = SIMBOLOS.indexOf(/^\p{L}{1,2}(?!\p{L})/u.exec(texto)?.[0] ?? "");
  if (protones === -1 || !/^\d{1,3}$/.test(arriba)) return false;
  if (abajo !== undefined) return Number(abajo) === protones;
  return protones > 0 && Number(arriba) >= 1.5 * protones && Number(arriba) <= 3 * protones;
}
