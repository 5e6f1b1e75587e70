import { LARGO_DE_TITULO } from "../../markdown.ts";
import { PIE } from "../../pies.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { unirLineas } from "../renglones/partidas.ts";
import { FALTA_ALGO } from "../renglones/frase.ts";
import {
  claveDeTitulo,
  claveSinNumero,
  estaEnAlguna,
  estaEscrito,
  type Marcador,
  type Marcadores,
  NIVELES,
  sinLetra,
} from "./marcadores.ts";
import { tituloEnMayusculas } from "./portada.ts";
import { DE_INDICE } from "./titulos.ts";

/** Lo que un título es más grande que el texto, como poco. */
const DE_PORTADA = 1.3;
/** Lo más que se apartan dos renglones suyos. */
const LO_QUE_BAJA_UN_TITULO = 2.5;

/** La primera página con algo en grande; delante puede ir sola la imagen de la cubierta, o la licencia. */
export const dondeEstaLaPortada = (paginas: readonly (readonly LineaDePdf[])[], cuerpo: number): number => {
  const tieneTitulo = (lineas: readonly LineaDePdf[]) => lineas.some(({ tam }) => tam >= DE_PORTADA * cuerpo);
  return Math.max(0, paginas.slice(0, 2).findIndex(tieneTitulo));
};

/**
 * LaTeX no lleva a los marcadores el título del documento: lo más grande que hay en él o, si los de los capítulos son mayores,
 * lo primero y lo más grande de su portada.
 */
export function tituloDelDocumento(
  paginas: readonly (readonly LineaDePdf[])[],
  cuerpo: number,
  marcadores: Marcadores,
): readonly Marcador[] {
  const cual = dondeEstaLaPortada(paginas, cuerpo);
  const portada = paginas[cual] ?? [];
  // «¡Gracias!», solo en la última diapositiva, puede ir en letra mayor.
  const conTexto = paginas.filter(({ length }, i) => i === cual || length > 2);
  const mayor = Math.max(...conTexto.map((lineas) => Math.max(...lineas.map((linea) => linea.tam))));
  const tam = Math.max(0, ...portada.map((linea) => linea.tam));
  const desde = portada.findIndex((linea) => linea.tam === tam);
  const primera = portada[desde];
  const vaLoPrimero = cual === 0 && portada.every((linea) => linea.y <= primera!.y || linea.tam < cuerpo);
  if (!primera || tam < DE_PORTADA * cuerpo) return enMayusculas(paginas, marcadores.get(0) ?? []);
  if ((tam < mayor && !vaLoPrimero) || portada.some((linea) => estaDebajoDe(primera, linea))) return [];
  const tieneNegrita = ({ piezas = [] }: LineaDePdf) => piezas.some(({ negrita }) => negrita);
  // Los autores pueden ir en el mismo tamaño.
  const esDeOtro = (linea: LineaDePdf) =>
    tieneNegrita(linea) !== tieneNegrita(primera) && /^\p{Lu}.* /u.test(linea.texto);
  // El título de un índice, mucho más abajo, también.
  const vaLejos = (linea: LineaDePdf, i: number) => portada[i - 1]!.y - linea.y > LO_QUE_BAJA_UN_TITULO * tam;
  // Lo que sigue al nombre de un programa, en otra letra, puede medir algo menos.
  const sigueEnOtraLetra = (linea: LineaDePdf) => linea.tam > 0.95 * tam && /^\p{Ll}{2}/u.test(linea.texto);
  const otra = portada.findIndex(
    (linea, i) =>
      i > desde && ((linea.tam !== tam && !sigueEnOtraLetra(linea)) || esDeOtro(linea) || vaLejos(linea, i)),
  );
  const todas = portada.slice(desde, otra === -1 ? undefined : otra);
  // Ni «Vocabulario», debajo de «Genética», si ya es el de lo que sigue.
  const [deAntes, ultima] = [todas.at(-2), todas.at(-1)!];
  const hayDos =
    deAntes?.x === ultima.x &&
    !FALTA_ALGO.test(deAntes.texto.toLowerCase()) &&
    encabezaSuTexto({ linea: ultima, anterior: deAntes, siguiente: portada[otra] });
  const suyas = hayDos ? todas.slice(0, -1) : todas;
  const titulo = suyas.map(({ texto }) => texto).reduce(unirLineas);
  // «Tema 1: La célula» puede llevar además el suyo delante: «1 Tema 1: La célula».
  const clave = claveDeTitulo(titulo).replace(/^(?:\d+ )+/, "");
  // El apartado «El paquete», o la «A» de un índice de palabras, están escritos en su página.
  const esDeOtraPagina = (marcador: Marcador, pagina: number) =>
    pagina !== cual && estaEnAlguna(marcador, paginas[pagina] ?? []);
  const yaEsta = [...marcadores].some(([pagina, suyos]) =>
    suyos.some(
      (marcador) =>
        (claveDeTitulo(marcador.titulo) === clave || estaEnAlguna(marcador, todas)) &&
        !esDeOtraPagina(marcador, pagina),
    ),
  );
  const esTitulo = /\p{L}{3}/u.test(titulo) && titulo.length <= LARGO_DE_TITULO;
  if (yaEsta || !esTitulo) return [];
  const comoMarcador = (texto: string, { x, y }: LineaDePdf) => ({ titulo: texto, nivel: 1, sitio: { x, y: y + tam } });
  return [comoMarcador(titulo, primera), ...(hayDos ? [comoMarcador(ultima.texto, ultima)] : [])];
}

