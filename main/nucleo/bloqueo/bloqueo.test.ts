/*
 * Runs the lock through a test core: setting and removing a PIN, locking, unlocking, recovery by
 * code, waits after failures and locking by inactivity. The clock is faked and moves when a test
 * calls pasar, so waits are checked to the second without real delays. The lock state lives in
 * module memory and the PIN in the database, so the cleanup has to reset both between tests.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { musica } from "../../../bridge/contrato/musica.ts";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { abrirBase, borrarAjuste, cerrarBase, leerAjuste } from "../../datos/index.ts";
import { avisarATodas } from "../avisos.ts";
import { alBloquear, bloquearApp } from "./bloqueo.ts";
import { iniciarBloqueo } from "./estado.ts";
import { vigilarInactividad } from "./inactividad.ts";
import { apuntarSonido } from "./sonido.ts";

const orvela = nucleoDePrueba();
const PIN = "2468";
const SEGUNDO = 1000;

// Fakes Date alone. Real timers keep running, which expect.poll needs in order to retry.
beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"], now: new Date("2026-03-02T10:00:00Z") }));
afterEach(() => {
  vi.useRealTimers();
  // The keys go first because iniciarBloqueo derives the lock from the stored PIN; the other way
  // round the next test would start locked.
  for (const clave of ["app.pin", "app.pin_codigo", "app.pin_espera", "app.pin_minutos"]) borrarAjuste(clave);
  iniciarBloqueo();
});

const pasar = (ms: number) => vi.setSystemTime(Date.now() + ms);
/**
 * The code is null just when a PIN is removed, hence the assertion.
 */
const ponerPin = async (nuevo = PIN) => (await orvela.app.ponerPin({ nuevo })).codigo!;
/**
 * Expects false, not an error, so it cannot run past the third failure in a row unless time is
 * moved on.
 */
const fallar = async (veces: number) => {
  for (let i = 0; i < veces; i += 1) expect(await orvela.app.desbloquear("0000")).toBe(false);
};
/**
 * Imitates a restart on the same folder. iniciarBloqueo reads the PIN, so the database must be
 * open again by then.
 */
const volverAAbrir = () => {
  cerrarBase();
  abrirBase(orvela.carpeta);
  iniciarBloqueo();
};

test("sin PIN no hay nada que cerrar", async () => {
  await orvela.app.bloquear();
  expect(await orvela.app.estado()).toEqual({ hayPin: false, bloqueada: false, minutosSinUso: 15 });
  expect(await orvela.app.desbloquear("lo que sea")).toBe(true);
});

test("bloqueada sólo contesta lo que necesita su pantalla y no empuja nada", async () => {
  await orvela.ajustes.escribirVarios({ tema_paleta: "oliva", perfil_nombre: "Ana" });
  await ponerPin();
  const recogidas: string[] = [];
  const quitar = [
    alBloquear(() => {
      // The first callback throws on purpose: the second must still run, in the order they were
      // added.
      recogidas.push("una");
      throw new Error("no impide lo demás");
    }),
    alBloquear(() => void recogidas.push("otra")),
  ];
  vi.spyOn(console, "error").mockImplementationOnce(() => {});
  await orvela.app.bloquear();
  // Locking answers before the callbacks run, since they wait for the pages to save; hence the
  // polling.
  await expect.poll(() => recogidas).toEqual(["una", "otra"]);
  await orvela.app.bloquear();
  // Without this the callbacks would also run on the locks of later tests.
  for (const hacer of quitar) hacer();

  const cerrada = "ORVELA está bloqueada. Pon tu PIN para abrirla.";
  await expect(orvela.app.ponerPin({ actual: PIN, nuevo: "" })).rejects.toThrow(cerrada);
  await expect(orvela.app.sonando(true)).rejects.toThrow(cerrada);
  await expect(orvela.ajustes.escribir("tema_paleta", "ambar")).rejects.toThrow(cerrada);
  expect(await orvela.ajustes.todos()).toMatchObject({ tema_paleta: "oliva" });
  expect(await orvela.ajustes.todos()).not.toHaveProperty("perfil_nombre");
  expect(avisarATodas(musica.alCambiar)).toBe(0);

  expect(await orvela.app.desbloquear(` ${PIN} `)).toBe(true);
  expect(await orvela.ajustes.todos()).toHaveProperty("perfil_nombre", "Ana");
});

test("lo que se estaba escribiendo se guarda antes de que se cierre nada", async () => {
  await ponerPin();
  const sucesos: string[] = [];
  // This write happens when the app is already locked and must still get through, unlike the one
  // at the end of the test.
  vi.spyOn(orvela.pagina, "guardarLoPendiente").mockImplementationOnce(async () => {
    await orvela.ajustes.escribir("perfil_nombre", "Ana María");
    sucesos.push("guardado");
  });
  const quitar = alBloquear(() => void sucesos.push("recogido"));
  await orvela.app.bloquear();
  expect(await orvela.app.estado()).toMatchObject({ bloqueada: true });
  // The saving period ends before the callbacks run, so seeing "recogido" means it is over. The
  // clock stands still here and could not end it.
  await expect.poll(() => sucesos).toEqual(["guardado", "recogido"]);
  quitar();
  expect(leerAjuste("perfil_nombre")).toBe("Ana María");
  await expect(orvela.ajustes.escribir("perfil_nombre", "")).rejects.toThrow("ORVELA está bloqueada.");
});

