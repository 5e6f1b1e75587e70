import { escribirSinCeros } from "../../../../comun/texto/numeros.ts";
import { Losa } from "../../../kit/index.ts";
import { ListaDeDatos } from "./ListaDeDatos.tsx";
import estilos from "./Resumen.module.css";
import type { PropsDelResumen } from "./propsDelResumen.ts";

const AYUDA = "Cuánto pesa el examen y cuánto las prácticas en la nota final.";

const escribirPeso = (peso: number | null) => (peso === null ? "—" : `${escribirSinCeros(peso)}\u00a0%`);

export const ComoSeAprueba = ({ asignatura }: Pick<PropsDelResumen, "asignatura">) => (
  <Losa titulo="Cómo se aprueba" nivel={3} ayuda={AYUDA} className={estilos.losa}>
    <ListaDeDatos
      datos={{
        Examen: escribirPeso(asignatura.peso_examen),
        Prácticas: escribirPeso(asignatura.peso_practicas),
        "Nota mínima": escribirSinCeros(asignatura.nota_minima),
        Objetivo: asignatura.objetivo_nota === null ? "Sin marcar" : escribirSinCeros(asignatura.objetivo_nota),
      }}
    />
  </Losa>
);
