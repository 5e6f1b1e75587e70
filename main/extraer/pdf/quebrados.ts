import { agrupar } from "../exponentes.ts";
import { ponerExtremos } from "./integrales.ts";
import { juntarMatrices } from "./matrices.ts";
import type { Raya } from "./dibujos.ts";
import { CRECE, escribirPiezas, FRASE, mandaSobre, OPERADOR, type Pieza } from "./renglon.ts";

/** Lo que una fórmula ocupa de alto, que en un quebrado es más que su letra. */
interface PiezaConAlto extends Pieza {
  readonly arriba: number;
  readonly abajo: number;
  /** Si es una raíz que ya tiene la suya. */
  readonly conRaya?: boolean;
}

/** Un plano o un mapa tienen miles, y no son quebrados. */
export const RAYAS_DE_UNA_PAGINA = 1500;

/**
 * Un quebrado y una raíz llevan su raya pintada, y lo que tiene encima o debajo es suyo: «(a + b)/(2c)», «√(x + 1)». Sin
 * mirarla, sus partes parecerían exponentes, subíndices u otros renglones.
 */
export function juntarQuebrados(piezas: readonly Pieza[], rayas: readonly Raya[]): readonly Pieza[] {
  const tumbadas = rayas.filter(({ x, fin, abajo, arriba }) => fin - x > arriba - abajo);
  if (tumbadas.length > RAYAS_DE_UNA_PAGINA) return piezas;
  // Primero los de dentro: para el de fuera ya son una sola cosa.
  const largo = ({ x, fin }: Raya) => Math.round(10 * (fin - x));
  const porLargo = tumbadas.toSorted((una, otra) => largo(una) - largo(otra) || una.abajo - otra.abajo);
  let juntas = piezas.map((pieza): PiezaConAlto => ({
    ...pieza,
    arriba: pieza.y + 0.7 * pieza.tam,
    abajo: pieza.y - 0.2 * pieza.tam,
  }));
  for (const raya of porLargo) {
    juntas =
      ponerRaiz(juntas, raya, tumbadas) ?? ponerQuebrado(juntas, raya, tumbadas) ?? ponerMedia(juntas, raya, tumbadas);
  }
  return juntas;
}

/** El espacio del final de un trozo puede salirse. */
const estaDentro = ({ texto, x, fin, tam }: Pieza, raya: Raya) =>
  x > raya.x - 0.25 * tam &&
  fin < raya.fin + (texto.endsWith(" ") ? 0.4 : 0.25) * tam &&
  x + fin > 2 * raya.x &&
  x + fin < 2 * raya.fin;

const saleDe = ({ texto, x, fin, y, tam, conRaya }: PiezaConAlto, raya: Raya) =>
  !conRaya &&
  texto.includes("√") &&
  x < raya.x &&
  fin > raya.x - 0.15 * tam &&
  (!texto.endsWith("√") || fin < raya.x + 0.35 * tam) &&
  y < raya.arriba + 0.4 * tam &&
  y > raya.abajo - 3 * tam;

