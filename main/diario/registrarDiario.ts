import { diario, type EstadoDelDiario } from "../../bridge/contrato/diario.ts";
import { exigirTexto } from "../../bridge/comprobadores.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { hoy } from "../../comun/tiempo/fechas.ts";
import type { Pagina } from "../anfitrion/index.ts";
import { escribirAjuste, leerAjuste } from "../datos/index.ts";
import { alBloquear, devolverBorradores, EXTENSIONES_DE_FOTO, registrarCanal } from "../nucleo/index.ts";
import { aspectoGuardado, guardarAspecto, guardarPortada, portadasGuardadas } from "./aspecto.ts";
import { buscarEnElDiario, nubeDeEtiquetas } from "./buscarEnElDiario.ts";
import {
  abrirDiario,
  cambiarCandado,
  cerrarDiario,
  diarioAbierto,
  exigirDiarioAbierto as siEstaAbierto,
  hayCandado,
} from "./candado.ts";
import { estadoDelCruce, ponerCruce } from "./cruce.ts";
import { animosDe, entradaDelDia, guardarSellos, hayEntrada, marcarComentada } from "./dias.ts";
import { guardarFotoDelDia, leerFotoDelDia, listaDeFotosDelDia, quitarFotoDelDia } from "./fotos.ts";
import { anadirHoyDesdeLaPantalla, guardarLoEscrito } from "./guardarLoEscrito.ts";
import { borrarDia, olvidarLoVaciado } from "./vaciarDia.ts";

const CLAVE_DE_LAS_PREGUNTAS = "diario_preguntas";
const SIN_ESCRIBIR = "Ese día no tiene nada escrito.";

export function registrarDiario(): void {
  alBloquear(cerrarDiario);
  registrarPuerta();
  registrarDias();
  registrarAspecto();
  registrarFotos();
  registrarCanal(diario.cruce, () => estadoDelCruce(), siEstaAbierto);
  registrarCanal(diario.ponerCruce, (_emisor, si) => ponerCruce(si), siEstaAbierto);
}

/** Lo que contesta también con el Diario cerrado. */
function registrarPuerta(): void {
  registrarCanal(diario.estado, async (emisor) => ({
    ...(await leerEstado(emisor)),
    preguntas: leerAjuste(CLAVE_DE_LAS_PREGUNTAS) !== "0",
  }));
  registrarCanal(diario.hoy, async (emisor) => {
    const estado = await leerEstado(emisor);
    return { ...estado, escritoHoy: estado.abierto ? hayEntrada(estado.hoy) : null };
  });
  registrarCanal(diario.abrir, async (emisor, pin) => {
    const seAbre = abrirDiario(hayCandado() ? exigirTexto(32, "PIN")(pin) : "");
    if (seAbre) await devolverBorradores(emisor, true);
    return seAbre;
  });
  registrarCanal(diario.cerrar, cerrarDiario);
  registrarCanal(diario.ponerCandado, (_emisor, { actual, nuevo }) =>
    cambiarCandado(hayCandado() ? exigirTexto(32, "PIN actual")(actual) : "", nuevo),
  );
  registrarCanal(diario.preguntas, (_emisor, si) => escribirAjuste(CLAVE_DE_LAS_PREGUNTAS, si ? "1" : "0"));
}

/** Abierto, lo que se estaba escribiendo al bloquear ORVELA vuelve a su sitio antes de que se enseñe. */
async function leerEstado(emisor: Pagina): Promise<Omit<EstadoDelDiario, "preguntas">> {
  const estado = { hayCandado: hayCandado(), abierto: diarioAbierto(), hoy: hoy() };
  if (estado.abierto) await devolverBorradores(emisor, true);
  return estado;
}

function registrarDias(): void {
  registrarCanal(
    diario.dia,
    (_emisor, fecha) => {
      olvidarLoVaciado(fecha);
      return entradaDelDia(fecha);
    },
    siEstaAbierto,
  );
  registrarCanal(
    diario.mes,
    (_emisor, { anio, mes }) => animosDe(`${anio}-${String(mes).padStart(2, "0")}`),
    siEstaAbierto,
  );
  registrarCanal(diario.anio, (_emisor, anio) => animosDe(String(anio)), siEstaAbierto);
  registrarCanal(diario.guardar, (_emisor, entrada) => guardarLoEscrito(entrada), siEstaAbierto);
  registrarCanal(diario.anadirHoy, (_emisor, linea) => anadirHoyDesdeLaPantalla(linea), siEstaAbierto);
  registrarCanal(
    diario.borrar,
    async (_emisor, fecha) => {
      if (!(await borrarDia(fecha))) throw new ErrorDeUso(SIN_ESCRIBIR);
    },
    siEstaAbierto,
  );
  registrarCanal(
    diario.buscar,
    (_emisor, { texto, etiqueta }) => buscarEnElDiario(texto ?? "", etiqueta?.toLowerCase() ?? null),
    siEstaAbierto,
  );
  registrarCanal(diario.etiquetas, nubeDeEtiquetas, siEstaAbierto);
  registrarCanal(
    diario.comentar,
    (_emisor, fecha) => {
      const dia = entradaDelDia(fecha);
      if (!dia) throw new ErrorDeUso(SIN_ESCRIBIR);
      marcarComentada(fecha);
      return { fecha, texto: dia.texto };
    },
    siEstaAbierto,
  );
}

function registrarAspecto(): void {
  registrarCanal(diario.aspecto, aspectoGuardado, siEstaAbierto);
  registrarCanal(diario.ponerAspecto, (_emisor, aspecto) => guardarAspecto(aspecto), siEstaAbierto);
  registrarCanal(
    diario.ponerSellos,
    (_emisor, { fecha, sellos }) => {
      if (!guardarSellos(fecha, sellos)) throw new ErrorDeUso("Ese día no tiene nada escrito todavía.");
      return [...sellos];
    },
    siEstaAbierto,
  );
  registrarCanal(diario.portadas, portadasGuardadas, siEstaAbierto);
  registrarCanal(diario.ponerPortada, (_emisor, { mes, portada }) => guardarPortada(mes, portada), siEstaAbierto);
}

function registrarFotos(): void {
  registrarCanal(diario.fotos, (_emisor, fecha) => listaDeFotosDelDia(fecha), siEstaAbierto);
  registrarCanal(diario.foto, (_emisor, foto) => leerFotoDelDia(foto), siEstaAbierto);
  registrarCanal(diario.anadirFoto, (emisor, fecha) => elegirFotoParaElDia(emisor, fecha), siEstaAbierto);
  registrarCanal(
    diario.soltarFoto,
    (emisor, { fecha, testigo }) => {
      const [ruta] = emisor.gastarTestigos([testigo]);
      if (!ruta) throw new ErrorDeUso("No se ha podido leer lo que has soltado. Prueba con «Añadir una foto…».");
      return guardarFotoDelDia(fecha, ruta);
    },
    siEstaAbierto,
  );
  registrarCanal(diario.quitarFoto, (_emisor, foto) => quitarFotoDelDia(foto), siEstaAbierto);
}

async function elegirFotoParaElDia(emisor: Pagina, fecha: string) {
  const [ruta] = await emisor.elegirFicheros({ extensiones: EXTENSIONES_DE_FOTO });
  if (!ruta) return null;
  siEstaAbierto(); // se ha podido cerrar con el diálogo delante
  return guardarFotoDelDia(fecha, ruta);
}
