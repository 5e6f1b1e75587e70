import type { Raya, Sitio } from "../dibujos/trazados.ts";
import { parejaDeCadaSigno } from "./entreParentesis.ts";
import { conSusPuntos } from "./formulasEnLista.ts";
import { esSuma, juntar, juntarQuebrados, medir, partirPorHuecos, type Signo } from "./ordenDeFormula.ts";
import { FRASE, NUMERO_DE_FORMULA } from "./palabras.ts";
import { porFilas } from "./porFilas.ts";
import { renglonDeCadaSigno } from "./renglonDeFormula.ts";
import { columnaDe, esDeUnaFrase, esAlto, renglonDe, SANGRIA, sitioDe } from "./sitioDeFormula.ts";
import { type AlMargen, type Trozo, TROZOS_DE_UNA_PAGINA } from "../trozo.ts";

/**
 * Las páginas web y algunos Word pintan todo el texto y, detrás, las fórmulas y el código: cada cosa se lee en el hueco
 * que el texto le dejó.
 */
export function ponerEnSuHueco<T extends Trozo & AlMargen & { readonly cuerpo?: number | undefined }>(
  trozos: readonly T[],
  rayas: readonly Raya[],
  esDeNavegador = false,
  puntos: readonly Sitio[] = [],
): readonly T[] {
  const signos = trozos.filter(({ str }) => str.trim()).map(medir);
  if (signos.length > TROZOS_DE_UNA_PAGINA) return trozos;
  // Las fórmulas que ya se sabe que lo son van todas detrás, aunque la primera no caiga en ningún hueco.
  const ultimoTexto = signos.findLastIndex(({ trozos: [trozo] }) => trozo!.cuerpo === undefined);
  const arriba = signos.findIndex(({ y, tam }, i) => i > Math.max(ultimoTexto, 0) && y > signos[i - 1]!.y + 2 * tam);
  // El texto de una página web ya está en orden: lo que vuelve arriba puede ser otra tarjeta, y sólo las fórmulas van detrás.
  const primera = esDeNavegador ? laPrimeraFormula(signos) : null;
  const hueco =
    primera ??
    buscarHueco(signos) ??
    (esDeNavegador ? loQueVuelveArriba(signos) : null) ??
    (arriba === -1 ? null : { i: arriba, cuerpo: signos[arriba]!.tam });
  if (!hueco) return trozos;
  const { cuerpo, margen } = hueco;
  const desde = primera ? primera.i : Math.min(dondeEmpieza(signos, hueco.i), ultimoTexto + 1);
  const [puestos, detras] = [signos.slice(0, desde), signos.slice(desde)];
  const renglones = puestos
    .filter(({ texto }) => /\D/.test(texto))
    .map((signo) => ({ ...signo, ...(FRASE.test(signo.texto) && renglonDe(signo, signos)) }));
  const vaAntes = (grupo: readonly Signo<T>[]) => seLeeAntes(grupo, renglones);
  // El «mol» de una fórmula que ya se sabe que lo es no es ningún texto.
  const sinFormulas = detras.filter(({ trozos: [trozo] }) => trozo!.cuerpo === undefined);
  const textos = enBloques(sinFormulas).filter((bloque) => llevaTexto(bloque, detras) && vaAntes(bloque));
  const bloques = textos.filter((bloque) => tieneSuSitio(juntar(bloque), puestos));
  // En una hoja de cajas sueltas, el orden en que se pintaron dice más que su sitio.
  const techo = Math.max(...puestos.map(({ arriba }) => arriba));
  const esSuelto = (bloque: Signo<T>[]) => {
    const { x, abajo, tam } = juntar(bloque);
    // Un navegador no hace hojas de cajas sueltas, y un trozo de un programa puede empezar muy adentro.
    const sangria = Math.abs(x - margen!) / cuerpo;
    const estaAlineado = bloques.includes(bloque) && sangria < (esDeNavegador ? 4 * SANGRIA : SANGRIA);
    const tieneSitio = estaAlineado || abajo > techo || cabeEnSuRenglon(bloque, puestos);
    return tam > 1.2 * cuerpo || !tieneSitio;
  };
  if (margen !== undefined && textos.some(esSuelto)) return trozos;
  const deBloques = new Set(bloques.flat());
  const esDeFormula = ({ trozos: [trozo] }: Signo<T>) => trozo!.cuerpo !== undefined;
  const deLaWeb = esDeNavegador ? detras.filter(esDeFormula) : [];
  const delTexto = puestos.filter(({ trozos: [trozo] }) => !trozo!.alMargen);
  const enRenglones = renglonDeCadaSigno(deLaWeb, conSusPuntos(delTexto, puntos, deLaWeb, cuerpo), rayas);
  const sueltos = detras.flatMap((signo) =>
    deBloques.has(signo) ? [] : { ...signo, renglon: enRenglones.get(signo) },
  );
  const deFormulas = agrupar(sueltos, puestos)
    .filter((grupo) => vaAntes(grupo) || (esDeNavegador && grupo.every(esDeFormula)))
    .flat();
  puestos.push(...sueltos.filter((signo) => !deFormulas.includes(signo)));
  // Las comas del texto, con su espacio, también pueden caer en medio de una fórmula: «x = z, y = z′».
  const comas = puestos.flatMap((signo) =>
    /^[,;]$/.test(signo.texto) ? { ...signo, fin: signo.fin + 0.25 * signo.tam } : [],
  );
  const partidos = deFormulas.flatMap((signo) => partirPorHuecos(signo, [...deFormulas, ...comas]));
  const enteros = [...Map.groupBy(partidos, ({ renglon }) => renglon).values()].flatMap((suyos) =>
    juntarQuebrados(suyos, rayas),
  );
  const partes = [...agrupar(enteros, puestos), ...bloques.map((bloque) => [juntar(bloque)])];
  const deArribaAbajo = partes.toSorted(([una], [otra]) => otra!.arriba - una!.arriba || una!.x - otra!.x);
  // El número de una ecuación se pone cuando ya está ella, que puede empezar más abajo que él.
  const [numeros, ecuaciones] = [true, false].map((esUno) =>
    deArribaAbajo.filter((parte) => esNumero(parte, cuerpo) === esUno),
  );
  const formulaDe = new Map<Signo<T>, readonly Signo<T>[]>();
  for (const parte of [...ecuaciones!, ...numeros!]) {
    const sitio = sitioDe(parte, { puestos, formulaDe }, renglones, esDeNavegador);
    const enOrden = porFilas(parte, esDeNavegador);
    for (const signo of enOrden) formulaDe.set(signo, parte);
    puestos.splice(sitio, 0, ...enOrden);
  }
  return puestos.flatMap((signo) =>
    formulaDe.has(signo)
      ? signo.trozos.map((trozo) => ({
          cuerpo: Math.min(cuerpo, signo.tam),
          ...trozo,
          ...(signo.renglon !== undefined && { renglon: signo.renglon }),
        }))
      : signo.trozos,
  );
}

