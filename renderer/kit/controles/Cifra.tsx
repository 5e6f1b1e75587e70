import type { ReactNode } from "react";
import estilos from "./Cifra.module.css";

interface PropsDeCifra {
  readonly rotulo: ReactNode;
  readonly valor: ReactNode;
  readonly pie?: ReactNode;
}

export function Cifra({ rotulo, valor, pie }: PropsDeCifra) {
  return (
    <div className={estilos.cifra}>
      <span className={estilos.rotulo}>{rotulo}</span>
      <span className={estilos.valor}>{typeof valor === "number" ? valor.toLocaleString("es") : valor}</span>
      {pie && <span className="nota">{pie}</span>}
    </div>
  );
}
