import type { Palabra } from "../../../bridge/contrato/vocabulario.ts";
import { buscarPalabraEntera } from "../../../comun/texto/textos.ts";
import { estadoDeLaTranscripcion } from "../../biblioteca/index.ts";
import {
  actualizarCampos,
  consultarTodas,
  enTransaccionDeLaBase,
  insertarFila,
  leerAjuste,
} from "../../datos/index.ts";
import { tarjetaNueva } from "../../tarjetas/index.ts";
import { guardarPalabra, leerPalabra, limpiarEspacios, type PalabraPorGuardar } from "./vocabulario.ts";

/** Cómo se pregunta una palabra: cada manera es una tarjeta. */
type ModoDeTarjeta = "en_es" | "es_en" | "hueco" | "escucha" | "pronunciacion";
type PalabraConTarjetas = Pick<Palabra, "termino_en" | "termino_es" | "fonetica" | "contexto_original">;

/** Con menos, la frase no da ninguna pista de lo que falta. */
const LARGO_DE_UNA_FRASE = 12;

function modosDeTarjetaDePalabra({ termino_en, contexto_original }: PalabraConTarjetas): ModoDeTarjeta[] {
  const frase = contexto_original?.trim() ?? "";
  const seLeeEnSuFrase = frase.length >= LARGO_DE_UNA_FRASE && buscarPalabraEntera(frase, termino_en) !== null;
  const modos: readonly (ModoDeTarjeta | false)[] = [
    "en_es",
    "es_en",
    seLeeEnSuFrase && "hueco",
    leerAjuste("ingles_tarjeta_escucha") !== "0" && "escucha",
    estadoDeLaTranscripcion().listo && "pronunciacion",
  ];
  return modos.filter((modo) => modo !== false);
}

interface Caras {
  readonly anverso: string;
  readonly reverso: string;
}

function carasDeTarjetaDePalabra(palabra: PalabraConTarjetas, modo: ModoDeTarjeta): Caras {
  const en = limpiarEspacios(palabra.termino_en);
  const es = limpiarEspacios(palabra.termino_es);
  const fonetica = palabra.fonetica?.trim();
  const conFonetica = (texto: string) => (fonetica ? `${texto} · ${fonetica}` : texto);
  switch (modo) {
    case "en_es":
      return { anverso: en, reverso: es };
    case "es_en":
      return { anverso: es, reverso: en };
    case "escucha":
      return { anverso: en, reverso: conFonetica(es) };
    case "pronunciacion":
      return { anverso: `Dilo en inglés: ${es}`, reverso: conFonetica(en) };
    case "hueco":
      return { anverso: taparEnSuFrase(en, es, palabra.contexto_original?.trim() ?? ""), reverso: en };
  }
}

function taparEnSuFrase(en: string, es: string, frase: string): string {
  const sitio = buscarPalabraEntera(frase, en);
  if (sitio === null) return `···  (${es})`;
  return frase.slice(0, sitio) + "·".repeat(Math.max(3, en.length)) + frase.slice(sitio + en.length);
}

/** Las dos cosas o ninguna: una palabra guardada y sin tarjetas no saldría nunca, y ya no se ofrece guardarla. */
export const guardarConTarjetas = (palabra: PalabraPorGuardar): { readonly id: number; readonly tarjetas: number } =>
  enTransaccionDeLaBase(() => {
    const { id } = guardarPalabra(palabra);
    return { id, tarjetas: sincronizarTarjetasDePalabra(id) };
  });

/** Le hace las tarjetas que le falten y pone al día las que tiene. Devuelve cuántas son nuevas. */
function sincronizarTarjetasDePalabra(id: number): number {
  const palabra = leerPalabra(id);
  if (!palabra) return 0;
  const { asignatura_id } = palabra;
  const { estado, vence_en, pasos_aprendizaje } = tarjetaNueva(new Date());
  const enlaces = { familia: "vocabulario", vocabulario_id: id, asignatura_id, origen: "a_mano" };
  return enTransaccionDeLaBase(() => {
    const vivas = consultarTodas<{ id: number; modo: string }>(
      "SELECT id, modo FROM tarjetas WHERE vocabulario_id = ? AND archivada_en IS NULL",
      id,
    );
    let nuevas = 0;
    for (const modo of modosDeTarjetaDePalabra(palabra)) {
      const caras = carasDeTarjetaDePalabra(palabra, modo);
      const viva = vivas.find((una) => una.modo === modo);
      if (viva) {
        actualizarCampos("tarjetas", viva.id, caras, ["anverso", "reverso"]);
      } else {
        insertarFila("tarjetas", { ...enlaces, modo, ...caras, estado, vence_en, pasos_aprendizaje });
        nuevas += 1;
      }
    }
    return nuevas;
  });
}
