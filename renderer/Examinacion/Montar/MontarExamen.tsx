import type { PeticionDeExamen } from "../../../bridge/contrato/examenes.ts";
import { PESO_MINIMO, PESO_SIN_DATOS, RESPUESTAS_PARA_DOMINIO } from "../../../comun/examen/limites.ts";
import { escribirSinCeros } from "../../../comun/texto/numeros.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { AlmacenDeHoy, AlmacenDelCurso } from "../../almacenes/index.ts";
import { Boton, CampoDeSeleccion, CampoDeTexto, Dialogo, usarLectura } from "../../kit/index.ts";
import formularios from "../../piezas/formularios.module.css";
import { orvela } from "../../puente.ts";
import { ComoElOficial } from "./ComoElOficial.tsx";
import {
  acotar,
  type Eleccion,
  escribirAcotado,
  escribirCuantas,
  MINUTOS_MAXIMOS,
  pedirExamen,
  PREGUNTAS_MAXIMAS,
  sinElOficial,
  titularExamen,
} from "./eleccion.ts";
import { GuardarElDeVerdad } from "./GuardarElDeVerdad.tsx";
import estilos from "./MontarExamen.module.css";
import { ModoDelExamen } from "./ModoDelExamen.tsx";
import { PlanDeReparto } from "./PlanDeReparto.tsx";
import { ReglasDelExamen } from "./ReglasDelExamen.tsx";
import { TemasDelExamen } from "./TemasDelExamen.tsx";
import { usarLoQueHay } from "./usarLoQueHay.ts";
import { usarParteEnIngles } from "./usarParteEnIngles.ts";

interface Props {
  readonly abierto: boolean;
  readonly montando: boolean;
  readonly eleccion: Eleccion;
  readonly alElegir: (eleccion: Eleccion) => void;
  readonly alCerrar: () => void;
  readonly alMontar: (peticion: PeticionDeExamen) => void;
}

const REPARTOS = [
  { valor: "igual", titulo: "Por igual", ayuda: "Una de cada tema por vuelta, hasta llenar." },
  {
    valor: "flaquezas",
    titulo: "Según lo que fallo",
    ayuda: `Más de lo que fallas. Cada tema pesa 1 menos su parte de aciertos, y nunca menos de ${escribirSinCeros(PESO_MINIMO)}; un tema con menos de ${RESPUESTAS_PARA_DOMINIO} respuestas pesa ${escribirSinCeros(PESO_SIN_DATOS)}. Si caben, sale al menos una de cada tema.`,
  },
] as const;

const leerRadar = () => orvela.examenes.radar();

