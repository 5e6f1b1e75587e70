import { PIE } from "../../pies.ts";
import { type Trozo, TROZOS_DE_UNA_PAGINA } from "../trozo.ts";
import type { Dibujado } from "../dibujos/dibujos.ts";
import { buscarRejas } from "../tablas/rejas.ts";
import { dibujosDePocosTrazos } from "../dibujos/dePocosTrazos.ts";
import { esquemasDeRayas } from "../dibujos/esquemasDeRayas.ts";
import { acabaUnaLista } from "../dibujos/puntosDeLista.ts";
import { figurasQueFaltan } from "../dibujos/figurasQueFaltan.ts";
import { dibujosDeTrazos, LARGO_DE_ROTULO, type Renglon, rodeaUnTexto } from "../dibujos/imagenesSinLeer.ts";
import { sinFranjas, sinMarcos } from "../dibujos/sinMarcos.ts";
import { masFrecuente } from "../renglones/masFrecuente.ts";
import { cabeEn, JUNTO_A_SU_TRAZO, juntar, seTocan } from "../dibujos/torcidos.ts";
import { type Raya, RAYAS_DE_UNA_PAGINA, type Sitio, sitioDeRaya } from "../dibujos/trazados.ts";
import { NUMEROS_DE_UN_EJE } from "./ejes.ts";

/** Un dibujo hecho de trazos, y lo que ocupa cada uno de sus rótulos. */
export interface DibujoConRotulos {
  readonly sitio: Sitio;
  readonly rotulos: readonly Sitio[];
}

interface RenglonDePagina extends Renglon {
  readonly paso: null;
  /** Lo que ocupa de alto, si va de lado, como el nombre de un eje. */
  readonly alto?: number;
}

/** Lo menos que ocupa un signo, en letras: la «v» que lleva encima su flecha puede llegar sin ancho. */
export const LO_MENOS = 0.2;

/** Lo que va seguido en un renglón, sin más hueco que el de dos palabras. */
function renglonesDe(trozos: readonly Trozo[]): readonly RenglonDePagina[] {
  const renglones: RenglonDePagina[] = [];
  for (const { str, width, transform } of trozos) {
    if (!str.trim()) continue;
    const [, sube = 0, baja = 0, tam = 0, x = 0, y = 0] = transform;
    if (Math.abs(baja) > Math.abs(tam)) {
      const suTam = Math.abs(baja);
      const [desde, abajo] = sube > 0 ? [x - suTam, y] : [x, y - width];
      renglones.push({
        texto: str.trim(),
        x: desde,
        fin: desde + suTam,
        y: abajo,
        tam: suTam,
        paso: null,
        alto: width,
      });
      continue;
    }
    const ultimo = renglones.at(-1);
    const [fin, texto] = [x + Math.max(width, LO_MENOS * tam), str.trim()];
    const sigue = ultimo && Math.abs(ultimo.y - y) < 0.5 * tam && x > ultimo.x && x - ultimo.fin < 0.75 * tam;
    if (sigue && ultimo.alto === undefined) {
      renglones.pop();
      renglones.push({ ...ultimo, texto: `${ultimo.texto} ${texto}`, fin: Math.max(ultimo.fin, fin) });
    } else renglones.push({ texto, x, fin, y, tam, paso: null });
  }
  return renglones;
}

/** La marca de un apartado, «a)» o «2.», es del texto aunque su dibujo vaya al lado. */
const ES_MARCA = /^(?:\(?[\p{L}\d]{1,2}\)|\d{1,2}\.|[•◦▪–-])(?:\s|$)/u;
/** Lo que crece al menos la letra de un título al lado de la del texto. */
const DE_TITULO = 1.25;

function letraDelTexto(renglones: readonly Renglon[]): number {
  const largos = new Map<number, number>();
  for (const { texto, tam } of renglones) largos.set(tam, (largos.get(tam) ?? 0) + texto.length);
  return masFrecuente(largos);
}

/** A un lado de su trazo, un rótulo puede quedar más lejos, en letras. */
const A_UN_LADO = 1.5;
const RENGLON_DE_TEXTO = 30;

