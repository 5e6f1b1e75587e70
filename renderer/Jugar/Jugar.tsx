import { useState } from "react";
import type { SimulacroMontado } from "../../bridge/contrato/juegosDeMaterias.ts";
import type { Juego } from "../../comun/juegos/catalogo.ts";
import { type JuegoDeMateria, juegosDeLaMateria } from "../../comun/juegos/materias.ts";
import type { ClaveDeMateria } from "../../comun/materias/catalogo.ts";
import type { LenguaDeVerbos } from "../../comun/verbos/lenguas.ts";
import {
  AlmacenDelCurso,
  AlmacenDeMaterias,
  AlmacenDeVerbos,
  lenguasActivas,
  materiasActivas,
  pedirConAviso,
} from "../almacenes/index.ts";
import { Esqueleto, usarLectura } from "../kit/index.ts";
import { usarSitio } from "../piezas/index.ts";
import { EnSuTurno, usarTurnos } from "../piezas/turnos/index.ts";
import { orvela } from "../puente.ts";
import { FichaDeJuego } from "./Banco/FichaDeJuego.tsx";
import { JuegosDelBanco, SinConQueJugar, UltimasPartidas } from "./Banco/JuegosDelBanco.tsx";
import { PartidaDelBanco, type PartidaEnMarcha } from "./Banco/PartidaDelBanco.tsx";
import { FichaDeJuegoDeMateria } from "./DeMaterias/FichaDeJuegoDeMateria.tsx";
import { JuegosDeMateria } from "./DeMaterias/JuegosDeMateria.tsx";
import { PartidaDeMateria } from "./DeMaterias/PartidaDeMateria.tsx";
import { usarPartidaDeMateria } from "./DeMaterias/partidaEnMarcha.ts";
import { Simulacro } from "./DeMaterias/Simulacro/Simulacro.tsx";
import { estrenarSimulacro, tarjetaDelSimulacro, usarSimulacro } from "./DeMaterias/Simulacro/simulacroEnMarcha.ts";
import { FichaDeJuegoDeVerbos, type JuegoDeVerbosElegido, JuegosDeVerbos } from "./DeVerbos/JuegosDeVerbos.tsx";
import { lenguasDe, usarPartidaDeVerbos } from "./DeVerbos/partidaEnMarcha.ts";
import { PartidaDeVerbos } from "./DeVerbos/PartidaDeVerbos.tsx";
import comunes from "./enJuego/enJuego.module.css";
import estilos from "./Jugar.module.css";

type EnPantalla =
  | { readonly ver: "lista" }
  | { readonly ver: "ficha"; readonly juego: Juego }
  | { readonly ver: "partida"; readonly partida: PartidaEnMarcha }
  | {
      readonly ver: "fichaDeMateria";
      readonly materia: ClaveDeMateria;
      readonly juego: JuegoDeMateria;
      readonly hay: number;
    }
  | { readonly ver: "fichaDeVerbos"; readonly elegido: JuegoDeVerbosElegido };

const LISTA: EnPantalla = { ver: "lista" };

/** La clave de su tarjeta en la lista: al volver, el foco está en ella. */
function sitioDe(pantalla: EnPantalla): string {
  switch (pantalla.ver) {
    case "lista":
      return "";
    case "ficha":
      return pantalla.juego.clave;
    case "partida":
      return pantalla.partida.juego.clave;
    case "fichaDeMateria":
      return pantalla.juego.clave;
    case "fichaDeVerbos":
      return pantalla.elegido.juego;
    default:
      return pantalla satisfies never;
  }
}

/** Aprenderse el temario jugando. Al cambiar de curso, lo que se estuviera jugando se acaba. */
export function Jugar() {
  const curso = AlmacenDelCurso(({ activo }) => activo?.id ?? null);
  return <PaginaDeJuegos key={curso} />;
}