function ponerRaiz(sueltas: readonly PiezaConAlto[], raya: Raya, rayas: readonly Raya[]): PiezaConAlto[] | null {
  // La de un quebrado que va bajo una raíz alta tiene la de la raíz encima.
  const deEncima = rayas.filter(({ x, fin, abajo }) => x < raya.x && fin > raya.fin && abajo > raya.arriba + 1);
  const estaDentroDe = (pieza: PiezaConAlto) =>
    raya.abajo > pieza.y + 0.5 * pieza.tam &&
    deEncima.some((otra) => saleDe(pieza, otra) && Math.abs(otra.x - pieza.fin) < 0.15 * pieza.tam);
  const cual = sueltas.findIndex((pieza) => saleDe(pieza, raya) && !estaDentroDe(pieza));
  if (cual === -1) return null;
  // Lo que va bajo la raíz puede llegar en el mismo trozo que ella o que lo que la sigue: «r = √x», «+ 1) dA».
  const corte = Array.from(sueltas[cual]!.texto).lastIndexOf("√") + 1;
  const [signo, ...detras] = [...partir(sueltas[cual]!, raya.x, corte), ...sueltas.slice(cual + 1)];
  const dentro: PiezaConAlto[] = [];
  for (const pieza of detras) {
    const letras = Array.from(pieza.texto).length;
    const caben = Math.round((letras * (raya.fin - pieza.x)) / (pieza.fin - pieza.x));
    const [suya, resto] = pieza.fin < raya.fin + 0.12 * pieza.tam ? [pieza] : partir(pieza, raya.fin, caben);
    const sigue =
      dentro.length === 0 || dentro.some(({ arriba, abajo }) => suya!.arriba > abajo && suya!.abajo < arriba);
    if (!sigue || !estaDentro(suya!, raya)) break;
    dentro.push(suya!);
    if (!resto) continue;
    detras.splice(detras.indexOf(pieza), 1, suya!, resto);
    break;
  }
  if (dentro.every(({ texto }) => CRECE.test(texto))) return null;
  // La de otra fórmula, en el renglón de encima, puede empezar en el mismo sitio.
  if (raya.abajo - Math.max(...dentro.map(({ arriba }) => arriba)) > 1.2 * signo!.tam) return null;
  const { y, tam } = dentro.reduce((manda, pieza) => (mandaSobre(pieza, manda) ? pieza : manda));
  const indice = sueltas.slice(0, cual).filter((pieza) => esSuIndice(pieza, signo!, raya));
  const numero = indice.length > 0 ? escribir(indice) : "";
  const raiz = signo!.texto.replace(/√$/, RAICES[numero] ?? `^${agrupar(numero)}√`);
  const nueva = { ...signo!, texto: raiz + agrupar(escribir(dentro)), fin: raya.fin, y, tam, conRaya: true };
  return cambiar([...sueltas.slice(0, cual), signo!, ...detras], [...indice, signo!, ...dentro], nueva, raya.arriba);
}

const RAICES: Readonly<Record<string, string>> = { "": "√", 3: "∛", 4: "∜" };

/** El «3» de una raíz cúbica va dentro de su signo. */
const esSuIndice = ({ x, fin, y, tam }: Pieza, signo: Pieza, raya: Raya): boolean =>
  tam < 0.8 * signo.tam &&
  x > signo.x - 0.15 * signo.tam &&
  fin < raya.x &&
  y < raya.arriba &&
  y > raya.abajo - 1.5 * signo.tam;

/** En dos trozos, con tantas letras en el primero; en uno si no hay por dónde. */
function partir(pieza: PiezaConAlto, x: number, cuantas: number): PiezaConAlto[] {
  const letras = Array.from(pieza.texto.trimEnd());
  if (cuantas < 1 || cuantas >= letras.length) return [pieza];
  return [
    { ...pieza, texto: letras.slice(0, cuantas).join(""), fin: x },
    { ...pieza, texto: letras.slice(cuantas).join(""), x },
  ];
}

function ponerQuebrado(piezas: PiezaConAlto[], raya: Raya, rayas: readonly Raya[]): PiezaConAlto[] | null {
  const [encima, debajo] = [lasDeAlLado(piezas, raya, 1), lasDeAlLado(piezas, raya, -1)];
  if (encima.length === 0 || debajo.length === 0 || !esQuebrado(encima, debajo, raya)) return null;
  const suyas = [...encima, ...debajo];
  const { tam } = suyas.reduce((una, otra) => (otra.tam > una.tam ? otra : una));
  // Entre las rayas de una tabla o de un recuadro cabe un solo renglón.
  const esDeUnaTabla = rayas.some(({ x, fin, abajo }) => {
    const salto = Math.abs(abajo - raya.abajo);
    return salto > 0.5 * tam && salto < 2 * tam && Math.abs(x - raya.x) < 1 && Math.abs(fin - raya.fin) < 1;
  });
  if (esDeUnaTabla || vaDebajoDeOtra(raya, rayas, tam)) return null;
  const anterior = piezas[piezas.indexOf(suyas[0]!) - 1];
  const vecina = vecinaDe([anterior, piezas[piezas.indexOf(suyas.at(-1)!) + 1]], raya);
  if (!vecina && suyas.some(({ texto }) => FRASE.test(texto))) return null;
  const arriba = agrupar(escribir(encima));
  const abajo = agrupar(escribir(debajo));
  const letras = debajo.map((pieza) => (pieza.y === debajo[0]!.y ? pieza.texto.trim() : "")).join("");
  const texto = `${arriba}/${PRODUCTO.test(letras) && !abajo.startsWith("(") ? `(${abajo})` : abajo}`;
  // «1½» es «1 1/2», y no «11/2».
  const esMixto = anterior === vecina && /\d$/.test(anterior?.texto ?? "") && /^\d+$/.test(arriba);
  return cambiar(piezas, suyas, {
    ...encima[0]!,
    y: vecina?.y ?? raya.abajo - 0.25 * tam,
    tam: vecina?.tam ?? tam,
    texto: FUNCION.test(anterior?.texto ?? "") ? `(${texto})` : (esMixto ? " " : "") + texto,
    x: raya.x,
    fin: raya.fin,
  });
}

