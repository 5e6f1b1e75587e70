import { useCallback, useEffect, useEffectEvent, useRef, useState } from "react";
import type {
  Apunte,
  EstimacionDeApuntes,
  FilaDeApunte,
  ResultadoDeEsquema,
} from "../../../../bridge/contrato/apuntes.ts";
import type { DetalleDeFuente } from "../../../../bridge/contrato/fuentes.ts";
import { describirCoste } from "../../../../comun/texto/numeros.ts";
import { AlmacenDeBiblioteca, AlmacenDelProveedorDeIA, hacerConAviso } from "../../../almacenes/index.ts";
import { Boton, EstadoDeCarga, Losa, usarLectura } from "../../../kit/index.ts";
import { AvisoDeModoDegradado } from "../../../piezas/index.ts";
import { abrirLoNuevo, type Redaccion, seEstaEscribiendo, usarRedaccion } from "../../../piezas/redaccion/index.ts";
import { DeUnaVez } from "../../../piezas/turnos/index.ts";
import { orvela } from "../../../puente.ts";
import { AccionesDelApunte, type LoDeAlLado } from "./AccionesDelApunte.tsx";
import estilos from "./apuntes.module.css";
import { ComoVa, Recado } from "./ComoVa.tsx";
import { ComoVanLosApuntes } from "./ComoVanLosApuntes.tsx";
import {
  avisoDeEsquemaBarato,
  avisoDeEsquemaViejo,
  decirRecorte,
  describirAutoria,
  type RecadoDelApunte,
  versionDeAhora,
} from "./frasesDeApuntes.ts";
import { HerramientasDelApunte } from "./Herramientas/HerramientasDelApunte.tsx";
import { usarLecturaEnIngles } from "./usarLecturaEnIngles.ts";
import { PedirEsquema } from "./PedirEsquema.tsx";
import { PedirLoQueFalta } from "./PedirLoQueFalta.tsx";
import { usarCitaPedida } from "../usarCitaPedida.ts";
import { VistaDelApunte } from "./VistaDelApunte.tsx";

interface Props {
  readonly apunteId: number;
  readonly fuente: DetalleDeFuente;
  readonly lista: readonly FilaDeApunte[];
  readonly estimacion: EstimacionDeApuntes | null;
  /** Pide las partes que se quedaron sin apuntes. */
  readonly alSeguir: () => void;
  readonly redaccion: Redaccion<"apuntes"> | null;
  readonly recargar: () => Promise<void>;
  /** `recado` es lo que hay que saber de él al abrirlo. */
  readonly abrir: (apunte: number, recado?: RecadoDelApunte | null) => void;
  readonly recado: RecadoDelApunte | null;
  readonly alRehacer: (() => void) | null;
  readonly alVolver: () => void;
}

export function ApunteAbierto({ apunteId, ...resto }: Props) {
  const { fuente, alVolver, recargar } = resto;
  const carga = usarLectura(useCallback(async () => ({ apunte: await orvela.apuntes.obtener(apunteId) }), [apunteId]));
  const losa = useRef<HTMLElement>(null);
  const apunte = carga.datos?.apunte?.fuente_id === fuente.id ? carga.datos.apunte : null;
  const hayApunte = apunte !== null;
  useEffect(() => {
    if (!hayApunte) return;
    losa.current?.scrollIntoView({ block: "start" });
    // Quien viene a escuchar la clase va al botón de oírla.
    if (AlmacenDeBiblioteca.getState().reproducirPedido) return;
    losa.current?.querySelector("button")?.focus({ preventScroll: true });
  }, [hayApunte]);

  const alCambiar = async () => {
    await carga.releer();
    await recargar();
  };

  // Mientras llegan sus partes, crece.
  const crece = estaAMedias(apunte) ? resto.redaccion : null;
  const { releer } = carga;
  useEffect(() => {
    if (crece) void releer();
  }, [crece, releer]);
  return (
    <Losa
      ref={losa}
      className={estilos.abierto}
      nivel={3}
      titulo={apunte?.titulo ?? "Apunte"}
      pie={apunte && describirAutoria(apunte)}
      accion={
        <Boton variante="fantasma" tamano="sm" icono="izquierda" onClick={alVolver}>
          Volver
        </Boton>
      }
    >
      <EstadoDeCarga carga={carga} alto={220}>
        {() =>
          apunte ? (
            <DeUnaVez>
              <Contenido {...resto} apunte={apunte} alCambiar={alCambiar} />
            </DeUnaVez>
          ) : (
            <p>Ese apunte ya no está.</p>
          )
        }
      </EstadoDeCarga>
    </Losa>
  );
}

const estaAMedias = (apunte: Apunte | null) => apunte?.datos.partes?.some(({ con_apuntes }) => !con_apuntes) === true;

interface PropsDeContenido extends Omit<Props, "apunteId"> {
  readonly apunte: Apunte;
  readonly alCambiar: () => Promise<void>;
}

