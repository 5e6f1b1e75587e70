import { encuadresDePortada, estilosDePortada, tiposDeReloj } from "../../../comun/aspecto/aspecto.ts";
import { AlmacenDeLaPortada } from "../../almacenes/index.ts";
import {
  AlmacenDelAspecto,
  elegirEstiloDeReloj,
  EsferaDeReloj,
  estilosDeRelojDeTipo,
  Interruptor,
  leerEncuadre,
  Losa,
  posicionDeEncuadre,
} from "../../kit/index.ts";
import { elegirFotoDePortada, FotoEncuadrada } from "../../piezas/portada/index.ts";
import { GrupoDeOpciones } from "../GrupoDeOpciones.tsx";
import { ElegirFoto } from "./ElegirFoto.tsx";
import estilos from "./PortadaYReloj.module.css";

export function PortadaYReloj() {
  const forma = AlmacenDelAspecto(({ aspecto }) => aspecto.portada_estilo);
  return (
    <Losa
      ancla="ajuste-portada"
      titulo="Portada y reloj"
      ayudaDe="portada"
      pie="La portada es la franja de arriba del Centro de Control. La foto no sale de tu ordenador, ni en la copia de Drive."
    >
      <div className="columna-24">
        <Foto />
        <GrupoDeOpciones
          id="portada-estilo"
          titulo="Forma de la portada"
          opciones={estilosDePortada}
          actual={forma}
          alElegir={(clave) => void AlmacenDelAspecto.getState().ponerAspecto("portada_estilo", clave)}
        />
        <Reloj />
      </div>
    </Losa>
  );
}

function Foto() {
  const { url, imagen } = AlmacenDeLaPortada();
  const aspecto = AlmacenDelAspecto((estado) => estado.aspecto);
  const { ponerAspecto, ponerEncuadre } = AlmacenDelAspecto.getState();
  const encuadre = leerEncuadre(aspecto);
  // Si se ha movido a mano en la propia portada, no es ninguna de las tres.
  const aMano = encuadre.zoom !== 1 || encuadre.x !== 0.5;
  const parte = encuadresDePortada.find(({ clave }) => !aMano && posicionDeEncuadre[clave] === encuadre.y);

  const ensenar = async (clave: string) => {
    await ponerEncuadre({ x: 0.5, y: posicionDeEncuadre[clave]!, zoom: 1 });
    await ponerAspecto("portada_encuadre", clave);
  };
  return (
    <>
      <ElegirFoto
        titulo="Foto de la portada"
        nota="JPG o PNG, hasta 25 MB. Se guarda una copia reducida y sin los datos que la cámara guarda dentro. Encima, el saludo lleva un velo con la opacidad justa para leerse."
        hayFoto={url !== null}
        alElegir={elegirFotoDePortada}
        alQuitar={() => AlmacenDeLaPortada.getState().quitar()}
      >
        <div className={estilos.foto}>
          {url && imagen ? (
            <FotoEncuadrada url={url} encuadre={encuadre} alt="La foto de tu portada, en pequeño" />
          ) : url ? (
            "No se puede leer"
          ) : (
            "Sin foto"
          )}
        </div>
      </ElegirFoto>
      {url && (
        <>
          <Interruptor
            encendido={aspecto.portada_oculta === "1"}
            etiqueta="Ocultar la foto por ahora"
            pie="Se queda guardada: al apagarlo, vuelve a salir la misma."
            alCambiar={(oculta) => void ponerAspecto("portada_oculta", oculta ? "1" : "0")}
          />
          <GrupoDeOpciones
            id="portada-encuadre"
            titulo="Qué parte de la foto se ve"
            ayuda="Para colocarla al detalle, arrástrala en la propia portada: en el Centro de Control, «Editar portada» → «Encuadrar»."
            opciones={encuadresDePortada}
            actual={parte?.clave ?? null}
            alElegir={(clave) => void ensenar(clave)}
          />
        </>
      )}
    </>
  );
}

function Reloj() {
  const { reloj_portada: tipo, reloj_estilo } = AlmacenDelAspecto(({ aspecto }) => aspecto);
  const { ponerAspecto } = AlmacenDelAspecto.getState();
  const estilo = elegirEstiloDeReloj(tipo, reloj_estilo);

  const ponerReloj = async (elegido: string) => {
    await ponerAspecto("reloj_portada", elegido);
    await ponerAspecto("reloj_estilo", elegirEstiloDeReloj(elegido, reloj_estilo));
  };
  return (
    <>
      <GrupoDeOpciones
        id="reloj-portada"
        titulo="Reloj de la portada"
        ayuda="No es el cronómetro de arriba, que sólo sale mientras estudias."
        opciones={tiposDeReloj}
        actual={tipo}
        alElegir={(clave) => void ponerReloj(clave)}
      />
      {tipo !== "ninguno" && (
        <div className={estilos.estilo}>
          <GrupoDeOpciones
            id="reloj-estilo"
            titulo="Estilo"
            opciones={estilosDeRelojDeTipo(tipo)}
            actual={estilo}
            alElegir={(clave) => void ponerAspecto("reloj_estilo", clave)}
          />
          <EsferaDeReloj tipo={tipo} estilo={estilo} tam="muestra" />
        </div>
      )}
    </>
  );
}
