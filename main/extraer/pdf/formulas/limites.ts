import type { Raya } from "../dibujos/trazados.ts";
import type { Trozo } from "../trozo.ts";

const LIMITE = /^\s*l[ií]m\s*$/;
/** Delante va uno vacío, el del salto a otra altura. */
const DE_FLECHA = /^[−→←⟶⟵\s]*$/;

const sitioDe = ({ transform: [, , , tam = 0, x = 0, y = 0], width }: Trozo) => ({ tam, x, y, fin: x + width });

/** Lo que se pinta justo debajo de un límite y no ocupa más que él. */
const vaDebajo = (limite: Trozo, trozo: Trozo): boolean => {
  const [{ tam, x, y, fin }, suyo] = [sitioDe(limite), sitioDe(trozo)];
  const baja = (y - suyo.y) / tam;
  return baja > 0.3 && baja < 0.8 && suyo.x > x - 0.1 * tam && suyo.fin < fin + 0.1 * tam;
};

const subraya = (raya: Raya, limite: Trozo): boolean => {
  const { tam, x, y, fin } = sitioDe(limite);
  const baja = (y - raya.arriba) / tam;
  return baja > 0 && baja < 0.4 && Math.abs(raya.x - x) < 0.15 * tam && Math.abs(raya.fin - fin) < 0.15 * tam;
};

/**
 * El límite inferior es un «lim» subrayado, y el directo y el inverso llevan debajo una flecha, que parecería la del vector que
 * hay en el renglón siguiente.
 */
export function distinguirLimites<T extends Trozo>(trozos: readonly T[], rayas: readonly Raya[]): readonly T[] {
  const distintos: T[] = [];
  for (let i = 0; i < trozos.length;) {
    const trozo = trozos[i]!;
    i += 1;
    if (!LIMITE.test(trozo.str)) {
      distintos.push(trozo);
      continue;
    }
    let hasta = i;
    while (trozos[hasta] && DE_FLECHA.test(trozos[hasta]!.str) && vaDebajo(trozo, trozos[hasta]!)) hasta += 1;
    const flecha = trozos
      .slice(i, hasta)
      .map(({ str }) => str)
      .join("");
    const signo = /[→⟶]/.test(flecha) ? "_→" : /[←⟵]/.test(flecha) ? "_←" : "";
    if (signo) i = hasta;
    const esInferior = !signo && rayas.some((raya) => subraya(raya, trozo));
    distintos.push(signo || esInferior ? { ...trozo, str: trozo.str.trim() + (signo || " inf") } : trozo);
  }
  return distintos;
}
