import { expect, test } from "vitest";
import { nucleoDePrueba } from "../../pruebas/nucleoDePrueba.ts";
import { ejecutar } from "../datos/index.ts";
import { encolarTrabajo } from "./index.ts";

const orvela = nucleoDePrueba();

test("se ve lo que se está haciendo y lo último que ha fallado, con sus palabras", async () => {
  for (let i = 0; i < 44; i++) encolarTrabajo("extraer_texto");
  const urgente = encolarTrabajo("clasificar_fuente", {}, 1);
  const enMarcha = encolarTrabajo("extraer_texto");
  ejecutar("UPDATE trabajos SET estado = 'corriendo', empezado_en = '2026-03-05 10:00:00' WHERE id = ?", enMarcha);
  const alta = "INSERT INTO trabajos (tipo, carga, estado, error, terminado_en) VALUES (?, '{}', 'error', ?, ?)";
  ejecutar(alta, "de_otra_version", null, "2026-03-04 10:00:00");
  ejecutar(alta, "extraer_texto", "No se entiende.", "2026-03-05 10:00:00");

  const { cola, fallos } = await orvela.sistema.avanzado();
  expect(cola).toHaveLength(40);
  expect(cola.slice(0, 2)).toMatchObject([
    { id: enMarcha, que: "Sacarle el texto a un fichero", estado: "corriendo", cuando: "2026-03-05 10:00:00" },
    { id: urgente, que: "Colocar el material en su asignatura", estado: "pendiente" },
  ]);
  expect(fallos).toMatchObject([
    { que: "Sacarle el texto a un fichero", error: "No se entiende." },
    { que: "de otra version", error: "Falló sin dejar dicho por qué." },
  ]);
});
