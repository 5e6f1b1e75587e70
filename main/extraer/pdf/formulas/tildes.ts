import { tildeDe } from "../../exponentes.ts";
import { partir, sustituir } from "./cambiarPiezas.ts";
import { altoDe, PEQUENA, type Pieza } from "./pieza.ts";
import { escribirPiezas } from "./renglon.ts";

/** La raya, el gorro, la flecha o el arco que las letras llevan encima, cada uno en la suya. */
export const ponerTildes = (piezas: readonly Pieza[]): readonly Pieza[] =>
  ponerAcentos(llevarASuFuncion(ponerGorros(soltarAcentos(ponerArcos(piezas.map(medirFlecha))))));

/** La de «AB», en las fuentes STIX, son varios trozos que no ocupan nada, y la de una letra, en la suya, también. */
const medirFlecha = (pieza: Pieza): Pieza =>
  /^\u20d6+\u20d7$/.test(pieza.texto)
    ? { ...pieza, texto: "→", fin: pieza.x + 0.23 * pieza.tam * pieza.texto.length }
    : { ...pieza, texto: pieza.texto.replace(/\u20d6+(?=\u20d7)/g, "") };

/** El arco de un decimal periódico, «8,3̂», es de cada una de las cifras que cubre. */
const ponerArcos = (piezas: readonly Pieza[]): readonly Pieza[] =>
  piezas.flatMap((pieza, i) => {
    const [anterior, siguiente] = [piezas[i - 1], piezas[i + 1]];
    if (siguiente && llevaArco(pieza, siguiente)) return [];
    if (!anterior || !llevaArco(anterior, pieza)) return [pieza];
    // Está en medio de ellas, aunque no las cubra del todo.
    const cuantas = Math.max(1, Math.round((anterior.x + anterior.fin - 2 * pieza.x) / (0.5 * pieza.tam)));
    const cubiertas = /^\d+/.exec(pieza.texto)![0].slice(0, cuantas);
    return [{ ...pieza, texto: cubiertas.replace(/\d/g, "$&\u0302") + pieza.texto.slice(cubiertas.length) }];
  });

const llevaArco = (arco: Pieza, cifras: Pieza): boolean =>
  /^[⌢^ˆ]$/.test(arco.texto) &&
  /^\d/.test(cifras.texto) &&
  Math.abs(arco.x - cifras.x) < 0.3 * cifras.tam &&
  arco.y > cifras.y &&
  arco.y < cifras.y + 0.8 * cifras.tam;

/** El de una minúscula se pinta en su mismo renglón, justo encima de ella; una flecha que está en él es una flecha. */
const DESDE: Readonly<Record<string, number>> = {
  "→": 0.3,
  "–": 0.3,
  "´": 0.1,
  "`": 0.1,
  "¨": -0.08,
  "˙": -0.08,
  "¯": -0.13,
};

/** El «^» con el que acaba un renglón no es de lo que hay debajo. */
const vanJuntas = (tilde: Pieza, letra: Pieza): boolean => Math.abs(tilde.y - letra.y) < letra.tam;

/** La raya de una letra puede venir al final de la frase que la precede, «la media es ¯», «x», y la flecha de un vector: «x, →», «y». */
const soltarAcentos = (piezas: readonly Pieza[]): readonly Pieza[] =>
  piezas
    .flatMap(soltarLoQueCierra)
    .flatMap((pieza, i, todas) => {
      const letra = todas[i + 1];
      // El de «2h̄» llega con el «2» y está encima de la «h».
      const estaEncima = letra && pieza.y === letra.y && pieza.fin - letra.x > 0.4 * letra.tam;
      const [, frase = "", acento = ""] =
        (estaEncima && /^(.+)([\u20d7¯ˇ˘˙ˆ])$/su.exec(pieza.texto)) ||
        (letra &&
          letra.x < pieza.fin &&
          vanJuntas(pieza, letra) &&
          /^(.*[\s([{|])([¯ˆ˜˙¨ˇ˘]|(?!\u20d7)\p{M})$/su.exec(pieza.texto)) ||
        [];
      if (!letra || !acento) return [pieza];
      return [
        { ...pieza, texto: frase, fin: letra.x - (frase.endsWith(" ") ? 0.2 * letra.tam : 0) },
        { ...pieza, texto: acento, x: letra.x },
      ];
    })
    .flatMap(soltarVector);

/** Una página web pinta el gorro detrás de su letra, y el de «(ŷ, ẑ)» puede venir con el paréntesis. */
function soltarLoQueCierra(pieza: Pieza, i: number, piezas: readonly Pieza[]): readonly Pieza[] {
  const [, gorro, resto] = /^([ˆ˙¨])([)\]},].*)$/su.exec(pieza.texto) ?? [];
  const letra = piezas[i - 1];
  if (!gorro || !letra || pieza.x > letra.fin - 0.3 * pieza.tam || pieza.cuerpo === undefined) return [pieza];
  return [
    { ...pieza, texto: gorro, fin: letra.fin },
    { ...pieza, texto: resto!, x: letra.fin },
  ];
}

