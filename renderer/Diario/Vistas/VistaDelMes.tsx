import { useCallback } from "react";
import { AlmacenDeNavegacion, hacerConAviso, traerDelDiario } from "../../almacenes/index.ts";
import { Boton, Losa } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { CruceConElEstudio } from "../CruceConElEstudio.tsx";
import { PortadaDelMes, SelectorDePortadaDelMes } from "../Cuaderno/PortadaDelMes.tsx";
import type { Cuaderno } from "../Cuaderno/usarCuaderno.ts";
import { EditorDelDia } from "../Dia/EditorDelDia.tsx";
import { claveDelMes, type Mes, mesVecino, tituloDelMes } from "../meses.ts";
import { preguntaDelDia } from "../preguntaDelDia.ts";
import { DiasDelMes } from "./DiasDelMes.tsx";
import { usarMarcas } from "./usarMarcas.ts";
import estilos from "./Vistas.module.css";

interface Props {
  readonly hoy: string;
  readonly conPreguntas: boolean;
  readonly alCambiarPreguntas: (si: boolean) => void;
  readonly dia: string;
  readonly alElegirDia: (dia: string) => void;
  readonly mes: Mes;
  readonly alCambiarDeMes: (mes: Mes) => void;
  readonly cuaderno: Cuaderno;
}

export function VistaDelMes(props: Props) {
  const { hoy, conPreguntas, alCambiarPreguntas, dia, alElegirDia, mes, alCambiarDeMes, cuaderno } = props;
  const { aspecto, portadas, ponerPortada } = cuaderno;
  const clave = claveDelMes(mes);
  const portada = portadas[clave] ?? "ninguna";
  const { marcas, recargar } = usarMarcas(useCallback(() => orvela.diario.mes(mes), [mes]));

  const cambiarPreguntas = async () => {
    if (await hacerConAviso(() => orvela.diario.preguntas(!conPreguntas))) alCambiarPreguntas(!conPreguntas);
  };
  const comentar = (texto: string) => {
    traerDelDiario(texto);
    AlmacenDeNavegacion.getState().ir("orvela", "escribir");
  };
  const titulo = tituloDelMes(mes);
  return (
    <div className="columna-16">
      <div className={estilos.columnas}>
        <Losa className={estilos.calendario}>
          <PortadaDelMes portada={portada} titulo={titulo} />
          <div className={estilos.navegar}>
            <Boton
              variante="fantasma"
              tamano="sm"
              icono="izquierda"
              aria-label="Mes anterior"
              onClick={() => alCambiarDeMes(mesVecino(mes, -1))}
            />
            <h2 aria-live="polite">{titulo}</h2>
            <Boton
              variante="fantasma"
              tamano="sm"
              icono="derecha"
              aria-label="Mes siguiente"
              onClick={() => alCambiarDeMes(mesVecino(mes, 1))}
            />
          </div>
          <DiasDelMes mes={mes} marcas={marcas} hoy={hoy} elegido={dia} alElegir={alElegirDia} />
          <div className={estilos.alPie}>
            {dia !== hoy && (
              <Boton tamano="sm" onClick={() => alElegirDia(hoy)}>
                Ir a hoy
              </Boton>
            )}
            <SelectorDePortadaDelMes key={clave} actual={portada} alElegir={(nueva) => ponerPortada(clave, nueva)} />
          </div>
        </Losa>
        <EditorDelDia
          key={dia}
          fecha={dia}
          esHoy={dia === hoy}
          pregunta={conPreguntas ? preguntaDelDia(dia) : null}
          aspecto={aspecto}
          alGuardar={() => void recargar()}
          alComentar={comentar}
        />
      </div>
      <p className={estilos.nota}>
        {conPreguntas
          ? "Encima de un día en blanco sale una pregunta para empezar. "
          : "La pregunta para empezar está apagada. "}
        <button type="button" className="enlace" onClick={() => void cambiarPreguntas()}>
          {conPreguntas ? "No mostrarla" : "Volver a mostrarla"}
        </button>
      </p>
      <CruceConElEstudio />
    </div>
  );
}
