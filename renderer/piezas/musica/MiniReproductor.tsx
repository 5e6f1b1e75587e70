import { nombreDeApp } from "../../../comun/sonido/musica.ts";
import { AlmacenDelAspecto } from "../../kit/index.ts";
import { AlmacenDeMusica } from "./almacenDeMusica.ts";
import { BotonesDeMusica, rotuloDePista } from "./BotonDeMusica.tsx";
import estilos from "./musica.module.css";
import { posicionAhora } from "./tiempoDeMusica.ts";
import { usarSondeoDeMusica } from "./usarSondeoDeMusica.ts";

/** Lo que suena, en la cabecera. Está siempre montado: es quien mantiene al día a los demás. */
export function MiniReproductor() {
  const { musica_oculta: oculta, musica_conectada: conectada } = AlmacenDelAspecto(({ musica }) => musica);
  const seEnsena = conectada && !oculta;
  usarSondeoDeMusica(seEnsena);
  const { estado, anuncio } = AlmacenDeMusica();
  return (
    <>
      <p role="status" className="solo-lector">
        {seEnsena ? anuncio : ""}
      </p>
      {seEnsena && estado?.estado === "suena" && <PistaEnLaCabecera />}
    </>
  );
}

function PistaEnLaCabecera() {
  const { estado, ahora } = AlmacenDeMusica();
  if (estado?.estado !== "suena") return null;
  const { titulo, artista, duracion } = estado;
  const va = posicionAhora(estado, ahora);
  const avance = va !== null && duracion ? `${((va / duracion) * 100).toFixed(1)}%` : null;
  return (
    <div role="group" aria-label={`Qué suena en ${nombreDeApp(estado.app)}`} className={estilos.mini}>
      <div className={estilos.pista} title={artista ? `${titulo} · ${artista}` : titulo}>
        <span className={estilos.linea}>{rotuloDePista(estado)}</span>
        {avance === null ? (
          <span className={`${estilos.linea} ${estilos.artista}`}>{artista}</span>
        ) : (
          <span className={estilos.avance} aria-hidden="true">
            <span style={{ width: avance }} />
          </span>
        )}
      </div>
      <BotonesDeMusica {...estado} />
    </div>
  );
}
