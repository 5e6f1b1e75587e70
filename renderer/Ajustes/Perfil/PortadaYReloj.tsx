import { estilosDePortada, tiposDeReloj } from "../../../comun/aspecto/aspecto.ts";
import { AlmacenDelAspecto, elegirEstiloDeReloj, EsferaDeReloj, estilosDeRelojDeTipo, Losa } from "../../kit/index.ts";
import { GrupoDeOpciones } from "../GrupoDeOpciones.tsx";
import comunes from "../losas.module.css";
import estilos from "./PortadaYReloj.module.css";

/** «Alta» deja más sitio a la foto, y sin foto es la banda. */
const formas = estilosDePortada.filter(({ clave }) => clave !== "alta");

export function PortadaYReloj() {
  const { portada_estilo: forma, reloj_portada: tipo, reloj_estilo } = AlmacenDelAspecto((estado) => estado.aspecto);
  const nombre = AlmacenDelAspecto((estado) => estado.nombre.trim());
  const { ponerAspecto } = AlmacenDelAspecto.getState();
  const estilo = elegirEstiloDeReloj(tipo, reloj_estilo);

  const ponerReloj = async (elegido: string) => {
    await ponerAspecto("reloj_portada", elegido);
    await ponerAspecto("reloj_estilo", elegirEstiloDeReloj(elegido, reloj_estilo));
  };
  return (
    <Losa
      ancla="ajuste-portada"
      titulo="Portada y reloj"
      ayudaDe="portada"
      pie="La portada es la franja de arriba del Centro de Control."
    >
      <div className={comunes.cuerpo}>
        <div className={estilos.muestra} data-forma={forma} aria-hidden="true">
          <span className={estilos.saludo}>Hola{nombre && `, ${nombre}`}</span>
          <EsferaDeReloj tipo={tipo} estilo={estilo} tam="galeria" />
        </div>
        <GrupoDeOpciones
          id="portada-estilo"
          titulo="Forma de la portada"
          opciones={formas}
          actual={forma === "alta" ? "banda" : forma}
          alElegir={(clave) => void ponerAspecto("portada_estilo", clave)}
        />
        <GrupoDeOpciones
          id="reloj-portada"
          titulo="Reloj de la portada"
          opciones={tiposDeReloj}
          actual={tipo}
          alElegir={(clave) => void ponerReloj(clave)}
        />
        {tipo !== "ninguno" && (
          <GrupoDeOpciones
            id="reloj-estilo"
            titulo="Estilo"
            opciones={estilosDeRelojDeTipo(tipo)}
            actual={estilo}
            alElegir={(clave) => void ponerAspecto("reloj_estilo", clave)}
          />
        )}
      </div>
    </Losa>
  );
}
