import type { IndiceDeOposicion } from "../../../bridge/contrato/oposiciones.ts";
import { type LenguaDeOposicion, MINIMO_PARA_FLOJO } from "../../../comun/oposiciones/paquete.ts";
import { BarraDeProgreso, Boton, Insignia, Losa } from "../../kit/index.ts";
import estilos from "../Oposiciones.module.css";
import { Texto } from "../piezas/Texto.tsx";

interface Props {
  readonly indice: IndiceDeOposicion;
  readonly lengua: LenguaDeOposicion;
  readonly alAbrirTema: (tema: string) => void;
  readonly alPracticarFallos: (tema: string) => void;
}

export function ComoLlevasCadaTema({ indice, lengua, alAbrirTema, alPracticarFallos }: Props) {
  const { analisis, temas, progreso, consejo } = indice;
  const { flojos, porTema } = analisis;
  const deCadaUno = new Map(porTema.map((uno) => [uno.tema, uno]));
  const orden = [...flojos, ...porTema.map(({ tema }) => tema).filter((tema) => !flojos.includes(tema))];
  return (
    <Losa titulo="Cómo llevas cada tema">
      <div className="columna-16">
        <p className={estilos.nota}>{explicarLaLista(analisis)}</p>
        <ul className={estilos.lista}>
          {orden.map((id) => {
            const { respondidas, acertadas, fallos } = deCadaUno.get(id)!;
            const esFlojo = flojos.includes(id);
            const enElRepaso = progreso.find(({ tema }) => tema === id)?.enElRepaso ?? 0;
            return (
              <li key={id}>
                <button type="button" className={estilos.cosa} onClick={() => alAbrirTema(id)}>
                  <span className={estilos.titulo}>
                    {id} · <Texto de={temas.find((tema) => tema.id === id)!.titulo} lengua={lengua} />
                  </span>
                  <span className={estilos.nota}>{decirComoVa(deCadaUno.get(id)!, enElRepaso)}</span>
                  {esFlojo && (
                    <span>
                      <Insignia tono="aviso">De los que más te cuestan</Insignia>
                    </span>
                  )}
                </button>
                {respondidas > 0 && (
                  <div className={estilos.barra}>
                    <BarraDeProgreso
                      valor={acertadas}
                      total={respondidas}
                      etiqueta="Bien"
                      nombre={`Bien en el ${id}`}
                      cifra={`${acertadas} de ${respondidas}`}
                    />
                  </div>
                )}
                {esFlojo && fallos > 0 && (
                  <Boton tamano="sm" onClick={() => alPracticarFallos(id)}>
                    Practicar los fallos de este tema
                  </Boton>
                )}
              </li>
            );
          })}
        </ul>
        {consejo && (
          <div>
            <p className={estilos.frase}>{consejo.frase}</p>
            <p className={estilos.nota}>{consejo.deDonde}</p>
          </div>
        )}
      </div>
    </Losa>
  );
}

function explicarLaLista({ respondidas, flojos }: IndiceDeOposicion["analisis"]): string {
  if (respondidas === 0) {
    return "Cuando hagas tests, exámenes o supuestos, aquí verás cuánto aciertas de cada tema y cuáles te cuestan más.";
  }
  return flojos.length === 0
    ? `Contado de todo lo que has contestado (tests, exámenes, simulacros y supuestos). Cuando un tema tenga ${MINIMO_PARA_FLOJO} respuestas con algún fallo, se verá si es de los que más te cuestan.`
    : `Contado de todo lo que has contestado (tests, exámenes, simulacros y supuestos; lo que repites en «Practicar los fallos» no suma). Arriba, los que más te cuestan (con al menos ${MINIMO_PARA_FLOJO} respuestas).`;
}

function decirComoVa(
  { respondidas, acertadas, porcentaje, fallos }: IndiceDeOposicion["analisis"]["porTema"][number],
  enElRepaso: number,
): string {
  const alRepaso = enElRepaso > 0 && `${enElRepaso} en tu repaso`;
  if (respondidas === 0) return alRepaso ? `Sin contestar todavía · ${alRepaso}` : "Sin empezar";
  const quedan = fallos === 1 ? "te queda 1 fallada" : fallos > 1 && `te quedan ${fallos} falladas`;
  return [`Aciertas el ${porcentaje}\u00a0%: ${acertadas} de ${respondidas}`, alRepaso, quedan]
    .filter(Boolean)
    .join(" · ");
}