/** Si la flecha con la que acaba una pieza está encima de la letra siguiente; un subíndice sólo se mete un poco debajo. */
const llevaFlecha = ({ texto, x, fin, y }: Pieza, letra: Pieza): boolean =>
  /(?:\u20d7|^[–¯~˙¨ˆ^]|^\p{M}|^−+→)$/u.test(texto) &&
  fin - letra.x > (/^[˙¨ˆ^]$/.test(texto) ? 0.3 : 0.4) * letra.tam &&
  // El de «k̂, p» no es de la «p», ni el de «x̂ − y», de la «y»; con otros gorros detrás, se ponen todos a la vez.
  (texto !== "ˆ" || /^\p{L} ?[^\p{L}\p{M}\sˆ][^ˆ]*$/u.test(letra.texto)) &&
  y - letra.y < 0.8 * letra.tam &&
  (letra.x > x || !/.\u20d7$/u.test(texto));

/** La letra de un vector puede venir con lo que la sigue, «x, y», y la cifra de un periodo también: «5 =». */
function soltarVector(pieza: Pieza, i: number, piezas: readonly Pieza[]): readonly Pieza[] {
  const flecha = piezas[i - 1];
  if (!flecha || !llevaFlecha(flecha, pieza)) return [pieza];
  // Si llega hasta el final, es de todo: «C D».
  if (flecha.texto.endsWith("→") && flecha.fin > pieza.fin - 0.15 * pieza.tam) return [pieza];
  // La de «12» va en medio de sus dos cifras, la de «1̄2», encima de la primera, y la de «AB» cubre las dos letras.
  const esDeDosCifras = (flecha.x + flecha.fin) / 2 > pieza.x + 0.33 * pieza.tam && /^\d{2}(?!\d)/.test(pieza.texto);
  const suya = esDeDosCifras
    ? /^(\d{2})(.+)$/su
    : flecha.fin - pieza.x < 1.2 * pieza.tam
      ? /^(\d|\p{L}(?![\p{L}\p{M}\d]))(.+)$/su
      : /^(\p{L} ?\p{L}|\d)(?![\p{L}\p{M}\d])(.+)$/su;
  const [, letra, resto = ""] = suya.exec(pieza.texto) ?? [];
  if (!letra) return [pieza];
  const fin = flecha.fin + 0.1 * pieza.tam;
  return [
    { ...pieza, texto: letra, fin },
    { ...pieza, texto: resto, x: fin },
  ];
}

const empiezaDebajo = (palabra: Pieza | undefined, { x, fin, y, tam }: Pieza): boolean =>
  palabra !== undefined &&
  /^\p{L}/u.test(palabra.texto) &&
  // Una mayúscula ancha empieza antes que su tilde.
  (x + fin) / 2 < palabra.x + 0.9 * tam &&
  palabra.x < fin &&
  y - palabra.y < 0.4 * tam &&
  y >= palabra.y;

/** Lo que cubre un gorro puede venir con lo que lo sigue: «ABC = 90». */
function cortarPalabras(pieza: Pieza, hasta: number): readonly Pieza[] {
  const letras = Array.from(pieza.texto);
  const lejos = (corte: number) => Math.abs(pieza.x + (corte * (pieza.fin - pieza.x)) / letras.length - hasta);
  const cortes = letras.flatMap((letra, i) => (letra === " " && lejos(i) < 0.6 * pieza.tam ? [i] : []));
  if (pieza.fin < hasta + 0.6 * pieza.tam || cortes.length === 0) return [pieza];
  return partir(
    pieza,
    hasta,
    cortes.reduce((uno, otro) => (lejos(otro) < lejos(uno) ? otro : uno)),
  );
}

