import { CRECE } from "../signos/signosAltos.ts";
import { ALTURA_DEL_MEDIO, medioDeLetra } from "../trozo.ts";
import { altoDe, OPERADOR, PEQUENA, type Pieza } from "./pieza.ts";

/** La raíz va con lo que lleva dentro. */
const CUELGA = new RegExp(`(?!.*√)${CRECE.source}|^[/\\\\]$`, "u");

/** Una página web pinta una columna de sumas y todos sus extremos antes que lo que suma cada una. */
const LO_QUE_CABE_EN_MEDIO = 40;

/** Lo que sigue a una suma va justo a su altura, y su letra es la de las dos: el signo puede ser igual de grande en un exponente. */
const loSumado = (suma: Pieza, siguen: readonly Pieza[]): Pieza | undefined =>
  siguen.find((pieza) => {
    const { arriba, abajo } = altoDe(suma);
    const hueco = (pieza.x - suma.fin) / pieza.tam;
    const baja = (medioDeLetra(pieza) - (arriba + abajo) / 2) / pieza.tam;
    return hueco > -0.3 && hueco < 3 && Math.abs(baja) < (suma.alto ? 0.1 : 0.15) && !CRECE.test(pieza.texto);
  });

/**
 * En un exponente muy pequeño, un paréntesis que podría crecer es de una letra mayor, y sus subíndices parecerían de ella. Está
 * justo a media altura de lo que lleva dentro, y no en su renglón.
 */
function loDeDentro({ texto, tam, y }: Pieza, i: number, piezas: readonly Pieza[]): Pieza | undefined {
  const seguidas = /^[([{]$/.test(texto)
    ? piezas.slice(i + 1, i + 5)
    : /^[)\]}]$/.test(texto)
      ? piezas.slice(Math.max(0, i - 4), i).toReversed()
      : [];
  return seguidas.find(
    (otra) =>
      otra.tam < 0.85 * tam &&
      Math.abs(otra.y - y) > 0.03 * tam &&
      Math.abs(medioDeLetra(otra) - medioDeLetra({ y, tam })) < 0.03 * tam &&
      // La «α» de «z_(α/2)]» puede caer ahí.
      !seguidas.some((suya) => suya !== otra && suya.tam === otra.tam && suya.x < otra.fin && suya.fin > otra.x),
  );
}

/** La barra que no ha crecido está en su renglón, aunque sea el de un subíndice: «s_(|s|−1)». */
const vaConElla = (barra: Pieza, otra: Pieza): boolean =>
  Math.abs(otra.y - barra.y) < 0.01 * barra.tam &&
  Math.abs(otra.tam - barra.tam) < 0.1 * barra.tam &&
  Math.max(barra.x, otra.x) - Math.min(barra.fin, otra.fin) < 0.3 * barra.tam;

const seAparta = (pieza: Pieza, otra: Pieza): boolean =>
  Math.abs(medioDeLetra(otra) - medioDeLetra(pieza)) > 0.8 * pieza.tam;

/** Quien no sabe alargar la barra de «f(x)|₀¹» la escribe en una letra mayor, al menos así de grande. */
const AGRANDADA = 1.3;

/** La de una letra mayor se apoya en su renglón, y sólo ella es así de grande: lo que mide es su alto, y no su letra. */
function encogerBarra(barra: Pieza, vecinas: readonly Pieza[]): Pieza | null {
  const enSuRenglon = vecinas.filter(({ y }) => Math.abs(y - barra.y) < 0.02 * barra.tam);
  const letra = Math.max(...enSuRenglon.map(({ tam }) => tam));
  const esMayor = enSuRenglon.length > 0 && barra.tam > AGRANDADA * letra;
  return /^[|∣‖]$/.test(barra.texto) && esMayor ? { ...barra, tam: letra, alto: altoDe(barra) } : null;
}

/** LaTeX hace la comilla que abre en alemán, «„», con la que cierra, bajada hasta el renglón. */
function bajarComilla(comilla: Pieza, siguiente: Pieza | undefined): Pieza {
  const baja = siguiente ? (siguiente.y - comilla.y) / comilla.tam : 0;
  const laSigue = siguiente?.tam === comilla.tam && Math.abs(siguiente.x - comilla.fin) < 0.05 * comilla.tam;
  return laSigue && baja > 0.5 && baja < 0.75 ? { ...comilla, texto: "„", y: siguiente.y } : comilla;
}