test("un PIN sólo se cambia o se quita con el que hay, y tiene que ser de cifras", async () => {
  // Three digits, thirteen, a letter, and full-width digits, which the pattern [0-9] does not
  // take.
  for (const malo of ["123", "1".repeat(13), "12a4", "１２３４"]) {
    await expect(ponerPin(malo)).rejects.toThrow("El PIN son de cuatro a doce cifras.");
  }
  await ponerPin();
  const guardado = leerAjuste("app.pin");
  // 16 random bytes of salt and a 32-byte key, both in hexadecimal.
  expect(guardado).toMatch(/^[0-9a-f]{32}:[0-9a-f]{64}$/);
  await expect(orvela.app.ponerPin({ actual: "1111", nuevo: "9999" })).rejects.toThrow("Ese no es tu PIN.");
  expect(leerAjuste("app.pin")).toBe(guardado);
  expect(await orvela.app.ponerPin({ actual: PIN, nuevo: " " })).toEqual({ codigo: null });
  expect(await orvela.app.estado()).toMatchObject({ hayPin: false });
});

test("el código de recuperación quita un PIN olvidado, copiado como sea", async () => {
  const codigo = await ponerPin();
  expect(codigo).toMatch(/^([2-9A-HJKMNP-TV-Z]{4}-){3}[2-9A-HJKMNP-TV-Z]{4}$/);
  volverAAbrir();
  expect(await orvela.app.estado()).toMatchObject({ bloqueada: true });
  // Fifteen symbols instead of sixteen: refused, and counted as one failure, too few for a wait.
  expect(await orvela.app.quitarConCodigo(codigo.slice(0, -1))).toBe(false);
  expect(await orvela.app.quitarConCodigo(codigo.toLowerCase().replaceAll("-", " "))).toBe(true);
  expect(await orvela.app.estado()).toMatchObject({ hayPin: false, bloqueada: false });
});

test("desde el tercer fallo hay que esperar, también después de volver a abrir", async () => {
  const codigo = await ponerPin();
  await orvela.app.bloquear();
  await fallar(3);
  volverAAbrir();
  // The third failure costs 1000 × 2^0 ms. Attempts refused during the wait add no failure, so the
  // next wrong PIN is the fourth and costs 2 seconds.
  await expect(orvela.app.desbloquear(PIN)).rejects.toThrow("Demasiados intentos seguidos. Espera 1 segundo.");
  // The right code is held back too, since PIN and code share the count.
  await expect(orvela.app.quitarConCodigo(codigo)).rejects.toThrow("Espera 1 segundo.");
  pasar(SEGUNDO);
  await fallar(1);
  await expect(orvela.app.desbloquear(PIN)).rejects.toThrow("Espera 2 segundos.");
  pasar(2 * SEGUNDO);
  expect(await orvela.app.desbloquear(PIN)).toBe(true);
  expect(leerAjuste("app.pin_espera")).toBeNull();
});

test("un reloj atrasado no deja a nadie fuera más de un minuto", async () => {
  await ponerPin();
  await orvela.app.bloquear();
  await fallar(3);
  // The stored wait now lies two hours and a second ahead. The first attempt cuts it to 60
  // seconds, and the loop sees it fall from 60 to 1.
  pasar(-2 * 3600 * SEGUNDO);
  for (let segundo = 0; segundo < 60; segundo += 1) {
    await expect(orvela.app.desbloquear(PIN)).rejects.toThrow(`Espera ${60 - segundo} segundo`);
    pasar(SEGUNDO);
  }
  expect(await orvela.app.desbloquear(PIN)).toBe(true);
});

test("se bloquea sola a los minutos elegidos, salvo que suene algo", async () => {
  await ponerPin();
  await expect(orvela.app.ponerMinutosSinUso(10)).rejects.toThrow("Ese tiempo no es uno de los que se pueden elegir.");
  await orvela.app.ponerMinutosSinUso(0);
  // Zero minutes turns the automatic lock off, however long the idle time.
  expect(vigilarInactividad(99_999)).toBe(false);
  await orvela.app.ponerMinutosSinUso(5);
  expect(vigilarInactividad(299)).toBe(false);

  apuntarSonido(true);
  pasar(89 * SEGUNDO);
  expect(vigilarInactividad(99_999)).toBe(false);
  pasar(210 * SEGUNDO); // el reproductor ha dejado de avisar: cuenta desde la última vez que sonó
  expect(vigilarInactividad(99_999)).toBe(false);
  pasar(SEGUNDO);
  // 300 seconds have passed since the sound (89 + 210 + 1), but the smaller figure decides: 299 is
  // not enough, 300 is.
  expect(vigilarInactividad(299)).toBe(false);
  expect(vigilarInactividad(300)).toBe(true);
  expect(bloquearApp()).toBe(false);
});
