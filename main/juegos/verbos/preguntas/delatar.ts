import { quitarDiacriticos } from "../../../../comun/texto/textos.ts";
import type { LenguaDeVerbos } from "../../../../comun/verbos/lenguas.ts";
import { quitarCorchetes, textoPlano } from "../temario/textoPlano.ts";
import { textosTachados } from "../temario/tachado.ts";
import {
  infinitivoEscrito,
  infinitivosDeLaForma,
  palabrasDelTexto,
  PATRON_DE_INFINITIVO,
  verboDelatado,
} from "./familias.ts";

// Una pregunta que enseña su respuesta no pregunta nada.

const palabrasLargas = (texto: string): string[] =>
  textoPlano(texto)
    .toLowerCase()
    .split(/\P{L}+/u)
    .filter((palabra) => palabra.length >= 4);

export function delataLaRespuesta(
  lengua: LenguaDeVerbos,
  enunciado: string,
  opciones: readonly string[],
  correcta: number,
): boolean {
  const buena = opciones[correcta] ?? "";
  const otras = opciones.filter((_, i) => i !== correcta);
  return (
    estaEscrita(buena, enunciado) ||
    tienePalabraPropia(buena, otras, enunciado) ||
    verboDelatado(lengua, buena, enunciado) !== null ||
    nombraUnVerboDelEnunciado(lengua, buena, otras, enunciado) ||
    marcaDelatora(lengua, enunciado, buena, otras) !== null
  );
}

function estaEscrita(buena: string, enunciado: string): boolean {
  const dicha = textoPlano(buena)
    .replace(/\([^)]*\)/g, " ")
    .trim()
    .toLowerCase();
  return dicha.length >= 3 && textoPlano(enunciado).toLowerCase().includes(dicha);
}

function tienePalabraPropia(buena: string, otras: readonly string[], enunciado: string): boolean {
  const deOtras = new Set(otras.flatMap(palabrasLargas));
  const delEnunciado = new Set(palabrasLargas(enunciado));
  return palabrasLargas(buena).some((palabra) => !deOtras.has(palabra) && delEnunciado.has(palabra));
}

function nombraUnVerboDelEnunciado(
  lengua: LenguaDeVerbos,
  buena: string,
  otras: readonly string[],
  enunciado: string,
): boolean {
  const escritosEn = (texto: string) =>
    palabrasDelTexto(quitarCorchetes(texto)).flatMap((palabra) => infinitivoEscrito(lengua, palabra) ?? []);
  const deOtras = new Set(otras.flatMap(escritosEn));
  const propios = escritosEn(buena).filter((verbo) => !deOtras.has(verbo));
  if (propios.length === 0) return false;
  const delEnunciado = new Set(palabrasDelTexto(enunciado).flatMap((palabra) => infinitivosDeLaForma(lengua, palabra)));
  return propios.some((verbo) => delEnunciado.has(verbo));
}

/** Se prueban por orden, y se quita el primero que deje al menos tres letras. */
const SUFIJOS_DE_RAIZ: Readonly<Record<LenguaDeVerbos, readonly string[]>> = {
  es: "abilidades ibilidades abilidad ibilidad ablemente iblemente amente mente ciones cion idades idad ables ibles able ible ivos ivas ivo iva ales al es os as o a e s".split(
    " ",
  ),
  ca: "abilitats ibilitats abilitat ibilitat ablement iblement ament ment cions cio itats itat ables ibles able ible ius ives iu iva als al es os s o a e".split(
    " ",
  ),
  en: "abilities ibilities ability ibility ably ibly ations ation ities ity ally ly ness ments ment ing ed es s al e".split(
    " ",
  ),
};

const sinAcentos = (texto: string): string => quitarDiacriticos(texto).toLowerCase();

function raizDePalabra(lengua: LenguaDeVerbos, palabra: string): string | null {
  const limpia = sinAcentos(palabra).replace(/[^a-z·ç]/g, "");
  if (limpia.length < 5) return null;
  const sufijo = SUFIJOS_DE_RAIZ[lengua].find((uno) => limpia.endsWith(uno) && limpia.length - uno.length >= 3);
  return sufijo === undefined ? limpia : limpia.slice(0, -sufijo.length);
}