function PaginaDeJuegos() {
  const [pantalla, ponerPantalla] = useState(LISTA);
  const [simulacroEmpezado, ponerSimulacro] = usarSimulacro();
  const [deMateriaEmpezada, ponerDeMateria] = usarPartidaDeMateria();
  const [deVerbosEmpezada, ponerDeVerbos] = usarPartidaDeVerbos();
  const [lengua, ponerLengua] = useState<LenguaDeVerbos | null>(null);
  const materias = materiasActivas(AlmacenDeMaterias(({ estado }) => estado));
  const lenguas = lenguasActivas(AlmacenDeVerbos(({ estado }) => estado));
  // Lo empezado sigue donde estaba después del PIN o de mirar otra sección, mientras su materia o sus lenguas no se apaguen.
  const simulacro =
    simulacroEmpezado && materias.includes(simulacroEmpezado.montado.materia) ? simulacroEmpezado : null;
  const deMateria = deMateriaEmpezada && materias.includes(deMateriaEmpezada.materia) ? deMateriaEmpezada : null;
  const deVerbos =
    deVerbosEmpezada && lenguasDe(deVerbosEmpezada).every((una) => lenguas.includes(una)) ? deVerbosEmpezada : null;
  usarSitio(
    simulacro
      ? tarjetaDelSimulacro(simulacro.montado.materia)
      : (deMateria?.juego ?? deVerbos?.juego ?? sitioDe(pantalla)),
  );
  if (simulacro) {
    return (
      <Simulacro
        simulacro={simulacro}
        cambiar={(cambios) => ponerSimulacro((antes) => antes && { ...antes, ...cambios })}
      />
    );
  }
  if (deMateria) {
    return (
      <PartidaDeMateria
        partida={deMateria}
        cambiar={(cambios) => ponerDeMateria((antes) => antes && { ...antes, ...cambios })}
      />
    );
  }
  if (deVerbos) {
    return (
      <PartidaDeVerbos
        partida={deVerbos}
        cambiar={(cambios) => ponerDeVerbos((antes) => antes && { ...antes, ...cambios })}
        salir={() => ponerDeVerbos(null)}
      />
    );
  }
  switch (pantalla.ver) {
    case "lista":
      return (
        <Lista
          lengua={lenguas.find((una) => una === lengua) ?? lenguas[0]}
          alCambiarDeLengua={ponerLengua}
          alElegir={ponerPantalla}
          alMontarSimulacro={(montado) => ponerSimulacro(estrenarSimulacro(montado))}
        />
      );
    case "fichaDeVerbos":
      return (
        <FichaDeJuegoDeVerbos
          {...pantalla.elegido}
          alVolver={() => ponerPantalla(LISTA)}
          alEmpezar={(partida) => {
            ponerPantalla(LISTA);
            ponerDeVerbos(partida);
          }}
        />
      );
    case "ficha":
      return (
        <FichaDeJuego
          juego={pantalla.juego}
          alVolver={() => ponerPantalla(LISTA)}
          alEmpezar={(partida, nombres) =>
            ponerPantalla({ ver: "partida", partida: { ...partida, juego: pantalla.juego, nombres } })
          }
        />
      );
    case "partida": {
      const { juego } = pantalla.partida;
      return <PartidaDelBanco {...pantalla.partida} salir={() => ponerPantalla({ ver: "ficha", juego })} />;
    }
    case "fichaDeMateria":
      return (
        <FichaDeJuegoDeMateria
          {...pantalla}
          alVolver={() => ponerPantalla(LISTA)}
          alEmpezar={(partida) => {
            ponerPantalla(LISTA);
            ponerDeMateria(partida);
          }}
        />
      );
    default:
      return pantalla satisfies never;
  }
}

const leerLoQueHay = async () => ({
  posibles: (await pedirConAviso(() => orvela.jugar.queSePuede()))?.juegos,
  partidas: (await pedirConAviso(() => orvela.jugar.historial(10))) ?? [],
});

interface PropsDeLista {
  /** En la que se juega con los verbos, si hay alguna encendida. */
  readonly lengua: LenguaDeVerbos | undefined;
  readonly alCambiarDeLengua: (lengua: LenguaDeVerbos) => void;
  readonly alElegir: (pantalla: EnPantalla) => void;
  readonly alMontarSimulacro: (montado: SimulacroMontado) => void;
}

function Lista({ lengua, alCambiarDeLengua, alElegir, alMontarSimulacro }: PropsDeLista) {
  const activas = lenguasActivas(AlmacenDeVerbos(({ estado }) => estado));
  const materias = AlmacenDeMaterias(({ estado }) => estado);
  const conJuegos = materiasActivas(materias).filter((materia) => juegosDeLaMateria(materia).length > 0);
  const { datos } = usarLectura(leerLoQueHay);
  const grupos = lengua ? [...conJuegos, "verbos"] : conJuegos;
  const { seVen, alLlegar } = usarTurnos([...grupos, "final"]);
  // Los del banco van arriba: llegando después, lo empujarían todo.
  if (!datos) return <Esqueleto alto={320} radio={20} rotulo="Mirando a qué se puede jugar" />;
  const { posibles, partidas } = datos;
  const nadaDelBanco = posibles?.length === 0;
  return (
    <div className={estilos.pagina}>
      {posibles && !nadaDelBanco && (
        <section className="columna-16">
          <h2>De tu banco de preguntas</h2>
          <div className={comunes.lista}>
            <JuegosDelBanco posibles={posibles} alElegir={(juego) => alElegir({ ver: "ficha", juego })} />
          </div>
        </section>
      )}
      {conJuegos.slice(0, seVen).map((materia) => (
        <EnSuTurno key={materia} id={materia} alLlegar={alLlegar}>
          <JuegosDeMateria
            materia={materia}
            alMontarSimulacro={alMontarSimulacro}
            alElegir={(juego, hay) => alElegir({ ver: "fichaDeMateria", materia, juego, hay })}
          />
        </EnSuTurno>
      ))}
      {lengua && seVen > conJuegos.length && (
        <EnSuTurno id="verbos" alLlegar={alLlegar}>
          <JuegosDeVerbos
            activas={activas}
            lengua={lengua}
            alCambiarDeLengua={alCambiarDeLengua}
            alElegir={(elegido) => alElegir({ ver: "fichaDeVerbos", elegido })}
          />
        </EnSuTurno>
      )}
      {seVen > grupos.length && nadaDelBanco && <SinConQueJugar hayOtros={grupos.length > 0} />}
      {seVen > grupos.length && !nadaDelBanco && partidas.length > 0 && <UltimasPartidas partidas={partidas} />}
    </div>
  );
}