/** Uno ancho está en medio de todo lo que cubre, que se pinta justo detrás: «(v × w)̂». */
const ponerGorros = (piezas: readonly Pieza[]): readonly Pieza[] =>
  piezas.reduce((enteras, gorro) => {
    const { texto, x, fin, y, tam } = gorro;
    const signo = /^\s*(?:−*(→)|([ˆ˜^]))\s*$/.exec(texto)?.slice(1).join("");
    if (!signo || fin - x < 0.8 * tam) return enteras;
    const esFlecha = signo === "→";
    const sinEl = enteras.filter((pieza) => pieza !== gorro);
    // En una página web, el dibujo se pinta detrás de la primera letra.
    const cubre = (pieza: Pieza) =>
      vanJuntas(gorro, pieza) && pieza.x > x - 0.2 * tam && pieza.fin < fin + 0.2 * tam && pieza.y < y;
    let desde = enteras.indexOf(gorro);
    while (desde > 0 && cubre(sinEl[desde - 1]!)) desde -= 1;
    const entera = sinEl[desde];
    if (!entera || !vanJuntas(gorro, entera)) return enteras;
    // Lo que hay escrito debajo de la flecha de una reacción va en letra menor.
    if (esFlecha && (y - entera.y < 0.3 * tam || entera.tam < PEQUENA * tam)) return enteras;
    const acaba = x + fin - entera.x;
    const [primera, ...resto] = (esFlecha ? [entera] : cortarPalabras(entera, acaba)) as [Pieza, ...Pieza[]];
    const todas = sinEl.toSpliced(desde, 1, primera, ...resto);
    const estaFuera = (pieza: Pieza) => (pieza.x + pieza.fin) / 2 > acaba || Math.abs(pieza.y - primera.y) > 0.5 * tam;
    const sigue = todas.findIndex((pieza, i) => i >= desde && estaFuera(pieza));
    const suyas = todas.slice(desde, sigue === -1 ? undefined : sigue);
    // «vB» en una sola pieza, con el gorro en medio de las dos, es el ángulo que forman, y no «v» por «B̂».
    const cubreDos = /^\p{L}{2}\s*$/u.test(primera.texto) && primera.fin < acaba + 0.3 * tam;
    const sonVarias =
      suyas.length > 1 || (suyas.length === 1 && !esFlecha && (cubreDos || /\S \S|^\p{L}{4}/u.test(primera.texto)));
    if (!sonVarias || suyas.at(-1)!.fin < acaba - 0.6 * tam) {
      return enteras.flatMap((pieza) => (pieza === entera ? [primera, ...resto] : [pieza]));
    }
    // La de un vector con su subíndice va en la letra, llegue hasta donde llegue.
    if (esFlecha && suyas.slice(1).every(({ tam: suyo }) => suyo < PEQUENA * primera.tam)) {
      const conFlecha = { ...primera, texto: primera.texto.trim() + tildeDe(signo) };
      return todas.map((pieza) => (pieza === primera ? conFlecha : pieza));
    }
    const escrito = escribirPiezas(suyas);
    const entero = /^\([^()]*\)$/.test(escrito) ? escrito : `(${escrito})`;
    return sustituir(todas, primera, [gorro, ...suyas], entero + tildeDe(signo));
  }, piezas);

/** Cuánto sube el acento que tiene debajo unos paréntesis, y no sólo una letra. */
const SOBRE_PARENTESIS = 0.28;
const ANCHO_DE_PARENTESIS = 0.39;

/** El punto de «c(t)» entero, que se pinta antes que él y en medio de todo, es el de la función: «ċ(t)», y no «c(ṫ)». */
const llevarASuFuncion = (piezas: readonly Pieza[]): readonly Pieza[] =>
  piezas.map((acento, i) => {
    const [letra, abre] = [piezas[i + 1], piezas[i + 2]];
    const esFuncion = letra && /^\p{L}$/u.test(letra.texto) && abre?.texto === "(";
    if (!esFuncion || !/^[˙¨¯ˆ˜]$/.test(acento.texto)) return acento;
    if (acento.x < letra.fin || acento.y - letra.y < SOBRE_PARENTESIS * letra.tam) return acento;
    const cierra = piezas.slice(i + 3, i + 3 + PIEZAS_DE_UN_INDICE).find(({ texto }) => texto.startsWith(")"));
    const fin = (cierra?.x ?? Infinity) + ANCHO_DE_PARENTESIS * letra.tam;
    const vaEnMedio = Math.abs(letra.x + fin - acento.x - acento.fin) < 0.1 * letra.tam;
    return vaEnMedio ? { ...acento, x: letra.x, fin: letra.fin, y: letra.y } : acento;
  });

