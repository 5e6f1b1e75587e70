import type { Raya } from "../dibujos/trazados.ts";
import { deMenorAMayor } from "./cajas.ts";
import type { LineaDePdf } from "./linea.ts";

/** Lo que se separan dos rayas que se tocan. */
const HOLGURA = 2;

/** En un recuadro con varias filas y una sola columna, la raya que cruza de lado a lado separa dos párrafos. */
export function cortarPorRayas(lineas: readonly LineaDePdf[], rayas: readonly Raya[]): readonly LineaDePdf[] {
  const dePie = rayas.filter(({ x, fin, arriba, abajo }) => arriba - abajo > 4 * HOLGURA && fin - x < HOLGURA);
  const acabaEnOtra = (lado: number, { abajo }: Raya) =>
    dePie.some((otra) => {
      const laToca = otra.abajo < abajo + HOLGURA && otra.arriba > abajo - HOLGURA;
      return laToca && Math.abs(otra.x - lado) < HOLGURA;
    });
  const deRecuadro = rayas.filter(
    (raya) => raya.fin - raya.x > 10 * HOLGURA && acabaEnOtra(raya.x, raya) && acabaEnOtra(raya.fin, raya),
  );
  return lineas.map((linea, i) => {
    const siguiente = lineas[i + 1];
    if (!siguiente || siguiente.y >= linea.y) return linea;
    const laCruza = deRecuadro.some(
      ({ x, fin, arriba, abajo }) =>
        x < Math.min(linea.x, siguiente.x) &&
        fin > Math.max(linea.fin, siguiente.fin) &&
        arriba < linea.y &&
        abajo > siguiente.y + 0.6 * siguiente.tam,
    );
    return laCruza ? { ...linea, esDeIndice: true } : linea;
  });
}

/** Lo que se aparta de un rótulo la raya que interrumpe, en letras. */
const JUNTO_AL_ROTULO = 1;

/** El rótulo del recuadro de un programa, en medio de su raya de arriba o en la banda que lleva encima, no es de él. */
export function apartarRotulos(
  lineas: readonly LineaDePdf[],
  { rayas, cajas }: { readonly rayas: readonly Raya[]; readonly cajas: readonly Raya[] },
): readonly LineaDePdf[] {
  const apartadas = [...lineas];
  const tumbadas = rayas.filter(({ arriba, abajo }) => arriba - abajo < HOLGURA);
  const bandas = deMenorAMayor(cajas);
  for (const [i, linea] of lineas.entries()) {
    const [anterior, siguiente] = [lineas[i - 1], lineas[i + 1]];
    if (!linea.paso || !siguiente?.paso) continue;
    if (!interrumpeUnaRaya(linea, tumbadas) && !vaEnSuBanda(linea, siguiente, bandas)) continue;
    apartadas[i] = { ...linea, paso: null, esDeIndice: true };
    if (anterior) apartadas[i - 1] = { ...anterior, esDeIndice: true };
  }
  return apartadas;
}

function interrumpeUnaRaya({ x, fin, y, tam }: LineaDePdf, rayas: readonly Raya[]): boolean {
  const aSuAltura = rayas.filter(({ abajo, arriba }) => abajo > y - 0.1 * tam && arriba < y + 0.6 * tam);
  const cerca = (hueco: number) => hueco > 0 && hueco < JUNTO_AL_ROTULO * tam;
  return aSuAltura.some((una) => cerca(x - una.fin)) && aSuAltura.some((una) => cerca(una.x - fin));
}

/** La banda es tan ancha como el recuadro, y más baja, y lo que lleva va en otra letra: el fondo de un programa puede ir a renglones. */
function vaEnSuBanda(linea: LineaDePdf, siguiente: LineaDePdf, cajas: readonly Raya[]): boolean {
  if (linea.tam === siguiente.tam) return false;
  const esta = ({ y }: LineaDePdf, { abajo, arriba }: Raya) => y > abajo && y < arriba;
  return cajas.some(
    (banda) =>
      esta(linea, banda) &&
      !esta(siguiente, banda) &&
      cajas.some(
        (caja) =>
          esta(siguiente, caja) &&
          !esta(linea, caja) &&
          caja.arriba - caja.abajo > 1.4 * (banda.arriba - banda.abajo) &&
          Math.abs(caja.arriba - banda.abajo) < HOLGURA &&
          Math.abs(caja.x - banda.x) < HOLGURA &&
          Math.abs(caja.fin - banda.fin) < HOLGURA,
      ),
  );
}
