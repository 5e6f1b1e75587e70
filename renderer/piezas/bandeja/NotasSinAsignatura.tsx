import { useEffect, useRef } from "react";
import { EstadoDeCarga, Losa, usarCarga } from "../../kit/index.ts";
import { AlmacenDeLaBandeja } from "./almacenDeLaBandeja.ts";
import { AsignarNotaSuelta } from "./AsignarNotaSuelta.tsx";
import { cargarNotasSueltas } from "./notasSueltas.ts";

/** La losa del Centro de Control con lo mandado desde el móvil sin decir de qué era. */
export function NotasSinAsignatura() {
  const carga = usarCarga(cargarNotasSueltas);
  const esperando = AlmacenDeLaBandeja(({ recuento }) => recuento?.notasSinAsignatura);
  const antes = useRef(esperando);
  const { recargar } = carga;
  useEffect(() => {
    const cambia = antes.current !== undefined && esperando !== undefined && antes.current !== esperando;
    if (esperando !== undefined) antes.current = esperando;
    if (cambia) recargar();
  }, [esperando, recargar]);

  if (carga.fallo === null && !carga.datos?.notas.length) return null;
  return (
    <Losa
      nivel={3}
      titulo="Apuntado sin asignatura"
      ayuda="Lo que mandaste por Telegram sin decir de qué asignatura era. Ponle una y se va a su ficha; si no, se queda aquí."
    >
      <EstadoDeCarga carga={carga} alto={52}>
        {(sueltas) => <AsignarNotaSuelta {...sueltas} alColocar={recargar} />}
      </EstadoDeCarga>
    </Losa>
  );
}
