import { isDeepStrictEqual } from "node:util";
import {
  apuntarQueSube,
  type EventoGuardado,
  eventoGuardado,
  eventosPorSubir,
  marcarSubido,
  olvidarIdDeGoogle,
  purgarBorrado,
} from "../../agenda/index.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { enTransaccionDeLaBase } from "../../datos/index.ts";
import { PermisoRetirado } from "../google/permiso.ts";
import {
  cambiosParaGoogle,
  creadoAqui,
  eventoDesdeGoogle,
  eventoNuevoParaGoogle,
  eventoParaGoogle,
  idsDeEventoParaGoogle,
} from "./eventoDeGoogle.ts";
import { fusionarEventoDeGoogle } from "./fusionarEvento.ts";
import {
  ErrorDeResincronizar,
  ErrorHaCambiado,
  ErrorIdOcupado,
  ErrorNoEsta,
  llamarCalendario,
  rutaDelEvento,
  SinRespuesta,
} from "./llamarCalendario.ts";
import { preguntarPorEvento } from "./preguntarPorEvento.ts";

interface Subida {
  subidos: number;
  borrados: number;
  /** Los títulos de los que han fallado: se quedan para la próxima vez. */
  readonly atragantados: string[];
}

/** Sube lo que se ha apuntado, cambiado o borrado aquí. Que uno falle no deja sin subir a los demás. */
export async function subirCambiosAlCalendario(): Promise<Subida> {
  const cuenta: Subida = { subidos: 0, borrados: 0, atragantados: [] };
  for (const id of eventosPorSubir()) {
    const evento = eventoGuardado(id);
    if (evento?.pendiente_de_subir !== 1) continue;
    try {
      const hecho = await subir(evento);
      if (hecho) cuenta[hecho] += 1;
    } catch (fallo) {
      cuenta.atragantados.push(evento.titulo);
      console.error(`[google] el evento ${id} no ha podido subir:`, fallo);
      if (fallo instanceof SinRespuesta || fallo instanceof PermisoRetirado) break; // a los demás les pasaría lo mismo
    }
  }
  return cuenta;
}

type Hecho = "subidos" | "borrados" | null;

function subir(evento: EventoGuardado): Promise<Hecho> {
  const { google_id, borrado_en } = evento;
  if (borrado_en !== null) return borrarAlli(evento);
  return google_id === null ? crearAlli(evento) : cambiarAlli(evento, google_id);
}

async function borrarAlli(evento: EventoGuardado): Promise<Hecho> {
  const googleId = evento.google_id ?? (await idSiLlegoACrearse(evento));
  if (googleId !== null) await borrarEnGoogle(googleId);
  purgarBorrado(evento.id);
  return "borrados";
}

async function idSiLlegoACrearse(evento: EventoGuardado): Promise<string | null> {
  for (const googleId of idsDeEventoParaGoogle(evento)) {
    if (creadoAqui(await leerSiEsta(googleId)) === evento.creado_en) return googleId;
  }
  return null;
}

async function borrarEnGoogle(googleId: string): Promise<void> {
  try {
    await llamarCalendario(rutaDelEvento(googleId), { metodo: "DELETE" });
  } catch (fallo) {
    if (!yaNoEsta(fallo)) throw fallo;
  }
}

const yaNoEsta = (fallo: unknown) => fallo instanceof ErrorNoEsta || fallo instanceof ErrorDeResincronizar;

const leerSiEsta = (googleId: string): Promise<Contestado> =>
  llamarCalendario(rutaDelEvento(googleId)).catch((fallo: unknown) => {
    if (yaNoEsta(fallo)) return null;
    throw fallo;
  });

async function cambiarAlli(evento: EventoGuardado, googleId: string): Promise<Hecho> {
  try {
    const cambiado = await llamarCalendario(rutaDelEvento(googleId), {
      metodo: "PATCH",
      cuerpo: cambiosParaGoogle(evento),
      etag: evento.recurrencia_de === null ? evento.etag : null, // la de una repetición puede ser la de toda su serie
    });
    apuntarSubida(evento, googleId, cambiado);
    return "subidos";
  } catch (fallo) {
    if (fallo instanceof ErrorNoEsta) {
      olvidarIdDeGoogle(evento.id);
      return null;
    }
    if (!(fallo instanceof ErrorHaCambiado || fallo instanceof ErrorDeResincronizar)) throw fallo;
    return (await preguntarPorEvento(googleId, evento.estudio_id)) === "borrado" ? "borrados" : null;
  }
}

async function crearAlli(evento: EventoGuardado): Promise<Hecho> {
  const cuerpo = eventoNuevoParaGoogle(evento);
  const crear = async (conId: { readonly id?: string }) => {
    const creado = await llamarCalendario("", { metodo: "POST", cuerpo: { ...cuerpo, ...conId } });
    apuntarSubida(evento, exigirId(creado), creado);
    return "subidos" as const;
  };
  apuntarQueSube(evento.id);
  for (const id of idsDeEventoParaGoogle(evento)) {
    try {
      return await crear({ id });
    } catch (fallo) {
      if (!(fallo instanceof ErrorIdOcupado)) throw fallo;
    }
    const deAlli = await leerSiEsta(id);
    if (creadoAqui(deAlli) === evento.creado_en) return seguirConElCreado(evento, id, deAlli, cuerpo);
  }
  return crear({}); // que lo elija Google
}

/** Se creó y no se supo. En Google han podido cambiarlo o borrarlo desde entonces. */
async function seguirConElCreado(evento: EventoGuardado, id: string, deAlli: Contestado, cuerpo: object) {
  const leido = eventoDesdeGoogle(deAlli);
  if (leido?.cancelado === false) {
    fusionarEventoDeGoogle(leido, evento.estudio_id);
    return null;
  }
  const puesto = { ...cuerpo, status: "confirmed" };
  apuntarSubida(evento, id, await llamarCalendario(rutaDelEvento(id), { metodo: "PUT", cuerpo: puesto }));
  return "subidos" as const;
}

type Contestado = Awaited<ReturnType<typeof llamarCalendario>>;

function exigirId(creado: Contestado): string {
  const id = creado?.["id"];
  if (typeof id === "string" && id !== "") return id;
  throw new ErrorDeUso("Google ha aceptado un evento pero no ha dicho cuál. Vuelve a sincronizar en un momento.");
}

/** Mientras Google contestaba se ha podido seguir tocando aquí: eso aún no ha subido. */
function apuntarSubida(subido: EventoGuardado, google_id: string, contestado: Contestado): void {
  const etag = contestado?.["etag"];
  enTransaccionDeLaBase(() => {
    const ahora = eventoGuardado(subido.id);
    if (!ahora) return;
    const quedaPorSubir =
      ahora.borrado_en !== null || !isDeepStrictEqual(eventoParaGoogle(ahora), eventoParaGoogle(subido));
    marcarSubido(subido.id, { google_id, etag: typeof etag === "string" ? etag : null, quedaPorSubir });
  });
}
