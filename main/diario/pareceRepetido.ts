/** Con menos letras, dos textos pueden coincidir sin tener que ver. */
const LARGO_QUE_SE_COMPARA = 15;
/** Desde aquí un trozo igual ya no es casualidad: uno así de largo vale a medias, y el doble, del todo. */
const TROZO_LARGO = 40;
const TROZO_SEGURO = 80;
const PASO = TROZO_LARGO / 2;
const SITIOS_POR_TROZO = 8;
/** Una frase corta dentro de un texto mucho más largo no lo convierte en ella. */
const PROPORCION_DE_LOS_CORTOS = 1.5;

/** Un espacio suelto se queda como está: cambiarlo por otro igual tardaría más que todo lo demás. */
const textoParaComparar = (texto: string) =>
  texto
    .toLowerCase()
    .replace(/\s{2,}|[^\S ]/g, " ")
    .trim();
const palabrasParaComparar = (texto: string) => ` ${texto.replace(/[^\p{L}\p{N}]+/gu, " ").trim()} `;

interface Tramo {
  readonly desde: number;
  readonly hasta: number;
}
const seTocan = (uno: Tramo, otro: Tramo) => uno.desde < otro.hasta && otro.desde < uno.hasta;

/** Si el texto lleva dentro alguno de los candidatos, entero o casi. `cortos` mira también los de una sola frase. */
export function pareceRepetido(texto: string, candidatos: Iterable<string>, cortos = true): boolean {
  const buscado = textoParaComparar(texto);
  if (buscado.length < LARGO_QUE_SE_COMPARA) return false;
  const palabras = palabrasParaComparar(buscado);
  const sitios = apuntarTrozos(buscado);
  for (const candidato of candidatos) {
    const otro = textoParaComparar(candidato);
    if (otro.length < LARGO_QUE_SE_COMPARA) continue;
    if (otro.length < TROZO_LARGO) {
      const cabe = buscado.length < PROPORCION_DE_LOS_CORTOS * otro.length;
      if (cortos && cabe && palabras.includes(palabrasParaComparar(otro))) return true;
    } else if (buscado.includes(otro) || compartenTrozos(otro, buscado, sitios)) return true;
  }
  return false;
}

function apuntarTrozos(texto: string): ReadonlyMap<string, readonly number[]> {
  const sitios = new Map<string, number[]>();
  for (let i = 0; i + PASO <= texto.length; i += 1) {
    const trozo = texto.slice(i, i + PASO);
    const apuntados = sitios.get(trozo);
    if (!apuntados) sitios.set(trozo, [i]);
    else if (apuntados.length < SITIOS_POR_TROZO) apuntados.push(i);
  }
  return sitios;
}

function compartenTrozos(uno: string, otro: string, sitios: ReadonlyMap<string, readonly number[]>): boolean {
  const enUno: Tramo[] = [];
  const enOtro: Tramo[] = [];
  for (let i = 0; i + PASO <= uno.length; i += PASO) {
    if (enUno.some(({ desde, hasta }) => desde <= i && i + PASO <= hasta)) continue;
    for (const sitio of sitios.get(uno.slice(i, i + PASO)) ?? []) {
      const antes = contarIguales(uno, i - 1, otro, sitio - 1, -1);
      const largo = antes + PASO + contarIguales(uno, i + PASO, otro, sitio + PASO, 1);
      if (largo >= TROZO_SEGURO) return true;
      const tramo = { desde: i - antes, hasta: i - antes + largo };
      const suTramo = { desde: sitio - antes, hasta: sitio - antes + largo };
      const esNuevo = !enUno.some((ya) => seTocan(ya, tramo)) && !enOtro.some((ya) => seTocan(ya, suTramo));
      if (largo < TROZO_LARGO || !esNuevo) continue;
      if (enUno.length > 0) return true;
      enUno.push(tramo);
      enOtro.push(suTramo);
    }
  }
  return false;
}

function contarIguales(uno: string, i: number, otro: string, j: number, paso: 1 | -1): number {
  let iguales = 0;
  while (uno[i] !== undefined && uno[i] === otro[j]) {
    iguales += 1;
    i += paso;
    j += paso;
  }
  return iguales;
}
