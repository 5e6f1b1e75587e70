import { hayFuentes } from "../../anfitrion/index.ts";

const SITIOS = {
  cuentas: "https://accounts.google.com",
  permisos: "https://oauth2.googleapis.com",
  api: "https://www.googleapis.com",
} as const;

/** Las pruebas ponen en `ORVELA_GOOGLE` un Google suyo, que atiende las mismas rutas. */
export const direccionDeGoogle = (sitio: keyof typeof SITIOS, ruta: string): string =>
  ((hayFuentes() && process.env["ORVELA_GOOGLE"]) || SITIOS[sitio]) + ruta;
