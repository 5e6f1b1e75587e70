export const AYUDA_EN_CRISIS = {
  texto: "Lo que cuentas importa, y no tienes por qué pasarlo en soledad.",
  telefonoTexto: "Puedes llamar al 024: es gratuito, confidencial y atiende a cualquier hora.",
  emergenciasTexto: "Si hay peligro ahora mismo, llama al 112.",
} as const;
