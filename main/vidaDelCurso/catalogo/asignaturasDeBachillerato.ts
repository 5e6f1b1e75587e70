interface Modalidad {
  readonly clave: string;
  /** Lo que va detrás de «Bachillerato». */
  readonly nombre: string;
  /** Las suyas de primero y las de segundo; las comunes van aparte. */
  readonly asignaturas: readonly [readonly string[], readonly string[]];
}

export const COMUNES_DE_BACHILLERATO = [
  ["Lengua Castellana y Literatura I", "Lengua Extranjera I", "Filosofía", "Educación Física"],
  ["Lengua Castellana y Literatura II", "Lengua Extranjera II", "Historia de España", "Historia de la Filosofía"],
] as const;

export const MODALIDADES_DE_BACHILLERATO: readonly Modalidad[] = [
  {
    clave: "ciencias",
    nombre: "de Ciencias y Tecnología",
    asignaturas: [
      [
        "Matemáticas I",
        "Física y Química",
        "Biología, Geología y Ciencias Ambientales",
        "Dibujo Técnico I",
        "Tecnología e Ingeniería I",
      ],
      [
        "Matemáticas II",
        "Física",
        "Química",
        "Biología",
        "Geología y Ciencias Ambientales",
        "Dibujo Técnico II",
        "Tecnología e Ingeniería II",
      ],
    ],
  },
  {
    clave: "humanidades",
    nombre: "de Humanidades y Ciencias Sociales",
    asignaturas: [
      [
        "Latín I",
        "Matemáticas Aplicadas a las Ciencias Sociales I",
        "Historia del Mundo Contemporáneo",
        "Economía",
        "Griego I",
        "Literatura Universal",
      ],
      [
        "Latín II",
        "Matemáticas Aplicadas a las Ciencias Sociales II",
        "Geografía",
        "Historia del Arte",
        "Griego II",
        "Empresa y Diseño de Modelos de Negocio",
      ],
    ],
  },
  {
    clave: "artes",
    nombre: "de Artes",
    asignaturas: [
      [
        "Dibujo Artístico I",
        "Proyectos Artísticos",
        "Volumen",
        "Cultura Audiovisual",
        "Dibujo Técnico Aplicado a las Artes Plásticas y al Diseño I",
        "Análisis Musical I",
        "Artes Escénicas I",
        "Lenguaje y Práctica Musical",
        "Coro y Técnica Vocal I",
      ],
      [
        "Dibujo Artístico II",
        "Diseño",
        "Fundamentos Artísticos",
        "Técnicas de Expresión Gráfico-plástica",
        "Dibujo Técnico Aplicado a las Artes Plásticas y al Diseño II",
        "Análisis Musical II",
        "Artes Escénicas II",
        "Historia de la Música y de la Danza",
        "Literatura Dramática",
        "Coro y Técnica Vocal II",
      ],
    ],
  },
  {
    clave: "general",
    nombre: "General",
    asignaturas: [
      ["Matemáticas Generales", "Ciencias Generales", "Economía, Emprendimiento y Actividad Empresarial"],
      ["Ciencias Generales", "Movimientos Culturales y Artísticos"],
    ],
  },
];
