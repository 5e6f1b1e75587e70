import { type CSSProperties, lazy, type ReactNode, Suspense, useId, useState } from "react";
import { AlmacenDeAvisos, AlmacenDeLaPortada } from "../../almacenes/index.ts";
import {
  AlmacenDelAspecto,
  ambientes,
  areasDelSaludo,
  EsferaDeReloj,
  leerEncuadre,
  SelectorDeReloj,
  unir,
  usarBrillo,
} from "../../kit/index.ts";
import { usarSueltaDeFoto } from "../../piezas/index.ts";
import { FotoEncuadrada, soltarFotoDePortada } from "../../piezas/portada/index.ts";
import { colorDelVelo, type ResultadoDelVelo } from "./calcularVelo.ts";
import { MandosDePortada } from "./MandosDePortada.tsx";
import estilos from "./Portada.module.css";
import { TextoDePortada } from "./TextoDePortada.tsx";
import { usarColoresForzados } from "./usarColoresForzados.ts";
import { usarEdicion } from "./usarEdicion.ts";
import { usarImagenDePortada } from "./usarImagenDePortada.ts";

// Se traen la primera vez que se abren: quien no cambia la portada no las espera al arrancar.
const EditorDePortada = lazy(async () => ({ default: (await import("./Editor/EditorDePortada.tsx")).EditorDePortada }));
const EncuadreDePortada = lazy(async () => ({
  default: (await import("./Editor/EncuadreDePortada.tsx")).EncuadreDePortada,
}));

const ANTES_EL_ENCUADRE = "Termina de encuadrar esta foto y vuelve a soltar la nueva.";

/** El saludo del día y el reloj, con tu foto detrás. Se cambia pulsándola; `children` se pone arriba, con sus mandos. */
export function Portada({ children }: { readonly children?: ReactNode }) {
  const edicion = usarEdicion();
  const { panel, pendiente } = edicion;
  const [mirado, mirarAmbiente] = useState<string | null>(null);
  const id = useId();

  const aspecto = AlmacenDelAspecto((estado) => estado.aspecto);
  const { url, imagen } = AlmacenDeLaPortada();
  const coloresForzados = usarColoresForzados();
  const brillo = usarBrillo();

  const vestido = ambientes.find(({ clave }) => clave === mirado)?.ajustes;
  const { portada_estilo: forma, reloj_portada: tipo, reloj_estilo: estilo } = vestido ?? aspecto;
  const encuadre = pendiente ?? leerEncuadre(aspecto);
  const hayFoto = url !== null && aspecto.portada_oculta !== "1" && !coloresForzados;
  const { franja, velo } = usarImagenDePortada(hayFoto ? imagen : null, encuadre, forma);
  const { zona: caja, encima: hayFicheros } = usarSueltaDeFoto<HTMLElement>((testigo) => {
    if (pendiente) AlmacenDeAvisos.getState().mostrar(ANTES_EL_ENCUADRE, "error");
    else void soltarFotoDePortada(testigo);
  });
  const encima = hayFicheros && !pendiente;
  const esElFondo = (donde: Element) => donde.closest("h2, p, button, section") === caja.current;

  const reloj = tipo !== "ninguno" && (
    <button
      ref={edicion.botonDelReloj}
      type="button"
      title="Elegir otro reloj"
      aria-expanded={panel === "reloj"}
      aria-controls={panel === "reloj" ? `${id}-reloj` : undefined}
      onClick={panel === "reloj" ? edicion.cerrar : edicion.elegirReloj}
    >
      <EsferaDeReloj tipo={tipo} estilo={estilo} sobreFoto={velo !== null} />
    </button>
  );
  return (
    <>
      {/* Pulsarla es el atajo del ratón: con el teclado está «Editar portada». */}
      {/* oxlint-disable-next-line jsx-a11y/no-static-element-interactions, jsx-a11y/click-events-have-key-events */}
      <section
        ref={caja}
        className={unir("relieve", estilos.portada, encima && estilos.encima)}
        data-suelta-propia
        data-tema={vestido && `${vestido.tema_paleta}-${brillo}`}
        data-forma={forma}
        data-con-foto={hayFoto || undefined}
        data-con-velo={velo !== null || undefined}
        data-encuadrando={pendiente !== null || undefined}
        style={estiloDelVelo(forma, velo)}
        onClick={({ target }) => {
          if (pendiente || !esElFondo(target as Element)) return;
          if (panel) edicion.cerrar();
          else edicion.editar();
        }}
      >
        {velo && url && <FotoEncuadrada url={url} encuadre={encuadre} alt="La foto de tu portada" />}
        {!pendiente && (
          <MandosDePortada
            boton={edicion.botonDeEditar}
            idDelPanel={`${id}-editor`}
            abierto={panel === "portada"}
            aLaVista={panel !== null}
            alEditar={panel === "portada" ? edicion.cerrar : edicion.editar}
          >
            {children}
          </MandosDePortada>
        )}
        <div ref={franja} className={estilos.franja}>
          {forma === "centrada" && reloj}
          <TextoDePortada />
          {forma !== "centrada" && reloj}
        </div>
        {pendiente && imagen && (
          <Suspense>
            <EncuadreDePortada
              encuadre={pendiente}
              imagen={imagen}
              caja={caja}
              alCambiar={edicion.ponerPendiente}
              alTerminar={edicion.acabarDeEncuadrar}
            />
          </Suspense>
        )}
        {encima && <p className={estilos.notaDeSoltar}>Suelta la foto para ponerla de portada</p>}
      </section>
      {edicion.estrenada && (
        <Suspense>
          <EditorDePortada
            id={`${id}-editor`}
            abierto={panel === "portada"}
            ancla={edicion.botonDeEditar}
            loMueve={esElFondo}
            alCerrar={edicion.cerrar}
            alEncuadrar={edicion.encuadrar}
            alElegirReloj={edicion.elegirReloj}
            alMirarAmbiente={mirarAmbiente}
          />
        </Suspense>
      )}
      <SelectorDeReloj
        id={`${id}-reloj`}
        abierta={panel === "reloj"}
        ancla={edicion.anclaDelReloj}
        loMueve={esElFondo}
        alCerrar={edicion.cerrar}
      />
    </>
  );
}

function estiloDelVelo(forma: string, velo: ResultadoDelVelo | null): CSSProperties {
  const { y0, y1 } = areasDelSaludo[forma as keyof typeof areasDelSaludo];
  const colores = velo && { "--tinta": velo.texto, "--velo-de-la-foto": colorDelVelo(velo) };
  return { "--libre-arriba": y0, "--libre-abajo": 1 - y1, ...colores } as CSSProperties;
}