function Contenido({ apunte, fuente, alCambiar, ...panel }: PropsDeContenido) {
  const { lista, estimacion, redaccion, recado, recargar, abrir, alRehacer, alSeguir, alVolver } = panel;
  const esquema = usarRedaccion("esquema", apunte);
  const [alLado, ponerAlLado] = useState<LoDeAlLado | null>(null);
  const vista = usarCitaPedida("apunte");
  const esLocal = AlmacenDelProveedorDeIA((proveedor) => proveedor.esLocal);
  const esResumen = apunte.tipo === "resumen";
  const lectura = usarLecturaEnIngles(apunte, (escrito, suRecado) => {
    void recargar();
    abrirLoNuevo(lectura.redaccion, () => abrir(escrito, suRecado));
  });

  const dibujado = esquema?.resultado ?? null;
  const alDibujarse = useEffectEvent(({ id, degradado }: ResultadoDeEsquema) => {
    void recargar();
    abrirLoNuevo(esquema, () => abrir(id, degradado ? avisoDeEsquemaBarato : null));
  });
  useEffect(() => {
    if (dibujado) alDibujarse(dibujado);
  }, [dibujado]);

  const { datos: origen } = usarLectura(
    useCallback(
      () =>
        apunte.apunte_origen_id === null ? Promise.resolve(null) : orvela.apuntes.obtener(apunte.apunte_origen_id),
      [apunte.apunte_origen_id],
    ),
  );
  /** Quitar uno que no se deja dibujar devuelve su sitio al que había. */
  const volverAlDeAntes = async (deAntes: number) => {
    if (!(await hacerConAviso(() => orvela.apuntes.eliminar(apunte.id)))) return;
    await recargar();
    abrir(deAntes);
  };
  const esquemaViejo = avisoDeEsquemaViejo(apunte, lista, origen);
  const { version, apunte_anterior_id: anterior, datos } = apunte;
  const deAhora = apunte.vigente ? null : versionDeAhora(apunte, lista);
  return (
    <div className="columna-16">
      <AccionesDelApunte
        apunte={apunte}
        vista={vista}
        alLado={alLado}
        ponerAlLado={ponerAlLado}
        laFuenteTieneTexto={Boolean(fuente.texto_bruto)}
        alLeerEnIngles={lectura.pedir}
        pasandoAIngles={seEstaEscribiendo(lectura.redaccion)}
        alRehacer={esResumen && apunte.idioma === "es" ? alRehacer : null}
        rehaciendo={seEstaEscribiendo(redaccion)}
        alCambiar={alCambiar}
        alBorrar={async () => {
          alVolver();
          await recargar();
        }}
      />
      {(esResumen || !redaccion?.resultado) && <ComoVanLosApuntes redaccion={redaccion} />}
      {alRehacer && estaAMedias(apunte) && !seEstaEscribiendo(redaccion) && (
        <PedirLoQueFalta estimacion={estimacion} alPedir={alSeguir} />
      )}
      <ComoVa redaccion={esquema} mientras="Dibujando el esquema. No cierres ORVELA mientras tanto." />
      <ComoVa
        redaccion={lectura.redaccion}
        mientras="Reescribiendo el apunte en inglés a tu nivel. Tarda lo que tarda un apunte largo. No cierres ORVELA mientras tanto."
      />
      {lectura.pedir && (
        <>
          {lectura.centimos !== null && (
            <p className={estilos.nota}>
              «Leerlo en inglés» escribe este apunte otra vez, a tu nivel. {describirCoste(lectura.centimos, esLocal)}
            </p>
          )}
          <AvisoDeModoDegradado funcion="lectura_graduada" refresco={seEstaEscribiendo(lectura.redaccion)} />
        </>
      )}
      {recado && (
        <Recado {...recado} alDescartar={() => abrir(apunte.id)}>
          {recado.texto}
        </Recado>
      )}
      {esResumen && apunte.idioma === "es" && <PedirEsquema apunte={apunte} dibujando={seEstaEscribiendo(esquema)} />}
      {esquemaViejo && <p className={estilos.aviso}>{esquemaViejo}</p>}
      {!apunte.vigente && (
        <div className={`fila ${estilos.renglon}`}>
          <p className={estilos.aviso}>Ésta es una versión de antes: hay otra más nueva.</p>
          {deAhora && (
            <Boton variante="fantasma" tamano="sm" onClick={() => abrir(deAhora.id)}>
              Ver la de ahora
            </Boton>
          )}
        </div>
      )}
      {anterior !== null && (
        <div className={`fila ${estilos.renglon}`}>
          <p className={estilos.nota}>Versión {version}.</p>
          <Boton variante="fantasma" tamano="sm" onClick={() => abrir(anterior)}>
            Ver la anterior
          </Boton>
        </div>
      )}
      {datos.recorte && <p className={estilos.nota}>{decirRecorte(datos.recorte)}</p>}
      <VistaDelApunte
        ref={vista}
        apunte={apunte}
        fuente={fuente}
        alLado={alLado}
        alVolverAlDeAntes={anterior === null ? undefined : () => void volverAlDeAntes(anterior)}
      />
      {estaAMedias(apunte) && seEstaEscribiendo(redaccion) ? (
        <p className={estilos.nota}>Cuando estén todas las partes podrás editarlo y sacar preguntas de él.</p>
      ) : (
        <HerramientasDelApunte apunte={apunte} alCambiar={alCambiar} />
      )}
    </div>
  );
}
