import { create } from "zustand";
import type { AvisoDeDegradado } from "../../bridge/contrato/ia.ts";
import { orvela } from "../puente.ts";
import { AlmacenDeAvisos } from "./avisos.ts";

interface Degradados {
  /** El último de cada función que nadie ha dado por leído. */
  readonly ultimos: Readonly<Record<string, AvisoDeDegradado>>;
  /** Cuántos sitios de la pantalla están enseñando el de cada función. */
  readonly montados: Readonly<Record<string, number>>;
  /** Apunta que un sitio lo enseña y devuelve cómo desapuntarlo. */
  readonly montar: (funcion: string) => () => void;
  readonly olvidar: (funcion: string) => void;
}

/** Las veces que la inteligencia ha contestado con el modelo barato. */
export const AlmacenDeDegradados = create<Degradados>()((set, get) => {
  const contar = (funcion: string, cuantos: number) =>
    set(({ montados }) => ({
      montados: { ...montados, [funcion]: Math.max(0, (montados[funcion] ?? 0) + cuantos) },
    }));

  return {
    ultimos: {},
    montados: {},
    montar(funcion) {
      contar(funcion, 1);
      return () => contar(funcion, -1);
    },
    olvidar(funcion) {
      const { [funcion]: _, ...ultimos } = get().ultimos;
      set({ ultimos });
    },
  };
});

/** Unos apuntes largos llaman varias veces, cada una con otra cifra: en pantalla sólo se queda la última. */
function recibir(aviso: AvisoDeDegradado, yaSeVe = false): void {
  const anterior = AlmacenDeDegradados.getState().ultimos[aviso.funcion];
  AlmacenDeDegradados.setState(({ ultimos }) => ({ ultimos: { ...ultimos, [aviso.funcion]: aviso } }));
  if (yaSeVe) return;
  const { avisos, quitar, mostrar } = AlmacenDeAvisos.getState();
  const dicho = avisos.find(({ texto }) => texto === anterior?.frase);
  if (dicho) quitar(dicho.id);
  mostrar(aviso.frase, "error");
}

export function escucharDegradados(): void {
  orvela.ia.alDegradar((aviso) => recibir(aviso, Boolean(AlmacenDeDegradados.getState().montados[aviso.funcion])));
}

/** Los que el núcleo se guardó porque no había ventana que los recibiera. */
export async function recogerDegradadosPendientes(): Promise<void> {
  const pendientes = await orvela.ia.degradadosPendientes().catch(() => []);
  for (const aviso of pendientes) recibir(aviso);
}
