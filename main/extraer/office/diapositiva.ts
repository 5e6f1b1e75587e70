import { destacarNegritas, destacarPintadas } from "../celdasPintadas.ts";
import { ANCHO_FIJO } from "../codigo.ts";
import {
  type Destacado,
  destacarRotulos,
  escribirSubrayado,
  loQueDestaca,
  ordenarDestacado,
  quitarDestacado,
  signoDeDestacado,
  vaEnNegrita,
  tachar,
} from "../destacado.ts";
import { type Altura, escribirDetras } from "../exponentes.ts";
import { FORMULA_DIBUJADA } from "../formulasPerdidas.ts";
import { numerosDeIsotopo } from "../isotopos.ts";
import {
  BAJAR_DE_RENGLON,
  bloqueDeCodigo,
  type Celda,
  escaparLinea,
  escaparPunto,
  escaparSignos,
  separarCeldas,
  tablaMarkdown,
  unirBloques,
} from "../markdown.ts";
import { estaPintada } from "./celdasEnColor.ts";
import { type Cuadro, ordenarCuadros, tituloSinPlantilla } from "./cuadrosDeDiapositiva.ts";
import type { PuntoDeEsquema } from "./esquema.ts";
import { formasDe } from "./formasDeDiapositiva.ts";
import { formulaEnLinea } from "./formulas.ts";
import { IMAGEN_SIN_LEER } from "../imagenesPerdidas.ts";
import type { Grafico } from "./graficos.ts";
import { FIN_DE_RENGLON, programaEnCelda, seguirRenglones } from "../renglonesDeCelda.ts";
import { escribirNumero, type FormaDeNumero } from "./numeros.ts";
import { type Vinetas, vinetaDe } from "./vinetas.ts";
import { aspectoDe, destacarLaDistinta, fondoDe, resaltarLoQueDiceAlgo } from "./respuestasDeDiapositiva.ts";
import { buscar, leerXml, type Nodo, primero } from "./xml.ts";

export interface Bloque extends Cuadro {
  readonly tipo: "texto" | "lista" | "tabla";
  readonly escrito: string;
  /** El mismo en dos diapositivas que ponen lo mismo en el mismo sitio. */
  readonly rastro?: string;
  /** Cómo se ve, si es un solo párrafo. */
  readonly aspecto?: string;
  readonly enNegrita?: Rotulos;
}

/** Los renglones que van enteros en negrita, por el sitio que ocupan en su bloque. */
type Rotulos = ReadonlyMap<number, string>;

export interface Diapositiva {
  readonly titulo: string;
  readonly bloques: readonly Bloque[];
}

interface Parrafo {
  readonly texto: string;
  readonly nivel: number;
  /** «-» o el número con que se enseña; nada si no es de una lista. */
  readonly marca: string;
  /** Como viene, con sus huecos, si está escrito en letra de ancho fijo. */
  readonly codigo: string | null;
  readonly aspecto?: string;
  readonly enNegrita?: boolean;
}

/** El número de página, la fecha y los pies se repiten en todas y no dicen nada. */
const DE_RELLENO = ["sldNum", "dt", "ftr", "hdr"];
const claseDe = (forma: Nodo) => primero(forma, "p:ph")?.atributos.type;
/** La fecha escrita a mano en la portada, «Curso 23/24», es de lo que dice; la que pone PowerPoint, no. */
const esFechaDePortada = (forma: Nodo, xml: string) =>
  claseDe(forma) === "dt" && xml.includes('type="ctrTitle"') && !primero(forma, "a:fld");

