import { useEffect, useEffectEvent, useRef, useState } from "react";
import type { AlcanceDeTest, IndiceDeOposicion, TestPorAlcance } from "../../../bridge/contrato/oposiciones.ts";
import { type TamanoDeTest, tamanosDeTest } from "../../../comun/oposiciones/paquete.ts";
import { usarPeticionConFallo } from "../../almacenes/index.ts";
import { Boton, CampoDeSeleccion, Fallo, Losa, Pastillas } from "../../kit/index.ts";
import { Casilla, Plegable } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import type { PropsDePestana } from "../pestanas.ts";
import estilos from "../Oposiciones.module.css";
import { alcanceDeValor, opcionesDeAlcance, tituloDeAlcance, valorDeAlcance } from "./alcances.ts";
import { TestEnCurso } from "./TestEnCurso.tsx";

interface Props extends PropsDePestana {
  /** Lo que se ha pedido practicar desde otra pestaña: empieza solo. */
  readonly pedido: AlcanceDeTest | null;
  readonly alGuardar: (indice: IndiceDeOposicion) => void;
}

const TAMANOS = tamanosDeTest.map((valor) => ({ valor, titulo: String(valor) }));

export function Test({ indice, lengua, pedido, alGuardar }: Props) {
  const [alcance, ponerAlcance] = useState<AlcanceDeTest>(pedido ?? { que: "todo" });
  const [cuantas, ponerCuantas] = useState<TamanoDeTest>(pedido?.que === "fallos" ? 40 : 10);
  const [alFinal, ponerAlFinal] = useState(false);
  const [empezando, pedir, fallo] = usarPeticionConFallo();
  const [test, ponerTest] = useState<(TestPorAlcance & { readonly numero: number }) | null>(null);

  const empezar = async () => {
    const nuevo = await pedir(() => orvela.oposiciones.test({ clave: indice.clave, alcance, cuantas }));
    if (nuevo) ponerTest((anterior) => ({ ...nuevo, numero: (anterior?.numero ?? 0) + 1 }));
  };
  const atender = useEffectEvent(empezar);
  const atendido = useRef(pedido === null);
  useEffect(() => {
    if (atendido.current) return;
    atendido.current = true;
    void atender();
  }, []);

  if (test) {
    return (
      <TestEnCurso
        key={test.numero}
        test={test}
        clave={indice.clave}
        titulo={tituloDeAlcance(alcance, indice.temas, lengua)}
        lengua={lengua}
        alFinal={alFinal}
        alGuardar={alGuardar}
        empezandoOtro={empezando}
        fallo={fallo}
        alRepetir={() => void empezar()}
        alElegirOtro={() => ponerTest(null)}
      />
    );
  }
  return (
    <Losa titulo="Un test">
      <div className="columna-16">
        <div className={estilos.campos}>
          <CampoDeSeleccion
            etiqueta="De qué"
            opciones={opcionesDeAlcance(indice, lengua, alcance)}
            value={valorDeAlcance(alcance)}
            onChange={({ target }) => ponerAlcance(alcanceDeValor(target.value))}
          />
        </div>
        <Pastillas
          etiqueta="Cuántas preguntas"
          rotulo="Cuántas preguntas:"
          opciones={TAMANOS}
          elegida={cuantas}
          alElegir={ponerCuantas}
        />
        <Plegable titulo="Más opciones">
          <Casilla puesta={alFinal} alCambiar={ponerAlFinal}>
            Sin corregir hasta el final. Contestas todas y al acabar ves cuáles estaban bien, como en el examen.
          </Casilla>
        </Plegable>
        <div>
          <Boton variante="primario" tamano="lg" cargando={empezando} onClick={() => void empezar()}>
            Empezar el test
          </Boton>
        </div>
        <p className={estilos.nota}>
          {alFinal ? "Se corrige al acabar." : "Cada respuesta se corrige al momento."} Lo que falles irá a tu repaso.
        </p>
        <Fallo porque={fallo} />
      </div>
    </Losa>
  );
}
