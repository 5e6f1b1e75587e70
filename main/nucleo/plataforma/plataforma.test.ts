import { mkdirSync, mkdtempSync, readFileSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { delimiter, join } from "node:path";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { programaDePrueba } from "../../../pruebas/programaDePrueba.ts";
import { exportarCaratula } from "../musica/caratulas.ts";
import { navegadoresDelMac } from "../../anfitrion/navegador.ts";
import { ejecutarPrograma } from "../ejecutarPrograma.ts";
import { crearPerfilDelMac } from "./mac.ts";
import { buscarProgramas } from "./rutasDelMac.ts";
import { crearPerfilDeWindows } from "./windows.ts";

let carpeta: string;
beforeEach(() => {
  carpeta = mkdtempSync(join(tmpdir(), "orvela-programas-"));
  vi.stubEnv("PATH", `${carpeta}${delimiter}${process.env["PATH"]}`);
  vi.stubEnv("APUNTES", join(carpeta, "apuntes"));
});
afterEach(() => {
  vi.unstubAllEnvs();
  rmSync(carpeta, { recursive: true, force: true });
});

/** Un programa de fuera, de mentira: apunta con qué se le ha llamado y hace lo que se le diga. */
function programa(nombre: string, hacer: string): void {
  const apuntar = "const apuntar = (texto) => fs.appendFileSync(process.env.APUNTES, texto);";
  const argumentos = 'for (const uno of process.argv.slice(2)) apuntar(uno + "|");';
  programaDePrueba(carpeta, nombre, `${apuntar}\n${argumentos}\n${hacer}`);
}
const apuntado = () => readFileSync(join(carpeta, "apuntes"), "utf8");
const limpiarApuntes = () => rmSync(join(carpeta, "apuntes"), { force: true });

const VOCES = `Mónica (Premium)    es_ES    # Hola, me llamo Mónica.
Mónica              es_ES    # Hola
Jordi  ca_ES # Hola
Samantha            en_US    # Hello
`;

test("el Mac habla con la voz elegida si la tiene, y si no con la suya", async () => {
  const voces = `process.stdout.write(${JSON.stringify(VOCES)})`;
  programa("say", `if (process.argv[3] === "?") ${voces}; else apuntar(fs.readFileSync(0));`);
  const mac = crearPerfilDelMac();
  expect(await mac.vocesDeSalida()).toEqual(["Jordi", "Mónica", "Mónica (Premium)", "Samantha"]);
  limpiarApuntes();
  await mac.hablar("--hola\n", "Jordi", 1.25);
  await mac.hablar("¿Qué?\n", "Otra");
  await mac.hablarAFichero("fin\n", "/tmp/a b.wav", null, 0.8);
  expect(apuntado().split("\n")).toEqual([
    "-v|Jordi|-r|225|-f|-|--hola",
    "-f|-|¿Qué?",
    "-v|Mónica|-r|144|-o|/tmp/a b.wav|--file-format=WAVE|--data-format=LEI16@22050|-f|-|fin",
    "",
  ]);
});

test("callar a quien habla no es un fallo; que la voz falle, sí", async () => {
  programa("say", 'if (process.argv[3] === "?") process.exit(1); apuntar("listo"); setTimeout(() => {}, 30_000)');
  const mac = crearPerfilDelMac();
  const hablando = mac.hablar("un texto largo");
  await expect.poll(() => apuntado()).toContain("listo");
  mac.callarLaVoz();
  await hablando;
  programa("say", 'console.error("sin altavoces"); process.exit(3)');
  await expect(mac.hablar("a")).rejects.toThrow("La voz del sistema ha fallado. sin altavoces");
  await expect(mac.hablarAFichero("a", "b")).rejects.toThrow(
    "La voz del sistema no ha podido escribir el fichero. sin altavoces",
  );
});

test("la ventana del Mac no es el navegador de los enlaces, si hay otro", () => {
  programa(
    "defaults",
    `console.log(\`
    LSHandlers = (
            {
        LSHandlerPreferredVersions =             {
            LSHandlerRoleAll = "-";
        };
        LSHandlerRoleAll = "com.google.chrome";
        LSHandlerURLScheme = https;
    },\`)`,
  );
  expect(navegadoresDelMac()).toEqual(["Chromium", "Microsoft Edge", "Brave Browser", "Google Chrome"]);
  programa("defaults", "process.exit(1)");
  expect(navegadoresDelMac()[0]).toBe("Google Chrome");
});

test("en Windows el texto y las opciones nunca van dentro de la orden", async () => {
  programa("powershell.exe", "process.exit(1)");
  const windows = crearPerfilDeWindows();
  expect(await windows.vocesDeSalida()).toEqual([]);
  programa(
    "powershell.exe",
    String.raw`const { APUNTES, ORVELA_VOZ, ORVELA_VELOCIDAD, ORVELA_IDIOMA, ORVELA_SALIDA } = process.env;
if (process.argv[4].includes("GetInstalledVoices")) process.stdout.write("Pablo\r\nHelena\r\n");
else {
  const texto = fs.readFileSync(0, "utf8");
  fs.writeFileSync(APUNTES, [ORVELA_VOZ, ORVELA_VELOCIDAD, ORVELA_IDIOMA, ORVELA_SALIDA, texto].join("/"));
}`,
  );
  expect(await windows.vocesDeSalida()).toEqual(["Helena", "Pablo"]); // el fallo de antes no se recuerda
  await windows.hablarAFichero("$(calc)", "C:\\a.wav", "'; calc", 1.5, "es-ES");
  expect(apuntado()).toBe("'; calc/3/es-ES/C:\\a.wav/$(calc)");
  expect(await windows.ocrLocal("foto.png")).toEqual({ estado: "sin_motor" });
});

test("por el intérprete sólo pasan palabras que no puedan ser otra orden", async () => {
  programa("plaud", "process.exit(2)");
  const pedir = (...argumentos: string[]) => ejecutarPrograma({ programa: "plaud", argumentos, porInterprete: true });
  expect(await pedir("transcript", "a_B-9", "--json", "@plaud-ai/cli")).toMatchObject({ codigo: 2, agotado: false });
  expect(apuntado()).toBe("transcript|a_B-9|--json|@plaud-ai/cli|");
  const raros = "a b|a&calc|%PATH%|^|\"|'|$(calc)|`calc`|a\n|a>b|a;b|".split("|");
  for (const raro of [...raros, "a|calc"]) {
    await expect(pedir(raro), raro).rejects.toThrow("no se le puede dar a un intérprete");
  }
  expect(apuntado()).not.toContain("calc");
});

test("en Windows se encuentra el Node que se acaba de instalar", async () => {
  vi.stubEnv("ProgramFiles", carpeta);
  vi.stubEnv("APPDATA", join(carpeta, "no está"));
  const deNode = join(carpeta, "nodejs");
  mkdirSync(deNode);
  const deAntes = process.env["PATH"];
  for (const _vez of [1, 2]) await crearPerfilDeWindows().prepararEntorno(carpeta);
  expect(process.env["PATH"]).toBe(`${deAntes}${delimiter}${deNode}`);
});

test("el lector de fotos del Mac siempre dice cómo le ha ido", async () => {
  const callar = vi.spyOn(console, "error").mockImplementation(() => {});
  const mac = crearPerfilDelMac();
  expect(await mac.ocrLocal("foto.png")).toEqual({ estado: "no_instalado", motor: "ocrit" });
  const casos = [
    ['console.log("  Tema 1  ")', { estado: "texto", texto: "Tema 1" }],
    ["console.log()", { estado: "sin_texto" }],
    [String.raw`console.error("mala\n  foto"); process.exit(2)`, { estado: "ha_fallado", queja: "mala foto" }],
    ["process.exit(2)", { estado: "ha_fallado", queja: "no ha dicho por qué" }],
    [
      'process.kill(process.pid, "SIGKILL")',
      { estado: "ha_fallado", queja: "ha tardado más de 20 segundos y se ha dejado" },
    ],
  ] as const;
  // En Windows, al que se mata a sí mismo no se le distingue del que falla.
  for (const [hacer, esperado] of process.platform === "win32" ? casos.slice(0, -1) : casos) {
    programa("ocrit", hacer);
    expect(await mac.ocrLocal("foto.png")).toEqual({ motor: "ocrit", ...esperado });
  }
  expect(apuntado()).toContain("foto.png|--language|es-ES|-o|-|");
  callar.mockRestore();
});

test("las rutas de programas salen de la terminal, existen y empiezan por las nuestras", async () => {
  const casa = join(carpeta, "casa");
  const [propia, terminal, vieja, nueva] = [
    join(carpeta, "programas", "bin"),
    join(carpeta, "terminal"),
    join(casa, ".nvm/versions/node/v20.9.0/bin"),
    join(casa, ".nvm/versions/node/v20.10.0/bin"),
  ];
  for (const ruta of [propia, terminal, vieja, nueva]) mkdirSync(ruta, { recursive: true });
  programa("shell", `console.log(${JSON.stringify(`Hola\n${terminal}${delimiter}/no/existe`)})`);
  vi.stubEnv("SHELL", join(carpeta, "shell"));
  const rutas = (await buscarProgramas(join(carpeta, "programas"), casa)).split(delimiter);
  expect(rutas.slice(0, 2)).toEqual([propia, terminal]);
  expect(rutas).toContain(nueva);
  expect(rutas).not.toContain(vieja);
  expect(rutas).not.toContain("/no/existe");
  expect(new Set(rutas).size).toBe(rutas.length);
});

test("la carátula de Música pasa por un fichero que no se queda", async () => {
  // El guion recibe la ruta con una letra delante.
  programa(
    "osascript",
    `const ruta = process.argv.at(-1).slice(1);
fs.writeFileSync(process.env.APUNTES, ruta);
fs.writeFileSync(ruta, "foto");
console.log("si");`,
  );
  expect(Buffer.from((await exportarCaratula())!).toString()).toBe("foto");
  expect(() => readFileSync(apuntado())).toThrow("ENOENT");
  programa("osascript", 'console.log("no")');
  expect(await exportarCaratula()).toBeNull();
  programa("osascript", 'console.error("execution error: Not authorized (-1743)"); process.exit(1)');
  await expect(exportarCaratula()).rejects.toMatchObject({ numero: -1743, app: "musica" });
});
