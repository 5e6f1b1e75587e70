import { CUOTA_BLOOM_DE_FABRICA, type CuotaBloom } from "../../../comun/examen/cuotaBloom.ts";
import { hacerConAviso } from "../../almacenes/index.ts";
import { usarLectura } from "../../kit/index.ts";
import { FormularioDeCuota, leerCuotaGuardada } from "../../piezas/redaccion/index.ts";
import { orvela } from "../../puente.ts";
import { resumirCuota } from "./frasesDelLote.ts";
import estilos from "./Lotes.module.css";

/** Qué parte de cada lote tiene que ser de recordar, de comprender y de aplicar. */
export function EditorDeCuota({ cuantas }: { readonly cuantas: number }) {
  const { datos, releer } = usarLectura(leerCuotaGuardada);
  const cuota = datos ?? CUOTA_BLOOM_DE_FABRICA;
  const guardar = async (nueva: CuotaBloom) => {
    const texto = JSON.stringify(nueva);
    const hecho = "Cuota guardada. Vale para los lotes que pidas desde ahora.";
    if (await hacerConAviso(() => orvela.ajustes.escribir("preguntas_cuota_bloom", texto), hecho)) await releer();
  };
  return (
    <details className={`nota ${estilos.cuota}`}>
      <summary>{resumirCuota(cuota, cuantas)}</summary>
      <p>
        Se le pide al escribirlas y se comprueba al recibirlas, sobre las que pasan la revisión. De fábrica: recordar
        como mucho un 40 %, el listón del encargo; comprender al menos un 20 % y aplicar o más al menos un 25 %, para
        que haya de las tres clases que trae un test de oposición. Estas dos últimas cifras son una suposición, no una
        medida: si tu examen va más de supuestos o más de datos, cámbialas.
      </p>
      <FormularioDeCuota key={JSON.stringify(cuota)} cuota={cuota} alGuardar={guardar} />
    </details>
  );
}
