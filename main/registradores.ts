import { registrarEstudios } from "./cursos/index.ts";
import { registrarMusica, registrarNucleo, registrarPerfilYPortada } from "./nucleo/index.ts";

/** Quién atiende los canales de cada dominio, en su orden de alta. */
export const REGISTRADORES: readonly (() => void)[] = [
  registrarNucleo,
  registrarEstudios,
  registrarPerfilYPortada,
  registrarMusica,
];