/** Dos letras debajo de una raya son un producto, «1/(πe)», si no son «dx» o una unidad. */
const PRODUCTO = /^(?![dδ∂𝑑]|[kcmn][gmsl]$|Hz|Pa)\p{L}{2}$/u;
const FUNCION = /(?<!\p{L})(?:ln|log|exp|sen|sin|cos|tan|tg|cot|sec|csc)\s*$/u;

/** La de una media, en un denominador, está pegada a la del quebrado. */
const vaDebajoDeOtra = (raya: Raya, rayas: readonly Raya[], tam: number): boolean =>
  rayas.some(
    ({ x, fin, abajo }) =>
      abajo > raya.arriba && abajo < raya.arriba + 0.4 * tam && x < raya.x + 0.5 && fin > raya.fin - 0.5,
  );

/** La raya de «x̄» puede estar pintada: es tan larga como sus letras, y no tiene nada encima. */
function ponerMedia(piezas: PiezaConAlto[], raya: Raya, rayas: readonly Raya[]): PiezaConAlto[] {
  const suyas = piezas.filter(({ texto, x, fin, y, tam }) => {
    const altura = (raya.abajo - y) / tam;
    const estaEncima = altura > 0.5 && altura < (/^[\p{Lu}∆bdfhklt]/u.test(texto) ? 0.95 : 0.7);
    return estaEncima && /^[\p{L}∆]\s*$/u.test(texto) && x > raya.x - 0.2 * tam && fin < raya.fin + 0.2 * tam;
  });
  const [primera, ultima] = [suyas[0], suyas.at(-1)];
  if (!primera || !ultima || suyas.length > 2) return piezas;
  const { tam } = primera;
  const detras = piezas[piezas.indexOf(ultima) + 1];
  // Puede llegar hasta el final de su subíndice.
  const finales = [ultima, detras && detras.tam < 0.8 * tam ? detras : ultima].map(({ fin }) =>
    Math.abs(raya.fin - fin),
  );
  if (Math.abs(raya.x - primera.x) + Math.min(...finales) > 0.2 * tam) return piezas;
  if (!vaDebajoDeOtra(raya, rayas, tam) && lasDeAlLado(piezas, raya, 1).length > 0) return piezas;
  return piezas.with(piezas.indexOf(ultima), { ...ultima, texto: `${ultima.texto.trim()}\u0304` });
}

