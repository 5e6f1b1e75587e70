import { quitarDestacado } from "../../destacado.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { ladosDe } from "../renglones/margen.ts";

/** Word puede escribirla muy abierta: «3 | P á g i n a». */
const PAGINA = "(?:p ?[áàa] ?[gx] ?(?:i ?n ?a|e|\\.)?|seite|hoja(?= ?\\d+ de)|slide|diapositiva)?";
/** «12», «- 12 -», «Página 3 de 9», «- Page 3 of 9 -», «3/9». Un Mac le pone delante una comilla que no se ve. */
export const NUMERO_DE_PAGINA = new RegExp(
  `^(?:[-–—] ?)?${PAGINA}\\s*[-–—|"•]?\\s*(\\d{1,4})\\s*(?:(?:de|of|sur|von|di|/)\\s*\\d{1,4})?\\s*[-–—|]?\\s*${PAGINA}$`,
  "i",
);
/** El que va con su cabecera: «4 | Revista de Química», «Examen – Pág. 4», «Ana Gil 4 / 17», «Tarea 2 – Página 4 de 17» o «– Pág. 4/17». */
const NUMERO_CON_TEXTO =
  /(?<!\d)\d{1,4}(?= \/ \d{2,4}$)|(?<=p[áa]g\p{L}*\.? )\d{1,4}(?=(?: de |\/)\d{1,4}$)|(?<=^(?:p\p{L}+\.? )?)\d{1,4}(?= [^\p{L}\p{N}\s] )|(?<= [^\p{L}\p{N}\s] (?:p\p{L}+\.? )?)\d{1,4}$/iu;
/** El que dice que lo es, con lo que sea delante y detrás: «Heros, page 2», «Apuntes de Química, Pág. 1 de 6, Ana Gil». */
const DICE_QUE_LO_ES = /(?<=(?:^|\s)(?:p[áa]g\p{L}*|seite)\.? )\d{1,4}(?=$| (?:de|of|di|von|sur) \d{1,4}(?!\d))/iu;
/** Las de un prólogo: «iv». */
export const EN_ROMANOS = /^[ivxlc]{1,7}$/i;
export const PAGINAS_PARA_REPETIRSE = 3;
/** De las páginas que hay entre la primera y la última en que sale. */
export const PARTE_DE_LAS_PAGINAS = 0.6;

export interface Candidata {
  readonly linea: LineaDePdf;
  readonly pagina: number;
}

export const esNumero = ({ texto }: LineaDePdf) => NUMERO_DE_PAGINA.test(texto) || EN_ROMANOS.test(texto);

function renglonDeEncima(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const arriba = lineas.reduce((mayor, { y }) => Math.max(mayor, y), -Infinity);
  return lineas.filter(({ y }) => y === arriba);
}

const PEGADO = /^\d{1,4}(?=\p{Lu}{2})|(?<=\p{L}{2})\d{1,4}$/u;

/** «46CAPÍTULO 3. REACCIONES…»: si el título es largo, LaTeX no deja hueco entre él y el número de la página. */
export function apartarPegados(paginas: readonly (readonly LineaDePdf[])[]): readonly (readonly LineaDePdf[])[] {
  const deEncima = paginas.map((lineas, pagina) => {
    const suyas = renglonDeEncima(lineas);
    const linea = suyas.find(({ texto }) => PEGADO.test(texto));
    const numero = linea
      ? PEGADO.exec(linea.texto)![0]
      : suyas.map(({ texto }) => NUMERO_DE_PAGINA.exec(texto)?.[1]).find(Boolean);
    return { linea, numero, cuenta: Number(numero) - pagina };
  });
  const cuentas = Map.groupBy(deEncima, ({ cuenta }) => cuenta);
  return paginas.map((lineas, pagina) => {
    const { linea, numero = "", cuenta } = deEncima[pagina]!;
    if (!linea || cuentas.get(cuenta)!.length < PAGINAS_PARA_REPETIRSE) return lineas;
    const { texto, x, fin } = linea;
    const corte = texto.startsWith(numero) ? numero.length : texto.length - numero.length;
    const medio = x + ((fin - x) * corte) / texto.length;
    const partes = [
      { ...linea, piezas: undefined, texto: texto.slice(0, corte), fin: medio },
      { ...linea, piezas: undefined, texto: texto.slice(corte), x: medio },
    ];
    return lineas.flatMap((una) => (una === linea ? partes : [una]));
  });
}