/** «BORRADOR», en letras enormes, se pinta encima de lo que dice la página. */
const estaDebajoDe = (grande: LineaDePdf, { x, fin, y, tam }: LineaDePdf): boolean =>
  tam < grande.tam / 2 && y > grande.y && y < grande.y + 0.6 * grande.tam && x < grande.fin && fin > grande.x;

/** El de un artículo de matemáticas va en la letra de su texto. */
function enMayusculas(
  paginas: readonly (readonly LineaDePdf[])[],
  deLaPortada: readonly Marcador[],
): readonly Marcador[] {
  const suyas = tituloEnMayusculas(paginas);
  const [primera] = suyas;
  const yaEsta = deLaPortada.some((marcador) => estaEnAlguna(marcador, suyas));
  if (!primera || yaEsta) return [];
  const { x, y, tam } = primera;
  return [{ titulo: suyas.map(({ texto }) => texto).reduce(unirLineas), nivel: 1, sitio: { x, y: y + tam } }];
}

/** Lo que un apartado en negrita es más grande que el texto, como poco. */
const DE_APARTADO = 1.05;
/** De lo que va en la letra de unos títulos, lo que han de decir los marcadores para que lo demás también lo sea. */
const CASI_TODOS = 0.6;
/** Los renglones de un mismo título van más juntos que dos títulos seguidos. */
const LO_QUE_SEPARA_DOS = 1.8;
const APARTADO_SIN_NUMERO = /^[¿¡]?\p{Lu}(?!.*(?: \.){3}).*[^.,:;\d]$/u;

/** Un renglón en negrita mayor que el texto. */
interface EnGrande {
  readonly linea: LineaDePdf;
  readonly anterior: LineaDePdf | undefined;
  readonly siguiente: LineaDePdf | undefined;
  readonly pagina: number;
  /** El que le dan los marcadores, si lo dicen. */
  readonly nivel: number | undefined;
}

const encabezaSuTexto = ({ linea, anterior, siguiente }: Pick<EnGrande, "linea" | "anterior" | "siguiente">): boolean =>
  !linea.alLado &&
  linea.celda === undefined &&
  (!anterior || anterior.tam !== linea.tam || Math.abs(anterior.y - linea.y) > LO_QUE_SEPARA_DOS * linea.tam) &&
  APARTADO_SIN_NUMERO.test(linea.texto) &&
  linea.texto.length <= LARGO_DE_TITULO &&
  siguiente !== undefined &&
  siguiente.tam < linea.tam &&
  siguiente.y < linea.y &&
  siguiente.y > linea.y - 4 * linea.tam &&
  Math.abs(siguiente.x - linea.x) < 4 * linea.tam;

