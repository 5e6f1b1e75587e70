interface Opcion {
  readonly clave: string;
  readonly nombre: string;
  readonly pie: string;
}
type ClavesDe<O extends readonly Opcion[]> = O[number]["clave"];

export const tiposDeReloj = [
  { clave: "digital", nombre: "Digital", pie: "La hora en números." },
  { clave: "analogico", nombre: "De agujas", pie: "Una esfera sencilla." },
  { clave: "ninguno", nombre: "Ninguno", pie: "Sin reloj en la portada." },
] as const satisfies readonly Opcion[];
export type TipoDeReloj = ClavesDe<typeof tiposDeReloj>;

const estilosDigitales = [
  { clave: "fina", nombre: "Fina", pie: "Números ligeros, grandes." },
  { clave: "serif", nombre: "De libro", pie: "Con la letra de los títulos." },
  { clave: "mono", nombre: "Fija", pie: "Cada número ocupa lo mismo." },
] as const satisfies readonly Opcion[];

const estilosDeAgujas = [
  { clave: "clasico", nombre: "Clásico", pie: "Doce marcas y dos agujas." },
  { clave: "minimo", nombre: "Mínimo", pie: "Cuatro puntos, nada más." },
  { clave: "estacion", nombre: "De andén", pie: "Con segundero de color." },
] as const satisfies readonly Opcion[];
export type EstiloDeReloj = ClavesDe<typeof estilosDigitales> | ClavesDe<typeof estilosDeAgujas>;

export const estilosDeRelojDeTipo = {
  digital: estilosDigitales,
  analogico: estilosDeAgujas,
  ninguno: [],
} as const satisfies Record<TipoDeReloj, readonly Opcion[]>;

export const letras = [
  { clave: "clasica", nombre: "Clásica", pie: "Títulos con remate, lectura de libro." },
  { clave: "editorial", nombre: "Editorial", pie: "Todo de libro, más sereno." },
  { clave: "sobria", nombre: "Sobria", pie: "Sin remates, más limpia." },
] as const satisfies readonly Opcion[];

export const densidades = [
  { clave: "compacta", nombre: "Compacta", pie: "Cabe más en la pantalla." },
  { clave: "comoda", nombre: "Cómoda", pie: "La de siempre." },
  { clave: "amplia", nombre: "Amplia", pie: "Más aire entre las cosas." },
] as const satisfies readonly Opcion[];

export const anchosDeLectura = [
  { clave: "estrecho", nombre: "Estrecho", pie: "Unas 58 letras por línea." },
  { clave: "normal", nombre: "Normal", pie: "Unas 68." },
  { clave: "ancho", nombre: "Ancho", pie: "Unas 80." },
] as const satisfies readonly Opcion[];

export const interlineados = [
  { clave: "justo", nombre: "Justo", pie: "Líneas más juntas." },
  { clave: "normal", nombre: "Normal", pie: "El de siempre." },
  { clave: "amplio", nombre: "Amplio", pie: "Más espacio entre líneas." },
] as const satisfies readonly Opcion[];

export const estilosDePortada = [
  { clave: "banda", nombre: "Banda", pie: "El saludo abajo, a la izquierda." },
  { clave: "alta", nombre: "Alta", pie: "Más foto, el saludo abajo." },
  { clave: "centrada", nombre: "Centrada", pie: "El saludo en medio." },
] as const satisfies readonly Opcion[];

export const encuadresDePortada = [
  { clave: "arriba", nombre: "Arriba", pie: "Se ve la parte de arriba de la foto." },
  { clave: "centro", nombre: "Centro", pie: "Se ve el centro." },
  { clave: "abajo", nombre: "Abajo", pie: "Se ve la parte de abajo." },
] as const satisfies readonly Opcion[];

const clavesDe = (...listas: (readonly Opcion[])[]) => listas.flat().map(({ clave }) => clave);
const enteros = (desde: number, hasta: number) =>
  Array.from({ length: hasta - desde + 1 }, (_, i) => String(desde + i));

/** Valores que admite cada ajuste de aspecto, comparados como texto exacto: «050» no es «50». */
export const OPCIONES_DE_ASPECTO = {
  reloj_portada: clavesDe(tiposDeReloj),
  reloj_estilo: clavesDe(estilosDigitales, estilosDeAgujas),
  aspecto_letra: clavesDe(letras),
  aspecto_densidad: clavesDe(densidades),
  aspecto_ancho: clavesDe(anchosDeLectura),
  aspecto_interlineado: clavesDe(interlineados),
  portada_estilo: clavesDe(estilosDePortada),
  portada_encuadre: clavesDe(encuadresDePortada),
  portada_oculta: ["0", "1"],
  portada_foco_x: enteros(0, 100),
  portada_foco_y: enteros(0, 100),
  portada_zoom: enteros(100, 200),
  pista_portada_vista: ["0", "1"],
} as const satisfies Record<string, readonly string[]>;
export type ClaveDeAspecto = keyof typeof OPCIONES_DE_ASPECTO;

export const aspectoPorDefecto: Readonly<Record<ClaveDeAspecto, string>> = {
  reloj_portada: "digital",
  reloj_estilo: "fina",
  aspecto_letra: "clasica",
  aspecto_densidad: "comoda",
  aspecto_ancho: "normal",
  aspecto_interlineado: "normal",
  portada_estilo: "banda",
  portada_encuadre: "centro",
  portada_oculta: "0",
  portada_foco_x: "50",
  portada_foco_y: "50",
  portada_zoom: "100",
  pista_portada_vista: "0",
};