/** Unas diapositivas llevan su número en un rincón y, como las que abren un apartado no cuentan, no es el de su página. */
export function numerosDelRincon(paginas: readonly (readonly LineaDePdf[])[]): LineaDePdf[] {
  const pie = paginas.flat().reduce((menor, { y }) => Math.min(menor, y), Infinity);
  const alPie = paginas.flatMap((lineas, pagina) =>
    lineas.flatMap((linea) => {
      const numero = linea.y < pie + 2 * linea.tam ? Number(NUMERO_DE_PAGINA.exec(linea.texto)?.[1]) : NaN;
      const vaConElla = (otra: LineaDePdf) => otra !== linea && otra.y === linea.y && esNumero(otra);
      return numero <= pagina + 1 && !lineas.some(vaConElla) ? [{ linea, numero }] : []; // varios son de una tabla
    }),
  );
  const rincones = Map.groupBy(alPie, ({ linea }) => `${Math.round(linea.fin)} ${Math.round(linea.y)}`);
  const escritas = paginas.filter(({ length }) => length > 0).length;
  const bastantes = Math.max(PAGINAS_PARA_REPETIRSE, PARTE_DE_LAS_PAGINAS * escritas);
  return [...rincones.values()].flatMap((suyos) => {
    const suben = suyos.every(({ numero }, i) => i === 0 || numero >= suyos[i - 1]!.numero);
    return suben && suyos.length >= bastantes ? suyos.map(({ linea }) => linea) : [];
  });
}

/** «33%», «50%»… «100%»: lo que unas diapositivas llevan dicho, siempre a la misma altura aunque avance con su barra. */
export function porcentajesDeLoDicho(paginas: readonly (readonly LineaDePdf[])[]): LineaDePdf[] {
  const escritos = paginas.flatMap((lineas) => lineas.filter(({ texto }) => /^\d{1,3} ?%$/.test(texto)));
  const alturas = Map.groupBy(escritos, ({ y }) => Math.round(y));
  return [...alturas.values()].flatMap((suyos) => {
    const cuentas = suyos.map(({ texto }) => Number.parseInt(texto, 10));
    const suben = cuentas.every((cuenta, i) => i === 0 || cuenta > cuentas[i - 1]!);
    const bastan = suyos.length >= Math.max(PAGINAS_PARA_REPETIRSE, PARTE_DE_LAS_PAGINAS * paginas.length);
    return suben && bastan && cuentas.at(-1) === 100 ? suyos : [];
  });
}

/** El texto puede llegar hasta el número de su página, que entonces sólo se conoce por estar donde los de las demás. */
export function numerosQueTocan(
  paginas: readonly (readonly LineaDePdf[])[],
  sobran: ReadonlySet<LineaDePdf>,
): readonly LineaDePdf[] {
  const alPie = paginas.flatMap((lineas, pagina) => {
    const abajo = Math.min(...lineas.map(({ y }) => y));
    const [linea, otra] = lineas.filter(({ y }) => y === abajo);
    const numero = NUMERO_DE_PAGINA.exec(linea?.texto ?? "")?.[1];
    const cuenta = numero ? Number(numero) - pagina : EN_ROMANOS.test(linea?.texto ?? "") ? "romano" : null;
    return linea && !otra && cuenta !== null ? [{ linea, cuenta, altura: Math.round(abajo) }] : [];
  });
  const sitios = Map.groupBy(alPie, ({ cuenta, altura }) => `${cuenta} ${altura}`);
  const conocidos = [...sitios.values()].filter(
    (suyos) => suyos.filter(({ linea }) => sobran.has(linea)).length >= PAGINAS_PARA_REPETIRSE,
  );
  // El «iii» del índice puede ser el único del prólogo.
  const alturas = new Set(conocidos.map(([uno]) => uno!.altura));
  const romanos = alPie.filter(({ cuenta, altura }) => cuenta === "romano" && alturas.has(altura));
  return [...conocidos.flat(), ...romanos].map(({ linea }) => linea);
}