const frasesDe = (renglones: readonly Renglon[]): readonly Sitio[] =>
  renglones
    .filter(({ texto }) => texto.length > RENGLON_DE_TEXTO)
    .map(({ x, fin, y, tam }) => ({ x, y, ancho: fin - x, alto: 0.7 * tam }));

/** El último renglón de un párrafo es corto, y está justo debajo de otro que empieza donde él; un título, justo encima. */
const esDeUnParrafo = ({ x, fin, y, tam }: Renglon, renglones: readonly Renglon[]): boolean =>
  renglones.some((otro) => {
    const sube = (otro.y - y) / tam;
    if (Math.abs(sube) < 0.2) {
      return otro.texto.length > LARGO_DE_ROTULO && Math.max(otro.x - fin, x - otro.fin) < 3 * tam;
    }
    const vaSeguido = sube > -1.3 && sube < 2 && Math.abs(otro.x - x) < 2 * tam;
    return vaSeguido && otro.texto.length > RENGLON_DE_TEXTO;
  });

/**
 * Los dibujos de una página, cada uno con los rótulos que lo rodean. Se buscan antes de leer ninguna fórmula, ninguna tabla ni
 * ningún renglón: lo escrito en ellos no es de ninguno.
 */
export function dibujosConRotulos(pintado: Dibujado, trozos: readonly Trozo[]): readonly DibujoConRotulos[] {
  const { torcidos, rayas, cajas, escaneada } = pintado;
  const sonMuchos = trozos.length > TROZOS_DE_UNA_PAGINA || torcidos.length > RAYAS_DE_UNA_PAGINA;
  if (escaneada || sonMuchos || torcidos.length + rayas.length + cajas.length === 0) return [];
  const renglones = renglonesDe(trozos);
  const frases = frasesDe(renglones);
  const dibujado = sinMarcos(sinFranjas(pintado), frases);
  const marcos = pintado.cajas.filter((caja) => !dibujado.cajas.includes(caja)).map(sitioDeRaya);
  const trazos = [...dibujado.torcidos, ...dibujado.rayas.map(sitioDeRaya), ...dibujado.cajas.map(sitioDeRaya)];
  const cuerpo = letraDelTexto(renglones);
  const escritos = renglones.map((renglon) => {
    const { texto, x, fin, y, tam, alto = 0.9 * tam } = renglon;
    return { renglon, texto, x, y: y - 0.2 * tam, ancho: fin - x, alto, tam };
  });
  const queFaltan = figurasQueFaltan(pintado.rayas, escritos);
  const rotulosPosibles = escritos.filter(
    ({ renglon, texto, tam }) =>
      texto.replaceAll(" ", "").length < LARGO_DE_ROTULO &&
      tam < DE_TITULO * cuerpo &&
      !PIE.test(texto) &&
      !ES_MARCA.test(texto) &&
      !esDeUnParrafo(renglon, renglones),
  );
  const dibujos = [...dibujosDeTrazos(dibujado, trozos, renglones)];
  const esquemas = [
    ...esquemasDeRayas(dibujado, rotulosPosibles),
    ...dibujosDePocosTrazos(dibujado, escritos, buscarRejas(dibujado.rayas, 1)),
  ];
  for (const esquema of esquemas) {
    const conOtro = dibujos.some((otro) => seTocan(otro, esquema));
    if (!conOtro && !rodeaUnTexto(esquema, trozos, true, dibujado.torcidos)) dibujos.push(esquema);
  }
  const sinTabla = dibujos.filter((dibujo) => !llevaUnaTabla(dibujo, dibujado, trozos));
  if (sinTabla.length === 0) return queFaltan;
  const sueltos = loSuelto(dibujado, rotulosPosibles);
  const conLosSuyos = sinTabla.map((entero) => {
    const sitio = conLoSuelto(conSuCuadricula(entero, dibujado.rayas), sueltos, frases);
    const suyos = trazos.filter((trazo) => cabeEn(trazo, sitio));
    const cerca = rotulosPosibles.filter((rotulo) => {
      const lejos = JUNTO_A_SU_TRAZO * rotulo.tam;
      const deLado = (A_UN_LADO - JUNTO_A_SU_TRAZO) * rotulo.tam;
      const ancho = { ...rotulo, x: rotulo.x - deLado, ancho: rotulo.ancho + 2 * deLado };
      return suyos.some((trazo) => seTocan(trazo, ancho, lejos));
    });
    // Lo que sigue en su renglón, ya lejos del dibujo, es de un texto que va a su lado; lo de un recuadro con texto, de él.
    const esDeFuera = (rotulo: (typeof escritos)[number]) =>
      acabaUnaLista(
        rotulo,
        escritos.filter((otro) => !cerca.includes(otro)),
        pintado.puntos,
      ) ||
      marcos.some((marco) => cabeEn(rotulo, marco) && !seTocan(sitio, marco, 0)) ||
      escritos.some(
        (otro) =>
          !cerca.includes(otro) &&
          otro.texto.length > LARGO_DE_UN_NOMBRE &&
          Math.abs(otro.y - rotulo.y) < 1 &&
          seTocan(otro, rotulo, vaEnSuRenglon(sitio, rotulo) ? Infinity : 2 * rotulo.tam),
      );
    const estaDentro = (rotulo: (typeof escritos)[number]) => {
      const { x, y, ancho, alto } = rotulo;
      const medio = { x: x + ancho / 2, y, ancho: 0, alto };
      return seTocan(vaEnSuRenglon(sitio, rotulo) ? medio : rotulo, sitio, 0);
    };
    const rotulos = cerca.filter((rotulo) => estaDentro(rotulo) || !esDeFuera(rotulo));
    const conEjes = [...rotulos, ...ejeDeDebajo(sitio, rotulos, rotulosPosibles)];
    return { sitio, rotulos: [...conEjes, ...nombresDeEjes(sitio, conEjes, rotulosPosibles)] };
  });
  const cabeLoEscrito = ({ sitio, rotulos }: DibujoConRotulos) => {
    const suyos = trozos.filter((trozo) => [sitio, ...rotulos].some((uno) => seTocan(sitioDeTrozo(trozo), uno, 0)));
    return suyos.reduce((suma, { str }) => suma + str.replace(/\P{L}/gu, "").length, 0) < LETRAS_DE_UN_DIBUJO;
  };
  const enteros = juntarDibujos(conLosSuyos, trozos, renglones)
    .filter(cabeLoEscrito)
    .map((dibujo) => {
      const unidas = cajasQueUne(dibujo.sitio, pintado.cajas);
      // El nombre de una flecha corta pisa las cajas que une.
      const pisan = rotulosPosibles.filter((rotulo) => unidas.some((caja) => seTocan(rotulo, caja, 0)));
      const conSusCajas = { ...dibujo, rotulos: [...dibujo.rotulos, ...unidas, ...pisan] };
      return cabeLoEscrito(conSusCajas) ? conSusCajas : dibujo;
    });
  return [...enteros, ...queFaltan.filter(({ sitio }) => !enteros.some((otro) => seTocan(otro.sitio, sitio)))];
}

