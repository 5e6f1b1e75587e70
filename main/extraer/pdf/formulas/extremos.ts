import { agrupar } from "../../exponentes.ts";
import { INTEGRALES } from "../signos/signosAltos.ts";
import { medioDeLetra } from "../trozo.ts";
import { crecer, sustituir } from "./cambiarPiezas.ts";
import { enRenglones } from "./enFila.ts";
import { medioDe, OPERADOR, PEQUENA, type Pieza, TUMBADA } from "./pieza.ts";
import { escribirPiezas } from "./renglon.ts";
import {
  CIERRA,
  esAlta,
  FLECHA,
  INTEGRAL,
  LIMITE,
  llevaExtremos,
  medidaDe,
  RELACION,
  SUMA,
} from "./signosConExtremos.ts";
import { alLado, encimaYDebajo, type Extremos, VARIAS_PALABRAS } from "./sitioDeExtremos.ts";

/** Una suma que no es más alta que esto cabe en su renglón. */
const SUMA_BAJA = 1.2;

/** Lo más que miden las letras de un quebrado que está en un extremo, de las de la fórmula. */
const DE_QUEBRADO = 0.62;

/** Si dos van una detrás de otra en el mismo renglón. */
export const vaSeguida = (una: Pieza, otra: Pieza): boolean =>
  Math.abs(una.y - otra.y) < 0.1 * otra.tam &&
  una.tam > PEQUENA * otra.tam &&
  Math.max(una.x, otra.x) - Math.min(una.fin, otra.fin) < 0.4 * otra.tam;

/** Los extremos de una suma, una integral o un límite, que van en pequeño encima, debajo o a su derecha, hechos uno con ella. */
export function ponerExtremos(
  piezas: readonly Pieza[],
  cuales: (pieza: Pieza) => boolean,
  estaAhi: (pieza: Pieza) => boolean,
): readonly Pieza[] {
  const vaDespues = ({ texto }: Pieza) => Number(INTEGRALES.includes(texto) || CIERRA.test(texto));
  // Primero las que están dentro de un extremo de otra. Los de una suma podrían parecer de la integral o del paréntesis de al lado.
  const sumas = piezas
    .filter((pieza) => estaAhi(pieza) && llevaExtremos(pieza) && cuales(pieza))
    .toSorted((a, b) => a.tam - b.tam || vaDespues(a) - vaDespues(b));
  let juntas = piezas;
  for (const suma of sumas) {
    if (!juntas.includes(suma)) continue;
    const { arriba, abajo } = extremosDe(suma, juntas, estaAhi);
    const suyos = [...arriba, ...abajo];
    // A una raya o un paréntesis solos no se los llama con un número al lado.
    if (suyos.length === 0 || abreMatriz(suma, suyos, juntas)) continue;
    // Lo que sigue fuera de una raya no es de su quebrado, y lo que lo lleva tampoco.
    if (suyos.some((uno) => juntas.some((otra) => !estaAhi(otra) && vaSeguida(otra, uno)))) continue;
    const sobresale = suyos.some(({ x }) => x < suma.x - 0.15 * suma.tam);
    // Un igual tan largo como el rótulo que lleva son varios, montados unos en otros.
    const signo = suma.texto.trimEnd().replace(/^=+$/, "=");
    const escrita = signo + escribir("_", abajo) + escribir("^", arriba);
    const texto = (sobresale ? " " : "") + escrita + (CIERRA.test(suma.texto) ? "" : " ");
    juntas = sustituir(juntas, suma, suyos, texto);
  }
  return juntas;
}

