export { DialogoDeBusqueda } from "./DialogoDeBusqueda.tsx";
export { TrozoMarcado } from "./TrozoMarcado.tsx";
