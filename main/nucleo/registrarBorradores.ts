import { borradores } from "../../bridge/contrato/borradores.ts";
import { DIAS_DE_PAPELERA } from "../../comun/borrado.ts";
import { borrarAjuste, consultarTodas, ejecutar, escribirAjuste } from "../datos/index.ts";
import { esDelDiario } from "./bloqueo/borradores.ts";
import { registrarCanal } from "./canales.ts";

const PREFIJO = "borrador:";

/** Lo escrito y sin guardar también sobrevive a un corte de luz. */
export function registrarBorradores(): void {
  registrarCanal(borradores.leer, leerBorradores);
  registrarCanal(borradores.guardar, (_emisor, clave, texto) => {
    if (esDelDiario(clave)) return; // sólo en memoria: el Diario tiene su propio candado
    if (texto === null) borrarAjuste(PREFIJO + clave);
    else escribirAjuste(PREFIJO + clave, texto);
  });
}

function leerBorradores(): Record<string, string> {
  const suyos = `clave GLOB '${PREFIJO}*'`;
  ejecutar(`DELETE FROM ajustes WHERE ${suyos} AND actualizado_en < datetime('now', ?)`, `-${DIAS_DE_PAPELERA} days`);
  const filas = consultarTodas<{ clave: string; valor: string }>(`SELECT clave, valor FROM ajustes WHERE ${suyos}`);
  return Object.fromEntries(filas.map(({ clave, valor }) => [clave.slice(PREFIJO.length), valor]));
}