/** La barra con que empieza un determinante de quebrados: hasta la que lo cierra, cada uno de los suyos tiene otro al lado. */
function abreMatriz(barra: Pieza, suyos: readonly Pieza[], piezas: readonly Pieza[]): boolean {
  if (!/^ ?[|∣‖]$/.test(barra.texto)) return false;
  const iguales = piezas.filter(
    (otra) =>
      otra.texto.trim() === barra.texto.trim() &&
      otra.x > barra.fin &&
      Math.abs(medioDe(otra) - medioDe(barra)) < 0.1 * barra.tam &&
      Math.abs(medidaDe(otra) - medidaDe(barra)) < 0.1 * barra.tam,
  );
  // Las de «F(x)|_a^b + G(x)|_a^b» llevan cada una los suyos.
  const hasta = Math.min(...iguales.map(({ x }) => x)) + 0.1 * barra.tam;
  const tieneAlLado = (uno: Pieza) =>
    piezas.some(({ x, fin, y }) => x > uno.fin && fin < hasta && Math.abs(y - uno.y) < 0.1 * uno.tam);
  return iguales.length > 0 && suyos.every(tieneAlLado);
}

/** Debajo de una suma pueden ir dos renglones: «0≤i≤m, 0<j<n». */
const escribir = (signo: string, piezas: readonly Pieza[]): string =>
  piezas.length === 0
    ? ""
    : signo +
      agrupar(
        enRenglones(piezas)
          .map((renglon) => escribirPiezas(renglon).replace(/,$/, ""))
          .join(", "),
      );

function extremosDe(suma: Pieza, piezas: readonly Pieza[], estaAhi: (pieza: Pieza) => boolean): Extremos {
  const cerca = piezas.filter(
    (pieza) =>
      pieza !== suma &&
      !TUMBADA.test(pieza.texto) &&
      Math.abs(pieza.y - suma.y) < medidaDe(suma) / 2 + 3 * suma.tam &&
      pieza.x < suma.fin + 12 * suma.tam &&
      pieza.fin > suma.x - 12 * suma.tam,
  );
  const sumado = loQueSigue(suma, cerca);
  const { detras, letra } = sumado;
  // El «min» de «x_min» no lleva nada debajo.
  const sumas = cerca.filter(({ texto, tam }) => SUMA.test(texto) || (LIMITE.test(texto) && tam > PEQUENA * letra));
  const juntoA = seguidasA(suma, piezas, PEQUENA * letra);
  const juntoAOtras = new Set(sumas.flatMap((otra) => seguidasA(otra, piezas, PEQUENA * letra)));
  const chicas = deSuFila(pequenasDe(suma, sumado, cerca).filter(estaAhi), suma, juntoA, juntoAOtras);
  // Lo que sigue a una flecha no es suyo: sólo lo que lleva encima o debajo.
  if (FLECHA.test(suma.texto) || RELACION.test(suma.texto)) {
    const suyas = chicas.filter((pieza) => juntoA.includes(pieza));
    const centradas = encimaYDebajo(suma, letra, suyas, [], juntoA);
    return centradas ?? { arriba: cerca.filter((una) => vaMontada(una, suma)), abajo: [] };
  }
  // El de arriba de la integral del renglón siguiente está más cerca de ella.
  const lejosDe = (pieza: Pieza, una: Pieza) => Math.abs(medioDe(pieza) - medioDe(una));
  const suyas = chicas.filter((pieza) =>
    sumas.every((otra) => Math.abs(otra.x - suma.x) > letra || lejosDe(pieza, suma) <= lejosDe(pieza, otra)),
  );
  const aUnLado = alLado(suma, letra, suyas, detras?.x ?? Infinity);
  // Las integrales, y las sumas que no son más altas que su renglón, los llevan casi siempre a un lado.
  const esBaja = suma.alto !== undefined && medidaDe(suma) < SUMA_BAJA * suma.tam;
  const loEstan = (esBaja || INTEGRAL.test(suma.texto)) && aUnLado.arriba.length + aUnLado.abajo.length > 0;
  return (CIERRA.test(suma.texto) || loEstan ? null : encimaYDebajo(suma, letra, chicas, sumas, juntoA)) ?? aUnLado;
}