/** Las flechas de un mapa van de una caja a otra, y lo escrito en cada una es suyo entero, aunque un renglón sea tan largo como una frase. */
function cajasQueUne(sitio: Sitio, cajas: readonly Raya[]): readonly Sitio[] {
  const suyas = cajas.map(sitioDeRaya).filter((caja) => seTocan(caja, sitio, HASTA_SU_CAJA) && !cabeEn(sitio, caja));
  const vanSueltas = suyas.every((una, i) => suyas.slice(0, i).every((otra) => !seTocan(una, otra)));
  return suyas.length > 1 && vanSueltas ? suyas : [];
}

/** Lo que puede faltar entre la punta de una flecha y la caja a la que va. */
const HASTA_SU_CAJA = 3;

/** Lo más alta que es, en letras, una imagen que va en un renglón, como la firma entre «Firmado:» y su fecha. */
const DE_UN_RENGLON = 3;
const vaEnSuRenglon = (sitio: Sitio, { tam }: { readonly tam: number }): boolean => sitio.alto < DE_UN_RENGLON * tam;

const ES_NUMERO = /^[−-]?\d[\d.,]*$/;

/** El nombre de un eje es más corto: «h(t)». */
const LARGO_DE_UN_NOMBRE = 8;

/** Lo que puede quedar el eje de debajo de la última raya, en letras. */
const HASTA_SU_EJE = 1.5;

