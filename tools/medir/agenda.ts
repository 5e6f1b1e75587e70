import { ahoraLocalIso, hoy, sumarDias } from "../../comun/tiempo/fechas.ts";
import { eventosEntre } from "../../main/agenda/eventos.ts";
import { huecosDelDia, tiempoLibreHasta } from "../../main/agenda/tiempoLibre.ts";
import { consultarTodas, enTransaccionDeLaBase, insertarFila } from "../../main/datos/index.ts";
import { baseParaMedir } from "../baseParaMedir.ts";
import { mediana, type Medida } from "./medida.ts";

const EVENTOS = 20_000;
const AL_DIA = 14;
const VECES = 31;

/** El calendario de años, frente a pedir a la base las mismas filas sin nada más. */
export async function* medir(): AsyncGenerator<Medida> {
  using _base = baseParaMedir();
  const ahora = new Date();
  llenar(ahora);
  const dia = hoy(ahora);
  yield comparar("un mes del calendario, con 20.000 eventos", dia, 30, (hasta) => eventosEntre(1, dia, hasta));
  yield comparar("los huecos de un día, con 20.000 eventos", dia, 1, () => huecosDelDia(1, dia, ahora));
  yield comparar("el tiempo libre de 120 días, con 20.000 eventos", dia, 120, (hasta) =>
    tiempoLibreHasta(1, dia, hasta, ahora),
  );
}

/** La mitad ya ha pasado, como en el calendario de quien lleva años. */
function llenar(ahora: Date): void {
  insertarFila("estudios", { id: 1, nombre: "Segundo" });
  enTransaccionDeLaBase(() => {
    for (let i = 0; i < EVENTOS; i++) {
      const empieza = new Date(ahora);
      empieza.setDate(empieza.getDate() + Math.floor((i - EVENTOS / 2) / AL_DIA));
      empieza.setHours(8 + (i % AL_DIA), 0, 0, 0);
      const inicio = ahoraLocalIso(empieza);
      const fin = ahoraLocalIso(new Date(empieza.getTime() + 40 * 60_000));
      insertarFila("eventos", { estudio_id: 1, titulo: `Clase ${i}`, tipo: "clase", inicio, fin });
    }
  });
}

function comparar(que: string, dia: string, dias: number, hacer: (hasta: string) => unknown): Medida {
  const hasta = sumarDias(dia, dias);
  const [nuestros, aPelo]: [number[], number[]] = [[], []];
  for (let vez = 0; vez < VECES; vez++) {
    aPelo.push(
      cronometrar(() =>
        consultarTodas("SELECT * FROM eventos WHERE estudio_id = 1 AND inicio < ? AND fin >= ?", hasta, dia),
      ),
    );
    nuestros.push(cronometrar(() => hacer(hasta)));
  }
  return { que, valor: mediana(nuestros), referencia: mediana(aPelo), unidad: "ms" };
}

function cronometrar(hacer: () => unknown): number {
  const empezo = performance.now();
  hacer();
  return performance.now() - empezo;
}
