import type { AmbitoDeTema, LenguaDeOposicion, LetraDeOpcion, TextoBilingue } from "../../comun/oposiciones/paquete.ts";

// Lo que trae dentro un fichero de oposición. Lo escribe otro, y se comprueba entero antes de fiarse de nada.

interface ParteDeLaConvocatoria {
  readonly nombre: TextoBilingue;
  readonly puntos: number;
  readonly minimo: number;
}

/** Lo que haya publicado el tribunal: lo que falte, o no valga, es que no lo ha publicado. */
interface CriteriosDelTribunal {
  readonly test?: number;
  readonly preguntasDeSupuestos?: number;
  readonly minutos?: number;
  readonly penalizacion?: number;
}

export interface ConvocatoriaDeOposicion {
  readonly id: string;
  readonly dogc: string;
  readonly url: string;
  /** Lo que dice de la fecha del examen. */
  readonly examen: string | null;
  readonly partes: readonly ParteDeLaConvocatoria[];
  readonly criteriosTribunal: CriteriosDelTribunal | null;
}

interface TemaDelManifest {
  readonly id: string;
  readonly bloque: AmbitoDeTema;
  readonly titulo: TextoBilingue;
  readonly oficial: string;
}

interface ManifestDeOposicion {
  readonly formato: string;
  readonly version: number;
  readonly clave: string;
  readonly nombre: TextoBilingue;
  readonly actualizado: string;
  readonly convocatoria: ConvocatoriaDeOposicion;
  readonly temas: readonly TemaDelManifest[];
}

export interface NodoDelEsquema {
  readonly texto: TextoBilingue;
  readonly hijos?: readonly NodoDelEsquema[];
}

export interface ApartadoDelTema {
  readonly id: string;
  readonly oficial: string | null;
  readonly titulo: TextoBilingue;
  readonly desarrollo: TextoBilingue;
  readonly clave: readonly TextoBilingue[];
  readonly trampas: readonly TextoBilingue[];
  readonly normativa: readonly { readonly norma: string; readonly articulos: string; readonly url: string }[];
  readonly novedades: readonly { readonly texto: TextoBilingue; readonly fuente: string }[];
}

export interface PreguntaDeOposicion {
  readonly id: string;
  readonly apartado: string | null;
  readonly enunciado: TextoBilingue;
  readonly opciones: readonly TextoBilingue[];
  readonly correcta: LetraDeOpcion;
  readonly explicacion: TextoBilingue;
  readonly cita: string;
  readonly origen: string;
}

interface JuegosDelTema {
  readonly pasos: readonly { readonly titulo: TextoBilingue; readonly pasos: readonly TextoBilingue[] }[];
  readonly completa: readonly {
    readonly frase: TextoBilingue;
    readonly respuesta: TextoBilingue;
    readonly explicacion: TextoBilingue;
  }[];
  readonly ciertoFalso: readonly {
    readonly afirmacion: TextoBilingue;
    readonly cierto: boolean;
    readonly explicacion: TextoBilingue;
  }[];
  readonly conceptos: readonly { readonly concepto: TextoBilingue; readonly definicion: TextoBilingue }[];
}

export interface TemaDeOposicion {
  readonly id: string;
  readonly titulo: TextoBilingue;
  readonly esquema: readonly NodoDelEsquema[];
  readonly apartados: readonly ApartadoDelTema[];
  readonly vocabulario: readonly TextoBilingue[];
  readonly preguntas: readonly PreguntaDeOposicion[];
  readonly juegos: JuegosDelTema;
  readonly fuentes: readonly {
    readonly titulo: string;
    readonly url: string;
    readonly licencia: string;
    readonly consultado: string;
  }[];
}

export interface SupuestoDeOposicion {
  readonly id: string;
  readonly temas: readonly string[];
  readonly titulo: TextoBilingue;
  readonly escenario: TextoBilingue;
  readonly preguntas: readonly PreguntaDeOposicion[];
}

export interface PreguntaDeExamen {
  readonly n: number;
  readonly enunciado: TextoBilingue;
  readonly opciones: readonly TextoBilingue[];
  readonly anulada: boolean;
  /** Sólo una anulada puede no tenerla. */
  readonly correcta: LetraDeOpcion | null;
  readonly tema: string | null;
  readonly reserva?: boolean;
  readonly nota?: string;
}

export interface ExamenDeOposicion {
  readonly id: string;
  readonly servicio: string;
  readonly anio: number;
  readonly turno: string | null;
  readonly url: string | null;
  readonly urlPlantilla: string | null;
  readonly idioma: LenguaDeOposicion;
  readonly minutos: number | null;
  /** Lo que resta un fallo, en aciertos. */
  readonly penalizacion: number | null;
  readonly preguntas: readonly PreguntaDeExamen[];
  readonly partes: readonly {
    readonly nombre: string | TextoBilingue;
    readonly desde: number;
    readonly hasta: number;
  }[];
  readonly supuestos?: readonly {
    readonly titulo?: string | TextoBilingue;
    readonly escenario: TextoBilingue;
    readonly desde: number;
    readonly hasta: number;
  }[];
}

export interface CategoriaDelGlosario {
  readonly categoria: TextoBilingue;
  readonly pares: readonly TextoBilingue[];
}

export interface PaqueteDeOposicion {
  readonly manifest: ManifestDeOposicion;
  readonly temas: readonly TemaDeOposicion[];
  readonly supuestos: readonly SupuestoDeOposicion[];
  readonly examenes: readonly ExamenDeOposicion[];
  readonly glosario: readonly CategoriaDelGlosario[];
}

/** Lo que se cuenta de un paquete sin abrirlo entero. */
export interface ResumenDelPaquete {
  readonly clave: string;
  readonly nombre: TextoBilingue;
  readonly actualizado: string;
  /** La convocatoria, por su nombre. */
  readonly convocatoria: string;
  readonly temas: number;
  readonly transversales: number;
  readonly especificos: number;
  readonly apartados: number;
  readonly preguntas: number;
  readonly vocabulario: number;
  readonly supuestos: number;
  readonly preguntasDeSupuestos: number;
  readonly examenes: readonly {
    readonly id: string;
    readonly servicio: string;
    readonly anio: number;
    readonly preguntas: number;
  }[];
  readonly glosario: { readonly categorias: number; readonly pares: number };
  readonly juegos: Readonly<Record<keyof JuegosDelTema, number>>;
}
