import { registrarAgenda } from "./agenda/index.ts";
import { registrarApuntes, registrarFuentes, registrarVoz } from "./biblioteca/index.ts";
import { registrarPapelera } from "./conexiones/index.ts";
import { registrarEjemplo, registrarEstudios } from "./cursos/index.ts";
import { registrarExamenes } from "./examenes/index.ts";
import { registrarActualizaciones, registrarMusica, registrarNucleo, registrarPerfilYPortada } from "./nucleo/index.ts";
// Estos usan otros subsistemas: desde el índice del núcleo formarían un círculo con ellos.
import { registrarPapel } from "./nucleo/papel/registrarPapel.ts";
import { registrarBandeja } from "./nucleo/registrarBandeja.ts";
import { registrarSistemaAvanzado } from "./nucleo/registrarSistemaAvanzado.ts";
import { registrarDictado } from "./tutor/index.ts";

/** Quién atiende los canales de cada dominio, en su orden de alta. */
export const REGISTRADORES: readonly (() => void)[] = [
  registrarNucleo,
  registrarActualizaciones,
  registrarEstudios,
  registrarFuentes,
  registrarVoz,
  registrarDictado,
  registrarPapel,
  registrarPapelera,
  registrarApuntes,
  registrarExamenes,
  registrarAgenda,
  registrarPerfilYPortada,
  registrarBandeja,
  registrarEjemplo,
  registrarMusica,
  registrarSistemaAvanzado,
];