/** En dos filas apretadas, lo de una puede caer al lado de la suma de la otra, con la que no se pintó. */
function deSuFila(
  chicas: readonly Pieza[],
  suma: Pieza,
  juntoA: readonly Pieza[],
  juntoAOtras: ReadonlySet<Pieza>,
): readonly Pieza[] {
  const estaEncima = (pieza: Pieza) => medioDe(pieza) > medioDe(suma);
  const yaTiene = (lado: boolean) => chicas.some((otra) => juntoA.includes(otra) && estaEncima(otra) === lado);
  return chicas.filter(
    (pieza) =>
      pieza.cuerpo !== undefined || juntoA.includes(pieza) || !(juntoAOtras.has(pieza) || yaTiene(estaEncima(pieza))),
  );
}

interface Sumado {
  /** Lo primero que sigue a la suma en su renglón. */
  readonly detras: Pieza | undefined;
  /** La letra de la fórmula, y la que no pueden alcanzar los extremos. */
  readonly letra: number;
  readonly tope: number;
}

/** Lo que va detrás de una suma, que es lo que dice de qué letra es su fórmula. */
function loQueSigue(suma: Pieza, cerca: readonly Pieza[]): Sumado {
  // La letra de una suma, o la de un paréntesis muy alto, no dice la de su fórmula, y lo que la sigue va justo a su altura.
  const cuelga = suma.alto !== undefined && (OPERADOR.test(suma.texto) || CIERRA.test(suma.texto));
  // Y el «max» de «v_max», que casi no baja, no es de la letra de lo que sigue.
  const esMenor = (pieza: Pieza) => LIMITE.test(suma.texto) && suma.tam < PEQUENA * pieza.tam;
  const laSigue = (pieza: Pieza) =>
    cuelga
      ? Math.abs(medioDeLetra(pieza) - medioDe(suma)) < 0.12 * Math.max(pieza.tam, suma.tam)
      : Math.abs(pieza.y - suma.y) < 0.2 * suma.tam && pieza.tam > PEQUENA * suma.tam && !esMenor(pieza);
  const siguen = cerca
    .filter((pieza) => pieza.x > suma.fin - 0.2 * suma.tam && laSigue(pieza))
    .toSorted((a, b) => a.x - b.x);
  const sumada = siguen.find(({ texto }) => !OPERADOR.test(texto.trim().charAt(0)));
  // Entre ella y la suma caben otras sumas y sus extremos, pero no el hueco que separa dos columnas.
  const acaban = cerca.filter(
    (otra) => sumada && otra.x < sumada.x && Math.abs(medioDe(otra) - medioDe(suma)) < medidaDe(suma),
  );
  // Detrás de un paréntesis sólo va su subíndice.
  const borde = CIERRA.test(suma.texto) ? suma.fin : Math.max(suma.fin, ...acaban.map(({ fin }) => fin));
  const suLetra = sumada && sumada.x < borde + 3 * suma.tam ? sumada.tam : 0;
  const letra = Math.max(suma.tam, suLetra);
  return { detras: siguen[0], letra, tope: cuelga && suLetra > 0 ? suLetra : letra };
}

/** Las que por su letra pueden ser un extremo, sin los exponentes y los subíndices de otras letras. */
function pequenasDe(suma: Pieza, sumado: Sumado, cerca: readonly Pieza[]): readonly Pieza[] {
  const { detras, letra, tope } = sumado;
  // Un quebrado en el extremo de una suma es aún más pequeño que en medio de un texto; con algo al lado, «ln (1/2)», mide
  // como él.
  const vaSolo = ({ y, tam }: Pieza) =>
    !cerca.some((otra) => !otra.esQuebrado && otra.tam === tam && Math.abs(otra.y - y) < 0.1 * tam);
  const pequenas = cerca.filter((pieza) => {
    const { texto, tam } = pieza;
    const medida = pieza.esQuebrado && SUMA.test(suma.texto) && vaSolo(pieza) ? DE_QUEBRADO : PEQUENA;
    // «casos en x» sólo es de la suma que tiene justo encima, y «por hipótesis», del igual que tiene debajo.
    const laAbarca = SUMA.test(suma.texto) && pieza.x < suma.x && pieza.fin > suma.fin;
    const laCubre = RELACION.test(suma.texto) && pieza.x < suma.fin && pieza.fin > suma.x;
    // «∫_(tapa superior) E ds»: lo que cuelga de ella acaba justo donde empieza lo que integra.
    const cuelgaDeElla =
      INTEGRAL.test(suma.texto) &&
      pieza.x > suma.x &&
      pieza.x < suma.fin + 0.5 * letra &&
      detras !== undefined &&
      Math.abs(detras.x - pieza.fin) < 0.3 * letra;
    const esSuya = laAbarca || laCubre || cuelgaDeElla || !VARIAS_PALABRAS.test(texto);
    return esSuya && tam < medida * tope;
  });
  const deOtras = pequenas.filter((pieza) => cuelgaDeOtra(pieza, suma, sumado, cerca));
  // Y lo que lo sigue también: «e^(r₁x)».
  const ajenas = crecer(deOtras, pequenas, 0.15);
  return pequenas.filter((pieza) => !ajenas.includes(pieza));
}