export function MontarExamen({ abierto, montando, eleccion: elegido, alElegir, alCerrar, alMontar }: Props) {
  const asignaturas = AlmacenDelCurso((curso) => curso.asignaturas);
  const hoy = AlmacenDeHoy((dia) => dia.hoy);
  const [ingles, elegirIngles] = usarParteEnIngles(abierto);
  const { datos: radar } = usarLectura(abierto ? leerRadar : null);
  const { temas, disponibles, formato, modelos, releerFormato } = usarLoQueHay(abierto, elegido);
  const eleccion = modelos && !formato ? sinElOficial(elegido) : elegido;
  const { asignaturaId, marcados, reparto, conTiempo } = eleccion;
  const asignatura = asignaturas.find(({ id }) => id === asignaturaId)?.nombre ?? null;
  const contexto = { asignatura, temas, hoy };
  const escritas = escribirCuantas(eleccion, disponibles);
  const cuantas = acotar(escritas, PREGUNTAS_MAXIMAS);
  const faltan = disponibles !== null && disponibles < cuantas;

  const cambiar = (cambios: Partial<Eleccion>) => alElegir({ ...eleccion, ...cambios });
  const cerrar = () => {
    cambiar({ comoElOficial: false });
    alCerrar();
  };
  const empezar = () => {
    alMontar(pedirExamen({ ...eleccion, cuantas: escritas }, contexto, ingles));
    cerrar();
  };

  return (
    <Dialogo
      abierto={abierto}
      titulo="Montar un examen"
      ayudaDe="examinacion-montar"
      alCerrar={cerrar}
      pie={
        <>
          {faltan && (
            <p role="alert" className={`nota ${estilos.porQueNo}`}>
              {decirCuantasHay(disponibles)}
            </p>
          )}
          <Boton variante="fantasma" onClick={cerrar}>
            Dejarlo
          </Boton>
          <Boton
            variante="primario"
            icono="examinacion"
            cargando={montando}
            disabled={disponibles === null || faltan}
            onClick={empezar}
          >
            Empezar
          </Boton>
        </>
      }
    >
      <div className={formularios.formulario} data-crece>
        <CampoDeSeleccion
          etiqueta="Asignatura"
          ayuda="De todas las asignaturas también vale."
          opciones={[
            { valor: "", titulo: "Todas" },
            ...asignaturas.map(({ id, nombre }) => ({ valor: String(id), titulo: nombre })),
          ]}
          value={asignaturaId ?? ""}
          onChange={({ target }) =>
            alElegir({ ...sinElOficial(eleccion), asignaturaId: Number(target.value) || null, marcados: [] })
          }
        />
        {asignaturaId !== null && temas.length > 0 && (
          <TemasDelExamen
            temas={temas}
            radar={radar}
            marcados={marcados}
            alMarcar={(nuevos) => cambiar({ marcados: nuevos })}
          />
        )}
        {formato && <ComoElOficial formato={formato} eleccion={eleccion} alElegir={alElegir} />}
        <CampoDeSeleccion
          etiqueta="Reparto entre temas"
          ayuda={REPARTOS.find(({ valor }) => valor === reparto)?.ayuda}
          opciones={REPARTOS}
          value={reparto}
          onChange={({ target }) => cambiar({ reparto: target.value as Eleccion["reparto"] })}
        />
        {reparto === "flaquezas" && (
          <PlanDeReparto abierto={abierto} asignaturaId={asignaturaId} temas={marcados} cuantas={cuantas} />
        )}
        <ModoDelExamen eleccion={eleccion} alCambiar={cambiar} ingles={ingles} alElegirIngles={elegirIngles} />
        <div className={formularios.pareja}>
          <CampoDeTexto
            etiqueta="Cuántas preguntas"
            inputMode="numeric"
            value={escritas}
            onChange={({ target }) => cambiar({ cuantas: target.value, comoElOficial: false })}
            onBlur={() =>
              eleccion.cuantas !== null && cambiar({ cuantas: escribirAcotado(escritas, PREGUNTAS_MAXIMAS) })
            }
          />
          <div className={estilos.tiempo}>
            <Boton
              icono="cronometro"
              activo={conTiempo}
              onClick={() => cambiar({ conTiempo: !conTiempo, comoElOficial: false })}
            >
              Con tiempo
            </Boton>
            {conTiempo && (
              <CampoDeTexto
                etiqueta="Minutos"
                inputMode="numeric"
                value={eleccion.minutos}
                onChange={({ target }) => cambiar({ minutos: target.value, comoElOficial: false })}
                onBlur={({ target }) => cambiar({ minutos: escribirAcotado(target.value, MINUTOS_MAXIMOS) })}
              />
            )}
          </div>
        </div>
        <ReglasDelExamen eleccion={eleccion} formato={formato} alCambiar={cambiar} />
        {modelos && (
          <GuardarElDeVerdad
            eleccion={eleccion}
            cuantas={escritas}
            asignatura={asignatura}
            modelos={modelos}
            formato={formato}
            alGuardar={releerFormato}
          />
        )}
        <p className="nota">Se va a llamar «{titularExamen(eleccion, contexto)}».</p>
      </div>
    </Dialogo>
  );
}

/** Desde el calendario se llega también sin ninguna, y «sólo hay 0» no dice de dónde salen. */
const decirCuantasHay = (disponibles: number) =>
  disponibles === 0
    ? "Todavía no hay preguntas de lo que has elegido. Se hacen desde un apunte, en «Banco de preguntas»."
    : `Sólo hay ${contar(disponibles, "pregunta", "preguntas")} para lo que has elegido.`;
