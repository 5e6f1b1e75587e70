import type { Raya, Sitio } from "../dibujos/trazados.ts";
import { type AlMargen, type Trozo, TROZOS_DE_UNA_PAGINA } from "../trozo.ts";
import { conSusPuntos } from "./formulasEnLista.ts";
import { agrupar } from "./gruposDeFormula.ts";
import { buscarHueco, cabeEnSuRenglon, type Hueco, tieneSuSitio } from "./huecoDelTexto.ts";
import {
  type ConCuerpo,
  esDeFormula,
  juntar,
  juntarQuebrados,
  medir,
  partirPorHuecos,
  type Signo,
} from "./ordenDeFormula.ts";
import { FRASE, NUMERO_DE_FORMULA } from "./palabras.ts";
import { porFilas } from "./porFilas.ts";
import { renglonDeCadaSigno } from "./renglonDeFormula.ts";
import { columnaDe, type Leido, renglonDe, SANGRIA, sitioDe } from "./sitioDeFormula.ts";

type TrozoPintado = Trozo & AlMargen & ConCuerpo;

/**
 * Las páginas web y algunos Word pintan todo el texto y, detrás, las fórmulas y el código: cada cosa se lee en el hueco
 * que el texto le dejó.
 */
export function ponerEnSuHueco<T extends TrozoPintado>(
  trozos: readonly T[],
  rayas: readonly Raya[],
  esDeNavegador = false,
  puntos: readonly Sitio[] = [],
): readonly T[] {
  const signos = trozos.filter(({ str }) => str.trim()).map(medir);
  const hueco = signos.length > TROZOS_DE_UNA_PAGINA ? null : buscarHueco(signos, esDeNavegador);
  if (!hueco) return trozos;
  const [texto, detras] = [signos.slice(0, hueco.desde), signos.slice(hueco.desde)];
  const renglones = texto
    .filter((signo) => /\D/.test(signo.texto))
    .map((signo) => ({ ...signo, ...(FRASE.test(signo.texto) && renglonDe(signo, signos)) }));
  const vaAntes = (grupo: readonly Signo<T>[]) => seLeeAntes(grupo, renglones);
  const bloques = bloquesDeTexto(detras, texto, vaAntes, hueco, esDeNavegador);
  if (!bloques) return trozos;
  const deLaWeb = esDeNavegador ? detras.filter(esDeFormula) : [];
  const delTexto = texto.filter(({ trozos: [trozo] }) => !trozo!.alMargen);
  const enRenglones = renglonDeCadaSigno(deLaWeb, conSusPuntos(delTexto, puntos, deLaWeb, hueco.cuerpo), rayas);
  const deBloques = new Set(bloques.flat());
  const sueltos = detras.flatMap((signo) =>
    deBloques.has(signo) ? [] : { ...signo, renglon: enRenglones.get(signo) },
  );
  const deFormulas = agrupar(sueltos, texto)
    .filter((grupo) => vaAntes(grupo) || (esDeNavegador && grupo.every(esDeFormula)))
    .flat();
  const yaEstan = new Set(deFormulas);
  const seQuedan = [...texto, ...sueltos.filter((signo) => !yaEstan.has(signo))];
  const partes = [...enFormulas(deFormulas, seQuedan, rayas), ...bloques.map((bloque) => [juntar(bloque)])];
  const { puestos, formulaDe } = colocar(partes, seQuedan, renglones, hueco.cuerpo, esDeNavegador);
  return puestos.flatMap((signo) =>
    formulaDe.has(signo)
      ? signo.trozos.map((trozo) => ({
          cuerpo: Math.min(hueco.cuerpo, signo.tam),
          ...trozo,
          ...(signo.renglon !== undefined && { renglon: signo.renglon }),
        }))
      : signo.trozos,
  );
}

/**
 * Los trozos de código y las tablas que se pintaron detrás y tienen un sitio para ellos solos. Ninguno vale si la hoja es de cajas
 * sueltas: ahí, el orden en que se pintaron dice más que su sitio.
 */
function bloquesDeTexto<T extends TrozoPintado>(
  detras: readonly Signo<T>[],
  texto: readonly Signo<T>[],
  vaAntes: (bloque: readonly Signo<T>[]) => boolean,
  { cuerpo, margen }: Hueco,
  esDeNavegador: boolean,
): Signo<T>[][] | null {
  // El «mol» de una fórmula que ya se sabe que lo es no es ningún texto.
  const sinFormulas = detras.filter((signo) => !esDeFormula(signo));
  const todos = enBloques(sinFormulas).filter((bloque) => llevaTexto(bloque, detras) && vaAntes(bloque));
  const conSitio = todos.filter((bloque) => tieneSuSitio(juntar(bloque), texto));
  if (margen === undefined) return conSitio;
  const techo = Math.max(...texto.map(({ arriba }) => arriba));
  const esSuelto = (bloque: Signo<T>[]) => {
    const { x, abajo, tam } = juntar(bloque);
    // Un navegador no hace hojas de cajas sueltas, y un trozo de un programa puede empezar muy adentro.
    const sangria = Math.abs(x - margen) / cuerpo;
    const estaAlineado = conSitio.includes(bloque) && sangria < (esDeNavegador ? 4 * SANGRIA : SANGRIA);
    return tam > 1.2 * cuerpo || !(estaAlineado || abajo > techo || cabeEnSuRenglon(bloque, texto));
  };
  return todos.some(esSuelto) ? null : conSitio;
}

