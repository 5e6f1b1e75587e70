// Qué hacer con el tiempo que hay: hoy, esta semana y ahora mismo. Y los avisos del escritorio que lo recuerdan.
export { arrancarAvisos, pararAvisos } from "./recordatorios.ts";