/** «3 de 9» puede ir apartado del texto pero encima del pie: sin él, es lo último de su página. */
export function numerosSobreElPie(
  paginas: readonly (readonly LineaDePdf[])[],
  esDelPie: (linea: LineaDePdf) => boolean,
): readonly LineaDePdf[] {
  const ultimos = paginas.flatMap((lineas, pagina) => {
    const demas = lineas.filter((linea) => !esDelPie(linea));
    const linea = demas.reduce<LineaDePdf | undefined>(
      (baja, otra) => (baja && baja.y <= otra.y ? baja : otra),
      undefined,
    );
    const numero = NUMERO_DE_PAGINA.exec(linea?.texto ?? "")?.[1];
    if (!linea || !numero || lineas.every(({ y }) => y >= linea.y)) return [];
    const vaAparte = demas.every((otra) => otra === linea || otra.y > linea.y + 1.5 * linea.tam);
    return vaAparte ? [{ linea, sitio: `${Number(numero) - pagina} ${Math.round(linea.y)}` }] : [];
  });
  return [...Map.groupBy(ultimos, ({ sitio }) => sitio).values()]
    .filter(({ length }) => length >= PAGINAS_PARA_REPETIRSE)
    .flatMap((suyos) => suyos.map(({ linea }) => linea));
}

/** «2-7» es la página 7 del capítulo 2 si va debajo de todo y la siguiente es la «2-8». */
export function numerosPorCapitulo(paginas: readonly (readonly LineaDePdf[])[]): LineaDePdf[] {
  const alPie = paginas.flatMap((lineas, pagina) => {
    const abajo = Math.min(...lineas.map(({ y }) => y));
    const [linea, otra] = lineas.filter(({ y }) => y === abajo);
    const [, capitulo, numero] = /^(\d{1,2}|[A-Z])[-–] ?(\d{1,3})$/.exec(linea?.texto ?? "") ?? [];
    return linea && !otra && numero ? [{ linea, cuenta: `${capitulo} ${Number(numero) - pagina}` }] : [];
  });
  const seguidos = [...Map.groupBy(alPie, ({ cuenta }) => cuenta).values()];
  const losHay = seguidos.some(({ length }) => length >= PAGINAS_PARA_REPETIRSE);
  return losHay ? alPie.map(({ linea }) => linea) : [];
}

/** La portada puede no contar. */
export const esElDeSuPagina = ({ linea, pagina }: Candidata): boolean =>
  [pagina + 1, pagina || 1].includes(Number(NUMERO_DE_PAGINA.exec(linea.texto)?.[1]));

/**
 * El número de su página, solo y debajo de todo, se conoce aunque el documento no tenga más que una o dos; el que dice que
 * lo es, «Pág. 2», también encima y con algo al lado.
 */
export const vaAlPie = (una: Candidata, paginas: readonly (readonly LineaDePdf[])[]): boolean => {
  const { texto, y, tam } = una.linea;
  const loDice = /\p{L}/u.test(texto);
  const otras = paginas[una.pagina]!.filter((otra) => otra !== una.linea && !(loDice && otra.y === y));
  return (
    esElDeSuPagina(una) &&
    (otras.every((otra) => otra.y > y + tam) || (loDice && otras.every((otra) => otra.y < y - tam)))
  );
};

/** En dos páginas, los de encima están a la misma altura, y no los dos donde empieza el texto, como el de una pregunta. */
export const numeranPorEncima = (iguales: readonly Candidata[], paginas: readonly (readonly LineaDePdf[])[]): boolean =>
  iguales.every((una) => {
    const { linea, pagina } = una;
    const debajo = paginas[pagina]!.filter((otra) => otra !== linea);
    return esElDeSuPagina(una) && linea.y === iguales[0]!.linea.y && debajo.every(({ y }) => y < linea.y - linea.tam);
  }) &&
  iguales.some(({ linea, pagina }) => paginas[pagina]!.every((otra) => otra === linea || otra.x < linea.x - linea.tam));

/** «Ana Gil | Las nubes | 3/9»: lo que va en pequeño cuenta las diapositivas, que pueden ocupar varias páginas cada una. */
const DE_CUANTAS = /(?<= )\d{1,4} ?(?=\/ ?\d{1,4}$)/;

