import { ErrorDeUso } from "../../comun/errores.ts";
import type { EstadoDeFuente, TipoDeFuente } from "../../comun/material/materiales.ts";
import type { TemarioPropuesto } from "../../comun/curso/temario.ts";
import { aviso, canal, consulta, type Lector } from "../canal.ts";
import {
  elegirCampos,
  esCierto,
  exigirEntero,
  exigirId,
  exigirLista,
  exigirObjeto,
  exigirTexto,
  leerFechaOpcional,
  leerIdOpcional,
  leerTextoOpcional,
  LIMITES_DE_ENTRADA,
  opcional,
  soloVerdadero,
} from "../comprobadores.ts";
import { deCualquierCurso, sinGuarda } from "../guarda.ts";

export type { EstadoDeFuente, TipoDeFuente };
export type OrigenDeFuente = "arrastrar" | "telegram" | "drive" | "plaud" | "otra lectura" | "manual";
export type DudaDeTranscripcion = "repetitiva" | "sin_voz";

/** De dónde sale un texto: quién lo leyó, con qué versión y cuándo. */
export interface Procedencia {
  readonly lector: string;
  readonly version: number;
  readonly ocr: boolean;
  readonly fecha: string | null;
  readonly nota?: string;
}

/** Lo que cuenta cada lector de lo que ha leído. Se guarda como JSON en `metadatos`; ningún campo es seguro. */
export interface MetadatosDeFuente {
  /** Los grados que el estudiante ha girado una foto para verla derecha. */
  readonly giro?: number;
  readonly caracteres?: number;
  readonly caracteres_originales?: number;
  readonly texto_recortado?: boolean;
  readonly procedencia?: Procedencia;
  readonly estructura?: {
    readonly formato: "markdown" | "texto";
    readonly titulos: number;
    readonly listas: number;
    readonly tablas: number;
    readonly titulos_de?: "marcadores" | "tamano_de_letra" | "ninguno";
  };
  readonly nota_de_estructura?: string;
  readonly nota_de_lectura?: string;
  readonly lineas?: number;
  readonly paginas?: number;
  readonly paginas_leidas?: number;
  readonly indice_paginas?: readonly { readonly pagina: number; readonly desde: number }[];
  readonly paginas_sin_texto?: number;
  readonly sin_capa_de_texto?: boolean;
  readonly mayoria_sin_texto?: boolean;
  /** Las que son una imagen, y no las que están en blanco. */
  readonly paginas_sin_leer?: readonly number[];
  /** Las páginas o las diapositivas que llevan texto, pero enseñan lo suyo en una imagen. */
  readonly paginas_de_imagen?: readonly number[];
  readonly paginas_recortadas?: boolean;
  readonly escaneado?: boolean;
  /** Las que están dibujadas o en letras que el documento no dice cuáles son. */
  readonly formulas_perdidas?: number;
  readonly paginas_con_huecos?: readonly number[];
  /** Las escaneadas en las que otro programa reconoció mal muchas palabras. */
  readonly paginas_mal_reconocidas?: readonly number[];
  readonly paginas_dudosas?: readonly number[];
  readonly paginas_desordenadas?: readonly number[];
  readonly diapositivas?: number;
  readonly diapositivas_leidas?: number;
  readonly indice_diapositivas?: readonly { readonly diapositiva: number; readonly desde: number }[];
  readonly diapositivas_con_notas?: number;
  readonly diapositivas_recortadas?: boolean;
  /** Las que llevan una explicación grabada o un vídeo, que no se oyen en el texto. */
  readonly diapositivas_con_grabacion?: readonly number[];
  readonly ocr?: boolean;
  readonly ocr_estado?: "texto" | "sin_texto" | "sin_motor" | "no_instalado" | "ha_fallado";
  readonly ocr_motor?: string | null;
  readonly sin_texto_todavia?: boolean;
  readonly transcrito?: boolean;
  readonly transcripcion_dudosa?: DudaDeTranscripcion;
  readonly de_subtitulos?: boolean;
  readonly segmentos?: number;
  readonly segmentos_con_minuto?: number;
  readonly sin_texto?: boolean;
  readonly sin_reintento?: boolean;
  readonly ultima_relectura?: {
    readonly resultado: "guardada" | "igual" | "vacia" | "fallida";
    readonly fecha: string;
    readonly motivo: string | null;
  };
  readonly fecha_de_ella?: boolean;
  readonly de_la_lectura?: { readonly fuente_id: number; readonly lectura_id: number };
  /** Los minutos de cada uno en una clase grabada con Plaud. */
  readonly hablantes?: unknown;
  readonly profesor?: string | null;
  readonly duracion_seg?: number | null;
  readonly empezada_en?: string | null;
  readonly trozos?: number;
  readonly ejemplo?: boolean;
  /** Sólo en los de una lectura aparte: los minutos de esa transcripción, ya escritos. */
  readonly tiempos?: string;
}