/** El renglón más cercano a una raya por encima o por debajo, si no se sale de ella. */
function lasDeAlLado(piezas: readonly PiezaConAlto[], raya: Raya, lado: 1 | -1): PiezaConAlto[] {
  const lejos = ({ arriba, abajo }: PiezaConAlto) => (lado === 1 ? abajo - raya.arriba : raya.abajo - arriba);
  const suyas = piezas.filter(
    (pieza) => (lado === 1 ? pieza.y > raya.arriba : pieza.y < raya.abajo) && estaDentro(pieza, raya),
  );
  const [primera, ...demas] = suyas.filter(({ texto }) => !CRECE.test(texto));
  if (!primera) return [];
  const cercana = demas.reduce((una, otra) => (lejos(otra) < lejos(una) ? otra : una), primera);
  const manda = suyas.reduce(
    (una, otra) => (Math.abs(otra.y - cercana.y) < una.tam && mandaSobre(otra, una) ? otra : una),
    cercana,
  );
  if (lejos(cercana) > 0.5 * manda.tam) return [];
  // Una suma mucho más grande lleva encima el quebrado, de extremo.
  const aLaPar = suyas.filter(
    ({ y, texto, tam }) =>
      Math.abs(y - manda.y) < (CRECE.test(texto) ? 1.5 : 0.75) * manda.tam &&
      !(OPERADOR.test(texto) && tam > 1.5 * manda.tam),
  );
  // Lo que llega más tarde es de otro quebrado, en el renglón de debajo.
  const cual = piezas.indexOf(cercana);
  return aLaPar.filter((pieza) => {
    const [desde, hasta] = [cual, piezas.indexOf(pieza)].sort((a, b) => a - b);
    return piezas.slice(desde, hasta).every((otra) => estaDentro(otra, raya));
  });
}

/** Lo que ocupaban varias piezas lo ocupa una, donde estaba la primera. */
function cambiar(
  piezas: PiezaConAlto[],
  viejas: readonly PiezaConAlto[],
  nueva: PiezaConAlto,
  techo = -Infinity,
): PiezaConAlto[] {
  const fuera = new Set(viejas);
  const queOcupan = viejas.filter(({ texto }) => !CRECE.test(texto));
  const alto = {
    arriba: Math.max(techo, ...queOcupan.map(({ arriba }) => arriba)),
    abajo: Math.min(...queOcupan.map(({ abajo }) => abajo)),
  };
  const primera = piezas.find((pieza) => fuera.has(pieza));
  return piezas.flatMap((pieza) => (pieza === primera ? { ...nueva, ...alto } : fuera.has(pieza) ? [] : pieza));
}

/** La raya de un subrayado toca su palabra, y la de una tabla es más larga que lo que hay en sus celdas. */
function esQuebrado(encima: readonly PiezaConAlto[], debajo: readonly PiezaConAlto[], raya: Raya): boolean {
  const tam = Math.max(...encima.map((pieza) => pieza.tam), ...debajo.map((pieza) => pieza.tam));
  // Una suma cuelga de más arriba que lo que lleva detrás.
  const techo = Math.max(...debajo.map(({ texto, arriba }) => (CRECE.test(texto) ? -Infinity : arriba)));
  const anchos = [encima, debajo].map((parte) => {
    const [x, fin] = [Math.min(...parte.map((pieza) => pieza.x)), Math.max(...parte.map((pieza) => pieza.fin))];
    return { ancho: fin - x, centro: (x + fin) / 2 };
  });
  // Las premisas de una demostración y las celdas de una fila están separadas.
  const hayHuecos = encima.some((pieza, i) => i > 0 && pieza.x - encima[i - 1]!.fin > 1.5 * tam);
  return (
    !hayHuecos &&
    Math.max(...encima.map(({ y }) => y)) - raya.abajo > 0.165 * tam &&
    raya.abajo - techo > -0.3 * tam &&
    Math.max(...anchos.map(({ ancho }) => ancho)) > raya.fin - raya.x - 0.6 * tam &&
    anchos.every(({ centro }) => Math.abs(centro - (raya.x + raya.fin) / 2) < 0.4 * tam)
  );
}

/** Lo que sigue a un quebrado, o lo que lleva delante: su raya va en medio de ello. */
const vecinaDe = (vecinas: readonly (Pieza | undefined)[], raya: Raya): Pieza | undefined =>
  vecinas.find((pieza) => {
    if (!pieza || CRECE.test(pieza.texto)) return false;
    const [hueco, subida] = [Math.max(raya.x - pieza.fin, pieza.x - raya.fin), raya.abajo - pieza.y];
    return hueco < 4 * pieza.tam && subida > 0.1 * pieza.tam && subida < 0.45 * pieza.tam;
  });

const escribir = (piezas: readonly Pieza[]): string => escribirPiezas(juntarMatrices(ponerExtremos(piezas)));
