import { actualizarCampos, consultarTodas, consultarUna, enTransaccionDeLaBase, insertarFila } from "../datos/index.ts";
import { tarjetaNueva } from "./planificador.ts";

/** Lo que se repasa sin ser de un curso ni del vocabulario: cada cosa tiene su clave, y una sola tarjeta viva. */
type FamiliaConClave = "verbos" | "materia" | "oposicion";

interface TarjetaConClave {
  readonly familia: FamiliaConClave;
  /** Empieza por lo que abarca (la lengua, la materia o la oposición) y dos puntos. */
  readonly clave: string;
  readonly anverso: string;
  readonly reverso: string;
  readonly origen: "pregunta" | "fallo" | "a_mano";
}

/**
 * Las vivas de una lengua, una materia o una oposición. La familia va escrita y el principio de la clave, entre los dos
 * puntos y el signo que les sigue, para que use su índice: si no, mira todas las tarjetas de todos los años.
 */
export const tarjetasConClave = (familia: FamiliaConClave, de: string): { id: number; clave: string }[] =>
  consultarTodas(
    `SELECT id, modo AS clave FROM tarjetas
     WHERE familia = '${familia}' AND archivada_en IS NULL AND modo >= ? AND modo < ? ORDER BY id`,
    `${de}:`,
    `${de};`,
  );

/** La clave de una tarjeta viva, si es de esa familia. */
export const claveDeTarjeta = (familia: FamiliaConClave, id: number): string | null =>
  consultarUna<{ clave: string }>(
    "SELECT modo AS clave FROM tarjetas WHERE id = ? AND familia = ? AND archivada_en IS NULL",
    id,
    familia,
  )?.clave ?? null;

/** También por su índice: con un examen entero fallado, mirar todas las tarjetas tardaría segundos. */
const tarjetaDeLaClave = (familia: FamiliaConClave, clave: string): { id: number } | null =>
  consultarUna(`SELECT id FROM tarjetas WHERE familia = '${familia}' AND archivada_en IS NULL AND modo = ?`, clave);

/** Condición SQL de las tarjetas de esas lenguas, materias u oposiciones: lo apagado se queda fuera sin tocarlo. */
export const soloDe = (familia: FamiliaConClave, claves: readonly string[]): string =>
  `(familia = '${familia}' AND estudio_id IS NULL
    AND substr(modo, 1, instr(modo, ':') - 1) IN (${claves.map((clave) => `'${clave.replaceAll("'", "''")}'`).join(", ")}))`;

/**
 * Manda algo al repaso. Si ya estaba, `alDia` le pone las caras y la clave de ahora; sin él, se queda como está. Lo mismo
 * puede haber cambiado de clave: `esLaMisma` dice si otra es suya.
 */
export function guardarTarjetaConClave(
  tarjeta: TarjetaConClave,
  { alDia = false, esLaMisma }: { readonly alDia?: boolean; readonly esLaMisma?: (clave: string) => boolean } = {},
  momento = new Date(),
): { readonly id: number; readonly nueva: boolean } {
  const { familia, clave: modo, anverso, reverso, origen } = tarjeta;
  return enTransaccionDeLaBase(() => {
    const vieja = esLaMisma
      ? tarjetasConClave(familia, modo.split(":", 1)[0]!).find(({ clave }) => esLaMisma(clave))
      : tarjetaDeLaClave(familia, modo);
    if (!vieja) {
      const { estado, vence_en, pasos_aprendizaje } = tarjetaNueva(momento);
      const memoria = { estado, vence_en, pasos_aprendizaje };
      return { id: insertarFila("tarjetas", { familia, modo, anverso, reverso, origen, ...memoria }), nueva: true };
    }
    if (alDia) actualizarCampos("tarjetas", vieja.id, { modo, anverso, reverso }, ["modo", "anverso", "reverso"]);
    return { id: vieja.id, nueva: false };
  });
}
