import { contestar } from "../../pruebas/puenteDePrueba.ts";
import { app } from "../../bridge/contrato/app.ts";
import { ajustes } from "../../bridge/contrato/ajustes.ts";
import { asignaturas, type Asignatura } from "../../bridge/contrato/asignaturas.ts";
import { ejemplo } from "../../bridge/contrato/ejemplo.ts";
import { estudios, type Curso } from "../../bridge/contrato/estudios.ts";
import { eventos } from "../../bridge/contrato/eventos.ts";
import { musica } from "../../bridge/contrato/musica.ts";
import { sesion } from "../../bridge/contrato/sesion.ts";
import { trabajos } from "../../bridge/contrato/trabajos.ts";

// El marco entero sobre un núcleo de mentira: examen cerca, reloj en marcha y la cola trabajando.
// «?bloqueada», «?ejemplo» y los ajustes de aspecto («?tema_paleta=oliva&tema_modo=oscuro») cambian lo que se ve.

const pedido = new URLSearchParams(location.search);
const curso = (id: number, nombre: string) =>
  ({
    id,
    nombre,
    curso_academico: "2025-2026",
    cerrado_en: null,
    es_ejemplo: id === 1 && pedido.has("ejemplo") ? 1 : 0,
  }) as Curso;
const cursos = [curso(1, "2.º de Bachillerato"), curso(2, "Inglés B2 en la Escuela Oficial de Idiomas")];
const enMarcha = {
  id: 1,
  inicio: new Date(Date.now() - 47 * 60_000).toISOString(),
  asignatura_id: 1,
  asignatura: "Historia de España",
};

contestar(app.estado, () => ({ hayPin: true, bloqueada: pedido.has("bloqueada"), minutosSinUso: 15 }));
contestar(ajustes.todos, () => ({ perfil_nombre: "Marta Ruiz", musica_conectada: "1", ...Object.fromEntries(pedido) }));
contestar(estudios.listar, () => cursos);
contestar(estudios.activo, () => cursos[0]!);
contestar(asignaturas.listar, () => [{ id: 1, nombre: "Historia de España" } as Asignatura]);
contestar(ejemplo.estado, () => ({ existe: true, viendo: true, cursoReal: null, esperando: 3, tuyoMientras: 0 }));
contestar(sesion.enMarcha, () => enMarcha);
contestar(eventos.proximoExamen, () => ({
  eventoId: 1,
  titulo: "Segundo parcial",
  dia: "2026-03-12",
  dias: 3,
  cuando: "en 3 días",
  asignatura_nombre: "Historia de España",
  asignatura_color: "a2",
}));
contestar(musica.estado, () => ({
  estado: "suena" as const,
  app: "spotify" as const,
  titulo: "Concierto de Aranjuez: II. Adagio",
  artista: "Joaquín Rodrigo",
  album: "",
  sonando: true,
  duracion: 660,
  posicion: 245,
  medidaEn: Date.now(),
  pausadaPorLaClase: false,
  conCaratula: false,
}));
contestar(trabajos.carga, () => ({ pendientes: 2, corriendo: 1, error: 0 }));
contestar(trabajos.cola, () => []);

await import("../../renderer/entrada.tsx");