/** En letra de título, «Ejemplos - 2» no lleva el número de su página. */
export function queEs({ linea, pagina }: Candidata, cuerpo: number, suNumero = NUMERO_CON_TEXTO): string {
  const { y, tam } = linea;
  const texto = quitarDestacado(linea.texto); // puede llevar la negrita en unas páginas y en otras no
  const numero = NUMERO_DE_PAGINA.exec(texto)?.[1];
  const cual = tam > 1.1 * cuerpo || DICE_QUE_LO_ES.test(texto) ? DICE_QUE_LO_ES : suNumero;
  if (!numero && tam < 0.9 * cuerpo && DE_CUANTAS.test(texto)) {
    return `${Math.round(y / 4)} ${texto.replace(DE_CUANTAS, "")}`;
  }
  const igual = texto.replace(cual, (suyo) => `${Number(suyo) - pagina}`);
  return numero ? `${Number(numero) - pagina}` : `${Math.round(y / 4)} ${EN_ROMANOS.test(texto) ? "romano" : igual}`;
}

const medioDe = (lineas: readonly LineaDePdf[]) => {
  const { x, fin } = ladosDe(lineas);
  return { medio: (x + fin) / 2, ancho: fin - x };
};

/** Un libro puede llevarlo al pie sólo en la página que empieza un capítulo: debajo de todo y justo en medio no es otra cosa. */
export function numerosEnMedioDelPie(
  candidatas: readonly Candidata[],
  paginas: readonly (readonly LineaDePdf[])[],
): LineaDePdf[] {
  const alPie = candidatas.filter((una) => una.linea.texto === `${una.pagina + 1}` && vaAlPie(una, paginas));
  if (alPie.length === 0) return [];
  const todas = paginas.flat();
  const documento = medioDe(todas);
  // Su página puede tener sólo renglones cortos, o un programa que se sale del margen: también vale el medio de los llenos.
  const llenas = todas.filter(({ x, fin }) => fin - x > documento.ancho / 2);
  const medios = Map.groupBy(llenas, ({ x, fin }) => Math.round((x + fin) / 2));
  const [delTexto = NaN] = [...medios].toSorted(([, unas], [, otras]) => otras.length - unas.length)[0] ?? [];
  return alPie.flatMap(({ linea, pagina }) => {
    const suya = medioDe(paginas[pagina]!.filter((otra) => otra !== linea));
    const posibles = [documento.medio, delTexto, suya.ancho > 20 * linea.tam ? suya.medio : NaN];
    return posibles.some((medio) => Math.abs(medio - (linea.x + linea.fin) / 2) < linea.tam / 2) ? [linea] : [];
  });
}

const CON_APELLIDO = /^((?:\p{Lu}[\p{L}’'-]*\.? ){1,2})(\d{1,3})$/u;

/** En muchos trabajos, cada página lleva en su esquina quién lo hizo y su número: «Gil 2». Quién es ya lo dice la primera. */
export function numerosConApellido(paginas: readonly (readonly LineaDePdf[])[]): LineaDePdf[] {
  const deEncima = paginas.flatMap((lineas, pagina) => {
    const [linea, otra] = renglonDeEncima(lineas);
    const [, apellido, numero] = CON_APELLIDO.exec(linea?.texto ?? "") ?? [];
    if (!linea || otra || !apellido) return [];
    const { x, fin } = ladosDe(lineas);
    const estaEnLaEsquina = linea.fin > fin - linea.tam && linea.x > (x + fin) / 2;
    return estaEnLaEsquina ? [{ linea, apellido, cuenta: `${apellido}${Number(numero) - pagina}` }] : [];
  });
  return [...Map.groupBy(deEncima, ({ cuenta }) => cuenta).values()].flatMap((suyas) => {
    if (suyas.length < Math.max(2, Math.min(PAGINAS_PARA_REPETIRSE, paginas.length - 1))) return [];
    const lineas = suyas.map(({ linea }) => linea);
    const yaSeDice = paginas[0]!.some((una) => !lineas.includes(una) && una.texto.includes(suyas[0]!.apellido.trim()));
    return yaSeDice ? lineas : lineas.slice(1);
  });
}
