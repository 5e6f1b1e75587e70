import type { LineaDePdf } from "../renglones/linea.ts";
import { RENGLON_DE_TEXTO } from "../renglones/frase.ts";

/**
 * Las que están entre dos páginas, en medio de la frase o de la lista que pasa de una a otra, van encima de la primera.
 */
export function subirCabeceras(
  paginas: readonly (readonly LineaDePdf[])[],
  cabeceras: ReadonlySet<LineaDePdf>,
): (readonly LineaDePdf[])[] {
  const puestas = [...paginas];
  const subidas = new Set(cabeceras);
  const esTexto = (linea: LineaDePdf) => !subidas.has(linea);
  for (let i = puestas.length - 1; i > 0; i -= 1) {
    const [primera, segunda] = [puestas[i - 1]!, puestas[i]!];
    const [acaba, empieza] = [primera.findLastIndex(esTexto), segunda.findIndex(esTexto)];
    const suben = [...primera.slice(acaba + 1), ...segunda.slice(0, Math.max(0, empieza))];
    if (suben.length === 0 || acaba === -1) continue;
    const suyas = primera.slice(0, acaba + 1);
    if (!sigueLaFrase(suyas.at(-1)!, segunda[empieza]) && !sigueLaLista(suyas, segunda[empieza])) continue;
    // Encima de la portada, sólo los renglones que digan algo que ella no diga.
    const deLaPortada = new Set(i === 1 ? palabrasDe(suyas) : []);
    const yaSeDice = (renglon: readonly LineaDePdf[]) =>
      i === 1 && palabrasDe(renglon).every((palabra) => deLaPortada.has(palabra));
    const alta = Math.max(...primera.map(({ y }) => y));
    // Cada una en un solo trozo: dos seguidas, con algo a cada lado, parecerían una tabla.
    const renglones = [...Map.groupBy(suben, ({ y }) => y).values()].filter((renglon) => !yaSeDice(renglon));
    const arriba = renglones.map((trozos, orden) => ({
      ...trozos[0]!,
      piezas: undefined,
      texto: trozos.map(({ texto }) => texto).join(" "),
      fin: trozos.at(-1)!.fin,
      y: alta + 2 * trozos[0]!.tam * (renglones.length - orden),
      esDeIndice: true,
    }));
    for (const linea of arriba) subidas.add(linea);
    puestas[i - 1] = [...arriba, ...suyas];
    puestas[i] = segunda.slice(Math.max(0, empieza));
  }
  return puestas;
}

const palabrasDe = (lineas: readonly LineaDePdf[]): readonly string[] =>
  lineas.flatMap(({ texto }) => texto.toLowerCase().match(/[\p{L}\d]{2,}/gu) ?? []);

/** Un renglón largo sin su punto también sigue, aunque el siguiente empiece por un nombre. */
const sigueLaFrase = ({ texto }: LineaDePdf, siguiente: LineaDePdf | undefined): boolean =>
  siguiente !== undefined &&
  ((/[\p{L},-]$/u.test(texto) && /^\p{Ll}/u.test(siguiente.texto)) ||
    (/[\p{L}\d)]$/u.test(texto) && /^\p{Ll}{2}/u.test(siguiente.texto)) ||
    (texto.length > RENGLON_DE_TEXTO && /[\p{Ll},:]$/u.test(texto)));

const PUNTO_DE_LISTA = /^(?:[•▪◦–-]|\d{1,3}[.)])(?= |$)/u;

/** «4. …», «5. …» y, en la otra página, «6. …»; o lo que anuncian los dos puntos. */
function sigueLaLista(lineas: readonly LineaDePdf[], siguiente: LineaDePdf | undefined): boolean {
  const marca = PUNTO_DE_LISTA.exec(siguiente?.texto ?? "")?.[0];
  if (!marca) return /[:：]$/.test(lineas.at(-1)!.texto);
  const anterior = /\d/.test(marca) ? marca.replace(/\d+/, (numero) => `${Number(numero) - 1}`) : marca;
  return lineas.some(({ texto }) => PUNTO_DE_LISTA.exec(texto)?.[0] === anterior);
}