/** Los signos que crecen cuelgan cada uno a su manera, y todos van por en medio de su renglón. */
export const asentar = (piezas: readonly Pieza[]): readonly Pieza[] => igualarParejas(piezas, asentarCadaUno(piezas));

const asentarCadaUno = (piezas: readonly Pieza[]): readonly Pieza[] =>
  piezas.map((pieza, i) => {
    if (pieza.texto === "”") return bajarComilla(pieza, piezas[i + 1]);
    if (!CUELGA.test(pieza.texto)) return pieza;
    const dentro = pieza.alto ? undefined : loDeDentro(pieza, i, piezas);
    if (dentro) return { ...pieza, tam: dentro.tam, y: dentro.y };
    const vecinas = piezas.slice(Math.max(0, i - 5), i + 6).filter(({ texto }) => !CRECE.test(texto));
    if (/^[|∣]$/.test(pieza.texto) && vecinas.some((otra) => vaConElla(pieza, otra))) return pieza;
    const encogida = encogerBarra(pieza, vecinas);
    if (encogida) return encogida;
    const { arriba, abajo } = altoDe(pieza);
    const sumado = OPERADOR.test(pieza.texto)
      ? loSumado(pieza, piezas.slice(i + 1, i + LO_QUE_CABE_EN_MEDIO))
      : undefined;
    if (pieza.alto && sumado) return { ...pieza, tam: sumado.tam, y: sumado.y };
    const crecido = pieza.alto?.crecido;
    // Lo alto puede tener al lado un título, que está en otra letra.
    const margen = crecido ? 0 : pieza.tam;
    const cercanas =
      pieza.alto || OPERADOR.test(pieza.texto)
        ? vecinas.filter((vecina) => medioDeLetra(vecina) < arriba + margen && vecina.y > abajo - margen)
        : [];
    const suyas = cercanas.length > 0 ? cercanas : vecinas;
    // Entre dos sumas seguidas, «∑(∑a)», o en «el símbolo ∑_(i=1)^n», no tiene al lado más que extremos, que no dicen cuál es su letra.
    const esExtremo = (otra: Pieza) =>
      OPERADOR.test(pieza.texto) ? pieza.cuerpo !== undefined && otra.tam < PEQUENA * pieza.tam : seAparta(pieza, otra);
    const sonExtremos = !pieza.alto && !sumado && suyas.every(esExtremo);
    if (suyas.length === 0 || sonExtremos) return pieza;
    // Al lado de una suma puede haber sólo extremos.
    const letra = sumado?.tam ?? Math.max(...suyas.map(({ tam }) => tam));
    if (!pieza.alto && pieza.tam < 1.25 * letra) return { ...pieza, y: sumado?.y ?? pieza.y };
    // La fuente de estos signos puede ser algo más pequeña que la del texto, y un paréntesis crecido es la misma letra.
    const esLaSuya = letra >= pieza.tam ? letra < 1.35 * pieza.tam : !pieza.alto || crecido;
    const tam = esLaSuya ? letra : pieza.tam;
    const y = sumado?.y ?? (arriba + abajo) / 2 - ALTURA_DEL_MEDIO * tam;
    return { ...pieza, tam, y, alto: { arriba, abajo } };
  });

/** Un paréntesis y el que lo cierra son de la misma letra, aunque uno de los dos no tenga al lado más que quebrados pequeños. */
function igualarParejas(pintadas: readonly Pieza[], asentadas: readonly Pieza[]): readonly Pieza[] {
  const iguales = [...asentadas];
  const abiertos: number[] = [];
  for (const [i, { texto, y, tam }] of pintadas.entries()) {
    if (/^[([{]\s*$/.test(texto)) abiertos.push(i);
    if (!/^[)\]}]\s*$/.test(texto)) continue;
    const abre = abiertos.pop();
    if (abre === undefined || pintadas[abre]!.y !== y || pintadas[abre]!.tam !== tam) continue;
    const [uno, otro] = [asentadas[abre]!, asentadas[i]!];
    if (uno.tam > otro.tam) iguales[i] = { ...otro, y: uno.y, tam: uno.tam };
    else if (otro.tam > uno.tam) iguales[abre] = { ...uno, y: otro.y, tam: otro.tam };
  }
  return iguales;
}
