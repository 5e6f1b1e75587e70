import { useEffect, useEffectEvent, useState } from "react";
import { Insignia } from "../../kit/index.ts";
import { formatearCuentaAtras } from "./textosDeLaSesion.ts";

interface Props {
  readonly fin: number;
  readonly alAcabarse: () => void;
}

/** Lo que queda del repaso corto. */
export function CuentaAtras({ fin, alAcabarse }: Props) {
  const [quedan, ponerQuedan] = useState(() => fin - Date.now());
  const mirar = useEffectEvent(() => {
    ponerQuedan(fin - Date.now());
    if (Date.now() >= fin) alAcabarse();
  });
  useEffect(() => {
    const reloj = setInterval(() => mirar(), 1000);
    return () => clearInterval(reloj);
  }, []);
  return (
    <Insignia icono="cronometro" tono={quedan < 60_000 ? "aviso" : "neutro"}>
      <span className="cifra">Quedan {formatearCuentaAtras(quedan)}</span>
    </Insignia>
  );
}
