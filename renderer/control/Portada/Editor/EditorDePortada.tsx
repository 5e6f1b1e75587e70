import { useEffect, useEffectEvent, useId, useRef } from "react";
import { estilosDePortada } from "../../../../comun/aspecto/aspecto.ts";
import { AlmacenDeLaPortada } from "../../../almacenes/index.ts";
import {
  AlmacenDelAspecto,
  Boton,
  MuestraDeTema,
  PanelFlotante,
  type PropsDePanelFlotante,
  TarjetaDeOpcion,
  usarBrillo,
} from "../../../kit/index.ts";
import { ApartadoDelPanel, ElegirAmbiente, usarUltimoAmbiente } from "../../../piezas/index.ts";
import { elegirFotoDePortada, QuitarLaFoto } from "../../../piezas/portada/index.ts";
import { usarColoresForzados } from "../usarColoresForzados.ts";
import estilos from "./EditorDePortada.module.css";

interface Props extends Pick<PropsDePanelFlotante, "abierto" | "ancla" | "id" | "alCerrar" | "loMueve"> {
  readonly alEncuadrar: () => void;
  readonly alElegirReloj: () => void;
  /** El ambiente que la portada enseña sin ponerlo, o ninguno. */
  readonly alMirarAmbiente: (clave: string | null) => void;
}

export function EditorDePortada({ alEncuadrar, alElegirReloj, alMirarAmbiente, ...panel }: Props) {
  const { abierto } = panel;
  const { portada_estilo: forma } = AlmacenDelAspecto(({ aspecto }) => aspecto);
  const ultimoAmbiente = usarUltimoAmbiente();
  const brillo = usarBrillo();
  const rotulo = useId();

  const dejarDeMirar = useEffectEvent(() => alMirarAmbiente(null));
  useEffect(() => {
    if (!abierto) dejarDeMirar();
  }, [abierto]);

  return (
    <PanelFlotante {...panel} titulo="Tu portada" ancho={380} encoge>
      <div className="columna-20">
        <ApartadoDelPanel titulo="Foto" id={`${rotulo}-foto`}>
          <Foto alEncuadrar={alEncuadrar} />
        </ApartadoDelPanel>
        <ApartadoDelPanel titulo="Forma" id={`${rotulo}-forma`}>
          <div className={estilos.formas}>
            {estilosDePortada.map(({ clave, nombre }) => (
              <TarjetaDeOpcion
                key={clave}
                puesta={clave === forma}
                etiqueta={nombre}
                alElegir={() => void AlmacenDelAspecto.getState().ponerAspecto("portada_estilo", clave)}
              >
                <MuestraDeEstiloDePortada forma={clave} />
              </TarjetaDeOpcion>
            ))}
          </div>
        </ApartadoDelPanel>
        <ApartadoDelPanel titulo="Reloj" id={`${rotulo}-reloj`}>
          <div>
            <Boton tamano="sm" icono="reloj" onClick={alElegirReloj}>
              Elegir el reloj…
            </Boton>
          </div>
        </ApartadoDelPanel>
        <ApartadoDelPanel titulo="Ambiente" id={`${rotulo}-ambiente`}>
          <p className={estilos.nota}>Pasa por encima para verlo en la portada; se pone al elegirlo.</p>
          <ElegirAmbiente
            ultimo={ultimoAmbiente}
            alMirar={alMirarAmbiente}
            muestra={({ tema_paleta }) => <MuestraDeTema tema={`${tema_paleta}-${brillo}`} />}
          />
        </ApartadoDelPanel>
      </div>
    </PanelFlotante>
  );
}

function Foto({ alEncuadrar }: Pick<Props, "alEncuadrar">) {
  const { url, imagen } = AlmacenDeLaPortada();
  const oculta = AlmacenDelAspecto(({ aspecto }) => aspecto.portada_oculta === "1");
  const coloresForzados = usarColoresForzados();
  const hayFoto = url !== null;
  const elegir = useRef<HTMLButtonElement>(null);
  const quitar = async () => {
    await AlmacenDeLaPortada.getState().quitar();
    elegir.current?.focus(); // el botón pulsado desaparece
  };
  return (
    <>
      <div className="fila">
        <Boton ref={elegir} tamano="sm" onClick={() => void elegirFotoDePortada()}>
          {hayFoto ? "Cambiar la foto…" : "Elegir una foto…"}
        </Boton>
        {hayFoto && !coloresForzados && (
          <Boton tamano="sm" disabled={oculta || imagen === null} onClick={alEncuadrar}>
            Encuadrar
          </Boton>
        )}
      </div>
      {hayFoto && coloresForzados && (
        <p className={estilos.nota}>
          Tu ordenador está con los colores de alto contraste, y con ellos ORVELA no pinta la foto: por eso no se puede
          encuadrar ahora. La foto sigue guardada.
        </p>
      )}
      <p className={estilos.nota}>También puedes soltar una foto encima de la portada. JPG o PNG, hasta 25 MB.</p>
      {hayFoto && (
        <div className="fila">
          <Boton
            tamano="sm"
            activo={oculta}
            onClick={() => void AlmacenDelAspecto.getState().ponerAspecto("portada_oculta", oculta ? "0" : "1")}
          >
            {oculta ? "Enseñar la foto" : "Ocultar la foto"}
          </Boton>
          <QuitarLaFoto alQuitar={() => void quitar()} />
        </div>
      )}
    </>
  );
}

/** Un dibujo pequeño de cómo queda el texto en cada forma. */
const MuestraDeEstiloDePortada = ({ forma }: { readonly forma: string }) => (
  <span className={estilos.muestra} data-forma={forma} aria-hidden="true">
    <i />
    <i />
  </span>
);