export function diapositivaAMarkdown(
  xml: string,
  esquemas: ReadonlyMap<string, readonly PuntoDeEsquema[]>,
  graficos: ReadonlyMap<string, Grafico>,
  vinetas?: Vinetas,
  letrasDeObjetos: ReadonlyMap<string, readonly string[]> = new Map(),
): Diapositiva {
  const bloques: Bloque[] = [];
  const queDestaca = loQueDestaca(xml);
  let titulo = "";
  for (const { nodo: forma, lugar } of formasDe(leerXml(resaltarLoQueDiceAlgo(xml)))) {
    if (forma.nombre === "p:graphicFrame") {
      const puntos = esquemas.get(primero(forma, "dgm:relIds")?.atributos["r:dm"] ?? "") ?? [];
      if (puntos.length > 0) {
        const escrito = escribirParrafos(puntos.map((punto) => ({ ...punto, marca: "-", codigo: null })));
        bloques.push({ tipo: "lista", escrito });
      }
      for (const escrito of loDeOtroPrograma(forma, letrasDeObjetos)) bloques.push({ tipo: "texto", escrito });
      const grafico = graficos.get(primero(forma, "c:chart")?.atributos["r:id"] ?? "");
      if (grafico?.titulo) bloques.push({ tipo: "texto", escrito: escaparLinea(escaparSignos(grafico.titulo)) });
      const tabla = tablaMarkdown(grafico?.filas ?? filasDeTabla(forma, queDestaca));
      if (tabla) bloques.push({ tipo: "tabla", escrito: tabla });
      continue;
    }
    const clase = claseDe(forma);
    const parrafos = parrafosDe(forma, queDestaca, vinetas);
    if (parrafos.length === 0) continue;
    if (DE_RELLENO.includes(clase ?? "") && !esFechaDePortada(forma, xml)) continue;
    if (!titulo && (clase === "title" || clase === "ctrTitle")) {
      titulo = escaparSignos(quitarDestacado(textoSeguido(parrafos)));
      continue;
    }
    const enNegrita = new Map<number, string>();
    const escrito = escribirParrafos(parrafos, enNegrita);
    const tipo = parrafos.some(({ marca }) => marca !== "") ? "lista" : "texto";
    const { x, y, ancho, alto } = lugar ?? { x: 0, y: 0, ancho: 0, alto: 0 };
    const sitio = lugar && !clase ? { x, y, fin: x + ancho, abajo: y + alto } : undefined;
    const aspecto = parrafos.length === 1 ? `${fondoDe(forma)}${parrafos[0]!.aspecto}` : "";
    bloques.push({ tipo, escrito, rastro: `${x} ${y} ${escrito}`, sitio, letra: letraDe(forma), aspecto, enNegrita });
  }
  const enOrden = conSuRespuesta(quitarLetrasDeDibujo(ordenarCuadros(bloques)));
  const suelto = titulo ? undefined : tituloSinPlantilla(enOrden);
  return {
    titulo: titulo || quitarDestacado(suelto?.escrito ?? ""),
    bloques: destacarEnteros(enOrden.filter((bloque) => bloque !== suelto)),
  };
}

/** Los párrafos enteros en negrita, entre los demás de la diapositiva. */
function destacarEnteros(bloques: readonly Bloque[]): readonly Bloque[] {
  const escritos = bloques.map(({ escrito }) => escrito.split("\n"));
  const renglones = escritos.flat();
  // El que ya no está como se escribió es la respuesta de un test, y ya destaca.
  const vanEnNegrita = bloques.flatMap(({ enNegrita }, i) =>
    escritos[i]!.map((renglon, sitio) => enNegrita?.get(sitio) === renglon),
  );
  const suyos = new Set(vanEnNegrita.flatMap((va, i) => (va ? [i] : [])));
  const destacados = destacarRotulos(renglones, suyos);
  let desde = 0;
  return bloques.map((bloque, i) => {
    const hasta = desde + escritos[i]!.length;
    const escrito = destacados.slice(desde, hasta).join("\n");
    desde = hasta;
    return { ...bloque, escrito };
  });
}