/** El que va encima de un «=», para decir por qué lo es, es más pequeño que el texto. */
const esNumero = (parte: readonly Signo<unknown>[], cuerpo: number): boolean =>
  NUMERO_DE_FORMULA.test(parte.map(({ texto }) => texto).join("")) && parte.every(({ tam }) => tam > 0.9 * cuerpo);

/** Si lleva alguna palabra que no sea el subíndice de una letra. */
const llevaTexto = (bloque: readonly Signo<unknown>[], todos: readonly Signo<unknown>[]): boolean =>
  bloque.some(({ texto, x, tam, arriba, abajo }) => {
    const esSubindice = (letra: Signo<unknown>) =>
      letra.tam > 1.2 * tam && Math.abs(letra.fin - x) < 0.3 * tam && letra.abajo < arriba && letra.arriba > abajo;
    return FRASE.test(texto) && !todos.some(esSubindice);
  });

/** Los renglones que se han pintado seguidos, uno debajo de otro: un trozo de código, una tabla. */
function enBloques<T>(signos: readonly Signo<T>[]): Signo<T>[][] {
  const bloques: Signo<T>[][] = [];
  for (const [i, signo] of signos.entries()) {
    const [anterior, bloque] = [signos[i - 1], bloques.at(-1)];
    const baja = anterior ? (anterior.y - signo.y) / signo.tam : Infinity;
    const sigue =
      Math.abs(baja) < 0.2
        ? signo.x > anterior!.x
        : baja > 0 && baja < 3 && signo.x > bloque![0]!.x - 6 * signo.tam && signo.x < anterior!.fin;
    if (bloque && sigue) bloque.push(signo);
    else bloques.push([signo]);
  }
  return bloques;
}