const BASTANTES_CALLADOS = 3;

/** Los títulos de las letras que el índice se calla enteras, como las de dentro de sus apartados. Los de la portada no lo son. */
function losCallados(grandes: readonly EnGrande[], paginas: readonly (readonly LineaDePdf[])[]) {
  const dichos = grandes.filter(({ nivel }) => nivel !== undefined);
  if (dichos.length < 2) return [];
  const dentro = new Set(grandes.slice(grandes.indexOf(dichos[0]!)));
  const deDichos = new Set(dichos.map(({ linea }) => linea.tam));
  const escritos = Map.groupBy(paginas.flat(), ({ tam }) => tam);
  return [...Map.groupBy(grandes, ({ linea }) => linea.tam)].flatMap(([tam, suyos]) => {
    const titulos = new Set(suyos.filter(encabezaSuTexto).map(({ linea }) => linea.texto)).size;
    const todos = escritos.get(tam)!.filter(({ texto }) => /\p{L}{3}/u.test(texto)).length;
    if (deDichos.has(tam) || titulos < BASTANTES_CALLADOS || titulos < CASI_TODOS * todos) return [];
    const deFuera = dichos.flatMap(({ linea, nivel }) => (linea.tam > tam ? nivel! : []));
    const nivel = deFuera.length > 0 ? Math.min(NIVELES, Math.max(...deFuera) + 1) : 1;
    return suyos.filter((uno) => dentro.has(uno) && encabezaSuTexto(uno)).map((uno) => ({ ...uno, nivel }));
  });
}

/**
 * Los agradecimientos, el resumen o el índice de una tesis tampoco están, pero cada uno empieza su página en la letra de los
 * capítulos, aunque no vaya en negrita.
 */
function losDeSuPagina(paginas: readonly (readonly LineaDePdf[])[], marcadores: Marcadores, cuerpo: number) {
  const deCapitulo = new Map<number, number[]>();
  for (const [pagina, suyos] of marcadores) {
    for (const { titulo, nivel } of suyos) {
      const clave = claveSinNumero(titulo);
      const linea = paginas[pagina]?.find(({ texto }) => claveSinNumero(texto) === clave);
      if (linea) deCapitulo.set(linea.tam, [...(deCapitulo.get(linea.tam) ?? []), nivel]);
    }
  }
  return paginas.flatMap(([linea, siguiente], pagina) => {
    if (pagina === 0 || !linea || !siguiente) return [];
    const niveles = deCapitulo.get(linea.tam) ?? [];
    const esUno =
      niveles.length > 1 &&
      linea.tam > DE_PORTADA * cuerpo &&
      !linea.enNegrita &&
      APARTADO_SIN_NUMERO.test(linea.texto) &&
      !PIE.test(linea.texto) &&
      siguiente.tam < linea.tam &&
      siguiente.y < linea.y;
    const yaEsta = (marcadores.get(pagina) ?? []).some((marcador) => estaEscrito(marcador, [linea]));
    return esUno && !yaEsta ? [{ linea, pagina, nivel: Math.min(...niveles) }] : [];
  });
}

/**
 * LaTeX no lleva al índice los apartados sin número, «Referencias», pero los escribe en la letra de los demás. Delante del
 * primero que sí lleva puede haber una portada, con el autor y la fecha en esa misma letra.
 */