/** Una fórmula, o lo que se ve escrito en una tabla o un esquema que sólo abre el programa con el que se hizo. */
function loDeOtroPrograma(forma: Nodo, letrasDeObjetos: ReadonlyMap<string, readonly string[]>): readonly string[] {
  const objeto = primero(forma, "p:oleObj");
  if (!objeto) return [];
  if (/^(?:Equation|MathType)/.test(objeto.atributos.progId ?? "")) return [FORMULA_DIBUJADA];
  const imagen = primero(forma, "p:pic");
  const suya = (imagen && primero(imagen, "a:blip")?.atributos["r:embed"]) ?? objeto.atributos.spid ?? "";
  const letras = letrasDeObjetos.get(suya)?.map((renglon) => escaparLinea(escaparSignos(renglon))) ?? [];
  return [imagen ? "" : IMAGEN_SIN_LEER, letras.join(BAJAR_DE_RENGLON)].filter(Boolean);
}

/** Cada opción de un test puede ir en su cuadro. */
function conSuRespuesta(bloques: readonly Bloque[]): readonly Bloque[] {
  const destacados = destacarLaDistinta(
    bloques.map(({ escrito }) => escrito),
    bloques.map(({ aspecto = "" }) => aspecto),
  );
  return bloques.map((bloque, i) => ({ ...bloque, escrito: destacados[i]! }));
}

/** Lo que destaca su letra: la más grande y, si son iguales, la negrita. */
const letraDe = (forma: Nodo): number =>
  Math.max(0, ...[...buscar(forma, "a:rPr")].map(({ atributos: { sz, b } }) => Number(sz ?? 0) + Number(b === "1")));

const LETRAS_DE_DIBUJO = 5;

/** La misma letra en muchos cuadros seguidos es la de las piezas de un dibujo, y con una basta. */
function quitarLetrasDeDibujo(bloques: readonly Bloque[]): readonly Bloque[] {
  const sigue = (i: number) =>
    /^(?:- )?\p{L}$/u.test(bloques[i]!.escrito) && bloques[i]!.escrito === bloques[i - 1]?.escrito;
  return bloques.filter((_, i) => {
    if (!sigue(i)) return true;
    let [desde, hasta] = [i, i + 1];
    while (sigue(desde)) desde -= 1;
    while (hasta < bloques.length && sigue(hasta)) hasta += 1;
    return hasta - desde < LETRAS_DE_DIBUJO;
  });
}

const textoSeguido = (parrafos: readonly Parrafo[]) => parrafos.map(({ texto }) => texto).join(" ");

/** Lo de dentro de un punto se sangra lo que ocupa su marca, o Markdown lo pondría fuera. Apunta lo que va entero en negrita. */
function escribirParrafos(parrafos: readonly Parrafo[], rotulos = new Map<number, string>()): string {
  const anchos: number[] = [];
  const renglones = parrafos.flatMap(({ texto, nivel, marca, codigo, aspecto = "", enNegrita }, i) => {
    if (codigo !== null) {
      if (i > 0 && parrafos[i - 1]!.codigo !== null) return [];
      const fin = parrafos.findIndex((otro, j) => j > i && otro.codigo === null);
      const lineas = parrafos.slice(i, fin === -1 ? undefined : fin);
      // Al pulsar el tabulador, PowerPoint baja el renglón de nivel.
      const margen = Math.min(...lineas.map((linea) => linea.nivel));
      const programa = lineas.map((linea) => "\t".repeat(linea.nivel - margen) + linea.codigo!);
      return { escrito: bloqueDeCodigo(programa), aspecto, enNegrita: false };
    }
    const escrito = escaparSignos(marca === "-" ? texto.replace(PUNTO_TECLEADO, "") : texto);
    if (!marca) return { escrito: escaparLinea(escrito), aspecto, enNegrita };
    const sangria = Array.from({ length: nivel }, (_, j) => anchos[j] ?? 2).reduce((suma, ancho) => suma + ancho, 0);
    anchos[nivel] = /^(?:-|\d+[.)])$/.test(marca) ? marca.length + 1 : 0;
    return { escrito: `${" ".repeat(sangria)}${marca} ${escaparPunto(escrito)}`, aspecto, enNegrita };
  });
  const escritos = renglones.map(({ escrito }) => escrito);
  let sitio = 0;
  for (const [i, { escrito, enNegrita }] of renglones.entries()) {
    if (enNegrita) rotulos.set(sitio, escrito);
    // Lo que ocupa, con lo que lo separa del siguiente.
    const siguiente = escritos[i + 1] ?? "";
    sitio += unirBloques([escrito, siguiente]).split("\n").length - siguiente.split("\n").length;
  }
  return unirBloques(
    destacarLaDistinta(
      escritos,
      renglones.map(({ aspecto }) => aspecto),
    ),
  );
}

