export const diasDeTareasAdelante = 7;
export const diasHastaLoProximo = 60;
export const diasDeTareasVencidas = 30;
export const diasDeEstaSemana = 7;
