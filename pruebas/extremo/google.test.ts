import { createHash } from "node:crypto";
import { mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { afterAll, expect, test } from "vitest";
import { CLIENTE_DE_PRUEBA, darPermiso, GoogleDePrueba, type PeticionAGoogle } from "../servidorDeGoogle.ts";
import { programa } from "./index.ts";
import { reparosEnClaroYOscuro } from "./reparos.ts";

const google = new GoogleDePrueba();
await google.abrir();
afterAll(() => google.cerrar());
const orvela = await programa({ entorno: google.entorno });
const boton = (name: string) => orvela.pagina.getByRole("button", { name, exact: true });
const texto = (que: string | RegExp) => orvela.pagina.locator("#ajuste-google").getByText(que).first();

async function abrirLosa(): Promise<void> {
  await orvela.irA("Ajustes");
  await orvela.pagina.getByRole("tab", { name: "Conexiones" }).click();
}

async function ponerCliente(secreto: string): Promise<void> {
  await orvela.pagina.getByLabel("Identificador de cliente").fill(CLIENTE_DE_PRUEBA.client_id);
  await orvela.pagina.keyboard.press("Tab");
  await orvela.pagina.keyboard.type(secreto);
  await orvela.pagina.keyboard.press("Enter");
}

test("con el teclado: conectar por primera vez, corregir un secreto mal copiado y volver cuando Google retira el permiso", async () => {
  await abrirLosa();
  await ponerCliente("GOCSPX-mal-copiado");
  await boton("Conectar con Google").press("Enter");
  await texto("Google no reconoce el identificador o el secreto").waitFor();
  await ponerCliente(CLIENTE_DE_PRUEBA.client_secret);

  google.alAbrirElNavegador = () => {}; // cierra la pestaña sin querer
  await boton("Conectar con Google").press("Enter");
  await texto("pulsa «Conectar» otra vez").waitFor();
  google.alAbrirElNavegador = darPermiso;
  await boton("Conectar con Google").press("Enter");
  await texto("ana@example.com").waitFor();

  google.falla = ({ url }) => (url.pathname.startsWith("/drive/") ? [401] : null);
  await boton("Copiar ahora").press("Enter");
  await texto("Google ha dejado de funcionar").waitFor();
  google.falla = () => null;
  await boton("Volver a conectar Google").press("Enter");
  await texto("Google ha dejado de funcionar").waitFor({ state: "detached" });
  await boton("Copiar ahora").press("Enter");
  await texto(/^Última copia: hace/).waitFor();
  expect(google.ficheros).toHaveLength(1);

  await boton("Poner una frase").press("Enter");
  await orvela.pagina.getByLabel("Frase (12 caracteres o más)").waitFor();
  await orvela.medidas(860, 700);
  await expect
    .poll(() => orvela.pagina.evaluate(() => document.querySelector("#contenido")!.scrollWidth <= innerWidth))
    .toBe(true);
  expect(await reparosEnClaroYOscuro(orvela.pagina)).toEqual([]);
});

test("si el programa muere copiando o trayendo, no deja restos, lo cuenta y no vuelve a empezar solo", async () => {
  const [medios, copias] = [join(orvela.datos, "medios"), join(orvela.datos, "copias")];
  const contenido = "la clase del lunes";
  const fichero = `${createHash("sha256").update(contenido).digest("hex")}.txt`;
  mkdirSync(medios, { recursive: true });
  writeFileSync(join(medios, fichero), contenido);
  const restos = () => [...readdirSync(copias), ...readdirSync(medios)].filter((nombre) => nombre.startsWith("."));
  const estado = async () => (await orvela.puente.google.estado()).ultimoFalloDeCopia;

  /** Lo mata cuando Google recibe esa petición, y lo vuelve a abrir. */
  const morirAl = async (momento: (peticion: PeticionAGoogle) => boolean, pedir: () => Promise<unknown>) => {
    const { promise: llega, resolve: avisar } = Promise.withResolvers<void>();
    google.falla = (peticion) => {
      if (!momento(peticion)) return null;
      avisar();
      return new Promise(() => {});
    };
    void pedir().catch(() => {});
    await llega;
    await orvela.matar();
    google.falla = () => null;
    await orvela.arrancar();
  };
  const sube = (que: string) => (peticion: PeticionAGoogle) =>
    peticion.url.pathname.startsWith("/upload/") && peticion.cuerpo.subarray(0, 300).includes(que);

  await morirAl(sube(".db.gz"), () => orvela.puente.google.copiar());
  expect([await estado(), restos()]).toEqual(["La última copia se quedó a medias. Vuelve a intentarlo.", []]);

  await orvela.puente.google.copiaAutomatica(true);
  await morirAl(sube("ORVELA-medios_"), () => orvela.puente.google.copiar());
  expect([await estado(), restos()]).toEqual([expect.stringContaining("los ficheros no han subido enteros"), []]);
  google.peticiones.length = 0;
  expect(await orvela.puente.google.copiar()).toMatchObject({ medios: 1 }); // con otra en marcha se negaría
  expect(google.peticiones.filter(sube(".db.gz"))).toHaveLength(1);
  expect(await estado()).toBe("");

  rmSync(join(medios, fichero));
  await morirAl(
    ({ url }) => url.searchParams.get("alt") === "media",
    () => orvela.puente.google.traerLosMedios(),
  );
  expect(restos()).toEqual([]);
  expect(await orvela.puente.google.traerLosMedios()).toMatchObject({ recuperados: 1 });
  expect(readFileSync(join(medios, fichero), "utf8")).toBe(contenido);
});

test("los ficheros que se cifraron con otra frase la piden al traerlos, y con ella vuelven", async () => {
  const [medios, apuntes] = [join(orvela.datos, "medios"), join(orvela.datos, "apuntes.txt")];
  const vaciar = () => readdirSync(medios).forEach((fichero) => rmSync(join(medios, fichero), { recursive: true }));
  vaciar();
  writeFileSync(apuntes, "La célula es la unidad de la vida.");
  await orvela.puente.estudios.crear({ nombre: "Segundo", asignaturas: [] });
  await orvela.pagina.reload();
  await orvela.soltar(orvela.pagina.locator("#contenido"), apuntes);
  await expect.poll(() => readdirSync(medios).filter((nombre) => nombre.endsWith(".txt"))).toHaveLength(1);
  await orvela.puente.copias.ponerFrase("la frase del otro ordenador");
  await orvela.puente.google.copiar();
  await orvela.puente.copias.ponerFrase("la frase de este ordenador", "la frase del otro ordenador");
  vaciar();

  await abrirLosa();
  await boton("Traer mis ficheros de Drive").press("Enter");
  const frase = orvela.pagina.getByLabel("La frase con la que se cifraron");
  await frase.fill("la frase de este ordenador");
  await frase.press("Enter");
  await orvela.pagina.getByText("Esa frase no abre esta copia.").waitFor();
  await frase.fill("la frase del otro ordenador");
  await frase.press("Enter");
  await orvela.pagina.getByText("1 fichero recuperado").waitFor();
  await frase.waitFor({ state: "detached" });
  expect(readdirSync(medios).filter((nombre) => nombre.endsWith(".txt")).length).toBeGreaterThan(0);
});