/** Un salto dentro de un párrafo separa dos cosas, menos si es el de una frase que no cabía. */
const SALTO_DE_RENGLON = /\v+(?!\p{Ll})/u;

const PUNTO_TECLEADO = /^[•▪●◦‣](?!$)\s*/;

function parrafosDe(forma: Nodo, queDestaca: ReadonlySet<Destacado>, vinetas?: Vinetas): Parrafo[] {
  const numerar = contarPuntos();
  const todos = [...buscar(forma, "a:p")];
  const sonDirecciones = sonTodasDirecciones(todos.filter(esCodigo).map(textoTalCual));
  // El punto de una lista numerada puede ser sólo una orden.
  const hayLista = todos.some((parrafo) => primero(parrafo, "a:buAutoNum") && textoDe(parrafo) && !esCodigo(parrafo));
  // Sin diseño no se sabe, y una lista se entiende sin sus puntos peor que un párrafo con uno.
  const delDiseno = vinetas?.(forma);
  const llevaPunto = (parrafo: Nodo, nivel: number) => {
    const vineta = vinetaDe(primero(parrafo, "a:pPr")) ?? delDiseno?.(nivel);
    return vineta ? vineta.nombre !== "a:buNone" : !vinetas;
  };
  return todos.flatMap((parrafo) => {
    const conSignos = textoDe(parrafo, queDestaca);
    const [texto, enNegrita] = [ordenarDestacado(conSignos), vaEnNegrita(conSignos)];
    if (texto === "") return [];
    const nivel = Math.min(4, Number(primero(parrafo, "a:pPr")?.atributos.lvl) || 0);
    const numero = numerar(nivel, primero(parrafo, "a:buAutoNum"));
    const codigo = esCodigo(parrafo) && !(numero && hayLista) && !sonDirecciones ? textoTalCual(parrafo) : null;
    const sinPunto = codigo !== null || !(PUNTO_TECLEADO.test(texto) || llevaPunto(parrafo, nivel));
    const marca = numero ?? (sinPunto ? "" : "-");
    const renglones = marca === "" && codigo === null ? texto.split(SALTO_DE_RENGLON) : [texto];
    return renglones.flatMap((renglon) => {
      const escrito = renglon.replace(/\v+/g, " ").trim();
      return escrito === "" ? [] : { texto: escrito, nivel, marca, codigo, aspecto: aspectoDe(parrafo), enNegrita };
    });
  });
}

