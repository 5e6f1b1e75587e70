import { usarLectura } from "../kit/index.ts";
import { orvela } from "../puente.ts";

const leerEstado = () => orvela.google.estado();

/** Donde se apunta algo, a quien tiene Google conectado: quien no, no tiene nada que saber. */
export const SubeAGoogle = ({ children }: { readonly children: string }) =>
  usarLectura(leerEstado).datos?.conectada ? <p className="nota">{children}</p> : null;
