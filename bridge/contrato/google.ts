import { porConstruir } from "../canal.ts";

export const google = {
  estado: porConstruir("google:estado"),
  cliente: porConstruir("google:cliente"),
  conectar: porConstruir("google:conectar"),
  desconectar: porConstruir("google:desconectar"),
  sincronizar: porConstruir("google:sincronizar"),
  sincronizarSiToca: porConstruir("google:sincronizar-si-toca"),
  copiar: porConstruir("google:copiar"),
  copiaAutomatica: porConstruir("google:copia-automatica"),
  calendarioAutomatico: porConstruir("google:calendario-automatico"),
  listarDrive: porConstruir("google:listar-drive"),
  importarDrive: porConstruir("google:importar-drive"),
  mediosDeLaCopia: porConstruir("google:medios-de-la-copia"),
  ponerMediosEnLaCopia: porConstruir("google:medios-en-la-copia"),
  ponerTopeDeLosMedios: porConstruir("google:tope-de-los-medios"),
  traerLosMedios: porConstruir("google:traer-los-medios"),
  subirMaterial: porConstruir("google:subir-material"),
};