/** Una fila de la biblioteca. Nunca lleva el texto: la lista pesa lo mismo con apuntes de una página que de mil. */
export interface FilaDeFuente {
  readonly id: number;
  readonly asignatura_id: number | null;
  readonly tema_id: number | null;
  readonly estudio_id: number | null;
  readonly tipo: TipoDeFuente;
  readonly origen: OrigenDeFuente;
  readonly titulo: string | null;
  readonly nombre_original: string | null;
  readonly id_externo: string | null;
  readonly fecha_material: string | null;
  readonly estado: EstadoDeFuente;
  readonly error: string | null;
  readonly hash_contenido: string | null;
  readonly bytes: number | null;
  readonly mime: string | null;
  readonly duracion_seg: number | null;
  readonly favorito: 0 | 1;
  readonly clasificada_por: "ia" | "a_mano" | null;
  readonly clasificacion_confianza: number | null;
  readonly clasificacion_motivo: string | null;
  readonly creado_en: string;
  readonly tiene_fichero: 0 | 1;
  readonly asignatura_nombre: string | null;
  readonly asignatura_color: string | null;
  readonly tema_titulo: string | null;
  /** Apuntes vigentes hechos a partir de ella. */
  readonly n_apuntes: number;
  readonly tiene_texto: 0 | 1;
}

export interface ResumenDeLectura {
  readonly id: number;
  readonly caracteres: number;
  readonly procedencia: Procedencia;
  readonly titulos: number | null;
  readonly dudosa: boolean;
}

/** Una fuente entera, tal como la ve su ficha. */
export interface DetalleDeFuente extends FilaDeFuente {
  readonly texto_bruto: string | null;
  /** JSON de `MetadatosDeFuente`. */
  readonly metadatos: string | null;
  readonly tiempos: string | null;
  readonly texto_anterior: string | null;
  readonly error_visto: 0 | 1;
  readonly automatico_en: string | null;
  readonly procedencia: Procedencia | null;
  /** Por qué no se puede volver a leer, o nada si se puede. */
  readonly motivo_sin_relectura: string | null;
  readonly lecturas: readonly ResumenDeLectura[];
  readonly relectura_en_cola: boolean;
  readonly transcripcion_dudosa: DudaDeTranscripcion | null;
  /** Por qué no se ha podido ni intentar buscarle asignatura: una clave que no vale, o que no hay red. */
  readonly fallo_al_colocar: string | null;
}

export interface LecturaAparte {
  readonly id: number;
  readonly texto: string;
  readonly procedencia: Procedencia;
}

export interface FiltroDeFuentes {
  readonly asignaturaId?: number | null;
  readonly tipo?: string | null;
  readonly estado?: string | null;
  /** Manda sobre `asignaturaId`. */
  readonly sinClasificar?: boolean;
  readonly favoritos?: boolean;
  /** Las que ha colocado la inteligencia y nadie ha confirmado. */
  readonly porRevisar?: boolean;
  /** Sólo las últimas que entraron: traerlas todas para enseñar una tarda mil veces más. */
  readonly cuantas?: number | null;
}

/** Sólo se tocan los campos que vienen. */
export interface CambiosDeFuente {
  readonly titulo?: string;
  readonly asignatura_id?: number | null;
  readonly tema_id?: number | null;
  readonly fecha_material?: string | null;
  readonly favorito?: boolean;
  readonly clasificada_por?: "a_mano";
}

export interface FicheroRechazado {
  readonly nombre: string;
  readonly motivo: string;
}

export interface ResultadoDeSoltar {
  readonly aceptados: number;
  readonly repetidos: number;
  /** Cómo se llama, si es uno solo, y con qué título está si es otro. */
  readonly elRepetido?: string;
  readonly rechazados: readonly FicheroRechazado[];
  readonly aviso?: string;
  /** Han entrado ficheros mientras se veía el curso de ejemplo: van al curso de verdad, si lo hay. */
  readonly fueraDelEjemplo?: { readonly curso: { readonly id: number; readonly nombre: string } | null };
  /** Han entrado ficheros sin ningún curso abierto: se los queda el próximo que se cree o se abra. */
  readonly sinCurso?: boolean;
}

export interface ProgresoDeTranscripcion {
  readonly fuenteId: number;
  readonly fase: "preparando" | "transcribiendo";
  readonly porcentaje: number | null;
  readonly empezo: number;
  readonly transcribiendoDesde: number | null;
  readonly ultimoAvance: number | null;
}

export interface DisponibilidadDeGrabacion {
  readonly disponible: boolean;
  readonly direccion: string | null;
  readonly motivo: string | null;
}

const leerFiltroDeFuentes: Lector<FiltroDeFuentes> = (valor) => {
  const filtro = exigirObjeto("Filtro")(valor ?? {});
  return {
    asignaturaId: leerIdOpcional("Asignatura")(filtro.asignaturaId),
    tipo: leerTextoOpcional(20, "Tipo")(filtro.tipo),
    estado: leerTextoOpcional(20, "Estado")(filtro.estado),
    sinClasificar: soloVerdadero(filtro.sinClasificar),
    favoritos: soloVerdadero(filtro.favoritos),
    porRevisar: soloVerdadero(filtro.porRevisar),
    cuantas: opcional(exigirEntero(1, 1000, "Cuántas"))(filtro.cuantas),
  };
};

