// Una respuesta en los dos idiomas viene a trozos: cada uno empieza en su línea con «[ES]» o «[EN]».

interface ParejaDeIdiomas {
  readonly es: string | null;
  readonly en: string | null;
}

interface RespuestaBilingue {
  readonly bloques: readonly ParejaDeIdiomas[];
  /** Si viene en trozos; si no, es una respuesta corriente. */
  readonly separada: boolean;
  /** Si cada idea está en los dos. */
  readonly completa: boolean;
  readonly antesDeLaPrimeraMarca: string | null;
}

const MARCA = /^[ \t]{0,3}\[(ES|EN)\][ \t]?/;

export function leerRespuestaBilingue(texto: string): RespuestaBilingue {
  const trozos: { idioma: string | null; lineas: string[] }[] = [{ idioma: null, lineas: [] }];
  for (const linea of texto.split(/\r\n?|\n/)) {
    const marca = MARCA.exec(linea);
    if (marca) trozos.push({ idioma: marca[1]!, lineas: [linea.slice(marca[0].length)] });
    else trozos.at(-1)!.lineas.push(linea);
  }
  const [antes, ...marcados] = trozos.map(({ idioma, lineas }) => ({ idioma, texto: lineas.join("\n").trim() }));
  const bloques: ParejaDeIdiomas[] = [];
  for (const trozo of marcados.filter((uno) => uno.texto !== "")) {
    const anterior = bloques.at(-1);
    if (trozo.idioma === "ES") bloques.push({ es: trozo.texto, en: null });
    else if (anterior?.en === null) bloques.splice(-1, 1, { ...anterior, en: trozo.texto });
    else bloques.push({ es: null, en: trozo.texto });
  }
  return {
    bloques,
    separada: bloques.length > 0,
    completa: bloques.length > 0 && bloques.every(({ es, en }) => es !== null && en !== null),
    antesDeLaPrimeraMarca: (marcados.length > 0 && antes!.texto) || null,
  };
}
