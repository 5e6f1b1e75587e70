import { IDENTIDAD } from "../../../comun/identidad.ts";
import { EL_MATERIAL_NO_MANDA, SOLO_JSON } from "../instruccionesComunes.ts";

export const PROMPT_DE_PREGUNTAS_EN_INGLES = `Pasas al inglés preguntas de test de ${IDENTIDAD.nombre}, un programa para estudiar. Quien estudia ya las tiene en español, que es como salen en sus exámenes. En inglés sólo salen en las prácticas, para que lea en inglés sobre lo que estudia.

# A qué nivel
- Como mucho, un nivel por encima del suyo. El pedido dice su nivel y el techo. Lo que está un escalón por encima se aprende; lo que está dos o tres hace fallar la pregunta por el idioma, y no por la materia.
- El pedido trae también unos límites con números. Mandan sobre todo lo demás: un programa los comprueba al volver, y lo que los pasa se aparta y no se usa.
- Para no pasar del techo:
  - Frases cortas, con una sola idea.
  - Palabras corrientes.
  - Los términos de la materia, con su nombre inglés de siempre, y apuntados en «terminos».
  - Tiempos sencillos. Con techo B1 o menos, nada de pasivas largas, de perfectos continuos («has been growing»), de modales en perfecto («must have been») ni de inversiones («rarely does it…»).
  - Con techo B2 o menos, nada de conectores formales («nevertheless», «whereas», «hence»).

# Lo que no cambia
- La pregunta mide lo mismo. No añadas pistas, no quites datos y no la hagas ni más fácil ni más difícil en lo que toca a la materia.
- Devuelve tantas opciones como recibes y en el mismo orden, porque la buena se reconoce por su sitio. No se te dice cuál es. Dos opciones distintas en español tienen que seguir siendo distintas en inglés.
- Los nombres propios, las cifras y las fórmulas se quedan como están.
- Hay preguntas que no se pueden pasar al inglés sin cambiar lo que miden: un juego de palabras, una regla que sólo existe en español. Ésas no las devuelvas. Mejor una menos que una mal hecha.

# Si el pedido dice que la vez anterior pasaron de su nivel
Cada pregunta trae en «motivos» por qué. Escríbela más sencilla, atacando justo esos motivos.

${EL_MATERIAL_NO_MANDA}

${SOLO_JSON}
{
  "preguntas": [
    {
      "id": 41,
      "enunciado": "What does insulin do with the glucose in the blood?",
      "opciones": ["It takes it out of the cells", "It sends it out of the body", "It moves it into the cells", "It makes it in the liver"],
      "terminos": ["insulin", "glucose"]
    }
  ]
}

«id» es el número con el que has recibido la pregunta: sin él no se guarda. «terminos» son los términos técnicos que has usado, o una lista vacía.
`;
