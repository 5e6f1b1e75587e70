import { ErrorPasajero } from "../../../comun/errores.ts";
import { avisarCambioDeEventos, eventosQueTieneGoogle, traerAlCursoLoDeGoogle } from "../../agenda/index.ts";
import { cursoReal } from "../../cursos/index.ts";
import { leerAjuste } from "../../datos/index.ts";
import { eventoDesdeGoogle } from "./eventoDeGoogle.ts";
import { fusionarEventoDeGoogle, type Fusion } from "./fusionarEvento.ts";
import { llamarCalendario, OCUPADO } from "./llamarCalendario.ts";
import { preguntarPorEvento } from "./preguntarPorEvento.ts";

/** Desde dónde seguir leyendo la próxima vez. Vacío: desde el principio. */
export const TOKEN_DEL_CALENDARIO = "google.calendario_token";
const PAGINAS = 40;
const POR_PAGINA = 250;
const MESES_HACIA_ATRAS = 14;

export interface Bajada {
  bajados: number;
  borrados: number;
  token: string | null;
  /** Se ha acabado el cupo y quedaba por traer. */
  seCorto: boolean;
}

const CUENTA_COMO: Readonly<Record<Fusion, "bajados" | "borrados" | null>> = {
  creado: "bajados",
  actualizado: "bajados",
  borrado: "borrados",
  conflicto: null,
  sin_cambios: null,
};

/** Trae lo que ha cambiado en Google desde la última vez o, si no se sabe cuál fue, los últimos meses enteros. */
export async function bajarCambiosDelCalendario(): Promise<Bajada> {
  const curso = cursoReal();
  if (curso !== null && traerAlCursoLoDeGoogle(curso) > 0) avisarCambioDeEventos();
  const bajada: Bajada = { bajados: 0, borrados: 0, token: null, seCorto: false };
  const contar = (fusion: Fusion) => {
    const cuenta = CUENTA_COMO[fusion];
    if (cuenta) bajada[cuenta] += 1;
  };
  const syncToken = leerAjuste(TOKEN_DEL_CALENDARIO);
  const timeMin = haceMeses(MESES_HACIA_ATRAS);
  const listados = new Set<string>();
  let pagina: string | null = null;
  for (let leidas = 0; leidas < PAGINAS; leidas += 1) {
    // Google sólo sigue con la página de una consulta si se le repite la consulta entera.
    const { items, nextPageToken, nextSyncToken } = await pedirPagina({
      ...(syncToken ? { syncToken } : { timeMin }),
      ...(pagina && { pageToken: pagina }),
    });
    for (const item of items) {
      const evento = eventoDesdeGoogle(item);
      if (!evento) continue;
      listados.add(evento.google_id);
      contar(fusionarEventoDeGoogle(evento, curso));
    }
    bajada.token = nextSyncToken ?? bajada.token;
    pagina = nextPageToken;
    if (pagina === null) break;
  }
  bajada.seCorto = pagina !== null;
  if (!syncToken && !bajada.seCorto) {
    for (const { google_id, estudio_id } of eventosQueTieneGoogle(timeMin)) {
      // Lo que se borró hace tiempo ya no sale en ninguna lista.
      if (google_id !== null && !listados.has(google_id)) contar(await preguntarPorEvento(google_id, estudio_id));
    }
  }
  return bajada;
}

async function pedirPagina(desde: Readonly<Record<string, string>>) {
  const consulta = new URLSearchParams({
    maxResults: String(POR_PAGINA),
    singleEvents: "true",
    showDeleted: "true",
    ...desde,
  });
  const { items, nextPageToken, nextSyncToken } = (await llamarCalendario(`?${consulta.toString()}`)) ?? {};
  if (!Array.isArray(items)) throw new ErrorPasajero(OCUPADO); // no es una lista vacía: no es una lista
  return {
    items: items as Record<string, unknown>[],
    nextPageToken: texto(nextPageToken),
    nextSyncToken: texto(nextSyncToken),
  };
}

const texto = (valor: unknown): string | null => (typeof valor === "string" && valor !== "" ? valor : null);

function haceMeses(meses: number): string {
  const momento = new Date();
  momento.setUTCMonth(momento.getUTCMonth() - meses);
  return momento.toISOString();
}
