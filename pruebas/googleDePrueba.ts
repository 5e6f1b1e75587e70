import { afterAll, afterEach, beforeAll, beforeEach } from "vitest";
import { arrancarSincronizacion, pararSincronizacion } from "../main/conexiones/index.ts";
import { GoogleDePrueba } from "./servidorDeGoogle.ts";

/** Google para las pruebas del núcleo: se llama una vez, debajo de `nucleoDePrueba()`. */
export function googleDePrueba(): GoogleDePrueba {
  const google = new GoogleDePrueba();
  const deAntes = { ORVELA_GOOGLE: "", PATH: process.env["PATH"] };
  beforeAll(async () => {
    await google.abrir();
    Object.assign(process.env, google.entorno);
  });
  beforeEach(() => {
    google.peticiones.length = 0;
    google.falla = () => null;
    google.vaciar();
    arrancarSincronizacion(); // parada, no sale ninguna petición, y así la dejan otras pruebas del mismo proceso
  });
  afterEach(pararSincronizacion);
  afterAll(() => {
    Object.assign(process.env, deAntes);
    google.cerrar();
  });
  return google;
}
