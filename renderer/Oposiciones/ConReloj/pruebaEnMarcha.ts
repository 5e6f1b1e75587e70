import { create } from "zustand";
import type { BorradorDeOposicion, IntentoCorregido, PruebaDeOposicion } from "../../../bridge/contrato/oposiciones.ts";
import type { LetraDeOpcion } from "../../../comun/oposiciones/paquete.ts";
import { limpiarError } from "../../almacenes/index.ts";
import { orvela } from "../../puente.ts";
import { arrancarReloj, leerAhora, pararReloj, pasoDelReloj, relojParado } from "./reloj.ts";

const TICS_ENTRE_GUARDADOS = 15;

export interface PruebaEnMarcha {
  readonly fase: "antes" | "haciendo" | "hecho";
  /** La pregunta que se ve. */
  readonly i: number;
  readonly elegidas: Readonly<Record<string, LetraDeOpcion>>;
  readonly marcadas: ReadonlySet<string>;
  readonly enPausa: boolean;
  /** Lo que se está preguntando antes de hacerlo. */
  readonly preguntando: "pausar" | "entregar" | null;
  readonly seAcabo: boolean;
  readonly entregando: boolean;
  readonly fallo: string | null;
  readonly corregido: IntentoCorregido | null;
  readonly porTiempo: boolean;
  /** Los minutos que ha dormido el ordenador la última vez. */
  readonly dormido: number | null;
  readonly sinGuardar: boolean;
  /** El reloj se ha parado alguna vez: el tiempo ya no es el del examen. */
  readonly conPausas: boolean;
  readonly empezar: () => void;
  readonly ir: (i: number) => void;
  /** Sin letra, la deja en blanco. */
  readonly elegir: (letra: LetraDeOpcion | null) => void;
  readonly marcar: () => void;
  readonly preguntar: (que: PruebaEnMarcha["preguntando"]) => void;
  readonly pausar: () => void;
  readonly seguir: () => void;
  readonly entregar: () => Promise<void>;
  /** Al acabarse el tiempo, una sola vez: si falla, lo entrega quien se examina. */
  readonly entregarSola: () => void;
  /** Falla si no ha podido. */
  readonly guardar: () => Promise<void>;
  /** Pone el reloj en marcha; devuelve cómo pararlo. */
  readonly correr: () => () => void;
}

interface Encargo {
  readonly clave: string;
  readonly prueba: PruebaDeOposicion;
  readonly borrador: BorradorDeOposicion | null;
  readonly alEntregar: () => void;
}

/** Los segundos van aparte: si no, cada uno volvería a dibujar la prueba entera, que puede tener mil preguntas. */
export function crearPruebaEnMarcha({ clave, prueba, borrador, alEntregar }: Encargo) {
  const { que, referencia, minutos, preguntas } = prueba;
  let reloj = relojParado((borrador?.segundos ?? 0) * 1000);
  const llevadoMs = () => pasoDelReloj(reloj, leerAhora()).reloj.llevadoMs;
  const seHaAcabado = (segundos: number) => minutos !== null && segundos >= minutos * 60;
  const usarSegundos = create<{ readonly segundos: number }>()(() => ({ segundos: borrador?.segundos ?? 0 }));

  const usarPrueba = create<PruebaEnMarcha>()((set, get) => {
    const ensenarElReloj = () => {
      const segundos = Math.floor(reloj.llevadoMs / 1000);
      usarSegundos.setState({ segundos });
      if (seHaAcabado(segundos)) set({ seAcabo: true });
    };
    const latir = () => {
      const { reloj: otro, dormidoMs } = pasoDelReloj(reloj, leerAhora());
      reloj = otro;
      if (dormidoMs > 0) {
        set({ dormido: Math.round(dormidoMs / 60_000), conPausas: get().conPausas || minutos !== null });
      }
      ensenarElReloj();
    };
    return {
      fase: borrador ? "haciendo" : "antes",
      i: Math.min(borrador?.i ?? 0, preguntas.length - 1),
      elegidas: borrador?.elegidas ?? {},
      marcadas: new Set(borrador?.marcadas),
      enPausa: false,
      preguntando: null,
      seAcabo: seHaAcabado(borrador?.segundos ?? 0),
      entregando: false,
      fallo: null,
      corregido: null,
      porTiempo: false,
      dormido: null,
      sinGuardar: false,
      conPausas: borrador !== null && (borrador.conPausas || minutos !== null),

      empezar: () => set({ fase: "haciendo" }),
      ir: (i) => set({ i, preguntando: null }),
      elegir(letra) {
        const { seAcabo, elegidas, i } = get();
        if (seAcabo) return;
        const { ref } = preguntas[i]!;
        const { [ref]: _, ...otras } = elegidas;
        set({ elegidas: letra ? { ...otras, [ref]: letra } : otras });
      },
      marcar() {
        const { marcadas, i } = get();
        const { ref } = preguntas[i]!;
        const otras = new Set(marcadas);
        if (!otras.delete(ref)) otras.add(ref);
        set({ marcadas: otras });
      },
      preguntar: (preguntando) => set({ preguntando }),
      pausar: () => set({ enPausa: true, preguntando: null, conPausas: get().conPausas || minutos !== null }),
      seguir: () => set({ enPausa: false }),

      async entregar() {
        const { entregando, elegidas } = get();
        if (entregando) return;
        set({ entregando: true, fallo: null, preguntando: null });
        try {
          const corregido = await orvela.oposiciones.entregar({
            clave,
            que,
            referencia,
            respuestas: preguntas.map(({ ref }) => ({ ref, elegida: elegidas[ref] ?? null })),
            minutos: Math.round(llevadoMs() / 6000) / 10,
          });
          set({ corregido, fase: "hecho", entregando: false });
          alEntregar();
        } catch (fallo) {
          set({ entregando: false, fallo: limpiarError(fallo) });
        }
      },
      entregarSola() {
        const { porTiempo, entregando, entregar } = get();
        if (porTiempo || entregando) return;
        set({ porTiempo: true });
        void entregar();
      },
      async guardar() {
        const { fase, entregando, elegidas, marcadas, i, conPausas } = get();
        if (fase !== "haciendo" || entregando) return;
        const segundos = Math.floor(llevadoMs() / 1000);
        const llevado = { que, referencia, elegidas, marcadas: [...marcadas], segundos, i, conPausas };
        try {
          await orvela.oposiciones.borrador({ clave, que, borrador: llevado });
          set({ sinGuardar: false });
        } catch (fallo) {
          set({ sinGuardar: true });
          throw fallo;
        }
      },
      correr() {
        reloj = arrancarReloj(reloj, leerAhora());
        let tics = 0;
        const latido = setInterval(() => {
          latir();
          tics += 1;
          if (tics % TICS_ENTRE_GUARDADOS === 0) {
            void get()
              .guardar()
              .catch(() => {}); // lo dice `sinGuardar`
          }
        }, 1000);
        return () => {
          clearInterval(latido);
          reloj = pararReloj(reloj, leerAhora());
          ensenarElReloj();
        };
      },
    };
  });
  return { usarPrueba, usarSegundos };
}
