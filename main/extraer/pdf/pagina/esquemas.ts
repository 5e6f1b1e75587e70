import type { LineaDePdf } from "../renglones/linea.ts";
import { claveSinNumero, DE_MENU, type Marcador, type Marcadores } from "./marcadores.ts";
import { esNumero, PARTE_DE_LAS_PAGINAS } from "./numerosDePagina.ts";
import { sitioDe } from "./deCadaPagina.ts";

/** En cuántos renglones puede ir un apartado. */
const RENGLONES = [1, 2, 3, 4];

const alturaDe = ({ y }: LineaDePdf): number => Math.round(y);

interface SinEsquemas {
  readonly paginas: readonly (readonly LineaDePdf[])[];
  readonly marcadores: Marcadores | null;
}

/**
 * Unas diapositivas pueden repetir su índice delante de cada apartado, con el que empieza resaltado: se lee la primera vez, y
 * el apartado empieza en la siguiente, no a mitad de la lista.
 */
export function quitarEsquemas(
  paginas: readonly (readonly LineaDePdf[])[],
  marcadores: Marcadores | null,
  cuerpo: number,
): SinEsquemas {
  const titulos = new Set([...(marcadores?.values() ?? [])].flat().map(({ titulo }) => claveSinNumero(titulo)));
  titulos.delete("");
  if (!marcadores || titulos.size < 2) return { paginas, marcadores };
  // El menú de encima también dice los apartados, pero está en casi todas.
  const veces = Map.groupBy(paginas.flat(), sitioDe);
  const esFija = (linea: LineaDePdf) => veces.get(sitioDe(linea))!.length > PARTE_DE_LAS_PAGINAS * paginas.length;
  // Al lado del número de la página va el capítulo en que se está.
  const conNumero = paginas.flatMap((lineas) => [...new Set(lineas.filter(esNumero).map(alturaDe))]);
  const cabeceras = Map.groupBy(conNumero, (y) => y);
  const esCabecera = (linea: LineaDePdf) =>
    (cabeceras.get(alturaDe(linea))?.length ?? 0) > PARTE_DE_LAS_PAGINAS * paginas.length;
  const esDelIndice = (linea: LineaDePdf) =>
    linea.tam > DE_MENU * cuerpo && !esNumero(linea) && !esFija(linea) && !esCabecera(linea);
  const leidos = new Set<string>();
  const suyos = new Map(marcadores);
  const limpias = paginas.map((lineas, pagina) => {
    const empiezan = suyos.get(pagina) ?? [];
    const [primera, segunda, ...otras] = lineas.filter(esDelIndice);
    if (!primera || !segunda) return lineas;
    // «Métodos», en grande, encabeza los suyos.
    const esSuTitulo =
      primera.tam > segunda.tam &&
      empiezan.some(({ titulo }) => claveSinNumero(titulo) === claveSinNumero(primera.texto));
    const entradas = esSuTitulo ? new Map<string, LineaDePdf>() : entradasDe([primera, segunda, ...otras], titulos);
    const estan = empiezan.filter(({ titulo }) => entradas.has(claveSinNumero(titulo)));
    const yaSeLeyo = [...entradas.keys()].filter((una) => leidos.has(una)).length >= entradas.size / 2;
    for (const una of entradas.keys()) leidos.add(una);
    const acaban = new Set(entradas.values());
    const separadas = lineas.map((linea) => (acaban.has(linea) ? { ...linea, esDeIndice: true } : linea));
    // Una página que acaba en dos títulos, o que sólo lleva títulos, dice los suyos, y no los de otras.
    const distintos = new Set(estan.map(({ titulo }) => claveSinNumero(titulo))).size;
    if (distintos === 0 || distintos > entradas.size / 2 || pagina === paginas.length - 1) return separadas;
    const enLaSiguiente: readonly Marcador[] = estan.map((marcador) => ({ ...marcador, sitio: undefined }));
    suyos.set(
      pagina,
      empiezan.filter((marcador) => !estan.includes(marcador)),
    );
    suyos.set(pagina + 1, [...enLaSiguiente, ...(suyos.get(pagina + 1) ?? [])]);
    return yaSeLeyo ? lineas.filter((linea) => !esDelIndice(linea)) : separadas;
  });
  const cambia = paginas.some((_, pagina) => suyos.get(pagina) !== marcadores.get(pagina));
  return { paginas: limpias, marcadores: cambia ? suyos : marcadores };
}

/** Los apartados de una página que no dice otra cosa, menos su título, y dónde acaba cada uno. */
function entradasDe(lineas: readonly LineaDePdf[], titulos: ReadonlySet<string>): ReadonlyMap<string, LineaDePdf> {
  const entradas = new Map<string, LineaDePdf>();
  for (let i = 0; i < lineas.length;) {
    const escrito = (cuantos: number) =>
      claveSinNumero(
        lineas
          .slice(i, i + cuantos)
          .map(({ texto }) => texto)
          .join(" "),
      );
    const cuantos = RENGLONES.find((unos) => titulos.has(escrito(unos)));
    if (!cuantos && i > 0) return new Map();
    if (cuantos) entradas.set(escrito(cuantos), lineas[i + cuantos - 1]!);
    i += cuantos ?? 1;
  }
  return entradas.size > 1 ? entradas : new Map();
}