const LECTORES_DE_CAMBIOS: { readonly [C in keyof CambiosDeFuente]-?: Lector<CambiosDeFuente[C]> } = {
  titulo: exigirTexto(LIMITES_DE_ENTRADA.nombre, "Título"),
  asignatura_id: deCualquierCurso(leerIdOpcional("Asignatura")),
  tema_id: deCualquierCurso(leerIdOpcional("Tema")),
  fecha_material: leerFechaOpcional("Fecha"),
  favorito: esCierto,
  clasificada_por: (valor) => {
    if (valor !== "a_mano") throw new ErrorDeUso("Eso no se puede cambiar desde aquí.");
    return valor;
  },
};

const revisarCambiosDeFuente: Lector<CambiosDeFuente> = (valor) => {
  const claves = Object.keys(LECTORES_DE_CAMBIOS) as (keyof CambiosDeFuente)[];
  const dados = elegirCampos(exigirObjeto<Record<keyof CambiosDeFuente, unknown>>("Cambios")(valor), claves);
  return Object.fromEntries(
    Object.entries(dados).map(([clave, dado]) => [clave, LECTORES_DE_CAMBIOS[clave as keyof CambiosDeFuente](dado)]),
  );
};

const idDeMaterial = deCualquierCurso(exigirId("Material"));
/** Si no es del curso, lo soltado entra igual, sin asignatura. */
const dondeSeSuelta = sinGuarda(leerIdOpcional("Asignatura"));
const idDeLectura = exigirEntero(1, 1_000_000, "Lectura");

export const fuentes = {
  listar: consulta<(curso: number, filtro?: FiltroDeFuentes) => FilaDeFuente[]>(
    "fuentes:listar",
    exigirId("Curso"),
    leerFiltroDeFuentes,
  ),
  obtener: consulta<(fuente: number) => DetalleDeFuente | null>("fuentes:obtener", idDeMaterial),
  /** Recibe los testigos de los ficheros soltados, nunca sus rutas. */
  soltar: canal<(testigos: readonly string[], asignatura: number | null) => ResultadoDeSoltar>(
    "fuentes:soltar",
    exigirLista<string>(1000, "Ficheros"),
    dondeSeSuelta,
  ),
  elegir: canal<(asignatura: number | null) => ResultadoDeSoltar>("fuentes:elegir", dondeSeSuelta),
  actualizar: canal<(fuente: number, cambios: CambiosDeFuente) => void>(
    "fuentes:actualizar",
    idDeMaterial,
    revisarCambiosDeFuente,
  ),
  eliminar: canal<(fuente: number) => void>("fuentes:eliminar", idDeMaterial),
  /** Devuelve cuántas se han borrado. */
  eliminarVarias: canal<(fuentes: readonly number[]) => number>(
    "fuentes:eliminar-varias",
    exigirLista(1000, "Material", idDeMaterial),
  ),
  reprocesar: canal<(fuente: number) => void>("fuentes:reprocesar", idDeMaterial),
  lectura: consulta<(fuente: number, lectura: number) => LecturaAparte | null>(
    "fuentes:lectura",
    idDeMaterial,
    idDeLectura,
  ),
  /** Devuelve la fuente nueva. */
  lecturaComoMaterial: canal<(fuente: number, lectura: number) => number>(
    "fuentes:lectura-como-material",
    idDeMaterial,
    idDeLectura,
  ),
  quitarLectura: canal<(fuente: number, lectura: number) => void>("fuentes:quitar-lectura", idDeMaterial, idDeLectura),
  temario: consulta<(fuente: number) => TemarioPropuesto>("fuentes:temario", idDeMaterial),
  descartarError: canal<(fuente: number) => void>("fuentes:descartar-error", idDeMaterial),
  /** La foto de un material, para verla: los bytes de un JPEG. Nada si está dañada o ya no está. */
  foto: consulta<(fuente: number) => Uint8Array | null>("fuentes:foto", idDeMaterial),
  /** La misma, del tamaño de una tarjeta: entre treinta páginas de apuntes, el nombre que puso la cámara no dice cuál es. */
  miniatura: consulta<(fuente: number) => Uint8Array | null>("fuentes:miniatura", idDeMaterial),
  /** Un cuarto de vuelta. Con el móvil tumbado sobre la mesa, la cámara no sabe cómo está la hoja. */
  girarFoto: canal<(fuente: number) => void>("fuentes:girar-foto", idDeMaterial),
  abrirOriginal: consulta<(fuente: number) => void>("fuentes:abrir-original", idDeMaterial),
  grabacion: consulta<(fuente: number) => DisponibilidadDeGrabacion>("fuentes:grabacion", idDeMaterial),
  /** Cuántas fuentes hay en cada estado; faltan los que no tienen ninguna. */
  resumen: consulta<(curso: number) => Partial<Record<EstadoDeFuente, number>>>("fuentes:resumen", exigirId("Curso")),
  progreso: consulta<() => ProgresoDeTranscripcion[]>("fuentes:progreso"),
  alAvanzar: aviso<ProgresoDeTranscripcion[]>("fuentes:progreso-cambia"),
};
