import { useRef } from "react";
import { paletasDeColor } from "../../../comun/aspecto/paletas.ts";
import {
  AlmacenDelAspecto,
  Icono,
  Losa,
  MuestraDeTema,
  pasoDeRelieve,
  relieveMaximo,
  relieveMinimo,
  rotularRelieve,
  TarjetaDeOpcion,
  unir,
} from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { GrupoDeOpciones } from "../GrupoDeOpciones.tsx";
import comunes from "../losas.module.css";
import estilos from "./Aspecto.module.css";

const modosDeTema = [
  { clave: "claro", titulo: "Claro", pie: "No cambia solo", icono: "sol" },
  { clave: "oscuro", titulo: "Oscuro", pie: "No cambia solo", icono: "luna" },
  { clave: "sistema", titulo: "Automático", pie: "Sigue a tu sistema", icono: "sistema" },
] as const;

const nivelesDeAnimacion = [
  { clave: "completas", nombre: "Completas" },
  { clave: "reducidas", nombre: "Reducidas" },
  { clave: "ninguna", nombre: "Ninguna" },
] as const;

export function Aspecto() {
  const animaciones = AlmacenDelAspecto((aspecto) => aspecto.animaciones);
  const quien = orvela.entorno.teclaComando === "⌘" ? "el Mac" : "tu sistema";
  return (
    <Losa ancla="ajuste-aspecto" titulo="Aspecto" ayudaDe="aspecto" pie="Cómo se ve ORVELA. Cambia al instante.">
      <div className="columna-24">
        <Paletas />
        <ClaroUOscuro />
        <Relieve />
        <GrupoDeOpciones
          id="animaciones"
          titulo="Animaciones"
          ayuda={`Si ${quien} pide menos movimiento, ORVELA lo respeta sin que toques nada.`}
          opciones={nivelesDeAnimacion}
          actual={animaciones}
          alElegir={(clave) => void AlmacenDelAspecto.getState().ponerAnimaciones(clave)}
        />
      </div>
    </Losa>
  );
}

function Paletas() {
  const puesta = AlmacenDelAspecto((aspecto) => aspecto.paleta);
  return (
    <div role="group" aria-labelledby="tit-paleta" className={comunes.grupo}>
      <h3 id="tit-paleta" className={comunes.titulo}>
        Paleta
      </h3>
      <div className={unir(comunes.tarjetas, estilos.paletas)}>
        {paletasDeColor.map(({ clave, nombre, pie }) => (
          <TarjetaDeOpcion
            key={clave}
            puesta={clave === puesta}
            etiqueta={nombre}
            pie={pie}
            alElegir={() => void AlmacenDelAspecto.getState().ponerPaleta(clave)}
          >
            <span className={estilos.muestras}>
              <MuestraDeTema tema={`${clave}-claro`} />
              <MuestraDeTema tema={`${clave}-oscuro`} />
            </span>
          </TarjetaDeOpcion>
        ))}
      </div>
    </div>
  );
}

function ClaroUOscuro() {
  const puesto = AlmacenDelAspecto((aspecto) => aspecto.modo);
  return (
    <div role="group" aria-labelledby="tit-modo" className={comunes.grupo}>
      <h3 id="tit-modo" className={comunes.titulo}>
        Claro u oscuro
      </h3>
      <div className={comunes.tarjetas}>
        {modosDeTema.map(({ clave, titulo, pie, icono }) => (
          <TarjetaDeOpcion
            key={clave}
            puesta={clave === puesto}
            etiqueta={titulo}
            pie={pie}
            alElegir={() => void AlmacenDelAspecto.getState().ponerModo(clave)}
          >
            <Icono nombre={icono} tam={22} />
          </TarjetaDeOpcion>
        ))}
      </div>
      <p className={comunes.nota}>
        Para cambiar de claro a oscuro sin venir hasta aquí, el botón de arriba, al lado del buscador.
      </p>
    </div>
  );
}

function Relieve() {
  const intensidad = AlmacenDelAspecto((aspecto) => aspecto.intensidadRelieve);
  const movido = useRef(false);

  // Sólo si se ha movido: pasar por aquí con el tabulador no puede guardar lo que no se ha llegado a leer.
  const guardar = () => {
    if (movido.current) void AlmacenDelAspecto.getState().guardarIntensidad();
    movido.current = false;
  };
  return (
    <div className={comunes.grupo}>
      <div className={estilos.rotulo}>
        <h3 id="tit-relieve" className={comunes.titulo}>
          Intensidad del relieve
        </h3>
        <span className="cifra">{rotularRelieve(intensidad)}</span>
      </div>
      <p id="relieve-ayuda" className={comunes.nota}>
        De plano a marcado. Con el relieve por debajo de la mitad, los bordes suben para que las losas no desaparezcan;
        y si tu sistema pide más contraste, suben también.
      </p>
      <input
        type="range"
        className={estilos.deslizador}
        aria-labelledby="tit-relieve"
        aria-describedby="relieve-ayuda"
        aria-valuetext={rotularRelieve(intensidad)}
        min={relieveMinimo}
        max={relieveMaximo}
        step={pasoDeRelieve}
        value={intensidad}
        onChange={({ currentTarget }) => {
          movido.current = true;
          AlmacenDelAspecto.getState().ponerIntensidad(currentTarget.value);
        }}
        onPointerUp={guardar}
        onKeyUp={guardar}
        onBlur={guardar}
      />
    </div>
  );
}
