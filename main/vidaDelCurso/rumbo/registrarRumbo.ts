import { type HitoNuevo, rumbo } from "../../../bridge/contrato/rumbo.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { cursoActivo, esCursoDeEjemplo } from "../../cursos/index.ts";
import { registrarCanal } from "../../nucleo/index.ts";
import {
  actualizarHito,
  borrarHito,
  crearHito,
  enlazarHito,
  obtenerHito,
  pasoDeEtapa,
  type PasoDeRecorrido,
} from "./hitos.ts";
import { etapaPorClave, MAPA_DE_ETAPAS } from "./mapaDeEtapas.ts";
import { pedirOrientacion } from "./orientadora/pedirOrientacion.ts";
import { activarRumbo, borrarRumbo, crearRumbo, rumboActivo, rumbosAnteriores, verRumbo } from "./rumbos.ts";

export function registrarRumbo(): void {
  registrarCanal(rumbo.ver, () => verRumbo());
  registrarCanal(rumbo.anteriores, () => rumbosAnteriores());
  registrarCanal(rumbo.activar, (_emisor, id) => activarRumbo(id));
  registrarCanal(rumbo.etapas, () => [...MAPA_DE_ETAPAS]);
  registrarCanal(rumbo.orientar, (_emisor, consulta) => pedirOrientacion(consulta));
  registrarCanal(rumbo.crear, (_emisor, nuevo) => crearRumbo(nuevo));
  registrarCanal(rumbo.borrar, (_emisor, id) => borrarRumbo(id));
  registrarCanal(rumbo.hitoEditar, (_emisor, { id, ...cambios }) =>
    actualizarHito(exigirHitoDelRumboActivo(id).id, cambios),
  );
  registrarCanal(
    rumbo.hitoAnadir,
    (_emisor, parada) => crearHito(exigirRumboActivo(), pasoDe(parada)),
    () => void exigirRumboActivo(),
  );
  registrarCanal(rumbo.hitoBorrar, (_emisor, id) => borrarHito(exigirHitoDelRumboActivo(id).id));
  registrarCanal(rumbo.hitoEnlazar, (_emisor, { id, estudio_id }) => {
    const parada = exigirHitoDelRumboActivo(id);
    if (estudio_id !== null) exigirQueSePuedaEnlazar(estudio_id);
    enlazarHito(parada, estudio_id);
  });
}

function exigirRumboActivo(): number {
  const activo = rumboActivo();
  if (!activo) throw new ErrorDeUso("No hay ningún recorrido.");
  return activo.id;
}

function exigirHitoDelRumboActivo(id: number) {
  const parada = obtenerHito(id);
  if (!parada || parada.rumbo_id !== rumboActivo()?.id) throw new ErrorDeUso("Esa parada no es de este recorrido.");
  return parada;
}

function exigirQueSePuedaEnlazar(curso: number): void {
  if (curso !== cursoActivo()) {
    throw new ErrorDeUso("Sólo puedes enlazar una parada con el curso que tienes abierto.");
  }
  if (esCursoDeEjemplo(curso)) throw new ErrorDeUso("El curso de ejemplo no se puede enlazar con tu recorrido.");
}

function pasoDe(parada: HitoNuevo): PasoDeRecorrido {
  if (!("etapa" in parada)) return { nombre: parada.nombre, meses: parada.meses ?? 12 };
  const etapa = etapaPorClave(parada.etapa);
  if (!etapa) throw new ErrorDeUso("Esa etapa no está en el mapa.");
  return pasoDeEtapa(etapa);
}
