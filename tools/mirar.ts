/**
 * Enseña una pantalla en segundos:
 *   npm run mirar -- salida.png --tema=indigo-oscuro --ancho=1100 "clic Biblioteca" "tecla Control+K" "esperar 500"
 * Sin --datos estrena una carpeta vacía. Con --visible abre la ventana y la deja hasta que se cierre.
 */
import { once } from "node:events";
import { parseArgs } from "node:util";
import { Programa } from "../pruebas/extremo/programa.ts";

const { values: opciones, positionals: pasos } = parseArgs({
  allowPositionals: true,
  options: {
    tema: { type: "string" },
    ancho: { type: "string", default: "1440" },
    alto: { type: "string", default: "920" },
    datos: { type: "string" },
    visible: { type: "boolean", default: false },
  },
});

await using orvela = await Programa.abrir({
  visible: opciones.visible,
  ...(opciones.datos ? { datos: opciones.datos } : {}),
});
const { pagina } = orvela;
pagina.on("console", (mensaje) => console.log(`[página] ${mensaje.text()}`));

/** «clic Texto», «tecla Control+K», «escribir Etiqueta=valor», «esperar 500», «guion expresión» o el nombre de una foto. */
const PASOS: Readonly<Record<string, (resto: string) => Promise<unknown>>> = {
  clic: (texto) => pagina.getByRole("button", { name: texto }).or(pagina.getByText(texto)).first().click(),
  tecla: (tecla) => pagina.keyboard.press(tecla),
  escribir: (resto) => {
    const [etiqueta, ...valor] = resto.split("=");
    return pagina.getByLabel(etiqueta!).first().fill(valor.join("="));
  },
  esperar: (milisegundos) => pagina.waitForTimeout(Number(milisegundos)),
  guion: async (expresion) => console.log(await pagina.evaluate(expresion)),
};

if (opciones.tema) await orvela.tema(opciones.tema);
await orvela.medidas(Number(opciones.ancho), Number(opciones.alto));
await pagina.waitForLoadState("networkidle");

for (const paso of pasos.filter((texto) => !texto.endsWith(".png"))) {
  const [nombre, ...resto] = paso.split(" ");
  const hacer = PASOS[nombre!];
  if (!hacer) throw new Error(`No sé qué es «${paso}»`);
  await hacer(resto.join(" "));
}
for (const salida of pasos.filter((texto) => texto.endsWith(".png"))) {
  await orvela.foto(salida);
  console.log(salida);
}
if (opciones.visible) await once(orvela.proceso, "exit");