/** Debajo de una gráfica que tiene los números de un eje a su lado van los del otro, o unos nombres, todos igual de separados. */
function ejeDeDebajo<T extends Sitio & { readonly texto: string; readonly tam: number }>(
  { x, y, ancho }: Sitio,
  rotulos: readonly T[],
  posibles: readonly T[],
): readonly T[] {
  const alLado = rotulos.filter((uno) => ES_NUMERO.test(uno.texto) && uno.x + uno.ancho < x);
  if (alLado.length < NUMEROS_DE_UN_EJE) return [];
  const debajo = posibles.filter((uno) => {
    const baja = y - uno.y - uno.alto;
    return baja > 0 && baja < HASTA_SU_EJE * uno.tam && uno.x > x - uno.tam && uno.x + uno.ancho < x + ancho + uno.tam;
  });
  const centros = debajo.map((uno) => uno.x + uno.ancho / 2).toSorted((uno, otro) => uno - otro);
  const pasos = centros.slice(1).map((centro, i) => centro - centros[i]!);
  const vanIguales = Math.max(...pasos) - Math.min(...pasos) < 0.5 * (debajo[0]?.tam ?? 0);
  return debajo.length >= NUMEROS_DE_UN_EJE && vanIguales ? debajo.filter((uno) => !rotulos.includes(uno)) : [];
}

/** En una gráfica, los nombres de los ejes y su título van en medio de cada lado, más allá de los números. */
function nombresDeEjes<T extends Sitio & { readonly texto: string; readonly tam: number }>(
  { x, y, ancho, alto }: Sitio,
  rotulos: readonly T[],
  posibles: readonly T[],
): readonly T[] {
  const numeros = rotulos.filter(({ texto }) => ES_NUMERO.test(texto));
  if (numeros.length < NUMEROS_DE_UN_EJE) return [];
  const conNumeros = numeros.reduce<Sitio>(juntar, { x, y, ancho, alto });
  return posibles.filter((uno) => {
    const enMedioDe = (lado: number, suyo: number, largo: number) => Math.abs(lado - suyo - largo / 2) < 0.05 * largo;
    const centrado = enMedioDe(uno.x + uno.ancho / 2, x, ancho) || enMedioDe(uno.y + uno.alto / 2, y, alto);
    return centrado && !/^[−-]?\d/.test(uno.texto) && !rotulos.includes(uno) && seTocan(uno, conNumeros, 1.2 * uno.tam);
  });
}

/** Con más, lo que hay en él es una página entera o una chuleta, y se lee como texto. */
const LETRAS_DE_UN_DIBUJO = 250;

const CELDAS_DE_UNA_TABLA = 4;

/**
 * Una tabla con una flecha o con una celda partida en dos sigue siendo una tabla: más de la mitad de sus celdas dice algo. En un
 * cuadrado de números, con todas iguales, basta la mitad.
 */
function llevaUnaTabla(
  dibujo: Sitio,
  { rayas, torcidos }: Pick<Dibujado, "rayas" | "torcidos">,
  trozos: readonly Trozo[],
): boolean {
  const suyas = rayas.filter((raya) => seTocan(sitioDeRaya(raya), dibujo, 1));
  const escritos = trozos.filter(({ str }) => str.trim()).map(sitioDeTrozo);
  return buscarRejas(suyas).some(({ celdas }) => {
    const llenas = celdas.filter((celda) => escritos.some((escrito) => seTocan(escrito, sitioDeRaya(celda), 0)));
    const cruzan = torcidos.filter((uno) => celdas.filter((celda) => seTocan(uno, sitioDeRaya(celda), -1)).length > 2);
    const bastantes = 2 * llenas.length + Number(sonIguales(celdas)) > celdas.length;
    return celdas.length >= CELDAS_DE_UNA_TABLA && bastantes && cruzan.length === 0;
  });
}