/** Si sigue a un texto en su renglón, o tiene más a su derecha o debajo, en su columna. */
function seLeeAntes(grupo: readonly Signo<unknown>[], renglones: readonly Signo<unknown>[]): boolean {
  const suyo = juntar(grupo);
  const columna = columnaDe(suyo, renglones);
  return renglones.some((otro) =>
    otro.y < suyo.abajo
      ? otro.x < columna.fin && otro.fin > columna.x
      : grupo.some(({ x, fin, y, tam }) => {
          if (Math.abs(y - otro.y) > 0.5 * tam) return false;
          const [antes, detras] = [(x - otro.fin) / tam, (otro.x - fin) / tam];
          return (antes > -0.1 && antes < 2) || (detras > -0.1 && detras < 20);
        }),
  );
}

/** Si nada de lo ya escrito está a su altura, ni siquiera en otra columna. */
const tieneSuSitio = ({ arriba, abajo }: Raya, puestos: readonly Raya[]): boolean =>
  puestos.every((otro) => otro.abajo > arriba || otro.arriba < abajo);

/** Los rótulos de un dibujo casi siempre son una sola. */
const VARIAS_PALABRAS = /\p{L} \p{L}/u;

/** Una columna entre otras dos, pintada después que ellas. */
const FILAS_DE_COLUMNA = 3;

interface Hueco {
  readonly i: number;
  /** La letra del texto que lo dejó. */
  readonly cuerpo: number;
  /** El margen de los renglones entre los que está, si no es en medio de uno. */
  readonly margen?: number;
}

/** El primer signo que cae en un hueco de lo ya escrito, sin seguir a lo último que se ha pintado. */
function buscarHueco(signos: readonly Signo<unknown>[]): Hueco | null {
  const renglones = new Map<number, Signo<unknown>[]>();
  const columnas = new Map<number, readonly number[]>();
  let ecuacion: Hueco | null = null;
  for (const [i, signo] of signos.entries()) {
    const clave = Math.round(signo.y / 2);
    const renglon = [clave - 1, clave, clave + 1]
      .flatMap((una) => renglones.get(una) ?? [])
      .filter((otro) => Math.abs(otro.y - signo.y) < 0.15 * signo.tam);
    renglones.set(clave, [...(renglones.get(clave) ?? []), signo]);
    const { anterior, siguiente, cabe } = vecinosDe(signo, renglon);
    if (!cabe || anterior === signos[i - 1]) continue;
    if (anterior && siguiente && sigueDebajo(signos, i)) continue;
    if (anterior && siguiente && signo.x - anterior.fin < 2 * signo.tam) {
      // El menú que unas diapositivas pintan antes a un lado va en letra mucho más pequeña.
      const frase = [anterior, siguiente].find(
        (uno) => (VARIAS_PALABRAS.test(uno.texto) || esDeUnaFrase(uno, renglon)) && signo.tam < 1.5 * uno.tam,
      );
      if (frase && seLlena(anterior, siguiente, signos.slice(i))) return { i, cuerpo: frase.tam };
      const columna = [...(columnas.get(Math.round(signo.x)) ?? []), i];
      columnas.set(Math.round(signo.x), columna);
      if (columna.length === FILAS_DE_COLUMNA) return { i: columna[0]!, cuerpo: signo.tam };
    }
    // Una orden con la que empieza su frase.
    const vuelveArriba = (signos[i - 1]?.y ?? Infinity) < signo.y - signo.tam;
    const empiezaFrase = !anterior && siguiente && /^\p{Ll}{2}/u.test(siguiente.texto);
    const hueco = siguiente ? (siguiente.x - signo.fin) / signo.tam : 0;
    if (vuelveArriba && empiezaFrase && hueco > 0.15 && hueco < 1) return { i, cuerpo: siguiente.tam };
    const encima = loQueDejoSitio(signos, i);
    if (!encima) continue;
    const entreRenglones = { i, cuerpo: encima.tam, margen: encima.x };
    if (Math.abs(encima.x - signo.x) < 3 * signo.tam) return entreRenglones;
    ecuacion ??= entreRenglones;
  }
  return ecuacion;
}

