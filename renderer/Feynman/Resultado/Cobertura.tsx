import type { CoberturaDeSecciones } from "../../../bridge/contrato/feynman.ts";
import { Insignia, Losa } from "../../kit/index.ts";
import estilos from "../Feynman.module.css";

const COMO = {
  tocada: { rotulo: "Tocada", tono: "acento" },
  "no-sale": { rotulo: "No sale", tono: "neutro" },
  "no-se-puede-decir": { rotulo: "No se puede decir", tono: "neutro" },
} as const;

/** Qué apartados de los apuntes han salido. Sin base para decirlo, no se dice. */
export function Cobertura({ cobertura }: { readonly cobertura: CoberturaDeSecciones | null }) {
  const titulo = "Qué partes del tema has cubierto";
  if (!cobertura?.deCuantas) {
    return (
      <Losa titulo={titulo}>
        <p className="nota">
          {cobertura
            ? "No se puede decir qué partes has cubierto: las secciones de estos apuntes usan casi las mismas palabras, así que lo que digas no distingue una de otra. Contando palabras no hay forma de saberlo, y dar una cifra sería inventarla."
            : "No se puede decir qué partes has cubierto: no hay apuntes de este tema divididos en secciones con título. Repartir el tema en trozos inventados para pintar un mapa sería peor que no pintarlo."}
        </p>
      </Losa>
    );
  }
  const { secciones, tocadas, deCuantas, sinBase } = cobertura;
  return (
    <Losa titulo={titulo} pie={deDondeSale(sinBase)}>
      <p>
        Has tocado {tocadas} de {deCuantas}.
      </p>
      <ul className={estilos.secciones}>
        {secciones.map(({ titulo: seccion, como, dichos }, i) => (
          // oxlint-disable-next-line react/no-array-index-key -- dos apartados se pueden llamar igual, y no cambian de orden
          <li key={i}>
            <span>{seccion}</span>
            <Insignia tono={COMO[como].tono}>{COMO[como].rotulo}</Insignia>
            {dichos.length > 0 && <p className="nota">Dijiste: {dichos.join(", ")}</p>}
          </li>
        ))}
      </ul>
    </Losa>
  );
}

function deDondeSale(sinBase: number): string {
  const comoSeMiran =
    "Son las secciones de tus apuntes de este tema. Se miran por las palabras propias de cada una, en este ordenador y sin ninguna inteligencia.";
  if (sinBase === 0) return comoSeMiran;
  const [cuales, tienen] = sinBase === 1 ? ["1 sección", "tiene"] : [`${sinBase} secciones`, "tienen"];
  return `${comoSeMiran} De ${cuales} no se puede decir nada: no ${tienen} palabras propias suficientes.`;
}
