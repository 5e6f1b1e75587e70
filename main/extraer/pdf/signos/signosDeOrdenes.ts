/** «Kullback−Leibler», «os−release»: entre dos palabras no se resta nada, salvo en «beneficio = ingresos−gastos». */
const SEGUIDAS = /(?<![\p{L}−]|[=+×·/] ?)\p{L}+(?:−\p{L}+)+(?![\p{L}−]| ?[=+×·/])/gu;
const SON_PALABRAS = /\p{L}{3}−\p{L}{3}/u;

const EXPLICA_ORDENES = [
  /(?<![^\s[(|/«“"=])−−\p{L}{2}/u, // «−−help»
  /\[−\p{L}[\p{L}\d−]*(?: [^[\],\n]*)?\]\s+\[−\p{L}[^,]/u, // «[−v] [−o fichero]», y no los intervalos «[−a, a] [−b, b]»
  /^(\p{L}[^\s()]+\(\d\w*\))[^()\n=+−]* \1/mu, // «AWK(1) Manual de órdenes AWK(1)», y no «ln(2) y ln(3)»
];

const DE_ORDEN = /−+(?=[\p{L}\p{N}?^~])|(?<=\p{L})−(?=>)/gu;

/** «˜/.bashrc», «2ˆ20»: los acentos sueltos, en lugar de los signos que se les parecen. */
const CARPETA_PROPIA = /(?<![\p{L}\d])˜(?=\/)/gu;
const ELEVADO = /(?<=[\d)])ˆ(?=\d)/g;

/** Una página de manual imprime otros signos en lugar de los que se teclean: copiada así, la orden no funciona. */
export function teclearOrdenes(paginas: readonly string[]): string[] {
  const explica = paginas.some((texto) => {
    const sinNegritas = texto.replaceAll("**", "");
    return EXPLICA_ORDENES.some((forma) => forma.test(sinNegritas));
  });
  const teclear = (signos: string) => signos.replaceAll("−", "-");
  return paginas.map((texto) =>
    texto
      .replace(explica ? DE_ORDEN : SEGUIDAS, (una) => (explica || SON_PALABRAS.test(una) ? teclear(una) : una))
      .replace(CARPETA_PROPIA, "~")
      .replace(ELEVADO, "^"),
  );
}