/** «grados.ugr.es» y «github.com/apuntes», en la letra de un programa: alguna dice que lo son todas. */
const sonTodasDirecciones = (escritos: readonly string[]): boolean =>
  escritos.every((escrito) => /^(?:https?:\/\/|[\w.+-]+@)?(?:[\w-]+\.)+[a-z]{2,}(?:\/\S*)?$/.test(escrito.trim())) &&
  escritos.some((escrito) => /\w\/\w|@|^www\.|:\/\//.test(escrito));

const FORMAS: Readonly<Record<string, FormaDeNumero>> = { alpha: "letras", roman: "romanos", arabic: "cifras" };

/** Una lista de PowerPoint sólo dice cómo se numera; la cuenta sigue hasta que la corta un punto de otra clase. */
function contarPuntos(): (nivel: number, numeracion: Nodo | undefined) => string | null {
  const cuentas: { clase: string; numero: number }[] = [];
  return (nivel, numeracion) => {
    cuentas.length = Math.min(cuentas.length, nivel + 1);
    const { type: clase = "", startAt = "1" } = numeracion?.atributos ?? {};
    const anterior = cuentas[nivel];
    const numero = anterior?.clase === clase ? anterior.numero + 1 : Number(startAt);
    cuentas[nivel] = { clase, numero };
    const [, forma = "", mayusculas, cierre = ""] = /^(alpha|roman|arabic)(?:Lc|(Uc))?(\w*)/.exec(clase) ?? [];
    if (!forma) return null;
    const escrito = escribirNumero(numero, FORMAS[forma]!, mayusculas !== undefined);
    if (cierre === "ParenBoth") return `(${escrito})`;
    return `${escrito}${cierre === "ParenR" ? ")" : "."}`;
  };
}

function textoDe(parrafo: Nodo, queDestaca: ReadonlySet<Destacado> = new Set()): string {
  const trozos = ponerMasaDelante(trozosDe(parrafo, queDestaca));
  let texto = "";
  for (let i = 0; i < trozos.length; i++) {
    const { escrito, altura } = trozos[i]!;
    const abajo = trozos[i + 1]?.altura === -1 ? trozos[i + 1]!.escrito : undefined;
    const detras = quitarDestacado(trozos[abajo === undefined ? i + 1 : i + 2]?.escrito ?? "");
    const vaEnAlto = altura === 1;
    const esPotencia = vaEnAlto && abajo === undefined && /[\p{L}\p{N})\]]$/u.test(quitarDestacado(texto));
    const deIsotopo = vaEnAlto && !esPotencia ? numerosDeIsotopo(detras, escrito, abajo) : "";
    if (deIsotopo && abajo !== undefined) i += 1;
    texto += deIsotopo || escribirDetras(texto, trozos[i - 1]?.altura ?? 0, escrito, altura);
  }
  return texto
    .replace(/[^\S\v]+/g, " ")
    .replace(/ ?(\v) ?/g, "$1")
    .trim();
}

/** De un isótopo hay quien teclea primero el número de abajo. */
const ponerMasaDelante = (trozos: readonly Trozo[]): readonly Trozo[] =>
  trozos.map((trozo, i) => {
    const esDeAbajo = (j: number) =>
      trozos[j]?.altura === -1 &&
      trozos[j + 1]?.altura === 1 &&
      numerosDeIsotopo(quitarDestacado(trozos[j + 2]?.escrito ?? ""), trozos[j + 1]!.escrito, trozos[j]!.escrito) !==
        "";
    if (esDeAbajo(i)) return trozos[i + 1]!;
    return esDeAbajo(i - 1) ? trozos[i - 1]! : trozo;
  });

interface Trozo {
  escrito: string;
  readonly altura: Altura;
}

/** El texto del párrafo, partido donde cambia de altura. El número de la diapositiva no dice nada. */
function trozosDe(parrafo: Nodo, queDestaca: ReadonlySet<Destacado>): Trozo[] {
  const trozos: Trozo[] = [];
  for (const trozo of buscar(parrafo, "a:r", "a:fld", "a:br", "m:oMath")) {
    if (trozo.atributos.type === "slidenum") continue;
    const letra = primero(trozo, "a:rPr")?.atributos ?? {};
    const altura = Math.sign(Number(letra.baseline) || 0) as Altura;
    const seguido =
      trozo.nombre === "a:br" ? "\v" : trozo.nombre === "m:oMath" ? formulaEnLinea(trozo) : textoDelTrozo(trozo);
    const escrito = altura === 0 && trozo.nombre === "a:r" ? destacar(seguido, letra, queDestaca) : seguido;
    const anterior = trozos.at(-1);
    if (anterior?.altura === altura) anterior.escrito += escrito;
    else trozos.push({ escrito, altura });
  }
  return trozos;
}

