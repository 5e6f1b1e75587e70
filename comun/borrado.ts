import { IDENTIDAD } from "./identidad.ts";

export const DIAS_DE_PAPELERA = 180;
export const FRASE_DE_LA_PAPELERA = `Lo tienes ${DIAS_DE_PAPELERA} días en Ajustes → Sistema → Papelera.`;
export const fraseDeBorrarTodo = `Borrar todo lo de ${IDENTIDAD.nombre}`;
export const fraseDeBorrarHistorial = "BORRAR EL HISTORIAL";
export const DIAS_DE_LA_COPIA_FINAL = 30;
/** El fichero que está en la carpeta de datos mientras se borra todo. */
export const MARCA_DE_BORRAR_TODO = "borrando-todo";