/** El subíndice de una letra que no está en el renglón de la suma es de esa letra. */
function cuelgaDeOtra(pieza: Pieza, suma: Pieza, { detras, letra }: Sumado, cerca: readonly Pieza[]): boolean {
  const llevaAlgo = (otra: Pieza) =>
    !esAlta(otra) &&
    otra.tam >= PEQUENA * letra &&
    Math.abs(otra.y - suma.y) > 0.3 * letra &&
    !/[=<>+−·×→]\s*$/.test(otra.texto);
  const esDeElla = ({ fin, y, tam, alto }: Pieza) => {
    const sube = (pieza.y - y) / letra;
    // Lo que va justo a la altura de una barra está dentro de ella: «|s|».
    if (alto && Math.abs(sube) < 0.15) return false;
    // Lo que lleva un límite que está en su exponente es aún más pequeño, y lo de un quebrado también.
    const esSuya = pieza.tam > 0.6 * tam || pieza.esQuebrado;
    return esSuya && Math.abs(pieza.x - fin) < 0.15 * letra && sube > -0.5 && sube < 0.6;
  };
  // El «2» de «₂F₁» va pegado a lo que tiene detrás.
  const vaDelanteDeOtra =
    CIERRA.test(suma.texto) &&
    detras !== undefined &&
    /^\p{L}/u.test(detras.texto) &&
    detras.x - pieza.fin < 0.1 * letra &&
    pieza.x - suma.fin > 0.1 * letra &&
    pieza.y < suma.y;
  return vaDelanteDeOtra || cerca.some((otra) => esDeElla(otra) && llevaAlgo(otra));
}

/** «=^(HI)», por hipótesis de inducción: lo que va justo en medio de un igual puede ser tan grande como él. */
const vaMontada = ({ texto, x, fin, y, tam }: Pieza, igual: Pieza): boolean => {
  const sube = (y - igual.y) / igual.tam;
  const estaEnMedio = Math.abs(x + fin - igual.x - igual.fin) < 0.4 * igual.tam;
  // Una letra menor puede ser el subíndice de otra del renglón de encima.
  const esGrande = tam > PEQUENA * igual.tam && /^\p{L}{1,4}$/u.test(texto.trim());
  return igual.texto.trim() === "=" && esGrande && estaEnMedio && sube > 0.45 && sube < 0.9;
};

/** Las pequeñas que se pintan justo antes o justo después, hasta otra suma. */
function seguidasA(signo: Pieza, piezas: readonly Pieza[], grande: number): readonly Pieza[] {
  const i = piezas.indexOf(signo);
  const corta = ({ texto, tam }: Pieza) => tam >= grande || OPERADOR.test(texto);
  const desde = piezas.findLastIndex((pieza, j) => j < i && corta(pieza)) + 1;
  const hasta = piezas.findIndex((pieza, j) => j > i && corta(pieza));
  return piezas.slice(desde, hasta === -1 ? undefined : hasta);
}
