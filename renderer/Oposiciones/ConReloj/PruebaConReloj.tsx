import { useEffect, useState } from "react";
import type { BorradorDeOposicion, PruebaDeOposicion } from "../../../bridge/contrato/oposiciones.ts";
import type { LenguaDeOposicion } from "../../../comun/oposiciones/paquete.ts";
import { consejoDeBlanco, opcionesMasHabituales } from "../../../comun/oposiciones/penalizacion.ts";
import { AntesDeEmpezar } from "./AntesDeEmpezar.tsx";
import { crearPruebaEnMarcha } from "./pruebaEnMarcha.ts";
import { ResultadoDeLaPrueba } from "./ResultadoDeLaPrueba.tsx";
import type { Salida } from "./salida.ts";
import { SalaDeLaPrueba } from "./SalaDeLaPrueba.tsx";
import { usarGuardado } from "./usarGuardado.ts";

interface Props {
  readonly clave: string;
  readonly prueba: PruebaDeOposicion;
  /** Con uno, sigue donde se dejó. */
  readonly borrador: BorradorDeOposicion | null;
  readonly lengua: LenguaDeOposicion;
  readonly aLaVista: boolean;
  readonly repetir: Salida;
  readonly volver: Salida;
  readonly alEntregar: () => void;
}

/** Un examen como el día del examen: sin corregir nada hasta entregar, y guardando siempre por dónde va. */
export function PruebaConReloj({ clave, prueba, borrador, lengua, aLaVista, repetir, volver, alEntregar }: Props) {
  const [{ usarPrueba, usarSegundos }] = useState(() => crearPruebaEnMarcha({ clave, prueba, borrador, alEntregar }));
  const enMarcha = usarPrueba();
  const { fase, enPausa, seAcabo, correr, entregarSola } = enMarcha;
  const haciendo = fase === "haciendo";

  const corre = haciendo && !enPausa && !seAcabo;
  useEffect(() => (corre ? correr() : undefined), [corre, correr]);
  useEffect(() => {
    if (haciendo && seAcabo) entregarSola();
  }, [haciendo, seAcabo, entregarSola]);
  usarGuardado({
    titulo: prueba.titulo,
    haciendo,
    guardar: enMarcha.guardar,
    llevado: [enMarcha.i, enMarcha.elegidas, enMarcha.marcadas, enPausa, enMarcha.conPausas],
  });

  const opciones = opcionesMasHabituales(prueba.preguntas.map((pregunta) => pregunta.opciones.length));
  const consejo = consejoDeBlanco(prueba.penalizacion, opciones);
  if (fase === "antes") {
    return <AntesDeEmpezar prueba={prueba} consejo={consejo} alEmpezar={enMarcha.empezar} volver={volver} />;
  }
  if (enMarcha.corregido) {
    return (
      <ResultadoDeLaPrueba
        prueba={prueba}
        corregido={enMarcha.corregido}
        lengua={lengua}
        consejo={consejo}
        porTiempo={enMarcha.porTiempo}
        conPausas={enMarcha.conPausas}
        repetir={repetir}
        volver={volver}
      />
    );
  }
  return (
    <SalaDeLaPrueba
      prueba={prueba}
      enMarcha={enMarcha}
      usarSegundos={usarSegundos}
      lengua={lengua}
      aLaVista={aLaVista}
    />
  );
}
