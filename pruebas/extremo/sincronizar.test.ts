import { afterAll, expect, test } from "vitest";
import { ahoraLocalIso, diaSiguiente, hoy } from "../../comun/tiempo/fechas.ts";
import { CLIENTE_DE_PRUEBA, GoogleDePrueba } from "../servidorDeGoogle.ts";
import { programa } from "./index.ts";
import { movilDe } from "../calendarioDeGoogle.ts";

const google = new GoogleDePrueba();
await google.abrir();
afterAll(() => google.cerrar());
const orvela = await programa({ entorno: google.entorno });
const movil = movilDe(google.base);
const calendarId = "primary";
const alli = () => google.calendario.vivos.map(({ summary, location = null }) => [summary, location]);
const DIA = hoy();
const aLas = (hora: string) => ({ dateTime: ahoraLocalIso(new Date(`${DIA}T${hora}:00`)) });
const boton = (name: string | RegExp) => orvela.pagina.getByRole("button", { name });

test("lo del móvil sale en el calendario, y lo que cambia en los dos sitios se elige con el teclado", async () => {
  await orvela.puente.estudios.crear({ nombre: "2.º de Medicina", asignaturas: [] });
  await orvela.puente.google.cliente(CLIENTE_DE_PRUEBA.client_id, CLIENTE_DE_PRUEBA.client_secret);
  await orvela.puente.google.conectar();
  const { data } = await movil.insert({
    calendarId,
    requestBody: { summary: "Examen de Anatomía", start: aLas("12:00"), end: aLas("13:00") },
  });
  await orvela.pagina.reload();
  await orvela.irA("Calendario");
  await boton(/, 1 evento, con examen$/).press("Enter");
  await boton(/^12:00\s*Examen de Anatomía/).press("Enter");
  await orvela.pagina.getByRole("textbox", { name: "Qué es" }).fill("Final de Anatomía");
  await orvela.puente.google.calendarioAutomatico(false); // si no, podría adelantarse
  await movil.patch({ calendarId, eventId: data.id!, requestBody: { location: "Aula magna" } });
  await orvela.pagina.keyboard.press("Enter");
  await boton(/^12:00\s*Final de Anatomía/).waitFor();

  await orvela.irA("Ajustes");
  await orvela.pagina.getByRole("tab", { name: "Conexiones" }).click();
  await boton("Sincronizar ahora").press("Enter");
  await orvela.pagina.getByText("1 conflicto sin resolver.").waitFor();
  await orvela.irA("Calendario");
  await boton(/, 1 evento, con examen$/).press("Enter");
  await boton(/^12:00\s*Final de Anatomía.*Sin resolver/).press("Enter");
  await orvela.pagina.getByText(/En Google dice «Examen de Anatomía».*Lugar: Aula magna/).waitFor();
  await orvela.pagina.getByRole("region", { name: "Sin resolver" }).press("Enter"); // de más: aún no elige nada
  for (const tecla of ["Tab", "Tab", "Enter"]) await orvela.pagina.keyboard.press(tecla);
  await boton(/^12:00\s*Examen de Anatomía/).waitFor();
  expect(alli()).toEqual([["Examen de Anatomía", "Aula magna"]]);
});

test("si el programa muere cuando Google ya ha creado un evento, al volver no hay dos", async () => {
  await orvela.puente.eventos.crear({ titulo: "Entrega", inicio: aLas("18:00").dateTime });
  const { promise: creado, resolve } = Promise.withResolvers<void>();
  google.falla = (peticion) => {
    if (peticion.metodo !== "POST" || !peticion.url.pathname.startsWith("/calendar/")) return null;
    google.calendario.atender(peticion);
    resolve();
    return new Promise(() => {});
  };
  void orvela.puente.google.sincronizar().catch(() => {});
  await creado;
  await orvela.matar();
  google.falla = () => null;
  await orvela.arrancar();
  await orvela.puente.google.sincronizar();
  const aqui = await orvela.puente.eventos.entre(DIA, diaSiguiente(DIA));
  expect(alli().filter(([titulo]) => titulo === "Entrega")).toHaveLength(1);
  expect(aqui.filter(({ titulo }) => titulo === "Entrega")).toHaveLength(1);
  expect(await orvela.puente.google.sincronizar()).toMatchObject({ subidos: 0, bajados: 0, conflictos: 0 });
});