/**
 * Un navegador pinta todo el texto de arriba abajo y, detrás, lo que la página coloca aparte: lo primero que vuelve arriba y
 * cae donde no había nada, o pegado a lo que había, es de una fórmula. Otra columna empieza a la altura de la de antes.
 */
function loQueVuelveArriba(signos: readonly Signo<unknown>[]): Hueco | null {
  const i = signos.findIndex(({ y, tam }, cual) => {
    if (cual === 0 || y < signos[cual - 1]!.y + 2 * tam || sigueAlLado(signos, cual)) return false;
    const { x, fin, arriba, abajo, texto } = juntar(seguidos(signos, cual));
    const antes = signos.slice(0, cual);
    const aSuAltura = antes.filter((otro) => otro.abajo < arriba && otro.arriba > abajo);
    // El código también, y lleva palabras: no hay nada a su lado, y sí debajo. La celda de una tabla no tiene debajo nada.
    const tieneDebajo = antes.some((otro) => otro.arriba < abajo && otro.x < fin && otro.fin > x);
    const dejoSitio = aSuAltura.length === 0 && tieneDebajo;
    // La página puede empezar por una imagen que flota a la derecha, con su pie, y entonces lo que vuelve arriba es el texto.
    const flotaba = antes.every((otro) => otro.x > x + SANGRIA * tam);
    if (FRASE.test(texto) && (!dejoSitio || flotaba)) return false;
    if (empiezaColumna(signos, cual)) return false;
    const huecos = aSuAltura.map((otro) => Math.max(x - otro.fin, otro.x - fin) / tam);
    return huecos.every((hueco) => hueco > -0.1) && (huecos.length === 0 || Math.min(...huecos) < 1);
  });
  if (i === -1) return null;
  const frase = signos.slice(0, i).reduce((una, otra) => (otra.texto.length > una.texto.length ? otra : una));
  return { i, cuerpo: frase.tam };
}

/** Aunque empiece por «b. 10», a su altura y más abajo aún no había nada a la derecha, y lo que sigue son frases. */
function empiezaColumna(signos: readonly Signo<unknown>[], i: number): boolean {
  const { x, arriba, tam } = signos[i]!;
  const esSuya = (otro: Signo<unknown>) => otro.x > x - SANGRIA * tam && VARIAS_PALABRAS.test(otro.texto);
  return signos.slice(0, i).every((otro) => otro.fin < x || otro.abajo > arriba) && signos.slice(i + 1).some(esSuya);
}

/** Lo que va centrado en la celda de una tabla queda más abajo que donde empieza la de su derecha, si es más alta. */
function sigueAlLado(signos: readonly Signo<unknown>[], i: number): boolean {
  const { fin, y } = signos[i - 1]!;
  const vaSeguido = (j: number) => {
    const [antes, signo] = [signos[j - 1]!, signos[j]];
    const baja = signo ? (antes.y - signo.y) / signo.tam : Infinity;
    return signo !== undefined && signo.x > fin && (j === i || (baja > -0.5 && baja < 2));
  };
  let j = i;
  while (vaSeguido(j) && signos[j]!.y > y) j += 1;
  return vaSeguido(j);
}

/** Detrás de las fórmulas puede pintarse también un programa, y entonces ninguna vuelve muy arriba. */
function laPrimeraFormula(signos: readonly Signo<{ readonly cuerpo?: number | undefined }>[]): Hueco | null {
  const i = signos.findIndex(({ trozos: [trozo] }) => trozo!.cuerpo !== undefined);
  const formula = signos[i];
  const vuelve = formula && (i === 0 || signos.slice(0, i).some(({ y, tam }) => y < formula.y - tam));
  return vuelve ? { i, cuerpo: formula.trozos[0]!.cuerpo! } : null;
}

