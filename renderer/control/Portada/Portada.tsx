import { type CSSProperties, lazy, type ReactNode, Suspense, useId, useRef, useState } from "react";
import { formatearFechaConDia } from "../../../comun/tiempo/fechas.ts";
import { AlmacenDeHoy, AlmacenDeLaPortada } from "../../almacenes/index.ts";
import {
  AlmacenDelAspecto,
  ambientes,
  areasDelSaludo,
  type Encuadre,
  EsferaDeReloj,
  leerEncuadre,
  SelectorDeReloj,
  unir,
  usarBrillo,
  usarCarga,
} from "../../kit/index.ts";
import { usarSueltaDeFoto } from "../../piezas/index.ts";
import { FotoEncuadrada, soltarFotoDePortada } from "../../piezas/portada/index.ts";
import { orvela } from "../../puente.ts";
import { colorDelVelo, type ResultadoDelVelo } from "./calcularVelo.ts";
import { darPorVistaLaPista, MandosDePortada } from "./MandosDePortada.tsx";
import estilos from "./Portada.module.css";
import { SaludoDePortada } from "./SaludoDePortada.tsx";
import { usarColoresForzados } from "./usarColoresForzados.ts";
import { usarImagenDePortada } from "./usarImagenDePortada.ts";

// Se traen la primera vez que se abren: quien no cambia la portada no las espera al arrancar.
const EditorDePortada = lazy(async () => ({ default: (await import("./Editor/EditorDePortada.tsx")).EditorDePortada }));
const EncuadreDePortada = lazy(async () => ({
  default: (await import("./Editor/EncuadreDePortada.tsx")).EncuadreDePortada,
}));

/** El saludo del día y el reloj, con tu foto detrás. Se cambia pulsándola; `children` se pone arriba, con sus mandos. */
export function Portada({ children }: { readonly children?: ReactNode }) {
  const [panel, ponerPanel] = useState<"editor" | "reloj" | null>(null);
  const [editada, ponerEditada] = useState(false);
  const [pendiente, ponerPendiente] = useState<Encuadre | null>(null);
  const [mirado, mirarAmbiente] = useState<string | null>(null);
  const editar = useRef<HTMLButtonElement>(null);
  const reloj = useRef<HTMLButtonElement>(null);
  const anclaDelReloj = useRef<HTMLButtonElement>(null);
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
  const { zona: caja, encima } = usarSueltaDeFoto<HTMLElement>(
    pendiente ? null : (testigo) => void soltarFotoDePortada(testigo),
  );

  const abrirEditor = () => {
    ponerEditada(true);
    ponerPanel(panel === "editor" ? null : "editor");
    darPorVistaLaPista();
  };
  const abrirReloj = () => {
    anclaDelReloj.current = reloj.current ?? editar.current;
    ponerPanel(panel === "reloj" ? null : "reloj");
  };
  const cerrarReloj = () => {
    ponerPanel(null);
    // Al elegir «Sin reloj» desaparece el botón que lo abrió.
    if (!reloj.current) requestAnimationFrame(() => editar.current?.focus());
  };
  const acabarDeEncuadrar = (guardar: boolean) => {
    if (guardar && pendiente) void AlmacenDelAspecto.getState().ponerEncuadre(pendiente);
    ponerPendiente(null);
    requestAnimationFrame(() => editar.current?.focus());
  };

  const elReloj = tipo !== "ninguno" && (
    <button
      ref={reloj}
      type="button"
      title="Elegir otro reloj"
      aria-expanded={panel === "reloj"}
      aria-controls={panel === "reloj" ? `${id}-reloj` : undefined}
      onClick={abrirReloj}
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
          const enElFondo = (target as Element).closest("h2, p, button, section") === caja.current;
          if (enElFondo && !pendiente) abrirEditor();
        }}
      >
        {velo && url && <FotoEncuadrada url={url} encuadre={encuadre} alt="La foto de tu portada" />}
        {!pendiente && (
          <MandosDePortada
            boton={editar}
            idDelPanel={`${id}-editor`}
            abierto={panel === "editor"}
            aLaVista={panel !== null}
            alEditar={abrirEditor}
          >
            {children}
          </MandosDePortada>
        )}
        <div ref={franja} className={estilos.franja}>
          {forma === "centrada" && elReloj}
          <TextoDePortada />
          {forma !== "centrada" && elReloj}
        </div>
        {pendiente && imagen && (
          <Suspense>
            <EncuadreDePortada
              encuadre={pendiente}
              imagen={imagen}
              caja={caja}
              alCambiar={ponerPendiente}
              alTerminar={acabarDeEncuadrar}
            />
          </Suspense>
        )}
        {encima && <p className={estilos.notaDeSoltar}>Suelta la foto para ponerla de portada</p>}
      </section>
      {editada && (
        <Suspense>
          <EditorDePortada
            abierto={panel === "editor"}
            ancla={editar}
            id={`${id}-editor`}
            alCerrar={() => ponerPanel(null)}
            alEncuadrar={() => {
              ponerPanel(null);
              ponerPendiente(leerEncuadre(aspecto));
            }}
            alElegirReloj={abrirReloj}
            alMirarAmbiente={mirarAmbiente}
          />
        </Suspense>
      )}
      <SelectorDeReloj abierta={panel === "reloj"} ancla={anclaDelReloj} id={`${id}-reloj`} alCerrar={cerrarReloj} />
    </>
  );
}

function estiloDelVelo(forma: string, velo: ResultadoDelVelo | null): CSSProperties {
  const { y0, y1 } = areasDelSaludo[forma as keyof typeof areasDelSaludo];
  const colores = velo && { "--tinta": velo.texto, "--velo-de-la-foto": colorDelVelo(velo) };
  return { "--libre-arriba": y0, "--libre-abajo": 1 - y1, ...colores } as CSSProperties;
}

const traerMensajeDelDia = async () => ({ mensaje: await orvela.plan.mensajeDelDia() });

function TextoDePortada() {
  const hoy = AlmacenDeHoy((dia) => dia.hoy);
  const { datos } = usarCarga(traerMensajeDelDia);
  return (
    <div className={estilos.texto}>
      <SaludoDePortada />
      <p className={estilos.fecha}>{formatearFechaConDia(hoy)}</p>
      {/* La línea que ORVELA escribe, si hoy hay algo que decir. */}
      <p role="status" className={estilos.mensaje}>
        {datos?.mensaje?.texto}
      </p>
    </div>
  );
}
