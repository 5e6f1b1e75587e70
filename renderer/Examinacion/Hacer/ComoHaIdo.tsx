import type { ComprobacionDePractica, ResultadoEnIngles } from "../../../bridge/contrato/examenes.ts";
import { unir } from "../../kit/index.ts";
import { TextoConFormulas } from "../../piezas/lectura/index.ts";
import { CitaDelMaterial } from "../CitaDelMaterial.tsx";
import { letraDeOpcion } from "../../../comun/examen/opciones.ts";
import estilos from "./Pregunta.module.css";

const SEGUN_EL_IDIOMA: Readonly<Record<ResultadoEnIngles, string>> = {
  acierto: "Bien en inglés y en español: cuenta como acierto.",
  idioma:
    "En español la has acertado: ha sido el idioma. No cuenta en la nota ni en el radar, y la tienes en Repaso, en «Lo que se te resiste en inglés».",
  contenido: "En español tampoco era la buena: cuenta como fallo, porque no ha sido el inglés.",
  sin_comprobar: "Sin comprobar en español: no cuenta ni a favor ni en contra.",
};

/** En una práctica, si estaba bien y por qué. */
export function ComoHaIdo({ comprobacion }: { readonly comprobacion: ComprobacionDePractica }) {
  const { acertada, correcta, explicacion, cita_origen, idioma } = comprobacion;
  const soloEnIngles = acertada && idioma?.resultado === "contenido";
  const bien = acertada && !soloEnIngles;
  return (
    <div role="status" className={unir(estilos.resultado, bien ? estilos.bien : estilos.mal)}>
      <p className={estilos.veredicto}>
        {bien
          ? "Bien."
          : correcta === null
            ? "Esta pregunta ya no tiene guardada cuál era la correcta."
            : `La correcta era la ${letraDeOpcion(correcta)}.`}
      </p>
      {idioma?.resultado && (
        <p>
          {soloEnIngles
            ? "En inglés la acertaste, pero en español no: cuenta como fallo."
            : SEGUN_EL_IDIOMA[idioma.resultado]}
        </p>
      )}
      {explicacion && (
        <p>
          <TextoConFormulas texto={explicacion} />
        </p>
      )}
      {cita_origen && (
        <p className={estilos.cita}>
          <CitaDelMaterial cita={cita_origen} />
        </p>
      )}
    </div>
  );
}
