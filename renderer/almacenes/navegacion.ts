import { create } from "zustand";
import { type ClaveDeSeccion, secciones } from "../../comun/secciones.ts";
import { AlmacenDelCurso } from "./curso.ts";

export const pestanasDeAjustes = [
  { clave: "perfil", titulo: "Tú y el aspecto" },
  { clave: "guia", titulo: "Guía" },
  { clave: "idioma", titulo: "Idioma" },
  { clave: "estudio", titulo: "Estudio" },
  { clave: "privacidad", titulo: "Privacidad" },
  { clave: "conexiones", titulo: "Conexiones" },
  { clave: "inteligencia", titulo: "Inteligencia" },
  { clave: "sistema", titulo: "Sistema" },
] as const;

export type PestanaDeAjustes = (typeof pestanasDeAjustes)[number]["clave"];

/**
 * Lo que se le encarga a la página de destino. Ella lo lee al montarse o cuando cambia, lo hace y lo da por atendido:
 * así vale igual con la página abierta que con la página cargando.
 */
const SIN_ENCARGOS = {
  guiaPedida: null as string | null,
  feynmanPedido: null as { readonly asignaturaId: number | null; readonly temaId: number | null } | null,
  repasoCortoPedido: false,
  repasoPedido: false,
  ajustesPedidos: null as PestanaDeAjustes | null,
  bancoPedido: null as { readonly asignaturaId: number | null; readonly texto: string } | null,
  examenPedido: null as number | null,
  verbosPedidos: null as string | null,
  asignaturaPedida: null as { readonly asignaturaId: number; readonly pestana: string } | null,
};

interface Navegacion extends Readonly<typeof SIN_ENCARGOS> {
  readonly actual: ClaveDeSeccion;
  /** El lado por el que entra la sección: 1 si está más abajo en la barra, −1 si más arriba. */
  readonly direccion: 1 | -1;
  readonly ir: (clave: ClaveDeSeccion) => void;
  readonly irALaGuia: (entrada: string) => void;
  readonly irAFeynman: (asignaturaId: number | null, temaId: number | null) => void;
  readonly irARepasoCorto: () => void;
  readonly irARepasoDeHoy: () => void;
  readonly irAAjustes: (pestana: PestanaDeAjustes) => void;
  readonly irAlBanco: (asignaturaId: number | null, texto: string) => void;
  readonly irAlExamen: (examen: number) => void;
  readonly irAVerbos: (lengua: string) => void;
  readonly irAAsignatura: (asignaturaId: number, pestana: string) => void;
  readonly guiaAtendida: () => void;
  readonly feynmanAtendido: () => void;
  readonly repasoCortoAtendido: () => void;
  readonly repasoAtendido: () => void;
  readonly ajustesAtendidos: () => void;
  readonly bancoAtendido: () => void;
  readonly examenAtendido: () => void;
  readonly verbosAtendidos: () => void;
  readonly asignaturaAtendida: () => void;
}

const puesto = (clave: ClaveDeSeccion) => secciones.findIndex((seccion) => seccion.clave === clave);

export const AlmacenDeNavegacion = create<Navegacion>()((set, get) => {
  function ir(clave: ClaveDeSeccion, encargo: Partial<typeof SIN_ENCARGOS> = {}): void {
    const { actual, direccion } = get();
    if (clave === actual) set({ ...encargo, direccion });
    else set({ ...encargo, actual: clave, direccion: puesto(clave) > puesto(actual) ? 1 : -1 });
  }
  const atender = (encargo: keyof typeof SIN_ENCARGOS) => () => set({ [encargo]: SIN_ENCARGOS[encargo] });

  return {
    actual: "control",
    direccion: 1,
    ...SIN_ENCARGOS,
    ir: (clave) => ir(clave),
    irALaGuia: (guiaPedida) => ir("ajustes", { guiaPedida }),
    irAFeynman: (asignaturaId, temaId) => ir("feynman", { feynmanPedido: { asignaturaId, temaId } }),
    irARepasoCorto: () => ir("repaso", { repasoCortoPedido: true }),
    irARepasoDeHoy: () => ir("repaso", { repasoPedido: true }),
    irAAjustes: (ajustesPedidos) => ir("ajustes", { ajustesPedidos }),
    irAlBanco: (asignaturaId, texto) => ir("examinacion", { bancoPedido: { asignaturaId, texto } }),
    irAlExamen: (examenPedido) => ir("examinacion", { examenPedido }),
    irAVerbos: (verbosPedidos) => ir("verbos", { verbosPedidos }),
    irAAsignatura(asignaturaId, pestana) {
      AlmacenDelCurso.getState().abrirAsignatura(asignaturaId);
      ir("estudios", { asignaturaPedida: { asignaturaId, pestana } });
    },
    guiaAtendida: atender("guiaPedida"),
    feynmanAtendido: atender("feynmanPedido"),
    repasoCortoAtendido: atender("repasoCortoPedido"),
    repasoAtendido: atender("repasoPedido"),
    ajustesAtendidos: atender("ajustesPedidos"),
    bancoAtendido: atender("bancoPedido"),
    examenAtendido: atender("examenPedido"),
    verbosAtendidos: atender("verbosPedidos"),
    asignaturaAtendida: atender("asignaturaPedida"),
  };
});
