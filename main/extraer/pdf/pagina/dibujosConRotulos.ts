import { dibujosDePocosTrazos } from "../dibujos/dePocosTrazos.ts";
import type { Dibujado } from "../dibujos/dibujos.ts";
import { esquemasDeRayas } from "../dibujos/esquemasDeRayas.ts";
import { figurasQueFaltan } from "../dibujos/figurasQueFaltan.ts";
import { dibujosDeTrazos, type Renglon, rodeaUnTexto } from "../dibujos/imagenesSinLeer.ts";
import { sinFranjas, sinMarcos } from "../dibujos/sinMarcos.ts";
import { cabeEn, juntar, seTocan } from "../dibujos/torcidos.ts";
import { type Raya, RAYAS_DE_UNA_PAGINA, type Sitio, sitioDeRaya } from "../dibujos/trazados.ts";
import { buscarRejas } from "../tablas/rejas.ts";
import { type Trozo, TROZOS_DE_UNA_PAGINA } from "../trozo.ts";
import { type Escrito, escritosDe, frasesDe, renglonesDe, rotulosPosibles, sitioDeTrozo } from "./escritoEnPagina.ts";
import { type DibujoConRotulos, juntarDibujos } from "./juntarDibujos.ts";
import { rotulosAlrededor } from "./rotulosAlrededor.ts";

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
  const escritos = escritosDe(renglones);
  const posibles = rotulosPosibles(escritos, renglones);
  const queFaltan = figurasQueFaltan(pintado.rayas, escritos);
  const dibujos = buscarDibujos(dibujado, trozos, renglones, escritos, posibles);
  if (dibujos.length === 0) return queFaltan;
  const sueltos = loSuelto(dibujado, posibles);
  const rotulosDe = rotulosAlrededor(pintado, dibujado, escritos, posibles);
  const conLosSuyos = dibujos.map((dibujo) => {
    const sitio = conLoSuelto(conSuCuadricula(dibujo, dibujado.rayas), sueltos, frases);
    return { sitio, rotulos: rotulosDe(sitio) };
  });
  const cabeLoEscrito = ({ sitio, rotulos }: DibujoConRotulos) => {
    const suyos = trozos.filter((trozo) => [sitio, ...rotulos].some((uno) => seTocan(sitioDeTrozo(trozo), uno, 0)));
    return suyos.reduce((suma, { str }) => suma + str.replace(/\P{L}/gu, "").length, 0) < LETRAS_DE_UN_DIBUJO;
  };
  const enteros = juntarDibujos(conLosSuyos, trozos, renglones, frases)
    .filter(cabeLoEscrito)
    .map((dibujo) => {
      const unidas = cajasQueUne(dibujo.sitio, pintado.cajas);
      // El nombre de una flecha corta pisa las cajas que une.
      const pisan = posibles.filter((rotulo) => unidas.some((caja) => seTocan(rotulo, caja, 0)));
      const conSusCajas = { ...dibujo, rotulos: [...dibujo.rotulos, ...unidas, ...pisan] };
      return cabeLoEscrito(conSusCajas) ? conSusCajas : dibujo;
    });
  return [...enteros, ...queFaltan.filter(({ sitio }) => !enteros.some((otro) => seTocan(otro.sitio, sitio)))];
}

function buscarDibujos(
  dibujado: Dibujado,
  trozos: readonly Trozo[],
  renglones: readonly Renglon[],
  escritos: readonly Escrito[],
  posibles: readonly Escrito[],
): readonly Sitio[] {
  const dibujos = [...dibujosDeTrazos(dibujado, trozos, renglones)];
  const esquemas = [
    ...esquemasDeRayas(dibujado, posibles),
    ...dibujosDePocosTrazos(dibujado, escritos, buscarRejas(dibujado.rayas, 1)),
  ];
  for (const esquema of esquemas) {
    const conOtro = dibujos.some((otro) => seTocan(otro, esquema));
    if (!conOtro && !rodeaUnTexto(esquema, trozos, true, dibujado.torcidos)) dibujos.push(esquema);
  }
  return dibujos.filter((dibujo) => !llevaUnaTabla(dibujo, dibujado, trozos));
}

/** Las flechas de un mapa van de una caja a otra, y lo escrito en cada una es suyo entero, aunque un renglón sea tan largo como una frase. */
function cajasQueUne(sitio: Sitio, cajas: readonly Raya[]): readonly Sitio[] {
  const suyas = cajas.map(sitioDeRaya).filter((caja) => seTocan(caja, sitio, HASTA_SU_CAJA) && !cabeEn(sitio, caja));
  const vanSueltas = suyas.every((una, i) => suyas.slice(0, i).every((otra) => !seTocan(una, otra)));
  return suyas.length > 1 && vanSueltas ? suyas : [];
}

/** Lo que puede faltar entre la punta de una flecha y la caja a la que va. */
const HASTA_SU_CAJA = 3;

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
