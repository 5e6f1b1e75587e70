import { crecer, sustituir } from "./cambiarPiezas.ts";
import { agrupar } from "../../exponentes.ts";
import { INTEGRALES, OPERADORES } from "../signos/signosAltos.ts";
import { medioDeLetra } from "../trozo.ts";
import { enRenglones } from "./enFila.ts";
import { altoDe, medioDe, OPERADOR, PEQUENA, type Pieza, TUMBADA } from "./pieza.ts";
import { escribirPiezas } from "./renglon.ts";

const LIMITE = /(?:l[íiı]m|m[áa]x|m[íiı]n|sup|[íiı]nf)\s*$/u;
const SUMA = new RegExp(`[${OPERADORES}]\\s*$`, "u");
export const INTEGRAL = new RegExp(`[${INTEGRALES}]\\s*$`, "u");
export const FLECHA = /(?:−*→|⟶)\s*$/;
/** También llevan algo encima o debajo, si está justo en su medio: «=^(L'H)». */
export const RELACION = /^(?:=+|[≡≅≃≈∼≤≥⇒⇐⇔⟹⟸⟺⇄⇆⇌⇀⟷↔⟵←↦↪↠]|←−|⇐⇒)\s*$/;

const CIERRA = /^[)\]}|∣‖]$/u;

/** Una suma que no es más alta que esto cabe en su renglón. */
const SUMA_BAJA = 1.2;
/** Lo que un extremo puede separarse de lo suyo, y lo que una de sus letras de la siguiente. */
export const HUECO = 0.7;
const HUECO_DE_EXTREMO = 0.45;
/** Entre las palabras de uno que no tiene otro cerca: «max_(n,given k)». */
const HUECO_DE_PALABRA = 0.5;
/** Un corchete así de alto, en letras, lleva los extremos tan lejos que parecerían de otro renglón. */
const CORCHETE_ALTO = 1.35;
/** La barra de «x²|₀¹» lo es antes: una que no ha crecido mide lo que su renglón. */
const BARRA_ALTA = 1.15;

/** Lo más que miden las letras de un quebrado que está en un extremo, de las de la fórmula. */
const DE_QUEBRADO = 0.62;
const VARIAS_PALABRAS = /\p{L}{3} \p{L}{2}/u;
const ES_PRIMA = /^[′\s]*$/;

/** En un programa, «min» es otra cosa. */
export const llevaExtremos = (pieza: Pieza): boolean =>
  SUMA.test(pieza.texto) ||
  FLECHA.test(pieza.texto) ||
  (RELACION.test(pieza.texto) && !(pieza.fija && pieza.texto.startsWith("="))) ||
  (CIERRA.test(pieza.texto) && esAlta(pieza)) ||
  (LIMITE.test(pieza.texto) && !pieza.fija);

const esAlta = (pieza: Pieza): boolean =>
  pieza.alto !== undefined && medidaDe(pieza) > (/^[|∣]$/.test(pieza.texto) ? BARRA_ALTA : CORCHETE_ALTO) * pieza.tam;

export const medidaDe = (pieza: Pieza): number => altoDe(pieza).arriba - altoDe(pieza).abajo;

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

