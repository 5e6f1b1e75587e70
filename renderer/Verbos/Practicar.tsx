import { useEffect, useRef, useState } from "react";
import type { CorreccionDeVerbos, EjercicioDeVerbos } from "../../bridge/contrato/verbos.ts";
import { usarPeticion } from "../almacenes/index.ts";
import { type PracticaHecha, resumirPractica } from "./frases.ts";
import type { LenguaDeVerbos } from "../../comun/verbos/lenguas.ts";
import { Boton, Losa } from "../kit/index.ts";
import { usarCierreDiferido } from "../piezas/usarCierreDiferido.ts";
import { EjercicioEnCurso } from "../piezas/verbos/index.ts";
import { orvela } from "../puente.ts";
import { DE_SALIDA, type Eleccion, ElegirLaPractica } from "./ElegirLaPractica.tsx";

interface Tanda {
  readonly ejercicios: readonly EjercicioDeVerbos[];
  readonly va: number;
  readonly contestado: boolean;
  readonly cuenta: PracticaHecha;
}

const SIN_HACER: PracticaHecha = { hechos: 0, bien: 0, nuevasAlRepaso: 0, yaEstaban: 0 };

export function Practicar({ lengua }: { readonly lengua: LenguaDeVerbos }) {
  const [eleccion, elegir] = useState<Eleccion>(DE_SALIDA);
  const [tanda, ponerTanda] = useState<Tanda | null>(null);
  const [numero, ponerNumero] = useState(0);
  const [ocupado, pedir] = usarPeticion();
  usarCierreDiferido(() => orvela.verbos.terminar().catch(() => {}));

  const empezar = async () => {
    const ejercicios = await pedir(() => orvela.verbos.practicar({ lengua, ...eleccion }));
    if (!ejercicios) return;
    ponerTanda({ ejercicios, va: 0, contestado: false, cuenta: SIN_HACER });
    ponerNumero(numero + 1);
  };

  if (!tanda) {
    return (
      <ElegirLaPractica eleccion={eleccion} alElegir={elegir} ocupado={ocupado} alEmpezar={() => void empezar()} />
    );
  }
  const dejarlo = () => ponerTanda(null);
  const ejercicio = tanda.ejercicios[tanda.va];
  if (!ejercicio) {
    return <FinDeLaTanda {...tanda} ocupado={ocupado} alRepetir={() => void empezar()} alCambiar={dejarlo} />;
  }
  return (
    <EnCurso
      key={`${numero}:${tanda.va}`}
      tanda={tanda}
      ejercicio={ejercicio}
      alCorregir={(correccion) => ponerTanda((ahora) => apuntar(ahora, tanda, correccion))}
      alSeguir={() => ponerTanda({ ...tanda, va: tanda.va + 1, contestado: false })}
      alDejarlo={dejarlo}
    />
  );
}

/** Mientras se corregía se ha podido saltar el ejercicio, o dejarlo: la corrección cuenta, pero no devuelve a él. */
function apuntar(ahora: Tanda | null, { ejercicios, va }: Tanda, correccion: CorreccionDeVerbos): Tanda | null {
  if (ahora?.ejercicios !== ejercicios) return ahora;
  return { ...ahora, contestado: ahora.contestado || ahora.va === va, cuenta: sumar(ahora.cuenta, correccion) };
}

const sumar = (cuenta: PracticaHecha, { veredicto, alRepaso }: CorreccionDeVerbos): PracticaHecha => ({
  hechos: cuenta.hechos + 1,
  bien: cuenta.bien + Number(veredicto === "bien"),
  nuevasAlRepaso: cuenta.nuevasAlRepaso + Number(alRepaso === "nueva"),
  yaEstaban: cuenta.yaEstaban + Number(alRepaso === "ya_estaba"),
});

interface PropsDeEnCurso {
  readonly tanda: Tanda;
  readonly ejercicio: EjercicioDeVerbos;
  readonly alCorregir: (correccion: CorreccionDeVerbos) => void;
  readonly alSeguir: () => void;
  readonly alDejarlo: () => void;
}

function EnCurso({
  tanda: { ejercicios, va, contestado },
  ejercicio,
  alCorregir,
  alSeguir,
  alDejarlo,
}: PropsDeEnCurso) {
  const siguiente = useRef<HTMLButtonElement>(null);
  // Intro comprueba, e Intro otra vez pasa al siguiente.
  useEffect(() => {
    if (contestado) siguiente.current?.focus();
  }, [contestado]);
  return (
    <Losa titulo={`Ejercicio ${va + 1} de ${ejercicios.length}`}>
      <div className="columna-16">
        <EjercicioEnCurso ejercicio={ejercicio} donde="practica" conIa alCorregir={alCorregir} />
        <div className="fila">
          {contestado ? (
            <Boton ref={siguiente} variante="primario" onClick={alSeguir}>
              {va + 1 < ejercicios.length ? "Siguiente" : "Terminar"}
            </Boton>
          ) : (
            <Boton onClick={alSeguir}>Saltar</Boton>
          )}
          <Boton variante="fantasma" onClick={alDejarlo}>
            Dejarlo aquí
          </Boton>
        </div>
      </div>
    </Losa>
  );
}

interface PropsDelFin extends Pick<Tanda, "ejercicios" | "cuenta"> {
  readonly ocupado: boolean;
  readonly alRepetir: () => void;
  readonly alCambiar: () => void;
}

function FinDeLaTanda({ ejercicios, cuenta, ocupado, alRepetir, alCambiar }: PropsDelFin) {
  const otra = useRef<HTMLButtonElement>(null);
  useEffect(() => otra.current?.focus(), []);
  const vacia = ejercicios.length === 0;
  return (
    <Losa titulo={vacia ? "No ha salido ningún ejercicio" : "Hecho"}>
      <div className="columna-16">
        <p role="status">
          {vacia
            ? "Con ese nivel y esos tipos el generador no tiene ejercicios en esta lengua. Prueba con otros tipos."
            : resumirPractica(cuenta)}
        </p>
        <div className="fila">
          <Boton ref={otra} variante="primario" cargando={ocupado} onClick={alRepetir}>
            Otra tanda
          </Boton>
          <Boton onClick={alCambiar}>Cambiar el nivel o los tipos</Boton>
        </div>
      </div>
    </Losa>
  );
}
