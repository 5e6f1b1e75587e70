import { expect, test } from "vitest";
import { nucleoDePrueba } from "../../pruebas/nucleoDePrueba.ts";
import { apuntarAvisoDeConexion, quitarAvisoDeConexion } from "./avisosDeConexion.ts";
import { estadoDeLasConexiones, type ParteDeConexiones } from "./estadoDeLasConexiones.ts";

const orvela = nucleoDePrueba();

test("una conexión caída se avisa una vez, cuenta sus intentos y se olvida al volver a ir", async () => {
  let cambios = 0;
  orvela.conexiones.alCambiar(() => void (cambios += 1));
  const lunes = new Date("2026-03-02T10:00:00Z");
  const martes = new Date("2026-03-03T10:00:00Z");

  expect(apuntarAvisoDeConexion("google", "permiso", "Falta el permiso.", lunes)).toBe(true);
  await orvela.conexiones.visto("google");
  await orvela.conexiones.visto("google");
  expect(apuntarAvisoDeConexion("google", "permiso", "x".repeat(500), martes)).toBe(false);
  expect(await orvela.conexiones.avisos()).toEqual([
    {
      cual: "google",
      clase: "permiso",
      motivo: "x".repeat(400),
      desde: lunes.toISOString(),
      ultimo: martes.toISOString(),
      intentos: 2,
      visto: true,
    },
  ]);
  expect(apuntarAvisoDeConexion("google", "sesion", "Otra cosa.", martes)).toBe(true);
  expect(await orvela.conexiones.avisos()).toMatchObject([{ clase: "sesion", intentos: 1, visto: false }]);
  quitarAvisoDeConexion("google");
  quitarAvisoDeConexion("google");
  expect(await orvela.conexiones.avisos()).toEqual([]);
  expect(cambios).toBe(4);
  await expect(orvela.conexiones.visto("Google" as never)).rejects.toThrow("Esa conexión no existe.");
});

test("de cada conexión se cuenta lo más importante", () => {
  const ahora = Date.parse("2026-03-10T10:00:00Z");
  const hace = (dias: number) => new Date(ahora - dias * 86_400_000).toISOString();
  const plaud = { activo: true, sondeando: false, minutos: 15, ultimo: hace(0), ultimoFallo: null };
  const telegram = { activo: true, escuchando: true, hayToken: true, ultimoFallo: null };
  const drive = { copiaAutomatica: true, copiando: false, ultima: hace(2), ultimoFallo: null, parte: null };
  const calendario = { automatico: true, sincronizando: false, ultimoFallo: "No hay conexión." };
  const todo: ParteDeConexiones = { plaud, telegram, drive, calendario, avisos: [], ahora };
  const avisos = [
    { cual: "google", clase: "permiso", motivo: "Falta el permiso.", desde: "", ultimo: "", intentos: 3, visto: false },
  ] as const;

  const casos: [ParteDeConexiones, object[]][] = [
    [
      todo,
      [
        { estado: "esperando", detalle: "Esperando a la próxima vuelta", proximo: "2026-03-10T10:15:00.000Z" },
        { estado: "trabajando", detalle: "Escuchando lo que mandes desde el móvil" },
        { estado: "esperando", proximo: "2026-03-15T10:00:00.000Z" },
        { clave: "conexion:calendario", estado: "error", detalle: "No hay conexión." },
      ],
    ],
    [
      {
        ...todo,
        plaud: { ...plaud, minutos: 0 },
        telegram: { ...telegram, escuchando: false },
        drive: { ...drive, ultima: hace(8), ultimoFallo: "Sin sitio." },
        avisos,
      },
      [
        { proximo: null },
        { estado: "parado" },
        { clave: "conexion:google", estado: "error", detalle: "Falta el permiso.", intentos: 3, reconectar: "google" },
      ],
    ],
    [
      {
        ...todo,
        plaud: { ...plaud, activo: false },
        telegram: { ...telegram, hayToken: false },
        drive: { ...drive, ultima: hace(-300) }, // de cuando el reloj iba mal
        calendario: { ...calendario, automatico: false },
      },
      [{ clave: "conexion:copia", proximo: new Date(ahora).toISOString() }],
    ],
    [
      {
        ...todo,
        plaud: { ...plaud, sondeando: true },
        telegram: { ...telegram, ultimoFallo: "No contesta." },
        drive: { ...drive, copiando: true, parte: { va: 2, de: 5 } },
        calendario: { ...calendario, sincronizando: true },
      },
      [
        { detalle: "Mirando si hay clases nuevas", proximo: null },
        { estado: "esperando", detalle: "No contesta. Se reintenta solo." },
        { detalle: "Subiendo tus ficheros: parte 2 de 5" },
        { detalle: "Trayendo y subiendo lo que ha cambiado" },
      ],
    ],
  ];
  for (const [parte, lineas] of casos) expect(estadoDeLasConexiones(parte)).toMatchObject(lineas);
});