/** Los signos de cada fórmula, con sus quebrados enteros y partidos por lo que el texto pone en medio. */
function enFormulas<T extends Trozo>(
  signos: readonly Signo<T>[],
  texto: readonly Signo<T>[],
  rayas: readonly Raya[],
): Signo<T>[][] {
  // Las comas del texto, con su espacio, también pueden caer en medio de una fórmula: «x = z, y = z′».
  const comas = texto.flatMap((signo) =>
    /^[,;]$/.test(signo.texto) ? { ...signo, fin: signo.fin + 0.25 * signo.tam } : [],
  );
  const partidos = signos.flatMap((signo) => partirPorHuecos(signo, [...signos, ...comas]));
  const enteros = [...Map.groupBy(partidos, ({ renglon }) => renglon).values()].flatMap((suyos) =>
    juntarQuebrados(suyos, rayas),
  );
  return agrupar(enteros, texto);
}

/** El texto con cada fórmula y cada bloque en su sitio. */
function colocar<T extends TrozoPintado>(
  partes: readonly (readonly Signo<T>[])[],
  texto: readonly Signo<T>[],
  renglones: readonly Signo<T>[],
  cuerpo: number,
  esDeNavegador: boolean,
): Leido<T> {
  const deArribaAbajo = partes.toSorted(([una], [otra]) => otra!.arriba - una!.arriba || una!.x - otra!.x);
  // El número de una ecuación se pone cuando ya está ella, que puede empezar más abajo que él.
  const [numeros, ecuaciones] = [true, false].map((esUno) =>
    deArribaAbajo.filter((parte) => esNumero(parte, cuerpo) === esUno),
  );
  const puestos = [...texto];
  const formulaDe = new Map<Signo<T>, readonly Signo<T>[]>();
  for (const parte of [...ecuaciones!, ...numeros!]) {
    const sitio = sitioDe(parte, { puestos, formulaDe }, renglones, esDeNavegador);
    const enOrden = porFilas(parte, esDeNavegador);
    for (const signo of enOrden) formulaDe.set(signo, parte);
    puestos.splice(sitio, 0, ...enOrden);
  }
  return { puestos, formulaDe };
}

/** El que va encima de un «=», para decir por qué lo es, es más pequeño que el texto. */
const esNumero = (parte: readonly Signo<unknown>[], cuerpo: number): boolean =>
  NUMERO_DE_FORMULA.test(parte.map(({ texto }) => texto).join("")) && parte.every(({ tam }) => tam > 0.9 * cuerpo);

/** Si lleva alguna palabra que no sea el subíndice de una letra. */
const llevaTexto = (bloque: readonly Signo<unknown>[], todos: readonly Signo<unknown>[]): boolean =>
  bloque.some(({ texto, x, tam, arriba, abajo }) => {
    const esSubindice = (letra: Signo<unknown>) =>
      letra.tam > 1.2 * tam && Math.abs(letra.fin - x) < 0.3 * tam && letra.abajo < arriba && letra.arriba > abajo;
    return FRASE.test(texto) && !todos.some(esSubindice);
  });

/** Los renglones que se han pintado seguidos, uno debajo de otro: un trozo de código, una tabla. */
function enBloques<T>(signos: readonly Signo<T>[]): Signo<T>[][] {
  const bloques: Signo<T>[][] = [];
  for (const [i, signo] of signos.entries()) {
    const [anterior, bloque] = [signos[i - 1], bloques.at(-1)];
    const baja = anterior ? (anterior.y - signo.y) / signo.tam : Infinity;
    const sigue =
      Math.abs(baja) < 0.2
        ? signo.x > anterior!.x
        : baja > 0 && baja < 3 && signo.x > bloque![0]!.x - 6 * signo.tam && signo.x < anterior!.fin;
    if (bloque && sigue) bloque.push(signo);
    else bloques.push([signo]);
  }
  return bloques;
}

/** Si sigue a un texto en su renglón, o tiene más a su derecha o debajo, en su columna. */
function seLeeAntes(grupo: readonly Signo<unknown>[], renglones: readonly Signo<unknown>[]): boolean {
  const suyo = juntar(grupo);
  const columna = columnaDe(suyo, renglones);
  return renglones.some((otro) =>
    otro.y < suyo.abajo
      ? otro.x < columna.fin && otro.fin > columna.x
      : grupo.some(({ x, fin, y, tam }) => {
          if (Math.abs(y - otro.y) > 0.5 * tam) return false;
          const [antes, detras] = [(x - otro.fin) / tam, (otro.x - fin) / tam];
          return (antes > -0.1 && antes < 2) || (detras > -0.1 && detras < 20);
        }),
  );
}
