import { AlmacenDelCurso, AlmacenDeNavegacion, usarModulosEncendidos } from "../almacenes/index.ts";
import { ElegirCursoAbierto } from "../Estudios/Curso/ElegirCursoAbierto.tsx";
import { Boton, usarLectura } from "../kit/index.ts";
import { INTELIGENCIA_CONECTADA, ListaDePasos, PasoDeInicio, QUE_HACE_LA_INTELIGENCIA } from "./PasoDeInicio.tsx";
import { LoQuePreparas, OtrasFormasDeEmpezar } from "./SinNecesitarCurso.tsx";
import { orvela } from "../puente.ts";
import estilos from "./SinCurso.module.css";

const hayClave = () => orvela.ia.hayClave();

/** El Centro de Control habla siempre de un curso; mientras no hay ninguno abierto, dice cómo empezar. */
export function SinCurso() {
  const estudios = AlmacenDelCurso((curso) => curso.estudios);
  const abiertos = estudios.filter(({ cerrado_en }) => cerrado_en === null);
  const hayCerrados = abiertos.length < estudios.length;
  const preparaAlgo = usarModulosEncendidos().length > 0;
  const { datos: conectada } = usarLectura(hayClave);
  const { ir } = AlmacenDeNavegacion.getState();
  const aEstudios = (encargar: () => void) => () => {
    encargar();
    ir("estudios");
  };
  const { pedirAlta, ponerVista } = AlmacenDelCurso.getState();
  if (abiertos.length > 0) {
    return (
      <div className="columna-24">
        <ElegirCursoAbierto abiertos={abiertos} alDarDeAlta={aEstudios(pedirAlta)} />
      </div>
    );
  }
  return (
    <div className={estilos.columna}>
      <LoQuePreparas />
      <h2 className={estilos.titulo}>
        {hayCerrados ? "No tienes ningún curso abierto" : preparaAlgo ? "¿Estudias también un curso?" : "Para empezar"}
      </h2>
      <p className={estilos.texto}>
        {hayCerrados
          ? "Los que tenías están cerrados, en el Histórico, y ahí se pueden leer o reabrir. Para seguir estudiando, abre uno nuevo."
          : "ORVELA se organiza alrededor de un curso: tus asignaturas, su temario y tu material. Con eso hecho, esta pantalla te dirá cada día por dónde seguir."}
      </p>
      <ListaDePasos>
        <PasoDeInicio
          numero={1}
          titulo="Da de alta tu curso"
          texto="El nombre, las asignaturas y quién las da. Si alguien te ha pasado el curso en un fichero de ORVELA, con su temario y sus preguntas, se importa entero."
        >
          <Boton variante={preparaAlgo ? "secundario" : "primario"} icono="mas" onClick={aEstudios(pedirAlta)}>
            Dar de alta un curso
          </Boton>
          {hayCerrados ? (
            <Boton onClick={aEstudios(() => ponerVista("historico"))}>Ver el Histórico</Boton>
          ) : (
            <Boton onClick={() => ir("estudios")}>Importar uno de un fichero</Boton>
          )}
        </PasoDeInicio>
        <PasoDeInicio
          numero={2}
          titulo="Mete tu material"
          texto="Cuando tengas curso: arrastra tus PDF, Word o presentaciones a la Biblioteca. Entran sin preguntar nada y se leen solos."
          despues
        />
        <PasoDeInicio
          numero={3}
          titulo="Si quieres, conecta la inteligencia"
          texto={conectada ? INTELIGENCIA_CONECTADA : QUE_HACE_LA_INTELIGENCIA}
          hecho={conectada === true}
          despues={!conectada}
        />
      </ListaDePasos>
      {!preparaAlgo && <OtrasFormasDeEmpezar />}
    </div>
  );
}