const sonIguales = (celdas: readonly Raya[]): boolean =>
  [celdas.map(({ x, fin }) => fin - x), celdas.map(({ abajo, arriba }) => arriba - abajo)].every(
    (lados) => Math.max(...lados) - Math.min(...lados) < 1,
  );

/** Lo que separa de un dibujo la flecha que dice cuánto mide, o una carga a la que no llega ninguna. */
const HASTA_LO_SUELTO = 36;

/** Lo más que ocupa la punta de una flecha. */
const PUNTA = 8;

/** Las flechas que miden una viga van aparte, sin tocarla, y los círculos con un nombre, también. */
function loSuelto(
  { torcidos, rayas, redondeles }: Pick<Dibujado, "torcidos" | "rayas" | "redondeles">,
  rotulos: readonly Sitio[],
): readonly Sitio[] {
  const puntas = torcidos.filter(({ ancho, alto }) => Math.max(ancho, alto) < PUNTA);
  const flechas = rayas.map(sitioDeRaya).filter((raya) => puntas.some((punta) => seTocan(punta, raya, 1)));
  const nodos = redondeles.filter((redondel) => rotulos.some((rotulo) => cabeEn(rotulo, redondel)));
  return [...flechas, ...nodos];
}

const RAYAS_DE_CUADRICULA = 4;

/** Las rayas de fondo de una gráfica van todas igual de separadas, aunque su curva sólo pase por algunas: las de abajo llevan los números. */
function conSuCuadricula(dibujo: Sitio, rayas: readonly Raya[]): Sitio {
  const iguales = rayas.filter(
    ({ x, fin, abajo, arriba }) =>
      arriba - abajo < 1 && Math.abs(x - dibujo.x) < 2 && Math.abs(fin - dibujo.x - dibujo.ancho) < 2,
  );
  const alturas = iguales.map(({ abajo }) => abajo).toSorted((una, otra) => una - otra);
  const pasos = alturas.slice(1).flatMap((y, i) => (y - alturas[i]! > 1 ? [y - alturas[i]!] : []));
  const vanIguales = Math.max(...pasos) - Math.min(...pasos) < 1;
  const cruza = iguales.filter((raya) => cabeEn(sitioDeRaya(raya), dibujo)).length > 1;
  return pasos.length + 1 >= RAYAS_DE_CUADRICULA && vanIguales && cruza
    ? iguales.map(sitioDeRaya).reduce(juntar, dibujo)
    : dibujo;
}

/** De su dibujo sólo lo separan rótulos. */
const conLoSuelto = (dibujo: Sitio, sueltos: readonly Sitio[], frases: readonly Sitio[]): Sitio =>
  sueltos.reduce((sitio, suelto) => {
    if (!seTocan(sitio, suelto, HASTA_LO_SUELTO)) return sitio;
    const entero = juntar(sitio, suelto);
    return frases.some((frase) => seTocan(frase, entero, 0)) ? sitio : entero;
  }, dibujo);

/** Dos triángulos o dos cargas, una al lado de otra, son un solo dibujo si no hay texto entre ellos. */
const ENTRE_DIBUJOS = 60;
const AL_LADO = 120;