/** Los que se han pintado desde uno sin salir de su renglón. */
function seguidos(signos: readonly Signo<unknown>[], desde: number): readonly Signo<unknown>[] {
  const suyos = [signos[desde]!];
  const { y, tam } = suyos[0]!;
  for (const signo of signos.slice(desde + 1)) {
    const { x, fin } = juntar(suyos);
    const sigue = Math.abs(signo.y - y) < 0.9 * tam && signo.x < fin + 2 * tam && signo.fin > x - 2 * tam;
    if (!sigue) return suyos;
    suyos.push(signo);
  }
  return suyos;
}

/** Si su frase baja al renglón siguiente sin salirse de ahí, es el texto de otra columna, y no lo que llena un hueco. */
function sigueDebajo(signos: readonly Signo<unknown>[], i: number): boolean {
  const { x, y, tam } = signos[i]!;
  const debajo = signos.slice(i + 1, i + 10).find((otro) => Math.abs(otro.y - y) > 0.5 * tam);
  const salto = debajo ? (y - debajo.y) / tam : 0;
  return salto > 0.9 && salto < 1.6 && Math.abs(debajo!.x - x) < 0.1 * tam && /^\p{Ll}{2}.* /u.test(debajo!.texto);
}

/** Lo que hay a los lados de algo en su renglón, y si no lo pisa nada. */
function vecinosDe<T extends Raya>({ x, fin, tam }: Signo<unknown>, renglon: readonly T[]) {
  const [antes, despues] = [x + 0.1 * tam, fin - 0.1 * tam];
  return {
    anterior: renglon.filter((otro) => otro.fin < antes).toSorted((a, b) => b.fin - a.fin)[0],
    siguiente: renglon.filter((otro) => otro.x > despues).toSorted((a, b) => a.x - b.x)[0],
    cabe: renglon.every((otro) => otro.fin < antes || otro.x > despues),
  };
}

/** Lo pintado detrás empieza donde, desde más abajo que un hueco, se vuelve hacia arriba. */
function dondeEmpieza(signos: readonly Signo<unknown>[], hueco: number): number {
  const techo = signos[hueco]!.y - signos[hueco]!.tam / 2;
  const vuelta = signos.findLastIndex(({ y, tam }, i) => {
    const deAntes = signos[i - 1];
    return i <= hueco && deAntes !== undefined && deAntes.y < techo && y > deAntes.y + 2 * tam;
  });
  return vuelta === -1 ? hueco : vuelta;
}

/** Si llena un hueco entre dos textos, como una tecla dibujada en su recuadro. */
function cabeEnSuRenglon(bloque: readonly Signo<unknown>[], puestos: readonly Signo<unknown>[]): boolean {
  const suyo = juntar(bloque);
  const renglon = puestos.filter(({ y }) => Math.abs(y - suyo.y) < 0.3 * suyo.tam);
  const { anterior, siguiente } = vecinosDe(suyo, renglon);
  return anterior !== undefined && siguiente !== undefined && seLlena(anterior, siguiente, bloque);
}

/** Si lo que se pinta después ocupa casi todo el hueco que hay entre dos textos. */
function seLlena(anterior: Signo<unknown>, siguiente: Signo<unknown>, detras: readonly Signo<unknown>[]): boolean {
  const dentro = detras.filter(
    ({ x, fin, y }) =>
      x > anterior.fin - anterior.tam &&
      fin < siguiente.x + anterior.tam &&
      Math.abs(y - anterior.y) < 0.7 * anterior.tam,
  );
  const { x, fin } = juntar(dentro);
  return fin - x > 0.35 * (siguiente.x - anterior.fin);
}

