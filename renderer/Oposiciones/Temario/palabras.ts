import type { CategoriaDelGlosario } from "../../../bridge/contrato/paqueteDeOposicion.ts";
import type { TextoBilingue } from "../../../comun/oposiciones/paquete.ts";
import { crearIdDeOposicion, hashDeTextos } from "../../../comun/oposiciones/tarjetas.ts";
import { normalizarParaBuscar } from "../../../comun/texto/normalizarParaBuscar.ts";

/** Sin acentos ni mayúsculas, pero «niño» no es «nino»; y «col·legi» se busca también con un punto. */
const normalizarPalabra = (texto: string): string => normalizarParaBuscar(texto).replaceAll("·", ".");

/** Una palabra del glosario, lista para buscarla con cada letra que se escribe. */
interface PalabraDelGlosario {
  readonly par: TextoBilingue;
  readonly categoria: number;
  readonly id: string;
  readonly buscable: string;
}

export const prepararGlosario = (glosario: readonly CategoriaDelGlosario[]): PalabraDelGlosario[] =>
  glosario.flatMap(({ pares }, categoria) =>
    pares.map((par) => ({
      par,
      categoria,
      id: hashDeTextos(par),
      buscable: `${normalizarPalabra(par.ca)}\n${normalizarPalabra(par.es)}`,
    })),
  );

/** Con `categoria`, sólo en ésa. */
export function buscarEnElGlosario(
  palabras: readonly PalabraDelGlosario[],
  texto: string,
  categoria: number | null,
): PalabraDelGlosario[] {
  const buscado = normalizarPalabra(texto);
  return palabras.filter(
    (palabra) => (categoria === null || palabra.categoria === categoria) && palabra.buscable.includes(buscado),
  );
}

/** Sin repetir, las que todavía no están en el repaso. */
export function queFaltanEnElRepaso(clave: string, ids: readonly string[], enElRepaso: readonly string[]): string[] {
  const estan = new Set(enElRepaso);
  return [...new Set(ids)].filter((id) => !estan.has(crearIdDeOposicion(clave, "vocabulario", id) ?? ""));
}
