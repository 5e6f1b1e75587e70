import { Programa } from "../../pruebas/extremo/programa.ts";
import { cerrarBase } from "../../main/datos/index.ts";
import { ponerCursoActivo } from "../../main/cursos/index.ts";
import { baseParaMedir } from "../baseParaMedir.ts";
import { llenarCursoDeAnos } from "../cursoDeAnos.ts";
import { mediana, type Medida } from "./medida.ts";

const VECES = 15;

/** Lo que espera cualquier clic recién abierto el Centro de Control: el núcleo contesta antes a todas sus losas. */
export async function* medir(): AsyncGenerator<Medida> {
  using lleno = baseParaMedir();
  llenar(1800);
  using vacio = baseParaMedir();
  llenar(3);
  await using conAnos = await Programa.abrir({ datos: lleno.carpeta });
  await using reciente = await Programa.abrir({ datos: vacio.carpeta });
  const [esperas, deReferencia]: [number[], number[]] = [[], []];
  for (let vez = 0; vez < VECES; vez++) {
    deReferencia.push(await esperarTrasVolver(reciente));
    esperas.push(await esperarTrasVolver(conAnos));
  }
  yield {
    que: "lo que espera una petición pequeña al abrir el Centro de Control, con cinco años de datos",
    valor: mediana(esperas),
    referencia: mediana(deReferencia),
    unidad: "ms",
  };
}

function llenar(dias: number): void {
  llenarCursoDeAnos(1, dias);
  ponerCursoActivo(1);
  cerrarBase();
}

/** Se va a otra sección y se vuelve: la petición sale cuando ya han salido las de las losas. */
async function esperarTrasVolver({ pagina }: Programa): Promise<number> {
  await pagina.getByRole("button", { name: "Tareas", exact: true }).click();
  await pagina.getByRole("heading", { level: 1, name: "Tareas" }).waitFor();
  await pagina.waitForTimeout(500);
  return pagina.evaluate(async () => {
    const boton = [...document.querySelectorAll("nav button")].find((uno) =>
      uno.textContent?.includes("Centro de Control"),
    );
    (boton as HTMLButtonElement).click();
    while (!document.querySelector("#contenido")?.textContent?.includes("Exámenes y entregas")) {
      await new Promise((seguir) => setTimeout(seguir));
    }
    const inicio = performance.now();
    await window.orvela.ajustes.todos();
    return performance.now() - inicio;
  });
}
