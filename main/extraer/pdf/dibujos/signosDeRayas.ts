import { esGuionImitado, GUION_BAJO, type Raya, type Sitio } from "./trazados.ts";
import { enMedioDe, type Trozo } from "../trozo.ts";

/** A qué altura del renglón va el medio del de LaTeX, en puntos. */
const ALTURA = 0.2;
/** Más lejos de la última letra, es que empieza una palabra: «la variable _x». */
const SEPARADO = 0.25;

/** Al pie de una diapositiva muy llena, el texto pisa los botones de Beamer, que llevan unas rayas encima de otras. */
const esDeIcono = (raya: Raya, cortas: readonly Raya[]) =>
  cortas.some(
    ({ x, fin, abajo }) => x < raya.fin && fin > raya.x && abajo !== raya.abajo && Math.abs(abajo - raya.abajo) < 3,
  );

/** La de «t_(1/2)» cae al pie del renglón, y su numerador se apoya en ella: encima de un guion bajo no hay nada. */
const esDeQuebrado = ({ x, fin, arriba }: Raya, { transform: [, , , tam = 0] }: Trozo, trozos: readonly Trozo[]) =>
  trozos.some(({ str, width, transform: [, , , suTam = 0, suX = 0, suPie = 0] }) => {
    const sube = (suPie - arriba) / tam;
    return suTam < 0.8 * tam && suX < fin && suX + width > x && sube > -0.03 && sube < 0.2 && str.trim() !== "";
  });

/** En qué puesto de unas letras está el signo que toca una raya; -1 si no lo hay cerca. */
function buscarDebajo(
  { x, fin }: Raya,
  { str, width, transform }: Trozo,
  signo: string,
  letras: readonly string[] = Array.from(str),
): number {
  const sitio = (((x + fin) / 2 - transform[4]!) / width) * letras.length - 0.5;
  const lejos = letras.map((letra, i) => (letra === signo ? Math.abs(i - sitio) : Infinity));
  const cercano = Math.min(...lejos);
  return cercano < 3 ? lejos.indexOf(cercano) : -1;
}

/** «ﬁ» son dos letras, y así están en el trozo. */
const LIGADURA = /[\ufb00-\ufb06]/;

/** El hueco en el que va una raya, por las letras del trozo que se han pintado delante de ella. */
function huecoDe({ x }: Raya, { str, transform }: Trozo, pintadas: readonly Trozo[]): number {
  const [, , , tam = 0, desde = 0, pie = 0] = transform;
  const delante = pintadas
    .filter(({ transform: [, , , , suX = 0, suY = 0] }) => {
      return Math.abs(suY - pie) < 0.1 * tam && suX > desde - 0.1 * tam && suX < x - 0.1 * tam;
    })
    .reduce((suma, { str: una }) => suma + (LIGADURA.test(una) ? una.normalize("NFKC") : una).length, 0);
  const letras = Array.from(str);
  const cuantas = (hasta: number) => letras.slice(0, hasta).filter((letra) => letra !== " ").length;
  return letras.findIndex((letra, i) => letra === " " && cuantas(i) === delante);
}

/** Las fuentes de LaTeX que no traen el «€» lo dibujan: una «C» con dos rayas, que empiezan en el mismo sitio. */
export function ponerEuros<T extends Trozo>(trozos: readonly T[], rayas: readonly Raya[]): readonly T[] {
  const pares = rayas.filter((raya, i) => {
    const otra = rayas[i + 1];
    return otra && Math.abs(otra.x - raya.x) < 0.1 && raya.fin - raya.x < 20 && raya.abajo > otra.abajo;
  });
  if (pares.length === 0) return trozos;
  return trozos.map((trozo) => {
    const { str, width, transform } = trozo;
    const [, , , tam = 0, desde = 0, pie = 0] = transform;
    const suyas = pares.filter(({ x, fin, abajo }) => {
      const [largo, sube] = [(fin - x) / tam, (abajo - pie) / tam];
      return x > desde - 0.1 * tam && fin < desde + width && largo > 0.4 && largo < 0.7 && sube > 0.3 && sube < 0.5;
    });
    const puestos = new Set(suyas.map((raya) => buscarDebajo(raya, trozo, "C")));
    return puestos.size > 0
      ? { ...trozo, str: Array.from(str, (letra, i) => (puestos.has(i) ? "€" : letra)).join("") }
      : trozo;
  });
}

