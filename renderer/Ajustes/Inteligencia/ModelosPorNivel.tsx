/*
 * Shows which model the provider uses at each level and lets it be changed. It starts as a plain
 * list to read; once the provider has been asked for its models, the list turns into one selector
 * per level. A name can also be typed by hand, and that one goes to the "medio" level. Both ways
 * end in poner, and the models on view come from the modelos prop, not from a copy kept here.
 */
import { type FormEvent, useState } from "react";
import type { ModeloDisponible, ModelosPorNivel as Modelos, ProveedorIa } from "../../../bridge/contrato/ia.ts";
import { correFuera } from "../../../comun/inteligencia/modelosDeOllama.ts";
import { type NivelIa, NIVELES_IA } from "../../../comun/inteligencia/niveles.ts";
import { usarPeticionConFallo } from "../../almacenes/index.ts";
import { Boton, CampoDeSeleccion, CampoDeTexto } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { Alerta } from "../Alerta.tsx";
import comunes from "../losas.module.css";
import estilos from "./ProveedorDeIA.module.css";
import { NOMBRES_DE_NIVELES } from "./rotulosDeIA.ts";
import type { Inteligencia } from "./usarInteligencia.ts";

interface Props extends Pick<Inteligencia, "cambiar"> {
  readonly ficha: ProveedorIa;
  readonly modelos: Modelos;
}

/** Con qué modelo trabaja el proveedor en cada nivel. */
export function ModelosPorNivel({ ficha, modelos, cambiar }: Props) {
  // Null means that there is no answer yet and keeps the list to read. An empty array does count
  // as an answer: the selectors appear, each offering just the model already in place.
  const [disponibles, ponerDisponibles] = useState<readonly ModeloDisponible[] | null>(null);
  const [preguntando, pedir, fallo] = usarPeticionConFallo();
  const [exacto, escribirExacto] = useState("");

  const preguntar = async () => {
    const llegados = await pedir(orvela.ia.modelosDisponibles);
    // When no list arrives, the one obtained earlier stays in use, and the reason is shown through
    // fallo.
    if (llegados) ponerDisponibles(llegados);
  };
  // Gives back what cambiar resolves to, which ponerExacto needs in order to know whether the
  // field may be emptied.
  const poner = (nivel: NivelIa, modelo: string) =>
    cambiar(() => orvela.ia.ponerModelo({ proveedor: ficha.clave, nivel, modelo }));
  // Sending the form passes the event and leaving the field passes nothing, hence the optional
  // parameter. The default action is cancelled before any await, because afterwards the browser
  // would already have sent the form.
  const ponerExacto = async (suceso?: FormEvent) => {
    suceso?.preventDefault();
    // Text made only of spaces does nothing, and " llama3 " is saved as "llama3". The field is
    // emptied only if the change went through, so a refused name stays there to be corrected; once
    // it is empty, leaving the field does not save again.
    if (exacto.trim() !== "" && (await poner("medio", exacto.trim()))) escribirExacto("");
  };

  // Each selector's options are built with its current model included, so its value matches one of
  // them even if the provider no longer lists it. The notice about models that run elsewhere looks
  // at the ones in place at each level, not at the ones on offer: a single one is enough, and only
  // when the provider is ollama.
  return (
    <div role="group" aria-labelledby="tit-modelos-por-nivel" className={comunes.grupo}>
      <div className="fila">
        <h3 id="tit-modelos-por-nivel" className={comunes.titulo}>
          Con qué modelos trabaja
        </h3>
        <Boton variante="fantasma" tamano="sm" cargando={preguntando} onClick={() => void preguntar()}>
          Ver los que tiene ahora
        </Boton>
      </div>
      {fallo !== null && <Alerta>{fallo}</Alerta>}
      {disponibles ? (
        <div className={estilos.niveles}>
          {NIVELES_IA.map((nivel) => (
            <CampoDeSeleccion
              key={nivel}
              etiqueta={NOMBRES_DE_NIVELES[nivel]}
              opciones={opcionesDeModelo(disponibles, modelos[nivel])}
              value={modelos[nivel]}
              onChange={({ currentTarget }) => void poner(nivel, currentTarget.value)}
            />
          ))}
        </div>
      ) : (
        <dl className={estilos.niveles}>
          {NIVELES_IA.map((nivel) => (
            <div key={nivel} className={estilos.nivel}>
              <dt>{NOMBRES_DE_NIVELES[nivel]}</dt>
              <dd>{modelos[nivel]}</dd>
            </div>
          ))}
        </dl>
      )}
      {ficha.clave === "ollama" && Object.values(modelos).some(correFuera) && (
        <p className={estilos.ojo}>
          Los modelos que acaban en «cloud» no corren en tu ordenador, sino en los servidores de Ollama: lo que se les
          manda sale de aquí.
        </p>
      )}
      <form className={estilos.clave} onSubmit={(suceso) => void ponerExacto(suceso)}>
        <CampoDeTexto
          etiqueta="O escribe el nombre exacto"
          placeholder={ficha.modelos.medio}
          ayuda="Se guarda como «el de diario»."
          autoComplete="off"
          spellCheck={false}
          value={exacto}
          onChange={({ currentTarget }) => escribirExacto(currentTarget.value)}
          onBlur={() => void ponerExacto()}
        />
      </form>
      <p className={comunes.nota}>
        Los nombres se los preguntamos a {ficha.nombre}
        {ficha.formato && " con tu clave"}, no vienen dentro de ORVELA: cambian cada pocos meses y así no hay que
        esperar a una actualización.
      </p>
    </div>
  );
}

/** El que está puesto sale siempre, también si el proveedor ya no lo ofrece. */
const opcionesDeModelo = (disponibles: readonly ModeloDisponible[], puesto: string) => [
  ...(disponibles.some(({ id }) => id === puesto) ? [] : [{ valor: puesto, titulo: `${puesto} (el que tienes)` }]),
  ...disponibles.map(({ id }) => ({ valor: id, titulo: id })),
];
