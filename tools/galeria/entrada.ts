import "./puenteDeMentira.ts";

// Aparte y después: los almacenes toman el puente de la ventana en cuanto se cargan.
void import("./galeria.tsx");
