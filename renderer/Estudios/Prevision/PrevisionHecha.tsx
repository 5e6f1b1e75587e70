/*
 * Lays out a finished forecast: how it was made, then its topics, concepts and quotations. One
 * player at the top serves all the quotations. A click on one travels up through the callback into
 * the listening state, which mounts the player, and an effect then asks it to jump. The addresses
 * of the recordings are looked up once here and passed down.
 */
import { useEffect, useState } from "react";
import type { Prevision, Probabilidad, TemaPrevisto } from "../../../bridge/contrato/prevision.ts";
import { AlmacenDeHoy } from "../../almacenes/index.ts";
import { Insignia, type Tono } from "../../kit/index.ts";
import { ReproductorDeClase, usarSaltos } from "../../piezas/clase/index.ts";
import { Cita, type Oir } from "./Cita.tsx";
import { decirComoSeHizo } from "./frasesDeLaPrevision.ts";
import estilos from "./LoQueVaACaer.module.css";
import { usarGrabacionesCitadas } from "./usarGrabacionesCitadas.ts";

interface Props {
  readonly prevision: Prevision;
  readonly soloLectura: boolean;
}

/**
 * Has the same fields as the argument of Oir, which is why the state setter can be passed down
 * directly as the callback.
 */
interface Escucha {
  readonly direccion: string;
  readonly titulo: string;
  readonly segundo: number;
}

export function PrevisionHecha({ prevision, soloLectura }: Props) {
  const hoy = AlmacenDeHoy((dia) => dia.hoy);
  const direcciones = usarGrabacionesCitadas(prevision);
  // Each click stores a new object, even for the same quotation, so the effect below runs again
  // and repeats the jump. A different address remounts the player through its key; another second
  // of the same recording keeps the player and only moves it. Null removes it.
  const [escucha, escuchar] = useState<Escucha | null>(null);
  const [salto, saltar] = usarSaltos();
  // El reproductor no atiende el salto con el que nace: se le pide cuando ya está puesto, y otra vez cada vez que se pulsa.
  useEffect(() => {
    if (escucha) saltar(escucha.segundo);
  }, [escucha, saltar]);

  const { temas } = prevision;
  return (
    <>
      {escucha && (
        <div className={estilos.reproductor}>
          <p>
            Oyendo «{escucha.titulo}».{" "}
            <button type="button" className="enlace" onClick={() => escuchar(null)}>
              Quitar el reproductor
            </button>
          </p>
          <ReproductorDeClase key={escucha.direccion} direccion={escucha.direccion} salto={salto} />
        </div>
      )}
      <div className={estilos.nota}>
        {decirComoSeHizo(prevision, hoy).map((frase) => (
          <p key={frase}>{frase}</p>
        ))}
      </div>
      {temas.length === 0 && (
        <p>En lo que tienes no hay pruebas de ningún concepto en concreto. No se ha inventado ninguno.</p>
      )}
      {temas.map((tema) => (
        <Tema
          key={tema.tema_id}
          tema={tema}
          noEntra={prevision.temasQueNoEntran.includes(tema.tema_id)}
          soloLectura={soloLectura}
          formaVieja={prevision.formaVieja}
          hoy={hoy}
          direcciones={direcciones}
          alOir={escuchar}
        />
      ))}
    </>
  );
}

interface PropsDeTema {
  readonly tema: TemaPrevisto;
  /**
   * Adds a badge to the topic but doesn't hide it: its evidence is still listed.
   */
  readonly noEntra: boolean;
  readonly soloLectura: boolean;
  readonly formaVieja: boolean;
  readonly hoy: string;
  readonly direcciones: ReadonlyMap<number, string>;
  readonly alOir: Oir;
}

/**
 * A null concept means the evidence belongs to the whole topic. Then the topic's own probability
 * goes beside its title and the concept heading is skipped; otherwise each concept carries its own
 * badge. A topic without concepts gets no probability badge. The remaining props are spread onto
 * each Cita, so their names have to match the ones it expects.
 */
function Tema({ tema, noEntra, ...deLaCita }: PropsDeTema) {
  const { titulo, conceptos } = tema;
  return (
    <section className="columna-16">
      <div className={estilos.titulo}>
        <h3>{titulo}</h3>
        {noEntra && <Insignia tono="aviso">No entra, según tu temario</Insignia>}
        {conceptos[0]?.concepto === null && <InsigniaDeProbabilidad cual={tema.probabilidad} />}
      </div>
      <ul>
        {conceptos.map(({ concepto, probabilidad, porque, citas }) => (
          <li key={concepto} className={estilos.concepto}>
            {concepto !== null && (
              <div className={estilos.titulo}>
                <h4>{concepto}</h4>
                <InsigniaDeProbabilidad cual={probabilidad} />
              </div>
            )}
            {porque && <p>{porque}</p>}
            {citas.map((cita, i) => (
              <Cita key={i} cita={cita} {...deLaCita} />
            ))}
          </li>
        ))}
      </ul>
    </section>
  );
}

/**
 * Typed as a full Record, so a new Probabilidad value won't compile until it has a label and a
 * tone here.
 */
const rotulosDeProbabilidad: Readonly<Record<Probabilidad, readonly [rotulo: string, tono: Tono]>> = {
  alta: ["Probable", "acento"],
  media: ["Puede", "aviso"],
  baja: ["Poco probable", "neutro"],
};

function InsigniaDeProbabilidad({ cual }: { readonly cual: Probabilidad }) {
  const [rotulo, tono] = rotulosDeProbabilidad[cual];
  return <Insignia tono={tono}>{rotulo}</Insignia>;
}
