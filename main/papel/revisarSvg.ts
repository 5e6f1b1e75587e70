const LARGO_MAXIMO = 8 * 1024 * 1024;

/** Etiquetas enteras, aunque lleven «>» dentro de un valor, y hojas de estilo. El texto del mapa no entra. */
const ETIQUETAS = /<(?:"[^"]*"|'[^']*'|[^>"'])*>/g;
const ATRIBUTOS = /([^\s"'/<>=]+)\s*=\s*("[^"]*"|'[^']*'|[^\s>]+)/g;
const ESTILOS = /<style[\s>][\s\S]*?<\/style>/gi;
const DIRECCIONES_DE_ESTILO = /url\(\s*("[^"]*"|'[^']*'|[^)]*)/gi;

const ENTIDADES: Readonly<Record<string, string>> = {
  colon: ":",
  tab: "\t",
  newline: "\n",
  lpar: "(",
  rpar: ")",
  sol: "/",
  period: ".",
  quot: '"',
  apos: "'",
  amp: "&",
  lt: "<",
  gt: ">",
};

/**
 * El dibujo sale de ORVELA y lo abrirán otros programas: no puede llevar nada que se ejecute ni que llame a la red. Dice
 * qué tiene de malo, o nada. Un mapa que habla de «JavaScript:» en su texto es sólo un mapa.
 */
export function revisarSvg(svg: string): string | null {
  if (svg === "") return "El mapa no ha llegado a dibujarse, así que no hay nada que guardar.";
  if (svg.length > LARGO_MAXIMO) return "El dibujo del mapa es demasiado grande para guardarlo.";
  if (!/^\s*<svg[\s>]/i.test(svg) || !/<\/svg>\s*$/i.test(svg)) return "Lo que ha salido no es un dibujo SVG.";

  const etiquetas = svg.match(ETIQUETAS) ?? [];
  const hay = (patron: RegExp) => etiquetas.some((etiqueta) => patron.test(etiqueta));
  if (hay(/^<script[\s>/]/i)) return "El dibujo trae un guion dentro y no se guarda.";
  const atributos = etiquetas.flatMap((etiqueta) =>
    Array.from(etiqueta.matchAll(ATRIBUTOS), ([, nombre, valor]) => [nombre!, limpiar(valor!)] as const),
  );
  if (atributos.some(([nombre]) => /^on[a-z]/i.test(nombre))) return "El dibujo trae acciones dentro y no se guarda.";
  if (hay(/^<(?:[\w-]+:)?(?:iframe|object|embed|frame|frameset|base|link|meta)[\s>/]/i)) {
    return "El dibujo trae contenido incrustado y no se guarda.";
  }

  const estilos = svg.match(ESTILOS) ?? [];
  const valores = [...atributos.map(([, valor]) => valor), ...estilos.map(limpiar)];
  if (valores.some((valor) => /(?:java|vb)script:/i.test(valor))) {
    return "El dibujo trae una dirección que ejecuta código y no se guarda.";
  }
  const referencias = [
    ...atributos.filter(([nombre]) => /^(?:[\w-]+:)?(?:href|src)$/i.test(nombre)).map(([, valor]) => valor),
    ...valores.flatMap((valor) => Array.from(valor.matchAll(DIRECCIONES_DE_ESTILO), ([, direccion]) => direccion!)),
  ];
  return referencias.every(seQuedaDentro) ? null : "El dibujo apunta fuera de sí mismo y no se guarda.";
}

/** Un valor como lo lee quien lo abre: con sus referencias resueltas y sin lo que los navegadores pasan por alto. */
const limpiar = (valor: string) =>
  descodificarEntidades(valor)
    // oxlint-disable-next-line no-control-regex -- son justo los que esconden una dirección
    .replace(/[\u0000-\u0020]/g, "")
    .replace(/^(["'])(.*)\1$/s, "$2");

const seQuedaDentro = (referencia: string) =>
  /^["']?(?:$|["']$|#|data:image\/(?:png|jpeg|jpg|gif|webp);)/i.test(referencia);

const descodificarEntidades = (texto: string): string =>
  texto.replace(
    /&(?:#x([0-9a-f]*)|#(\d*)|([a-z]+));?/gi,
    (entera, hexadecimal, decimal, nombre: string | undefined) => {
      if (nombre !== undefined) return ENTIDADES[nombre.toLowerCase()] ?? entera;
      const numero = hexadecimal === undefined ? Number.parseInt(decimal, 10) : Number.parseInt(hexadecimal, 16);
      return String.fromCodePoint(Math.min(numero || 0, 0x10ffff));
    },
  );
