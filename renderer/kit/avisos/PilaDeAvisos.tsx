import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from "react";
import { AlmacenDeAvisos, type AvisoEnPantalla, seQueda } from "../../almacenes/avisos.ts";
import { Boton } from "../controles/Boton.tsx";
import { Icono } from "../iconos/Icono.tsx";
import { BotonDeCerrar } from "../controles/BotonDeCerrar.tsx";
import { usarPresencia } from "../usarPresencia.ts";
import { deslizarASuSitio } from "./deslizarASuSitio.ts";
import estilos from "./PilaDeAvisos.module.css";
import { juntarConLosQueSeVan } from "./juntarConLosQueSeVan.ts";

export function PilaDeAvisos() {
  const avisos = AlmacenDeAvisos((estado) => estado.avisos);
  const quitar = AlmacenDeAvisos((estado) => estado.quitar);
  const [pintados, ponerPintados] = useState(avisos);
  const pila = useRef<HTMLDivElement>(null);

  const todos = juntarConLosQueSeVan(pintados, avisos);
  if (todos !== pintados) ponerPintados(todos);

  // Los que ya estaban al dibujar la pila por primera vez no hacen su entrada.
  useEffect(() => pila.current?.removeAttribute("data-estrenando"), []);
  const sitios = useRef(new Map<string, number>());
  useLayoutEffect(() => {
    if (pila.current) sitios.current = deslizarASuSitio(pila.current, sitios.current);
  }, [todos]);

  useEffect(() => {
    const observador = new ResizeObserver(() => hacerSitio(pila.current));
    if (pila.current) observador.observe(pila.current);
    return () => observador.disconnect();
  }, []);

  const pintar = (aviso: AvisoEnPantalla) => (
    <Aviso
      key={aviso.id}
      aviso={aviso}
      puesto={avisos.includes(aviso)}
      alDescartar={() => quitar(aviso.id)}
      alIrse={() => ponerPintados((antes) => antes.filter(({ id }) => id !== aviso.id))}
    />
  );
  // Las dos zonas están desde el principio: un lector de pantalla no anuncia lo que llega junto con su zona.
  return (
    <div ref={pila} className={estilos.pila} data-estrenando>
      <div role="alert" className={estilos.zona}>
        {todos.filter(({ tono }) => tono === "error").map(pintar)}
      </div>
      <div role="log" aria-live="polite" className={estilos.zona}>
        {todos.filter(({ tono }) => tono !== "error").map(pintar)}
      </div>
    </div>
  );
}

/** Lo que quede debajo de los que se quedan se puede subir: la página y los diálogos cuentan con lo que ocupan. */
function hacerSitio(pila: HTMLElement | null): void {
  const primero = pila?.querySelector<HTMLElement>("[data-se-queda]");
  const raiz = document.documentElement;
  raiz.toggleAttribute("data-avisos", Boolean(primero));
  raiz.style.setProperty("--alto-de-avisos", `${pila && primero ? pila.offsetHeight - primero.offsetTop : 0}px`);
}

const LINEAS_A_LA_VISTA = 2;

interface PropsDeAviso {
  readonly aviso: AvisoEnPantalla;
  readonly puesto: boolean;
  readonly alDescartar: () => void;
  readonly alIrse: () => void;
}

function Aviso({ aviso, puesto, alDescartar, alIrse }: PropsDeAviso) {
  const { id, texto, tono, accion } = aviso;
  const [entero, ponerEntero] = useState(false);
  const lineas = texto.split("\n");
  const hayMas = !entero && lineas.length > LINEAS_A_LA_VISTA;
  const { presencia, pieza } = usarPresencia<HTMLDivElement>(puesto);
  const irse = useEffectEvent(alIrse);
  useEffect(() => {
    if (presencia === "fuera") irse();
  }, [presencia]);
  if (presencia === "fuera") return null;
  return (
    <div
      ref={pieza}
      data-aviso={id}
      data-tono={tono}
      data-se-queda={seQueda(aviso) || undefined}
      data-presencia={presencia}
      className={`flotante ${estilos.aviso}`}
      inert={presencia === "saliendo"}
    >
      <Icono nombre={tono === "error" ? "aviso" : "comprobado"} tam={18} />
      <div className={estilos.cuerpo}>
        <p>
          {tono === "error" && <span className="solo-lector">Error: </span>}
          {hayMas ? lineas.slice(0, LINEAS_A_LA_VISTA).join("\n") : texto}
        </p>
        {hayMas && (
          <Boton tamano="sm" onClick={() => ponerEntero(true)}>
            Ver el resto
          </Boton>
        )}
        {accion && (
          <Boton
            tamano="sm"
            onClick={() => {
              accion.hacer();
              alDescartar();
            }}
          >
            {accion.etiqueta}
          </Boton>
        )}
      </div>
      <BotonDeCerrar etiqueta="Descartar aviso" alCerrar={alDescartar} />
    </div>
  );
}