function destacar(
  texto: string,
  { b, u, i, strike = "noStrike" }: Nodo["atributos"],
  queDestaca: ReadonlySet<Destacado>,
): string {
  const suyos = { negrita: b === "1", subrayado: u !== undefined && u !== "none", cursiva: i === "1" };
  return [...queDestaca]
    .filter((uno) => suyos[uno])
    .reduce(
      (escrito, uno) => signoDeDestacado(uno, true) + escrito + signoDeDestacado(uno, false),
      strike === "noStrike" ? (suyos.subrayado ? escribirSubrayado(texto) : texto) : tachar(texto),
    );
}

function esCodigo(parrafo: Nodo): boolean {
  const trozos = [...buscar(parrafo, "a:r", "m:oMath")];
  const letraDe = (trozo: Nodo) => primero(trozo, "a:latin")?.atributos.typeface ?? "";
  return trozos.length > 0 && trozos.every((trozo) => ANCHO_FIJO.test(letraDe(trozo)));
}

const textoTalCual = (parrafo: Nodo) =>
  [...buscar(parrafo, "a:r", "a:br")].map((trozo) => (trozo.nombre === "a:br" ? "\n" : textoDelTrozo(trozo))).join("");

const textoDelTrozo = (trozo: Nodo) => primero(trozo, "a:t")?.texto ?? "";

/** En una tabla y en las notas sólo son de una lista los párrafos que lo dicen. */
const SIN_DISENO: Vinetas = () => () => undefined;

const enRenglones = (parrafos: readonly Parrafo[]): string =>
  parrafos
    .map(({ texto, marca }) => (marca === "-" ? `• ${texto.replace(PUNTO_TECLEADO, "")}` : `${marca} ${texto}`.trim()))
    .join(FIN_DE_RENGLON);

function textoDeCelda(parrafos: readonly Parrafo[]): string {
  const codigo = parrafos.flatMap((parrafo) => parrafo.codigo ?? []);
  const esUnPrograma = parrafos.length > 0 && codigo.length === parrafos.length;
  return esUnPrograma ? programaEnCelda(codigo.join("\n")) : enRenglones(parrafos);
}

/** Las celdas unidas vienen otra vez, vacías, en cada hueco que ocupa la que manda. */
function filasDeTabla(marco: Nodo, queDestaca: ReadonlySet<Destacado>): string[][] {
  const [pintadas, enNegrita] = [new Set<Celda>(), new Set<Celda>()];
  const filas = Array.from(buscar(marco, "a:tr"), (fila) =>
    [...buscar(fila, "a:tc")]
      .filter(({ atributos }) => !atributos.hMerge && !atributos.vMerge)
      .map((nodo) => {
        const parrafos = parrafosDe(nodo, queDestaca, SIN_DISENO);
        const celda: Celda = {
          texto: textoDeCelda(parrafos),
          ancho: Number(nodo.atributos.gridSpan) || 1,
          alto: Number(nodo.atributos.rowSpan) || 1,
        };
        if (estaPintada(nodo)) pintadas.add(celda);
        if (parrafos.every((parrafo) => parrafo.enNegrita)) enNegrita.add(celda);
        return celda;
      }),
  );
  return separarCeldas(destacarNegritas(destacarPintadas(filas, pintadas), enNegrita));
}

/** Lo que el profesor escribió debajo de la diapositiva. */
export function notasDeOrador(xml: string): string {
  const formas = [...buscar(leerXml(xml), "p:sp")].filter((forma) => !DE_RELLENO.includes(claseDe(forma) ?? ""));
  const textoDeFormas = (elegidas: readonly Nodo[]) =>
    elegidas
      .map((forma) => seguirRenglones(enRenglones(parrafosDe(forma, loQueDestaca(xml), SIN_DISENO))))
      .filter((texto) => texto !== "")
      .join(" ");
  return textoDeFormas(formas.filter((forma) => claseDe(forma) === "body")) || textoDeFormas(formas);
}