const CON_ACENTO = /^(?:(?!\p{Lm})[\p{L}∆∇]\p{M}*){1,3}\s*$/u;
/** La de un vector es más ancha que él, y separa lo que lo sigue: «n⃗ Q». */
const CON_FLECHA = new RegExp(`${CON_ACENTO.source}|^\\p{L} ?\\p{L}[,;]?\\s*$`, "u");

/** La carga de un ion es más pequeña que él, «I^–», y la raya de una letra, no. */
function puedeLlevar(texto: string, signo: string, tam: number): boolean {
  if (signo === "→") return tam < 1 / PEQUENA && CON_FLECHA.test(texto);
  if (signo === "–" && tam < 1) return false;
  // Las clases de los enteros módulo n son números con su raya: «0̄», «1̅0̅».
  return CON_ACENTO.test(texto) || (/^(?:–|\u20d7|[¯ˉ])$/.test(signo) && /^\d{1,2}\s*$/.test(texto));
}

/** En una página web, «mgẑ» llega en dos: «mgz» y el gorro de la última. */
const esDeLaUltima = (tilde: Pieza, { texto, fin, tam, cuerpo }: Pieza): boolean =>
  cuerpo !== undefined && /[\p{Lu}\p{Ll}]$/u.test(texto) && tilde.x > fin - 0.8 * tam;

/** Dónde va la tilde en lo que tiene debajo: «1̄2̄» la lleva en las dos cifras, y «Du» puede llevarla sólo en la «D». */
function loQueCubre(tilde: Pieza, pieza: Pieza): RegExp {
  const { texto, x, fin } = pieza;
  if (/^\d{2}\s*$/.test(texto)) return /\d/g;
  // La de «AB» es corta en una página web, pero está en medio de las dos.
  const estaEnMedio = Math.abs(tilde.x + tilde.fin - x - fin) < 0.2 * tilde.tam;
  const esDeDos = estaEnMedio && /^\p{Lu} ?\p{Lu}$/u.test(texto) && tildeDe(tilde.texto.trim()) === "\u20d7";
  if (esDeDos) return /(?<=\p{Lu} ?\p{Lu})$/u;
  if (tilde.fin < x + 0.75 * (fin - x)) return /^[\p{L}∇\d]\p{M}*(?=(?:(?:\p{L}\p{M}*){0,2}| \p{L}\p{M}*)\s*$)/u;
  return /^\p{L}{3}\s*$/u.test(texto) && !esDeLaUltima(tilde, pieza) ? /\p{L}/gu : /(?<=[^\s,;])\s*(?=[,;]?\s*$)/u;
}

/** La flecha de «lím_(x→a)» tiene una letra a cada lado, aunque quede justo encima de otra del renglón de debajo. */
const vaEnFila = (flecha: Pieza, ...vecinas: readonly (Pieza | undefined)[]): boolean =>
  flecha.texto.trim() === "→" && vecinas.every((otra) => otra?.tam === flecha.tam && otra.y === flecha.y);

const PIEZAS_DE_UN_INDICE = 12;

/** Donde acaban los índices de una letra, si el gorro está en medio de todo: en «X̂_(n+1)» puede caer encima de la «n». */
function finDeLoQueCubre(tilde: Pieza, [letra, ...detras]: readonly Pieza[]): number | null {
  if (!letra || letra.x > tilde.x || tilde.tam < PEQUENA * letra.tam) return null;
  const hasta = detras.findIndex(({ tam }) => tam > PEQUENA * letra.tam);
  const fin = Math.max(...detras.slice(0, hasta === -1 ? undefined : hasta).map((indice) => indice.fin));
  return Math.abs(tilde.x + tilde.fin - letra.x - fin) < 0.6 * letra.tam ? fin : null;
}

