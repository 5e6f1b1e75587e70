import { AlmacenDelAspecto } from "../../kit/index.ts";
import estilos from "./PerfilDeLaBarra.module.css";

export function PerfilDeLaBarra() {
  const nombre = AlmacenDelAspecto((aspecto) => aspecto.nombre.trim());
  const foto = AlmacenDelAspecto((aspecto) => aspecto.foto);
  if (!nombre && !foto) return null;
  return (
    <div className={estilos.perfil}>
      {foto && <img className={estilos.foto} src={foto} alt="" />}
      <span className={estilos.nombre}>{nombre}</span>
    </div>
  );
}