export function conLosSinNumero(
  marcadores: Marcadores,
  paginas: readonly (readonly LineaDePdf[])[],
  cuerpo: number,
): Marcadores {
  const grandes = paginas.flatMap((lineas, pagina) => {
    // Los del índice de la página dos no dicen cómo se escriben los apartados.
    const suyos = marcadores.get(pagina) ?? [];
    const niveles = new Map(
      suyos.flatMap(({ titulo, nivel }) =>
        [claveSinNumero(titulo), sinLetra(claveSinNumero(titulo))].map((clave) => [clave, nivel] as const),
      ),
    );
    const nivelDe = (texto: string) => niveles.get(claveSinNumero(texto)) ?? niveles.get(claveDeTitulo(texto));
    return lineas.flatMap((linea, i) => {
      const { texto, tam, enNegrita } = linea;
      const esOtraCosa = !/\p{L}{3}/u.test(texto) || DE_INDICE.test(texto);
      if (!enNegrita || tam <= DE_APARTADO * cuerpo || esOtraCosa) return [];
      // Ni el segundo renglón de un título ni lo que lleva uno mayor debajo, «Capítulo 2», son otro.
      const vaSolo =
        !linea.alLado &&
        linea.celda === undefined &&
        [lineas[i - 1], lineas[i + 1]].every((otra, debajo) => {
          if (!otra || otra.tam < tam) return true;
          const esDeOtro = !debajo && nivelDe(otra.texto) !== undefined;
          return Math.abs(otra.y - linea.y) > (esDeOtro ? LO_QUE_SEPARA_DOS : 4) * tam;
        });
      return [
        {
          linea,
          anterior: lineas[i - 1],
          siguiente: lineas[i + 1],
          pagina,
          vaSolo,
          nivel: nivelDe(texto),
        },
      ];
    });
  });
  const suyos = new Map(marcadores);
  const anadir = (pagina: number, { texto, x, y, tam }: LineaDePdf, nivel: number) =>
    suyos.set(pagina, [...(suyos.get(pagina) ?? []), { titulo: texto, nivel, sitio: { x, y: y + tam } }]);
  const primero = grandes.findIndex(({ nivel }) => nivel !== undefined);
  // «Resumen» y «Agradecimientos» van en la página dos, delante de todos los del índice.
  const trasLaPortada = grandes.filter(
    (uno, i) => primero !== -1 && (i >= primero || (uno.pagina > 0 && encabezaSuTexto(uno))),
  );
  for (const todos of Map.groupBy(trasLaPortada, ({ linea }) => linea.tam).values()) {
    const dichos = todos.flatMap(({ nivel }) => nivel ?? []);
    const seguros = todos.filter((uno) => uno.nivel !== undefined || encabezaSuTexto(uno)).length;
    if (dichos.length < 2 || seguros < CASI_TODOS * todos.length) continue;
    const veces = Map.groupBy(todos, ({ linea }) => linea.texto);
    // El de un ejemplo, en medio de su recuadro, va más adentro que todos ellos.
    const sitios = todos.flatMap(({ linea, nivel }) => (nivel === undefined ? [] : linea.x));
    const masAdentro = Math.max(...sitios);
    for (const uno of todos) {
      const { linea, pagina, vaSolo, nivel } = uno;
      const { texto, y, tam } = linea;
      const noSeRepite = veces.get(texto)!.length === 1 || encabezaSuTexto(uno);
      const vanAlMargen = masAdentro - Math.min(...sitios) < 4 * tam;
      const vaConEllos = vaSolo && (!vanAlMargen || linea.x < masAdentro + 3 * tam);
      const esOtro = nivel === undefined && vaConEllos && noSeRepite && texto.length <= LARGO_DE_TITULO;
      const deLaPagina = suyos.get(pagina) ?? [];
      // Un marcador que lleva justo ahí lo dice con otras palabras.
      const yaLoDice = deLaPagina.some(({ sitio }) => sitio && Math.abs(sitio.y - y) < 3 * tam);
      if (!esOtro || yaLoDice || !APARTADO_SIN_NUMERO.test(texto)) continue;
      anadir(pagina, linea, Math.min(...dichos));
    }
  }
  for (const { linea, pagina, nivel } of losCallados(grandes, paginas)) anadir(pagina, linea, nivel);
  for (const { linea, pagina, nivel } of losDeSuPagina(paginas, marcadores, cuerpo)) anadir(pagina, linea, nivel);
  return suyos;
}
