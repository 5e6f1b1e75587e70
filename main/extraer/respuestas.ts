/** «a) Lyon», «(b) París» o «- C. Marsella». */
const OPCION = /^ *(?:- )?\(?([a-h])[).]-? (?=\S)/i;

export const esOpcion = (texto: string): boolean => OPCION.test(texto);

/**
 * En un test resuelto, la respuesta buena suele ir en negrita, subrayada o de otro color, y sin eso no se sabe cuál es. Se
 * marca en negrita la única de sus opciones que lo está.
 */
export function marcarLaBuena(bloques: readonly string[], resaltados: ReadonlySet<number>): readonly string[] {
  if (resaltados.size === 0) return bloques;
  const marcados = [...bloques];
  let opciones: number[] = [];
  let ultima = "";
  const cerrar = () => {
    const [buena, otra] = opciones.filter((i) => resaltados.has(i));
    if (buena !== undefined && otra === undefined && opciones.length > 1) {
      marcados[buena] = marcados[buena]!.replace(OPCION, "$&**").concat("**");
    }
    opciones = [];
  };
  for (const [i, bloque] of bloques.entries()) {
    const letra = OPCION.exec(bloque)?.[1]?.toLowerCase() ?? "";
    if (letra <= ultima) cerrar();
    if (letra) opciones.push(i);
    ultima = letra;
  }
  cerrar();
  return marcados;
}
