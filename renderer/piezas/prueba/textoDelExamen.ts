interface TrozoDelExamen {
  readonly texto: string;
  /** Lo ha añadido quien copió el examen: no es suyo. */
  readonly anadido: boolean;
}

/** «[2, 5]» es un intervalo y «[…]» un corte del examen: no los ha añadido nadie. */
const DEL_EXAMEN = /^\[(?:[\d\s.,;:+\-−–/%∞]*|…|\.{3})\]$/;
const ENTRE_CORCHETES = /(?<!\[)(\[[^[\]]+\])(?!\])/;

/** Un enunciado oficial, partido en lo que dice el examen y lo que se le ha añadido: líneas entre paréntesis y corchetes. */
export function partirTextoDelExamen(texto: string): TrozoDelExamen[] {
  const trozos = texto
    .split(/(?<=\n)/)
    .flatMap((linea) =>
      /^\s*\(.*\)\s*$/.test(linea)
        ? [{ texto: linea, anadido: true }]
        : linea
            .split(ENTRE_CORCHETES)
            .map((trozo, i) => ({ texto: trozo, anadido: i % 2 === 1 && !DEL_EXAMEN.test(trozo) })),
    );
  const juntos: TrozoDelExamen[] = [];
  for (const trozo of trozos) {
    const anterior = juntos.at(-1);
    if (anterior?.anadido === trozo.anadido) {
      juntos[juntos.length - 1] = { ...anterior, texto: anterior.texto + trozo.texto };
    } else if (trozo.texto !== "") juntos.push(trozo);
  }
  return juntos.filter((trozo) => trozo.texto.trim() !== "");
}

/** Las palabras que el examen subraya van entre «[[» y «]]». */
export const conSubrayado = (texto: string): string => texto.replace(/\[\[([^[\]]+)\]\]/g, "<u>$1</u>");
