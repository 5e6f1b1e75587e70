import { useRef, useState } from "react";
import type { Asignatura } from "../../../bridge/contrato/asignaturas.ts";
import type { ClaseDelHorario } from "../../../bridge/contrato/horario.ts";
import { diasDeLaSemana } from "../../../comun/tiempo/fechas.ts";
import { horaDeMinutos, MINUTOS_DE_UN_DIA, minutosDelDia } from "../../../comun/tiempo/horas.ts";
import { hacerConAviso, limpiarError, usarFormulario } from "../../almacenes/index.ts";
import { Boton, CampoDeSeleccion, CampoDeTexto, Fallo } from "../../kit/index.ts";
import { DialogoDeFormulario } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import estilosDeFormulario from "../../piezas/formularios.module.css";
import { PreguntaDelPie } from "../Evento/PreguntaDelPie.tsx";

interface Props {
  readonly abierto: boolean;
  /** Nada para una nueva. */
  readonly clase: ClaseDelHorario | null;
  readonly asignaturas: readonly Asignatura[];
  readonly alCerrar: () => void;
  /** Con las clases que coinciden con la guardada. */
  readonly alCambiar: (choca: readonly ClaseDelHorario[]) => Promise<void>;
}

interface Rato {
  readonly desde: string;
  readonly hasta: string;
}

const rellenar = (clase: ClaseDelHorario | null) => ({
  asignatura: String(clase?.asignatura_id ?? ""),
  dia: String(clase?.dia ?? 1),
  desde: clase?.desde ?? "09:00",
  hasta: clase?.hasta ?? "10:00",
  aula: clase?.aula ?? "",
});

/** Cambiar a qué hora empieza se lleva el final detrás, como en un evento. `antes` es lo que había al entrar en el campo. */
function moverElPrincipio(desde: string, antes: Rato): Partial<Rato> {
  const final = minutosDelDia(antes.hasta) + minutosDelDia(desde) - minutosDelDia(antes.desde);
  if ([desde, antes.desde, antes.hasta].includes("") || final >= MINUTOS_DE_UN_DIA) return { desde };
  return { desde, hasta: horaDeMinutos(final) };
}

export function DialogoDeClase({ abierto, clase, asignaturas, alCerrar, alCambiar }: Props) {
  const clave = `clase:${clase?.id ?? "nueva"}`;
  const [valores, cambiar, campo] = usarFormulario(clave, abierto, () => rellenar(clase));
  const { asignatura, dia, desde, hasta, aula } = valores;
  const alEntrar = useRef<Rato>(valores);
  const [pega, ponerPega] = useState<string | null>(null);
  const [preguntando, preguntar] = useState(false);

  const cerrar = () => {
    ponerPega(null);
    preguntar(false);
    alCerrar();
  };
  const guardar = async () => {
    if (asignatura === "") {
      ponerPega("Elige de qué asignatura es la clase.");
      return false;
    }
    const franja = { asignatura_id: Number(asignatura), dia: Number(dia), desde, hasta, aula: aula.trim() || null };
    try {
      const { choca } = await orvela.horario.guardar({ id: clase?.id ?? null, ...franja });
      await alCambiar(choca);
      return true;
    } catch (fallo) {
      ponerPega(limpiarError(fallo));
      return false;
    }
  };
  const quitar = async ({ id }: ClaseDelHorario) => {
    if (!(await hacerConAviso(() => orvela.horario.borrar(id)))) return;
    cerrar();
    await alCambiar([]);
  };

  return (
    <DialogoDeFormulario
      abierto={abierto}
      titulo={clase ? "Esta clase" : "Añadir una clase"}
      ayudaDe="horario"
      descripcion="Se repite todas las semanas. No se sube a Google."
      cancelar="Dejarlo"
      pregunta={
        clase &&
        preguntando && (
          <PreguntaDelPie
            texto="¿La quito de todas las semanas? No va a la papelera."
            no="No"
            si="Sí, quitarla"
            alDecirNo={() => preguntar(false)}
            alDecirSi={() => void quitar(clase)}
          />
        )
      }
      accion={
        clase && (
          <Boton variante="fantasma" icono="papelera" onClick={() => preguntar(true)}>
            Quitarla del horario
          </Boton>
        )
      }
      vale
      guardar={guardar}
      alCerrar={cerrar}
    >
      <CampoDeSeleccion
        etiqueta="Asignatura"
        opciones={[
          { valor: "", titulo: "Elige una..." },
          ...asignaturas.map(({ id, nombre }) => ({ valor: String(id), titulo: nombre })),
        ]}
        {...campo("asignatura")}
      />
      <CampoDeSeleccion
        etiqueta="Día"
        opciones={diasDeLaSemana.map((titulo, i) => ({ valor: String(i + 1), titulo }))}
        {...campo("dia")}
      />
      <div className={estilosDeFormulario.pareja}>
        <CampoDeTexto
          type="time"
          etiqueta="Empieza"
          value={desde}
          onFocus={() => (alEntrar.current = valores)}
          onChange={({ target: { value } }) => cambiar(moverElPrincipio(value, alEntrar.current))}
        />
        <CampoDeTexto type="time" etiqueta="Termina" {...campo("hasta")} />
      </div>
      <CampoDeTexto etiqueta="Aula" placeholder="Opcional" maxLength={60} {...campo("aula")} />
      <Fallo porque={pega} />
    </DialogoDeFormulario>
  );
}
