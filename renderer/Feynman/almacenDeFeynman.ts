import { create } from "zustand";
import type { SesionFeynman } from "../../bridge/contrato/feynman.ts";
import { AlmacenDeAvisos, AlmacenDeBorradores, AlmacenDeNavegacion, limpiarError } from "../almacenes/index.ts";
import { orvela } from "../puente.ts";

/** Lo que se está explicando. Es un borrador: vuelve aunque se cambie de sección, se bloquee ORVELA o se vaya la luz. */
export interface EnMarcha {
  readonly asignaturaId: number | null;
  readonly temaId: number | null;
  readonly titulo: string;
  readonly texto: string;
  readonly segundos: number;
  readonly enIngles?: boolean;
}

export interface ResultadoDeFeynman {
  readonly sesion: SesionFeynman;
  /** La última vez que se había explicado ese tema; nada si se mira una de las de antes. */
  readonly anterior: SesionFeynman | null;
}

interface Feynman {
  /** El curso de lo que se está evaluando. */
  readonly evaluando: number | null;
  readonly fallo: string | null;
  /** La evaluación que se ve. */
  readonly resultado: ResultadoDeFeynman | null;
  readonly ver: (resultado: ResultadoDeFeynman | null) => void;
  readonly evaluar: (curso: number, explicacion: EnMarcha) => Promise<void>;
}

/** Más no admite el núcleo. */
const SEIS_HORAS = 21_600;

export const borradorDeFeynman = (curso: number) => `feynman:${curso}`;

/** Evaluar tarda y cuesta: vive fuera de la pantalla, para que irse no la pierda ni deje pedirla dos veces. */
export const AlmacenDeFeynman = create<Feynman>()((set, get) => ({
  evaluando: null,
  fallo: null,
  resultado: null,
  ver: (resultado) => set({ resultado, fallo: null }),
  async evaluar(curso, { asignaturaId, temaId, titulo, texto, segundos, enIngles }) {
    if (get().evaluando !== null) return;
    set({ evaluando: curso, fallo: null });
    try {
      const anterior = await orvela.feynman.anterior(temaId, titulo);
      const pedir = enIngles ? orvela.feynman.evaluarEnIngles : orvela.feynman.evaluar;
      const sesion = await pedir({
        asignatura_id: asignaturaId,
        tema_id: temaId,
        tema_titulo: titulo,
        transcripcion: texto,
        duracion_seg: Math.min(segundos, SEIS_HORAS),
      });
      AlmacenDeBorradores.getState().olvidar(borradorDeFeynman(curso));
      set({ evaluando: null, resultado: { sesion, anterior } });
      decir(`Ya está evaluado lo que explicaste de «${sesion.tema_titulo}».`, "hecho");
    } catch (error) {
      const fallo = limpiarError(error);
      set({ evaluando: null, fallo });
      decir(fallo, "error");
    }
  },
}));

/** Lo que se evaluaba cuando ORVELA se bloqueó está pagado y guardado: se enseña, y no se deja pedirlo otra vez. */
export async function recogerLoEvaluado(curso: number): Promise<void> {
  const clave = borradorDeFeynman(curso);
  const explicado = () => (AlmacenDeBorradores.getState().borradores[clave] as EnMarcha | undefined)?.texto.trim();
  if (!explicado()) return;
  const sesiones = await orvela.feynman.sesiones().catch(() => []);
  const sesion = sesiones.find(({ transcripcion }) => transcripcion.trim() === explicado());
  if (!sesion) return;
  AlmacenDeBorradores.getState().olvidar(clave);
  AlmacenDeFeynman.getState().ver({ sesion, anterior: null });
}

/** A quien se ha ido a otra sección. */
function decir(texto: string, tono: "hecho" | "error"): void {
  const { actual, ir } = AlmacenDeNavegacion.getState();
  if (actual === "feynman") return;
  AlmacenDeAvisos.getState().mostrar(texto, tono, { etiqueta: "Verlo", hacer: () => ir("feynman") });
}
