import type { LineaDePdf } from "../renglones/linea.ts";
import { cabecerasYaLeidas } from "./cabecerasYaLeidas.ts";
import { esDeSuPagina, seContesta, sitioDe } from "./deCadaPagina.ts";
import { claveSinNumero } from "./marcadores.ts";
import { esNumero, NUMERO_DE_PAGINA, PAGINAS_PARA_REPETIRSE, PARTE_DE_LAS_PAGINAS, queEs } from "./numerosDePagina.ts";

export const claveDe = ({ texto }: Pick<LineaDePdf, "texto">) => claveSinNumero(texto);

/** Los que puede tener una cabecera, o un pie. */
export const RENGLONES = 3;
/** Lo que la aparta del texto, en letras: sus renglones pueden ir más separados que los de él. */
const SEPARACIONES = [1.5, 2];

/** Los renglones que van juntos encima o debajo de todo, apartados de lo demás e iguales en casi todas las páginas. */
export function cabecerasDeVarios(paginas: readonly (readonly LineaDePdf[])[], cuerpo: number): LineaDePdf[] {
  const bloques = paginas.flatMap((lineas, pagina) => {
    const deArribaAbajo = lineas.toSorted((una, otra) => otra.y - una.y);
    return [deArribaAbajo, deArribaAbajo.toReversed()].flatMap((desdeElBorde) => {
      const cuantas = SEPARACIONES.map((separacion) =>
        desdeElBorde.findIndex(({ y, tam }, i) => i > 0 && Math.abs(desdeElBorde[i - 1]!.y - y) > separacion * tam),
      );
      return [...new Set(cuantas)].flatMap((dentro) => {
        const suyas = desdeElBorde.slice(0, dentro);
        const numeros = suyas.filter(({ texto }) => NUMERO_DE_PAGINA.test(texto));
        const escritas = suyas.filter((linea) => !numeros.includes(linea));
        // En cada uno puede ir algo a la izquierda, en medio y a la derecha.
        const renglones = escritas.filter(({ y, tam }, i) => i === 0 || Math.abs(escritas[i - 1]!.y - y) > 0.5 * tam);
        const caben = dentro > 1 && renglones.length <= RENGLONES;
        const vale = caben && !suyas.some((linea) => esDeSuPagina(linea.texto) || seContesta(linea, cuerpo));
        const clave = suyas.map((linea) => queEs({ linea, pagina }, cuerpo)).join("\n");
        return vale ? [{ suyas, numeros, clave, pagina }] : [];
      });
    });
  });
  const yaSeLeyo = cabecerasYaLeidas(paginas);
  const repetidas = [...Map.groupBy(bloques, ({ clave }) => clave).values()].flatMap((iguales) => {
    const [primero, ...otros] = iguales as [(typeof iguales)[0], ...typeof iguales];
    // La que lleva su número lo es, aunque le falte a la portada y a los anexos.
    const deCuantas = primero.numeros.length > 0 ? iguales.at(-1)!.pagina - primero.pagina + 1 : paginas.length;
    const bastan = iguales.length >= Math.max(PAGINAS_PARA_REPETIRSE, PARTE_DE_LAS_PAGINAS * deCuantas);
    if (!bastan) return [];
    // En un manual, «abrir(3)» va a los dos lados.
    const yaEsta = ({ texto, y }: LineaDePdf, i: number) =>
      primero.suyas.slice(0, i).some((otra) => otra.y === y && otra.texto === texto);
    const sobran = primero.suyas.filter(
      (linea, i) => esNumero(linea) || yaEsta(linea, i) || yaSeLeyo({ linea, pagina: primero.pagina }),
    );
    return [...sobran, ...otros.flatMap(({ suyas }) => suyas)];
  });
  return [...repetidas, ...titulosConSuNumero(bloques, paginas, cuerpo)];
}

interface Bloque {
  readonly suyas: readonly LineaDePdf[];
  readonly numeros: readonly LineaDePdf[];
  readonly pagina: number;
}

/** Con el número de la página pueden ir, en letra menor, el capítulo y el apartado, que cambian cada pocas. */
function titulosConSuNumero(
  bloques: readonly Bloque[],
  paginas: readonly (readonly LineaDePdf[])[],
  cuerpo: number,
): LineaDePdf[] {
  const conMenores = bloques.filter(
    ({ suyas, numeros }) =>
      numeros.length === 1 && suyas.every((linea) => linea === numeros[0] || linea.tam < 0.9 * cuerpo),
  );
  const cuentas = Map.groupBy(conMenores, ({ numeros, pagina }) => queEs({ linea: numeros[0]!, pagina }, cuerpo));
  return [...cuentas.values()].flatMap((suyos) => {
    if (new Set(suyos.map(({ pagina }) => pagina)).size < PAGINAS_PARA_REPETIRSE) return [];
    const suyas = new Set(suyos.flatMap((bloque) => bloque.suyas));
    // La misma cabecera, en la página que no lleva su número, no la dice en el texto.
    const sitios = new Set([...suyas].map(sitioDe));
    const leidos = new Set(
      paginas.flatMap((lineas) => lineas.filter((linea) => !sitios.has(sitioDe(linea))).map(claveDe)),
    );
    return [...suyas].filter((linea) => {
      const clave = claveDe(linea);
      const esTitulo = /\p{L}.*[^.:;]$/u.test(linea.texto); // ni una nota ni una orden
      const yaSeLeyo = esNumero(linea) || (esTitulo && leidos.has(clave));
      leidos.add(clave);
      return yaSeLeyo;
    });
  });
}
