import { consultarTodas, ejecutar, enTransaccionDeLaBase, escribirAjuste, leerAjuste } from "../datos/index.ts";
import { pareceRepetido } from "./pareceRepetido.ts";

const CONVERSACIONES_MARCADAS = "diario.conversaciones_marcadas";

/** Si lleva dentro algo escrito en el Diario. `cortos` mira también los días de una sola frase. */
export const yaEstaEnElDiario = (texto: string, cortos = true): boolean =>
  pareceRepetido(
    texto,
    consultarTodas<{ texto: string }>("SELECT texto FROM diario WHERE length(trim(texto)) >= 15").map(
      (dia) => dia.texto,
    ),
    cortos,
  );

/** Las de versiones que aún no las apartaban: empiezan por el texto de un día que se mandó. Se hace una vez. */
export function marcarConversacionesDelDiario(): void {
  if (leerAjuste(CONVERSACIONES_MARCADAS) === "1") return;
  enTransaccionDeLaBase(() => {
    ejecutar(
      `UPDATE conversaciones SET del_diario = 1, titulo = 'Sobre un día del Diario', estudio_id = NULL
       WHERE del_diario = 0 AND EXISTS (
         SELECT 1 FROM mensajes m JOIN diario d ON substr(m.contenido, 1, length(trim(d.texto))) = trim(d.texto)
         WHERE m.id = (SELECT MIN(id) FROM mensajes WHERE conversacion_id = conversaciones.id)
           AND m.rol = 'usuario' AND d.comentada_en IS NOT NULL AND length(trim(d.texto)) >= 40)`,
    );
    escribirAjuste(CONVERSACIONES_MARCADAS, "1");
  });
}
