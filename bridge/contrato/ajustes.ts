import { ErrorDeUso } from "../../comun/errores.ts";
import { canal, type Lector } from "../canal.ts";
import { exigirTexto, sinComprobar } from "../comprobadores.ts";

/** Los únicos ajustes que la interfaz puede ver; los demás los guarda cada módulo por sus propios canales. */
export const AJUSTES_DE_LA_INTERFAZ = [
  "tema",
  "tema_paleta",
  "tema_modo",
  "intensidad_relieve",
  "animaciones",
  "perfil_nombre",
  "mensajes_intensidad",
  "repaso_tope_diario",
  "estudio_activo",
  "idioma_modo",
  "ingles_nivel_actual",
  "ingles_objetivo",
  "ingles_mensajes_bilingues",
  "ingles_examen_porcentaje",
  "ingles_repaso_tope_diario",
  "ingles_subida_automatica",
  "ingles_chat_idioma",
  "ingles_voz_respuesta",
  "control_losas",
  "barra_plegada",
  "primeros_pasos_ocultos",
  "preguntas_cuota_bloom",
  "cuenta_atras_oculta",
  "plan_semana",
  "reloj_portada",
  "reloj_estilo",
  "aspecto_letra",
  "aspecto_densidad",
  "aspecto_ancho",
  "aspecto_interlineado",
  "portada_estilo",
  "portada_encuadre",
  "portada_oculta",
  "portada_foco_x",
  "portada_foco_y",
  "portada_zoom",
  "pista_portada_vista",
  "musica_conectada",
  "musica_oculta",
  "musica_caratula_red",
  "widgets_barra",
  "actualizaciones_auto",
] as const;
export type ClaveDeAjuste = (typeof AJUSTES_DE_LA_INTERFAZ)[number];

/** Sólo cambian por los canales de cursos y de inglés. */
export const AJUSTES_SOLO_LECTURA = ["estudio_activo", "ingles_nivel_actual"] as const;
export type ClaveDeAjusteEscribible = Exclude<ClaveDeAjuste, (typeof AJUSTES_SOLO_LECTURA)[number]>;

/** Lo que un ajuste nunca escrito no trae: cada lector pone su propio valor de fábrica. */
export type Ajustes = Partial<Record<ClaveDeAjuste, string>>;
export type GrupoDeAjustes = Partial<Record<ClaveDeAjusteEscribible, string>>;

const esUnaDe = <C extends string>(claves: readonly C[], clave: string): clave is C => claves.includes(clave as C);

export const leerClaveDeAjuste: Lector<ClaveDeAjusteEscribible> = (valor) => {
  const clave = exigirTexto(80, "Clave de ajuste")(valor);
  if (!esUnaDe(AJUSTES_DE_LA_INTERFAZ, clave)) throw new ErrorDeUso(`Clave de ajuste no permitida: ${clave}`);
  if (esUnaDe(AJUSTES_SOLO_LECTURA, clave)) throw new ErrorDeUso(`Ese ajuste no se cambia por aquí: ${clave}`);
  return clave;
};

export const ajustes = {
  escribir: canal<(clave: ClaveDeAjusteEscribible, valor: string) => void>(
    "ajustes:escribir",
    leerClaveDeAjuste,
    sinComprobar,
  ),
  /** Se guardan todos o ninguno. */
  escribirVarios: canal<(grupo: GrupoDeAjustes) => void>("ajustes:escribir-varios", sinComprobar),
  /** Con la aplicación bloqueada sólo trae lo que la pantalla de bloqueo necesita para verse bien. */
  todos: canal<() => Ajustes>("ajustes:todos"),
};
