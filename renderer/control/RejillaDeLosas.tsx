import { useCallback, useEffect, useLayoutEffect, useRef, useState } from "react";
import { AlContestar, Boton, Icono, Insignia, type NombreDeIcono, unir } from "../kit/index.ts";
import { AlmacenDeLosas, type LosaDelCentro, losasDelCentro } from "./losasDelCentro.ts";
import estilos from "./RejillaDeLosas.module.css";

type Accion = "subir" | "bajar" | "ocultar" | "ensenar";

/** La que queda a mano cuando la de antes ya no se puede repetir. */
const accionContraria: Readonly<Record<Accion, Accion>> = {
  subir: "bajar",
  bajar: "subir",
  ocultar: "ensenar",
  ensenar: "ocultar",
};

export function RejillaDeLosas() {
  const orden = AlmacenDeLosas((losas) => losas.orden);
  const ocultas = AlmacenDeLosas((losas) => losas.ocultas);
  const colocando = AlmacenDeLosas((losas) => losas.colocando);
  const losas = orden.flatMap((id) => losasDelCentro.find((losa) => losa.id === id) ?? []);
  if (colocando) return <LosasAlColocar losas={losas} ocultas={ocultas} />;
  return <LosasALaVista losas={losas.filter(({ id }) => !ocultas.includes(id))} />;
}

const ESPERA_MAXIMA_MS = 300;

/**
 * Las que pueden no salir preguntan antes que las demás: si aparecieran con la pantalla ya dibujada, moverían lo que se
 * iba a pulsar. Si tardan, se sigue sin ellas.
 */
function LosasALaVista({ losas }: { readonly losas: readonly LosaDelCentro[] }) {
  const [porSaber, ponerPorSaber] = useState(() => losas.filter(({ puedeFaltar }) => puedeFaltar).map(({ id }) => id));
  const alSaberse = useCallback((id: string) => ponerPorSaber((antes) => antes.filter((otra) => otra !== id)), []);
  useEffect(() => {
    const reloj = setTimeout(() => ponerPorSaber([]), ESPERA_MAXIMA_MS);
    return () => clearTimeout(reloj);
  }, []);
  const dibujar = porSaber.length === 0;
  return losas.map((losa) =>
    losa.puedeFaltar ? (
      <LosaQuePuedeFaltar key={losa.id} {...losa} alSaberse={alSaberse} oculta={!dibujar} />
    ) : (
      dibujar && <losa.Componente key={losa.id} />
    ),
  );
}

interface PropsDeLaQuePuedeFaltar extends LosaDelCentro {
  readonly alSaberse: (id: string) => void;
  readonly oculta: boolean;
}

function LosaQuePuedeFaltar({ id, Componente, alSaberse, oculta }: PropsDeLaQuePuedeFaltar) {
  const alContestar = useCallback(() => alSaberse(id), [alSaberse, id]);
  return (
    <div hidden={oculta} className={estilos.puedeFaltar}>
      <AlContestar value={alContestar}>
        <Componente />
      </AlContestar>
    </div>
  );
}

interface PropsAlColocar {
  readonly losas: readonly LosaDelCentro[];
  readonly ocultas: readonly string[];
}

function LosasAlColocar({ losas, ocultas }: PropsAlColocar) {
  const { desplazar, soltarSobre, ocultar, ensenar } = AlmacenDeLosas.getState();
  const [arrastrada, ponerArrastrada] = useState<string | null>(null);
  const [debajo, ponerDebajo] = useState<string | null>(null);
  const porEnfocar = useRef<{ readonly id: string; readonly accion: Accion } | null>(null);

  // Quien coloca con el teclado sigue en la misma losa mientras viaja, aunque su botón se haya apagado al llegar.
  useLayoutEffect(() => {
    const { current: pulsado } = porEnfocar;
    if (!pulsado) return;
    porEnfocar.current = null;
    const marco = document.querySelector(`[data-losa="${pulsado.id}"]`);
    const boton = (accion: string) => marco?.querySelector<HTMLElement>(`[data-accion${accion}]:enabled`);
    (boton(`="${pulsado.accion}"`) ?? boton(`="${accionContraria[pulsado.accion]}"`) ?? boton(""))?.focus();
  }, [losas, ocultas]);

  const dejarDeArrastrar = () => {
    ponerArrastrada(null);
    ponerDebajo(null);
  };

  return losas.map(({ id, nombre, ancho, Componente }, i) => {
    const oculta = ocultas.includes(id);
    const boton = (
      accion: Accion,
      icono: NombreDeIcono,
      titulo: string,
      hacer: () => Promise<void>,
      apagado = false,
    ) => (
      <Boton
        variante="fantasma"
        tamano="sm"
        icono={icono}
        data-accion={accion}
        aria-label={titulo}
        title={titulo}
        disabled={apagado}
        onClick={() => {
          porEnfocar.current = { id, accion };
          void hacer();
        }}
      />
    );
    return (
      // Arrastrar es sólo para el ratón: con el teclado están los botones.
      // oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions
      <section
        key={id}
        aria-label={nombre}
        draggable
        data-suelta-propia
        data-losa={id}
        data-arrastrada={arrastrada === id || undefined}
        data-debajo={(debajo === id && arrastrada !== id) || undefined}
        className={unir(estilos.marco, ancho && estilos.entero)}
        onDragStart={(suceso) => {
          suceso.dataTransfer.effectAllowed = "move";
          suceso.dataTransfer.setData("text/plain", nombre);
          ponerArrastrada(id);
        }}
        onDragEnd={dejarDeArrastrar}
        onDragOver={(suceso) => {
          if (arrastrada === null) return;
          suceso.preventDefault();
          ponerDebajo(id);
        }}
        onDragLeave={({ currentTarget, relatedTarget }) => {
          if (!currentTarget.contains(relatedTarget as Node | null)) ponerDebajo(null);
        }}
        onDrop={(suceso) => {
          suceso.preventDefault();
          if (arrastrada !== null) void soltarSobre(arrastrada, id);
          dejarDeArrastrar();
        }}
      >
        <header className={estilos.cabecera}>
          <Icono nombre="agarre" tam={16} />
          <h3 className={estilos.nombre}>{nombre}</h3>
          {oculta && <Insignia>Oculta</Insignia>}
          <span className={estilos.puesto}>
            {i + 1} de {losas.length}
          </span>
          {boton("subir", "arriba", `Subir «${nombre}»`, () => desplazar(id, -1), i === 0)}
          {boton("bajar", "abajo", `Bajar «${nombre}»`, () => desplazar(id, 1), i === losas.length - 1)}
          {oculta
            ? boton("ensenar", "comprobado", `Volver a enseñar «${nombre}»`, () => ensenar(id))
            : boton("ocultar", "cruz", `Ocultar «${nombre}»`, () => ocultar(id))}
        </header>
        {oculta ? (
          <p className={estilos.nota}>
            Oculta: no se pinta en el Centro de Control. No se ha borrado nada, y aquí sigue, en su sitio.
          </p>
        ) : (
          <>
            <div inert className={estilos.contenido}>
              <Componente />
            </div>
            <p className={unir(estilos.nota, estilos.siVacia)}>
              Ahora no tiene nada que enseñar. Saldrá cuando lo tenga.
            </p>
          </>
        )}
      </section>
    );
  });
}