/** El renglón que tiene encima algo que está entre dos renglones que se pintaron antes, uno detrás de otro. */
function loQueDejoSitio(signos: readonly Signo<unknown>[], i: number): Signo<unknown> | undefined {
  const [{ x, fin, y, tam }, antes] = [signos[i]!, signos.slice(0, i)];
  if (!antes.some((otro) => otro.y < y - tam) || !tieneSuSitio(signos[i]!, antes)) return undefined;
  const esEcuacion = signos.slice(i).some((otro) => /[=<>≤≥≈]/.test(otro.texto) && Math.abs(otro.y - y) < 0.3 * tam);
  const estaDebajo = (otro: Signo<unknown>) =>
    Math.abs(otro.x - x) < 3 * tam || (esEcuacion && otro.x < x && otro.fin > fin);
  const suyos = antes.filter((otro) => VARIAS_PALABRAS.test(otro.texto) && estaDebajo(otro));
  const encima = suyos.filter((otro) => otro.y > y).toSorted((a, b) => a.y - b.y)[0];
  const debajo = suyos.filter((otro) => otro.y < y).toSorted((a, b) => b.y - a.y)[0];
  return encima && debajo && antes.indexOf(encima) < antes.indexOf(debajo) ? encima : undefined;
}

/** Los signos de cada fórmula: los que se tocan, y los de una misma fila sin texto en medio. */
function agrupar<T>(signos: readonly Signo<T>[], texto: readonly Signo<T>[]): Signo<T>[][] {
  const sueltos = new Set(signos);
  const grupos: Signo<T>[][] = [];
  const suPareja = parejaDeCadaSigno(signos);
  const llaves = signos.filter((signo) => signo.texto === "{" && esAlto(signo));
  // Las condiciones de una función a trozos pueden ir muy lejos de lo que vale, una justo debajo de otra.
  const estanEnUnaLlave = (uno: Signo<T>, otro: Signo<T>) =>
    Math.abs(uno.x - otro.x) < 0.05 * uno.tam &&
    llaves.some(({ x, arriba, abajo }) => x < uno.x && [uno, otro].every(({ y }) => y > abajo && y < arriba));
  const seTocan = (uno: Signo<T>, otro: Signo<T>): boolean => {
    if (uno.renglon !== otro.renglon) return false;
    if (estanEnUnaLlave(uno, otro)) return true;
    if (suPareja.get(uno) && suPareja.get(uno) === suPareja.get(otro)) return true;
    const tam = Math.max(uno.tam, otro.tam);
    const hueco = Math.max(uno.x, otro.x) - Math.min(uno.fin, otro.fin);
    const salto = Math.max(uno.abajo, otro.abajo) - Math.min(uno.arriba, otro.arriba);
    // Cada flecha es la de su vector: «AB⃗ × AC⃗».
    if (hueco > 0 && [uno, otro].every((signo) => signo.texto === "→")) return false;
    // La de «AB» casi la toca.
    if (hueco < 0 && salto < 0.1 * tam && [uno, otro].some((signo) => signo.texto === "→")) return true;
    // Los extremos de una suma van por encima y por debajo de ella.
    const sonExtremos = Math.min(uno.tam, otro.tam) < 0.85 * tam && [uno, otro].some((signo) => esSuma(signo.texto));
    if (sonExtremos && salto < 0.45 * tam && hueco < 0.6 * tam) return true;
    const cabe = [uno, otro].some(({ texto: suyo }) => FRASE.test(suyo)) ? 1 : 2.5;
    if (salto > -0.05 * tam || hueco > cabe * tam) return false;
    const [desde, hasta] = [Math.min(uno.fin, otro.fin), Math.max(uno.x, otro.x)];
    // La coma entre dos exponentes queda por debajo de ellos, y en «a_i^(2^n) y x», mucho más.
    const [abajo, arriba] = [
      Math.min(uno.abajo, otro.abajo, uno.renglon ?? Infinity) - 0.5 * tam,
      Math.max(uno.arriba, otro.arriba),
    ];
    return (
      hueco < 0.2 * tam ||
      !texto.some(({ x, fin, y }) => x > desde - 0.2 * tam && fin < hasta + 1 && y > abajo && y < arriba)
    );
  };
  for (const primero of sueltos) {
    const grupo = [primero];
    sueltos.delete(primero);
    for (const uno of grupo) {
      for (const otro of sueltos) if (seTocan(uno, otro) && sueltos.delete(otro)) grupo.push(otro);
    }
    grupos.push(grupo);
  }
  return grupos;
}
