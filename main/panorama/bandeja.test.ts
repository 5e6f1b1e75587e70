import { expect, test } from "vitest";
import { nucleoDePrueba } from "../../pruebas/nucleoDePrueba.ts";
import { ejecutar, escribirAjuste } from "../datos/index.ts";

const orvela = nucleoDePrueba();

test("la bandeja cuenta lo que espera en el curso abierto, y las conexiones caídas siempre", async () => {
  const aviso = { clase: "permiso", motivo: "Google pide permiso otra vez.", desde: "2026-03-02T10:00:00.000Z" };
  escribirAjuste("conexiones.aviso.google", JSON.stringify(aviso));
  escribirAjuste("conexiones.aviso.telegram", "");
  escribirAjuste("conexiones.aviso.plaud", "{mal");
  const vacia = { sinAsignatura: 0, porConfirmar: 0, noSeHaPodidoLeer: 0, pasosQueFallaron: 0, notasSinAsignatura: 0 };
  expect(await orvela.bandeja.recuento()).toEqual({ ...vacia, conexionesCaidas: ["google"], total: 1 });

  const curso = await orvela.estudios.crear({ nombre: "Bachillerato", asignaturas: [{ nombre: "Historia" }] });
  const [historia] = await orvela.asignaturas.listar(curso);
  const fuente = (estado: string, asignatura: number | null = null, puestaPor: string | null = null) =>
    ejecutar(
      `INSERT INTO fuentes (tipo, origen, estudio_id, estado, asignatura_id, clasificada_por)
       VALUES ('pdf', 'local', ?, ?, ?, ?)`,
      curso,
      estado,
      asignatura,
      puestaPor,
    );
  for (const estado of ["lista", "lista", "error"]) fuente(estado);
  fuente("lista", historia!.id, "ia");
  fuente("lista", historia!.id, "a_mano");
  await orvela.notas.crear({ texto: "Preguntar por el trabajo" });
  expect(await orvela.bandeja.recuento()).toEqual({
    ...vacia,
    sinAsignatura: 2,
    porConfirmar: 1,
    noSeHaPodidoLeer: 1,
    notasSinAsignatura: 1,
    conexionesCaidas: ["google"],
    total: 6,
  });
});