/**
 * En muchos PDF de LaTeX, el guion bajo de «num_bandas» no es una letra sino una raya al pie del renglón, y en su sitio
 * llega un espacio.
 */
export function ponerGuionesBajos<T extends Trozo>(
  leidos: readonly T[],
  rayas: readonly Raya[],
  pintadas: readonly Trozo[] = [],
): readonly T[] {
  const cortas = rayas.filter(({ x, fin, abajo, arriba }) => fin - x < 12 && arriba - abajo < 1);
  if (cortas.length === 0) return leidos;
  const trozos = leidos.map((trozo, i) => (trozo.str === " " ? medirEspacio(trozo, leidos[i + 1]) : trozo));
  return trozos.map((trozo, i) => {
    const { str, width, transform } = trozo;
    const [, , , tam = 0, desde = 0] = transform;
    const letras = Array.from(str);
    const suyas = cortas.filter(
      (raya) => vaAlPie(raya, trozo, pintadas) && !esDeIcono(raya, cortas) && !esDeQuebrado(raya, trozo, trozos),
    );
    let [puesto, hasta] = [-1, -Infinity];
    for (const raya of suyas) {
      const { x, fin, hueco = 0 } = raya;
      if (x < desde - 0.1 * tam || fin > desde + width + 0.1 * tam) continue;
      const suyo = huecoDe(raya, trozo, pintadas);
      const cercano = letras[suyo] === " " ? suyo : buscarDebajo(raya, trozo, " ", letras);
      const empiezaPalabra = hueco > SEPARADO * tam && hueco < tam;
      // Detrás de otro, como en «__init__», va en su mismo hueco.
      if (x > hasta - 0.1 * tam && x < hasta + 0.2 * tam) letras[puesto] += "_";
      // Los de «Vcons _ _ _» también, con sitio entre ellos.
      else if (fin !== hasta && str === " " && puesto === 0) letras[puesto] += " _";
      else if (fin !== hasta && cercano !== -1) letras[(puesto = cercano)] = empiezaPalabra ? " _" : "_";
      hasta = fin;
    }
    // «_draw_ y»: en el hueco de detrás caben el guion y el espacio.
    const sobra = str === " " && puesto === 0 && desde + width - hasta > 0.15 * tam;
    const conLosSuyos = puesto === -1 ? leidos[i]! : { ...trozo, str: letras.join("") + (sobra ? " " : "") };
    return conLosDeDetras(conLosDeDelante(conLosSuyos, suyas, trozos), suyas, cortas, trozos);
  });
}

/** Algún espacio dice medir lo que varias letras, o casi nada, y llega justo hasta la siguiente. */
function medirEspacio<T extends Trozo>(espacio: T, siguiente?: Trozo): T {
  const [, , , , desde = 0, pie = 0] = espacio.transform;
  const [, , , , suX = 0, suPie = Infinity] = siguiente?.transform ?? [];
  return Math.abs(suPie - pie) < 0.1 && suX > desde ? { ...espacio, width: suX - desde } : espacio;
}

function vaAlPie(raya: Raya, { width, transform }: Trozo, pintadas: readonly Trozo[]): boolean {
  const { x, fin, abajo, arriba } = raya;
  const [, , , tam = 0, desde = 0, pie = 0] = transform;
  if (x < desde - tam || x > desde + width + AL_LADO * tam) return false;
  const [largo, sube] = [(fin - x) / tam, (abajo + arriba) / 2 - pie];
  const esDeLatex = Math.abs(sube - ALTURA) < 0.15 && largo > GUION_BAJO[0] && largo < GUION_BAJO[1];
  return esDeLatex || esGuionImitado(raya, tam, pie, pintadas);
}

/** Lo más que se aparta una letra del guion bajo que tiene al lado: Texinfo los separa algo. */
const AL_LADO = 0.1;