function juntarDibujos(
  dibujos: readonly DibujoConRotulos[],
  trozos: readonly Trozo[],
  renglones: readonly Renglon[],
): readonly DibujoConRotulos[] {
  const marcas = renglones
    .filter(({ texto }) => ES_MARCA.test(texto))
    .map(({ x, y, tam }) => ({ x, y, ancho: tam, alto: tam }));
  const frases = frasesDe(renglones);
  const juntos: DibujoConRotulos[] = [];
  for (const dibujo of dibujos) {
    let entero = dibujo;
    for (let i = juntos.length - 1; i >= 0; i -= 1) {
      const otro = juntos[i]!;
      const unido = { sitio: juntar(entero.sitio, otro.sitio), rotulos: [...otro.rotulos, ...entero.rotulos] };
      const vanAlLado = Math.abs(entero.sitio.y - otro.sitio.y) < 2;
      const cerca = seTocan(entero.sitio, otro.sitio, vanAlLado ? AL_LADO : ENTRE_DIBUJOS);
      // «a)» y «b)» son dos, y cada uno lleva su letra debajo, encima o al lado.
      const vanAparte = marcas.some((marca) => seTocan(marca, unido.sitio, ENTRE_DIBUJOS / 2));
      const hayTexto = trozos.some((trozo) => {
        const medio = sitioDeTrozo(trozo);
        const esDe = (sitio: Sitio) => seTocan(sitio, medio, 0);
        return (
          trozo.str.trim() &&
          esDe(unido.sitio) &&
          ![entero.sitio, otro.sitio, ...unido.rotulos].some((uno) => esDe(uno))
        );
      });
      // Una frase más ancha que los dibujos puede no tener en medio de ellos ninguno de sus trozos.
      const losSepara = frases.some(
        (frase) =>
          seTocan(frase, unido.sitio, 0) && ![entero.sitio, otro.sitio].some((sitio) => seTocan(frase, sitio, 0)),
      );
      if (!cerca || vanAparte || hayTexto || losSepara) continue;
      juntos.splice(i, 1);
      entero = unido;
    }
    juntos.push(entero);
  }
  return juntos;
}

/** El medio de lo escrito, que en un eje puede ir de lado. */
function sitioDeTrozo({ width, transform: [a = 0, b = 0, c = 0, d = 0, x = 0, y = 0] }: Trozo): Sitio {
  const [largo, tam] = [Math.hypot(a, b) || 1, Math.hypot(c, d)];
  return {
    x: x + (width * a) / (2 * largo) - (b * tam) / (4 * largo),
    y: y + (width * b) / (2 * largo) + (a * tam) / (4 * largo),
    ancho: 0,
    alto: 0,
  };
}

/** La raya de un quebrado mide lo que sus letras, que están justo encima y justo debajo; la de una caja acaba en otra de pie. */
function esDeUnRotulo(raya: Raya, trozos: readonly Trozo[], rayas: readonly Raya[]): boolean {
  const { x, fin, abajo, arriba } = raya;
  const acabaEnOtra = rayas.some(
    (otra) => otra.arriba - otra.abajo > 1 && seTocan(sitioDeRaya(otra), sitioDeRaya(raya), 0.5),
  );
  if (arriba - abajo > 1 || acabaEnOtra) return false;
  const cerca = trozos.filter(({ str, width, transform: [, , , tam = 0, suX = 0, y = 0] }) => {
    const entra = suX > x - 0.3 * tam && suX + width < fin + 0.3 * tam;
    return str.trim() && entra && y > abajo - 1.2 * tam && y < arriba + 0.6 * tam;
  });
  const ancho = cerca.reduce((suma, { width }) => Math.max(suma, width), 0);
  return ancho > 0.5 * (fin - x);
}

/** Lo que se pinta en una página sin los trazos de sus dibujos, que no son flechas, quebrados ni bordes de su texto. */
export function sinSusTrazos(
  dibujado: Dibujado,
  trozos: readonly Trozo[],
  dibujos: readonly DibujoConRotulos[],
): Dibujado {
  if (dibujos.length === 0) return dibujado;
  const estaEnUno = (uno: Sitio) => dibujos.some(({ sitio }) => cabeEn(uno, sitio));
  const fuera = <T extends Raya>(rayas: readonly T[]) =>
    rayas.filter((raya) => !estaEnUno(sitioDeRaya(raya)) || esDeUnRotulo(raya, trozos, dibujado.rayas));
  return {
    ...dibujado,
    rayas: fuera(dibujado.rayas),
    inclinadas: fuera(dibujado.inclinadas),
    cajas: fuera(dibujado.cajas),
    flechas: new Map([...dibujado.flechas].filter(([raya]) => !estaEnUno(sitioDeRaya(raya)))),
    puntos: dibujado.puntos.filter((punto) => !estaEnUno(punto)),
  };
}