/** El gorro de una letra, su raya o su flecha están dibujados encima de ella, y parecerían un exponente. */
function ponerAcentos(piezas: readonly Pieza[]): readonly Pieza[] {
  const puestos = new Map<Pieza, Pieza>();
  const fuera = new Set<Pieza>();
  for (const [i, pieza] of piezas.entries()) {
    const signo = pieza.texto.trim().replace(/^−+(?=→)/, "");
    const tilde = Array.from(signo).length === 1 ? tildeDe(signo) : "";
    const letra = tilde && !vaEnFila(pieza, piezas[i - 1], piezas[i + 1]) ? laQueLoLleva(piezas, i, signo) : undefined;
    if (!letra) continue;
    const conOtras = puestos.get(letra) ?? letra;
    const alto = { arriba: pieza.y + 0.7 * letra.tam, abajo: altoDe(letra).abajo };
    const texto = conOtras.texto.replace(loQueCubre(pieza, letra), (suya) => suya.trimEnd() + tilde);
    puestos.set(letra, { ...letra, texto, alto });
    fuera.add(pieza);
  }
  return piezas.flatMap((pieza) => (fuera.has(pieza) ? [] : [puestos.get(pieza) ?? pieza]));
}

/** De las letras que tiene debajo un acento, la suya: la que se pinta con él o, si no, la que está más en medio. */
function laQueLoLleva(piezas: readonly Pieza[], i: number, signo: string): Pieza | undefined {
  const [pieza, siguiente] = [piezas[i]!, piezas[i + 1]];
  const medio = (pieza.x + pieza.fin) / 2;
  const vecinas = piezas.slice(Math.max(0, i - 3), i + 6);
  // En «MnO4^–», lo que hay encima del subíndice es la carga.
  const esSubindice = ({ x, y, tam }: Pieza) =>
    vecinas.some((otra) => tam < PEQUENA * otra.tam && y < otra.y && Math.abs(x - otra.fin) < 0.1 * otra.tam);
  // LaTeX la pinta justo antes que su letra, y en algunas fuentes cae más cerca del subíndice que la sigue.
  const vaConElla =
    siguiente?.tam === pieza.tam && siguiente.x < pieza.x && Math.abs(siguiente.y - pieza.y) < 0.05 * pieza.tam;
  const finDeTodo = finDeLoQueCubre(pieza, piezas.slice(i + 1, i + 1 + PIEZAS_DE_UN_INDICE));
  const laSuya = vaConElla || finDeTodo !== null ? siguiente : null;
  const debajo = vecinas.filter((letra) => {
    const { texto, x, fin, y, tam } = letra;
    if (signo === "–" && /^\d/.test(texto) && esSubindice(letra)) return false;
    const sube = (pieza.y - y) / tam;
    const loCubre = pieza.fin - pieza.x < fin - x + 1.2 * tam;
    const sobresale = sube >= 0.1 || letra === laSuya ? 0.3 : signo === "\u20d7" ? 0.1 : 0;
    const hasta = (letra === laSuya && finDeTodo) || fin + sobresale * tam;
    // La que empieza donde acaba una palabra, volada, lleva a otra página: «id^(→ P. 13)».
    const vaDetras = signo === "→" && letra !== laSuya && pieza.x > fin - 0.1 * tam;
    const estaDebajo = loCubre && !vaDetras && medio > x - 0.1 * tam && medio < hasta;
    const puede =
      puedeLlevar(texto, signo, pieza.tam / tam) || (/^[ˆ˙¨˜~¯ˉ]$/.test(signo) && esDeLaUltima(pieza, letra));
    return puede && estaDebajo && sube > (DESDE[signo] ?? -0.05) && sube < 1.1;
  });
  // La palabra que empieza debajo lo lleva en su primera letra: «GU´», «IA DE».
  if (/^[´`¨˜]$/.test(signo) && empiezaDebajo(siguiente, pieza) && !debajo.includes(siguiente!)) return undefined;
  const lejos = ({ x, fin, y, tam }: Pieza) => (Math.abs(x + fin - 2 * medio) + 2 * (pieza.y - y)) / tam;
  return debajo.find((una) => una === laSuya) ?? debajo.toSorted((a, b) => lejos(a) - lejos(b))[0];
}