/** «r:» y una raíz; «+» y lo que rige una perífrasis; y dos rasgos que se ven de lejos: un «si» y una lista de infinitivos. */
function marcasDelTexto(lengua: LenguaDeVerbos, texto: string, de: "enunciado" | "opcion"): Set<string> {
  const limpio = textoPlano(quitarCorchetes(texto)).replaceAll("~~", " ");
  const marcas = new Set<string>();
  for (const palabra of limpio.split(/[^\p{L}·]+/u)) {
    const raiz = raizDePalabra(lengua, palabra);
    if (raiz !== null) marcas.add(`r:${raiz}`);
  }
  for (const [, regido = ""] of limpio.matchAll(/\+\s*(\p{L}+)/gu)) marcas.add(`+${sinAcentos(regido)}`);
  const cursivas = de === "enunciado" ? cursivasDelTexto(texto) : [];
  const conSi =
    de === "opcion"
      ? /(?<!\p{L})(?:si|if)(?!\p{L})|condici?onal/iu.test(limpio)
      : cursivas.some((cursiva) => /^[¡¿«“("]*(?:si|if)(?!\p{L})/iu.test(cursiva));
  if (conSi) marcas.add("#si");
  if (de === "opcion" ? /infinit/i.test(limpio) : cursivas.some((una) => esListaDeInfinitivos(lengua, una))) {
    marcas.add("#infinitivos");
  }
  return marcas;
}

const cursivasDelTexto = (texto: string): string[] =>
  [
    ...quitarCorchetes(texto)
      .replace(/\*\*.+?\*\*/g, " ")
      .matchAll(/\*([^*\n]+)\*/g),
  ].map(([, una = ""]) => una.trim());

function esListaDeInfinitivos(lengua: LenguaDeVerbos, cursiva: string): boolean {
  const partes = cursiva.split(/[,;/]/).map((parte) => parte.trim().toLowerCase());
  return partes.length >= 3 && partes.every((parte) => PATRON_DE_INFINITIVO[lengua]?.test(parte));
}

function marcasCasan(una: string, otra: string): boolean {
  if (una === otra) return true;
  if (!una.startsWith("r:") || !otra.startsWith("r:")) return false;
  const [corta = "", larga = ""] = [una.slice(2), otra.slice(2)].sort((a, b) => a.length - b.length);
  return corta.length >= 4 && larga.length - corta.length <= 3 && larga.startsWith(corta);
}

/** Lo que la buena comparte con el enunciado y casi ninguna de las otras tiene. */
function marcaDelatora(
  lengua: LenguaDeVerbos,
  enunciado: string,
  buena: string,
  otras: readonly string[],
): string | null {
  const casaCon = (marcas: ReadonlySet<string>, marca: string) => [...marcas].some((otra) => marcasCasan(marca, otra));
  const delEnunciado = marcasDelTexto(lengua, enunciado, "enunciado");
  const deOtras = otras.map((otra) => marcasDelTexto(lengua, otra, "opcion"));
  const delatora = [...marcasDelTexto(lengua, buena, "opcion")].find(
    (marca) =>
      casaCon(delEnunciado, marca) &&
      deOtras.filter((marcas) => !casaCon(marcas, marca)).length >= Math.min(3, otras.length),
  );
  return delatora ?? null;
}

const NIEGA_LO_TACHADO = /(?:^|[\s(,;:])(?:no cabe|no|not|nunca|never|en lloc de|instead of|rather than)\s+\*{0,2}~~/im;
const DICE_QUE_PONER = /~~[^\n[]*(?<!\p{L})(?:sinó|cal dir|se dice|se espera|en registre formal,)\s+\*/iu;
const DICE_EL_FINAL = [
  String.raw`-s\*?\s+final|missing\s+\*?-s|(?<!\p{L})sin\s+\*?-s(?!\p{L})|no lleva`,
  String.raw`(?:3rd|third) person\s+\*?-s|(?<!\p{L})will\*?\s+after(?!\p{L})|after time words`,
].map((patron) => new RegExp(patron, "iu"));

const palabrasDeCorreccion = (texto: string): string[] =>
  textoPlano(texto)
    .toLowerCase()
    .split(/[^\p{L}·']+/u)
    .filter((palabra) => palabra.length >= 3);

/** Si el texto, que tacha un error, dice ya cómo se corrige. */
export function delataLaCorreccion(texto: string, correcciones: readonly string[]): boolean {
  if (NIEGA_LO_TACHADO.test(texto) || DICE_QUE_PONER.test(texto) || DICE_EL_FINAL.some((uno) => uno.test(texto))) {
    return true;
  }
  const tachadas = new Set(textosTachados(texto).flatMap(palabrasDeCorreccion));
  const aLaVista = new Set(palabrasDeCorreccion(quitarCorchetes(texto.replace(/~~.+?~~/g, " "))));
  return correcciones
    .map((correccion) => palabrasDeCorreccion(correccion).filter((palabra) => !tachadas.has(palabra)))
    .some((palabras) => palabras.length > 0 && palabras.every((palabra) => aLaVista.has(palabra)));
}