interface Extremos {
  readonly arriba: readonly Pieza[];
  readonly abajo: readonly Pieza[];
}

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
  const [juntoA, ...juntoAOtras] = [suma, ...sumas].map((una) => seguidasA(una, piezas, PEQUENA * letra)) as [
    readonly Pieza[],
    ...(readonly Pieza[])[],
  ];
  const suyasODeOtra = pequenasDe(suma, sumado, cerca).filter(estaAhi);
  const estaEncima = (pieza: Pieza) => medioDe(pieza) > medioDe(suma);
  // En dos filas apretadas, lo de una puede caer al lado de la suma de la otra, con la que no se pintó.
  const esDeOtraFila = (pieza: Pieza) =>
    juntoAOtras.some((suyas) => suyas.includes(pieza)) ||
    suyasODeOtra.some((otra) => juntoA.includes(otra) && estaEncima(otra) === estaEncima(pieza));
  const chicas = suyasODeOtra.filter(
    (pieza) => pieza.cuerpo !== undefined || juntoA.includes(pieza) || !esDeOtraFila(pieza),
  );
  // Lo que sigue a una flecha no es suyo: sólo lo que lleva encima o debajo.
  if (FLECHA.test(suma.texto) || RELACION.test(suma.texto)) {
    const suyas = chicas.filter((pieza) => juntoA.includes(pieza));
    return (
      encimaYDebajo(suma, letra, suyas, [], juntoA) ?? {
        arriba: cerca.filter((una) => vaMontada(una, suma)),
        abajo: [],
      }
    );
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

function encimaYDebajo(
  suma: Pieza,
  letra: number,
  chicas: readonly Pieza[],
  sumas: readonly Pieza[],
  juntoA: readonly Pieza[],
): Extremos | null {
  const esRelacion = RELACION.test(suma.texto);
  const flecha = esRelacion ? suma.texto : FLECHA.exec(suma.texto)?.[0];
  const { arriba: techo, abajo: suelo } =
    flecha && !suma.alto ? { arriba: suma.y + 0.5 * letra, abajo: suma.y } : altoDe(suma);
  const limite = LIMITE.exec(suma.texto)?.[0];
  // Puede venir con lo que lleva delante: «= lim».
  const signo = limite ?? flecha ?? SUMA.exec(suma.texto)![0];
  const desde = suma.fin - ((suma.fin - suma.x) * signo.length) / suma.texto.length;
  // De lo que no se sabe cuánto mide, los extremos parecen más lejos.
  const lejos = (esRelacion ? 0.45 : flecha ? 0.3 : suma.alto ? 0.4 : 0.55) * letra;
  // El de arriba de una integral, que va inclinada, empieza donde ella acaba.
  const hasta = suma.fin + (INTEGRAL.test(suma.texto) ? 0.1 : -0.1) * letra;
  const estaCentrada = (pieza: Pieza) =>
    pieza.x < hasta && pieza.fin > desde + 0.05 * letra && !ES_PRIMA.test(pieza.texto);
  const toca = (salto: number) => salto > -0.3 * letra && salto < lejos;
  // Lo que toca a una suma del renglón de debajo es suyo, si no se pintó con ésta.
  const libres = chicas.filter(
    (pieza) =>
      juntoA.includes(pieza) ||
      sumas.every((otra) => {
        const salto = altoDe(pieza).abajo - altoDe(otra).arriba;
        const esSuya =
          otra.y < suma.y - letra && salto > -0.8 * letra && salto < suelo - altoDe(pieza).arriba + 0.1 * letra;
        return !esSuya || pieza.x > otra.fin + letra || pieza.fin < otra.x - letra;
      }),
  );
  // Los extremos de dos sumas seguidas casi se tocan.
  const haySeguidas = sumas.some(
    ({ x, fin, y }) => Math.abs(y - suma.y) < 0.3 * letra && x < suma.fin + 2.5 * letra && fin > suma.x - 2.5 * letra,
  );
  const huecoDe = (semillas: readonly Pieza[]) =>
    semillas.some(({ texto }) => VARIAS_PALABRAS.test(texto))
      ? HUECO_DE_PALABRA
      : haySeguidas
        ? 0.22
        : HUECO_DE_EXTREMO;
  const debajo = libres.filter((pieza) => estaCentrada(pieza) && toca(suelo - altoDe(pieza).arriba));
  // Un límite sólo lleva algo encima si lo lleva también debajo, y un signo suelto es el de «x → 0^+», del renglón de encima.
  const puedeLlevar = ({ texto }: Pieza) => !limite || (debajo.length > 0 && !/^[+−]$/.test(texto.trim()));
  const encima = chicas.filter(
    (pieza) => puedeLlevar(pieza) && estaCentrada(pieza) && toca(altoDe(pieza).abajo - techo),
  );
  // Ahí sólo cuenta dónde está cada cosa: «25 °C» o «k=−∞» empiezan antes que su flecha o su suma, y acaban después.
  const estaEnLaWeb = suma.cuerpo !== undefined;
  const [arriba, abajo] = [encima, debajo].map((semillas, i) => {
    const posibles = chicas.filter((pieza) =>
      semillas.some(
        (una) =>
          esExponenteEnLaWeb(pieza, una) ||
          ((estaEnLaWeb || vaDelante(una, suma) === vaDelante(pieza, suma)) &&
            juntoA.includes(una) === juntoA.includes(pieza)),
      ),
    );
    const hueco = huecoDe(semillas);
    const primero = crecer(semillas, posibles, hueco);
    const todas =
      i === 1 || flecha ? crecer([...primero, ...segundoRenglon(primero, libres, i === 1)], posibles, hueco) : primero;
    const [x, fin] = extension(todas);
    return esRelacion && Math.abs(x + fin - suma.x - suma.fin) > 0.4 * letra ? [] : todas;
  }) as [readonly Pieza[], readonly Pieza[]];
  return arriba.length + abajo.length > 0 ? { arriba, abajo } : null;
}

/** En una página web, las piezas de una fórmula van de izquierda a derecha: el signo de «x → 12^−» queda detrás del límite, y lo demás, delante. */
const esExponenteEnLaWeb = (pieza: Pieza, letra: Pieza): boolean =>
  pieza.cuerpo !== undefined && pieza.tam < PEQUENA * letra.tam && Math.abs(pieza.x - letra.fin) < 0.1 * letra.tam;

/** Cada extremo se pinta entero justo antes que su suma, o justo después: el de la de al lado puede tocarlo. */
const vaDelante = ({ orden = 0 }: Pieza, suma: Pieza): boolean => orden < (suma.orden ?? 0);

const extension = (piezas: readonly Pieza[]): readonly [x: number, fin: number] => [
  Math.min(...piezas.map(({ x }) => x)),
  Math.max(...piezas.map(({ fin }) => fin)),
];

function segundoRenglon(primero: readonly Pieza[], chicas: readonly Pieza[], baja: boolean): readonly Pieza[] {
  const [x, fin] = extension(primero);
  const borde = baja
    ? Math.min(...primero.map((una) => altoDe(una).abajo))
    : Math.max(...primero.map((una) => altoDe(una).arriba));
  return chicas.filter((una) => {
    const salto = baja ? borde - altoDe(una).arriba : altoDe(una).abajo - borde;
    return !primero.includes(una) && una.x < fin && una.fin > x && salto > -0.2 * una.tam && salto < 0.35 * una.tam;
  });
}

/** Los de una integral, y los de una suma en medio de un texto, van a su derecha: uno arriba y otro abajo. */
function alLado(suma: Pieza, letra: number, chicas: readonly Pieza[], tope: number): Extremos {
  // De la que no se sabe cuánto mide, pueden estar más lejos.
  const margen = suma.alto || LIMITE.test(suma.texto) ? -0.1 * letra : letra;
  const [techo, suelo] = [altoDe(suma).arriba + margen, altoDe(suma).abajo - margen];
  // El de abajo de una integral se mete debajo de ella.
  const desde = suma.fin - 0.6 * Math.min(suma.fin - suma.x, letra) - 0.01;
  const sube = (pieza: Pieza) => altoDe(pieza).abajo - techo;
  // Uno con su exponente llega más arriba.
  const detras = chicas.filter((pieza) => pieza.x > desde && sube(pieza) < 0.3 * letra);
  const [arriba, abajo] = [true, false].map((estaEncima) => {
    const suyas = detras.filter((pieza) => medioDe(pieza) > medioDe(suma) === estaEncima);
    const primeras = suyas.filter((pieza) => {
      const estaCerca = pieza.x < suma.fin + HUECO * letra && pieza.x < tope + 1;
      // Lo que está a su altura sigue a la fórmula, aunque el signo sea de una letra más grande.
      const seAparta = Math.abs(medioDe(pieza) - medioDe(suma)) > 0.1 * letra;
      // Lo que sobresale por debajo es del renglón siguiente, si no sigue a un extremo: es el «1» de «∫_(T1)». Pero lo de un
      // paréntesis cuelga tanto como el quebrado que encierra: «1/(∂V/∂p)_T».
      const cuelga =
        CIERRA.test(suma.texto) && pieza.orden === suma.orden! + 1 && Math.abs(pieza.x - suma.fin) < 0.1 * letra;
      const cabe = altoDe(pieza).arriba > suelo - (cuelga ? 0.4 * letra : 0) && sube(pieza) < 0;
      return estaCerca && seAparta && cabe && !/^[=≡≈<>′\s]/.test(pieza.texto);
    });
    const primero = crecer(primeras, suyas, HUECO_DE_PALABRA);
    if (estaEncima || INTEGRAL.test(suma.texto)) return primero;
    // «j=0» y, debajo, «j≠i», van uno en medio del otro; el exponente del renglón siguiente, no.
    const segundo = crecer(segundoRenglon(primero, suyas, true), suyas, HUECO_DE_EXTREMO);
    const [[x, fin], [suX, suFin]] = [extension(primero), extension(segundo)];
    return Math.abs(x + fin - suX - suFin) < 0.3 * letra ? [...primero, ...segundo] : primero;
  });
  // Lo que un límite tiene arriba es suyo si va justo encima de lo que tiene abajo.
  const [x, xDeAbajo] = [arriba!, abajo!].map((suyas) => Math.min(...suyas.map((una) => una.x))) as [number, number];
  const loLleva = !LIMITE.test(suma.texto) || Math.abs(x - xDeAbajo) < 0.1 * letra;
  return { arriba: loLleva ? arriba! : [], abajo: abajo! };
}
