import { sumarDias } from "../../comun/tiempo/fechas.ts";
import { consultarTodas, enTransaccionDeLaBase, insertarFila } from "../../main/datos/index.ts";
import { buscarEnElDiario } from "../../main/diario/buscarEnElDiario.ts";
import { yaEstaEnElDiario } from "../../main/diario/conversaciones.ts";
import { borrarFilaDelDia } from "../../main/diario/dias.ts";
import { baseParaMedir } from "../baseParaMedir.ts";
import { mediana, type Medida } from "./medida.ts";

const DIAS = 3650;
const VECES = 15;
const FRASE =
  "Hoy he ido a clase con Marta, luego he estudiado en la biblioteca y al final no paro de pensar en el examen. ";

/** Diez años de Diario, frente a leerlo entero sin mirarlo. */
export async function* medir(): AsyncGenerator<Medida> {
  using _base = baseParaMedir();
  enTransaccionDeLaBase(() => {
    for (let i = 0; i < DIAS; i += 1) {
      const texto = Array.from({ length: 13 }, (_, j) => FRASE.replace("Marta", `Marta ${i} ${j * i}`)).join("");
      insertarFila("diario", { fecha: sumarDias("2016-01-01", i), texto });
    }
  });
  const leer = () => consultarTodas("SELECT * FROM diario");
  yield comparar("buscar en diez años de Diario", () => buscarEnElDiario("ángela", null), leer);
  const pregunta = "¿Me explicas la fotosíntesis con un ejemplo de los de clase? ".repeat(8);
  yield comparar("ver si una pregunta repite diez años de Diario", () => yaEstaEnElDiario(pregunta), leer);
  let dia = 0;
  yield comparar("borrar sin rastro un día de diez años", () => borrarFilaDelDia(sumarDias("2016-01-01", dia++)), leer);
}

function comparar(que: string, hacer: () => unknown, aPelo: () => unknown): Medida {
  const [nuestros, deReferencia]: [number[], number[]] = [[], []];
  for (let vez = 0; vez < VECES; vez += 1) {
    deReferencia.push(cronometrar(aPelo));
    nuestros.push(cronometrar(hacer));
  }
  return { que, valor: mediana(nuestros), referencia: mediana(deReferencia), unidad: "ms" };
}

function cronometrar(hacer: () => unknown): number {
  const inicio = performance.now();
  hacer();
  return performance.now() - inicio;
}