/** El que empieza un renglón, o un nombre en letra de máquina, no tiene hueco en el que ir: «_init». */
function conLosDeDelante<T extends Trozo>(trozo: T, rayas: readonly Raya[], trozos: readonly T[]): T {
  const [, , , tam = 0, empieza = 0, pie = 0] = trozo.transform;
  if (!/^[\p{L}\d]/u.test(trozo.str)) return trozo;
  let [desde, cuantos] = [empieza, 0];
  for (const { x, fin } of rayas.toReversed()) {
    if (Math.abs(fin - desde) > AL_LADO * tam) continue;
    const tieneHueco = trozos.some(
      ({ width, transform: [, , , , suX = 0, suY = 0] }) =>
        Math.abs(suY - pie) < 1 && suX < fin - 0.1 * tam && suX + width > x + 0.1 * tam,
    );
    if (tieneHueco) break;
    [desde, cuantos] = [x, cuantos + 1];
  }
  if (cuantos === 0) return trozo;
  const width = trozo.width + empieza - desde;
  return { ...trozo, str: "_".repeat(cuantos) + trozo.str, width, transform: trozo.transform.with(4, desde) };
}

/** Los que acaban un renglón tampoco lo tienen: «los que empiezan por im_», «Grupo #__». */
function conLosDeDetras<T extends Trozo>(
  trozo: T,
  suyas: readonly Raya[],
  cortas: readonly Raya[],
  trozos: readonly T[],
): T {
  const [, , , tam = 0, x = 0, pie = 0] = trozo.transform;
  const acaba = x + trozo.width;
  const primera = suyas.find((raya) => Math.abs(raya.x - acaba) < AL_LADO * tam);
  if (!primera || !/[\p{L}\d#]$/u.test(trozo.str)) return trozo;
  let [fin, cuantos] = [primera.fin, 1];
  for (const otra of cortas) {
    if (otra.abajo !== primera.abajo || otra.x < fin || otra.x - fin > AL_LADO * tam) continue;
    [fin, cuantos] = [otra.fin, cuantos + 1];
  }
  const sigueElRenglon = trozos.some(
    ({ width, transform: [, , , , suX = 0, suY = 0] }) =>
      Math.abs(suY - pie) < 1 && suX < fin + tam && suX + width > primera.x + 0.1 * tam,
  );
  return sigueElRenglon ? trozo : { ...trozo, str: trozo.str + "_".repeat(cuantos), width: fin - x };
}

/** La raíz más alta de todas se pinta a trozos, uno debajo de otro, y su raya sólo toca el de encima. */
const sigueAOtroTrozo = ({ transform, alto }: Trozo, anterior: Trozo | undefined): boolean => {
  const [, , , tam = 0, x = 0] = transform;
  if (anterior?.str.trim() !== "√" || Math.abs(anterior.transform[4]! - x) > 0.5) return false;
  const { abajo } = anterior.alto ?? { abajo: anterior.transform[5]! - 0.4 * tam };
  return alto!.arriba > abajo - 0.1 * tam && alto!.abajo < abajo + 0.1 * tam;
};

/** Una raíz sin su raya es la marca de un «sí». LaTeX la cuelga del renglón de encima, y en una tabla sería de otra fila. */
export const asentarMarcas = <T extends Trozo>(trozos: readonly T[], rayas: readonly Raya[]): readonly T[] =>
  trozos.map((trozo, i) => {
    const { str, width, transform, alto } = trozo;
    const [, , , tam = 0, x = 0] = transform;
    // En una página web, la de la más alta de todas empieza antes de que acabe su signo.
    const tapa = (raya: Raya) =>
      raya.x > x + Math.min(0.7 * width, width - 1) &&
      raya.x < x + width + 1 &&
      Math.abs(raya.arriba - alto!.arriba) < 0.3 * tam;
    return str.trim() !== "√" ||
      !alto ||
      rayas.some(tapa) ||
      sigueAOtroTrozo(
        trozo,
        trozos.slice(Math.max(0, i - 3), i).findLast(({ str: otra }) => otra.trim()),
      )
      ? trozo
      : { ...trozo, transform: enMedioDe(alto, x, tam), alto: undefined };
  });

/** Lo que mide la raya de un hueco y lo que la separa de la palabra de antes y del renglón, en letras. */
const HUECO_PARA_ESCRIBIR = { largo: 2, separa: 1.2, cuelga: 0.28 };
/**
 * Una palabra, «hierve a», «1.», «[7]» o «x =». Detrás de otro signo o de una cifra, la raya es de una fórmula o de un gráfico;
 * y detrás de «Nombre:» no hace falta.
 */
const ANTES_DE_UN_HUECO = /\p{L}[\p{L}´’']*(?:\p{L}| [aeouyI])[.,;)»”]*\s*$|^\d{1,2}[.)]\s*$|^\[\d+\]\s*$|=\s*$/u;

/** «1. I ____ (go) to school», en inglés; detrás no puede ir un número, como el de una intensidad. */
const ANTES_DE_UN_VERBO = /(?:^|[.)] ?)I\s*$/;

/** La de una caja lleva otra debajo, y sus lados; la de la pregunta siguiente, no. */
function esDeCaja(raya: Raya, rayas: readonly Raya[]): boolean {
  const { x, fin, abajo } = raya;
  const hayOtra = rayas.some(
    (otra) => otra !== raya && Math.min(otra.fin, fin) > Math.max(otra.x, x) && Math.abs(otra.abajo - abajo) < 15,
  );
  const esUnLado = (una: Raya) =>
    una.arriba - una.abajo > 5 &&
    una.abajo < abajo + 15 &&
    una.arriba > abajo - 15 &&
    Math.min(Math.abs(una.x - x), Math.abs(una.x - fin)) < 2;
  return hayOtra && rayas.some(esUnLado);
}

/** La que va de unas palabras a la parte de una captura de la que hablan. */
const senala = ({ x, fin, abajo }: Raya, imagen: Sitio): boolean =>
  abajo > imagen.y &&
  abajo < imagen.y + imagen.alto &&
  x < imagen.x &&
  fin < imagen.x + imagen.ancho &&
  fin - imagen.x > (fin - x) / 2;

/**
 * Las rayas para escribir de un examen, «La inventó ____ en 1769»: son un dibujo detrás de una palabra, sin nada escrito
 * encima. Sin ellas, la frase parecería estar entera.
 */
export function ponerHuecos<T extends Trozo>(
  trozos: readonly T[],
  rayas: readonly Raya[],
  imagenes: readonly Sitio[] = [],
): readonly T[] {
  const { largo, separa, cuelga } = HUECO_PARA_ESCRIBIR;
  const huecos = new Map<T, T>();
  for (const raya of rayas) {
    const { x, fin, abajo, arriba, hueco = -1 } = raya;
    if (hueco < -0.5 || arriba - abajo > 1) continue;
    const enSuRenglon = trozos.filter(({ str, transform }) => {
      const tam = transform[3]!;
      const baja = (transform[5]! - abajo) / tam;
      return baja > -0.05 && baja < cuelga && fin - x > largo * tam && str.trim() !== "";
    });
    const delante = enSuRenglon.filter(({ transform, width }) => transform[4]! + width <= x + 1);
    const detras = enSuRenglon.filter(({ transform }) => transform[4]! >= fin - 1);
    const ultimo = delante.at(-1);
    if (!ultimo || delante.length + detras.length < enSuRenglon.length) continue;
    const [tam, acaba] = [ultimo.transform[3]!, ultimo.transform[4]! + ultimo.width];
    const vaDetras = Math.abs(x - hueco - acaba) < 0.3 * tam && x - acaba < separa * tam;
    const escrito = delante.map(({ str }) => str).join("");
    const pideUnVerbo = ANTES_DE_UN_VERBO.test(escrito) && /^\s*[\p{Ll}(]/u.test(detras[0]?.str ?? "");
    if (!vaDetras || !(pideUnVerbo || ANTES_DE_UN_HUECO.test(escrito))) continue;
    if (esDeCaja(raya, rayas) || imagenes.some((imagen) => senala(raya, imagen))) continue;
    // Entre la raya y un punto no hay espacio; entre ella y una palabra, siempre.
    const width = /^[.,;:?!]/.test(detras[0]?.str ?? "") ? detras[0]!.transform[4]! - x : fin - x - 0.3 * tam;
    huecos.set(ultimo, { ...ultimo, str: " ____", width, transform: ultimo.transform.with(4, x) });
  }
  return trozos.flatMap((trozo) => (huecos.has(trozo) ? [trozo, huecos.get(trozo)!] : [trozo]));
}
