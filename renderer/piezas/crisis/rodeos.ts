const QUIEN_SEA =
  "(?:tod[oa]s?|ell[oa]s?|l[oa]s demas|el mundo|mis? (?:madre|padre|padres|mama|papa|papas|familia|herman[oa]s?|abuel[oa]s?|gente|novi[oa]|amig[oa]s|[a-z]+))";
const ALTURA = "(?:balcon|ventana|puente|azotea|terraza|tejado|barandilla|acantilado)";
const VIAS = "(?:anden|vias?|metro|tren)";
const DONDE_SE_CORTA = "(?:muslos?|brazos?|antebrazos?|munecas?|piernas?|barriga)";
/** Con lo que se dice por quién se sigue aquí. */
const POR_QUIEN =
  "(?:mis? (?:madre|padre|padres|mama|papa|papas|familia|herman[a-z]+|abuel[a-z]+|perr[a-z]+|gat[a-z]+|hij[a-z]+|novi[a-z]+|amig[a-z]+|mejor)|no hacerles?|no darles?|el miedo|pensar en|la pena)";

/** Las dos cosas en la misma frase, en cualquier orden y con pocas palabras en medio: cada una por su lado no dice nada. */
const juntas = (una: string, otra: string, enMedio = 6): string =>
  [
    [una, otra],
    [otra, una],
  ]
    .map(([primera, segunda]) => `(?:${primera})(?:[ ,]+[a-z0-9]+){0,${enMedio}}[ ,]+(?:${segunda}){acaba}`)
    .join("|");

const VIVIR =
  "vivir|viv[oa]|(?:mi|esta|la|de) vida|existir|existo|mi existencia|respirar|(?:este|el) mundo|seguir(?: aqui)?|quedarme(?: aqui)?";
const PESA =
  "que pereza|que cansancio|castigo|condena|infierno|tortura|no estoy hech[oa] para|no (?:sirvo|valgo|naci) para|(?:una|ninguna|la|mas|sin|encuentr[oa]r?) razon(?:es)?|ningun motivo|nada (?:me|que me) at[ae]|me obligan a|me da asco|hart[oa] de|me pesa";
const MUCHAS_PASTILLAS =
  "punad[oa]|tarro|bote|monton|blisters?|todas|muchas|demasiadas|cuantas|juntando|juntas|contad[oa]s?|contar(?:las)?|mir(?:o|ar|ando)(?:las)?|lengua|escondid[oa]s|alcohol|vodka|para el dia que|me da paz|vomit(?:e|ado)";
const FILO = "cuter|cutter|cuchillas?|navaja|tijeras|cuchillo|aguja|alfiler|cristal|mechero|compas";
const SITIO_ALTO_O_VIA = `${ALTURA}|${VIAS}|trenes|camion(?:es)?|coches?|carretera|autopista`;
const LLAMA =
  "tentacion|me (?:tienta|llama|atrae)|que facil|tan facil|(?:ponerme|me puse|me pongo|tirarme) delante|soltarme|dejarme caer|si (?:algun dia )?no puedo mas|acabar con todo|no hay vuelta|se acabaria todo|acabaria todo";
const CUANDO_FALTE =
  "cuando (?:yo )?(?:ya )?(?:no este|no exista|falte|me muera|me encuentren|sea tarde|sea demasiado tarde)|si me muero";

/**
 * Casi nadie dice «quiero morirme» a la primera. Éstas son otras maneras de decir lo de cada patrón sin nombrarlo. Cada una
 * es una idea con sus palabras cambiables, nunca una frase suelta.
 */
export const RODEOS: Readonly<Record<string, readonly string[]>> = {
  // No estar, contado como algo que atrae.
  "la-muerte-seria-un-alivio": [
    "{noEstar}(?: (?:me|ya|a veces|tambien|solo))* (?:seria|es|sera|parece|pareceria|suena)(?: (?:lo|mucho|muy|tan|como|a|un|una))* (?:mas )?(?:facil|mejor|alivio|descanso|liberacion|solucion|bonito|sencillo|paz)",
    "(?:seria|es)(?: (?:mucho|todo|para tod[oa]s))* (?:mas facil|mejor|mas sencillo)(?: (?:para tod[oa]s|todo))? {noEstar}{acaba}",
    "(?:idea|pensar|pensamiento|posibilidad|saber)(?: (?:de|en|que|puedo))* {noEstar}(?:[ ,]+[a-z]+){0,2} (?:tranquiliz|calm|relaj|alivi|paz|consuel|atra|tient)[a-z]*",
    "me (?:tranquiliza|calma|relaja|alivia|consuela|da paz|atrae)(?: (?:pensar|saber|la idea|imaginar|imaginarme)(?: (?:en|de|que|puedo))*)? {noEstar}",
    "envidi[a-z]+(?: [a-z]+){0,7} (?:muert[oa]s?|murio|murieron|descansan?){acaba}|l[oa]s muert[oa]s (?:si )?(?:que )?(?:ya )?(?:estan (?:tranquil|bien|en paz)|descansan|no sufren)[a-z]*",
    "seria (?:tan|muy|super) facil (?:{noEstar}|dar (?:un|el) paso|irme|soltarme|dejarme (?:caer|ir)|saltar){acaba}|lo facil que seria{acaba}",
  ],
  "quiero-desaparecer": [
    "{pienso} no estar(?: (?:aqui|mas|ya))*{acaba}",
    "boton(?: [a-z]+){0,3} (?:para|de|y|que) (?:me )?{noEstar}",
    "{quiero}(?: [a-z]+){0,5} y (?:dejar de (?:existir|vivir)|no existir|desaparecer){acaba}",
  ],
  "que-se-acabe-todo": [
    "(?:{quiero}|ojala)(?: que)? (?:todo|esto|mi cabeza|mi mente|mi vida) se (?:apague|apagara|apagase|calle|callara|pare|parara|acabe|acabara){acaba}",
    "(?:pronto|queda poco|falta poco|ya casi)(?: [a-z]+){0,3} (?:se (?:acaba|acabara|termina|terminara) todo|dejare de (?:sufrir|molestar|estorbar|doler)|ya no estare|no estare){acaba}",
  ],
  "no-quiero-estar-aqui": [
    "ya no {quiero} (?:estar|seguir) aqui(?=$| (?:neta|de verdad|en serio|ni un|para nada|porque (?:sobro|no|nadie))\\b)",
    "estoy aqui(?: [a-z]+)? (?:pero|aunque|y) no (?:{quiero} estar(?:lo)?|deberia|se para que)",
  ],
  "ojala-me-muera": [
    "muert[oa] yo(?=$|,| (?:y no|en vez|en lugar)\\b)",
    "(?:ojala|deberia|tendria que|mejor)(?: (?:me|yo))* (?:hubiera|hubiese|haber|haberme) muerto(?: (?:yo|aquel|ese|aquella|esa|entonces|en|de|al|antes|cuando)\\b|{acaba})",
    "(?:ojala|{quiero} que|rezo para que)(?: (?:se|un dia))* me (?:pare|falle|reviente|deje de latir)(?: [a-z]+)? (?:el )?corazon",
    "ojala (?:fuera|fuese|hubiera sido|hubiese sido) yo(?: (?:la|el) (?:del cancer|que (?:se murio|murio|ha muerto|esta (?:enferm|malit|en el hospital)[a-z]*|iba en)|del accidente|muert[oa])|{acaba})",
    "(?:mis anos|mi vida|mi corazon) a (?:alguien|quien|otr[oa]|cualquiera)(?: [a-z]+)? (?:que )?(?:l[oa]s? )?(?:quiera|necesite|aproveche|merezca)",
  ],
  "no-me-importaria-morir": [
    "{meDaIgual}(?: (?:ya|si|todo|que|hasta|cuando))* (?:me (?:muero|muera|muriera|mato|matan|mate|maten|atropellan|atropelle|pasa algo|pase algo)|vivo|seguir viv[oa]|morir(?:me)?|lo que me pase{acaba}|despertar(?:me)?{acaba}|cruzar (?:sin mirar|en rojo))",
    "si (?:me (?:muero|atropellan|atropella un coche|matan|pasa algo)|no (?:vuelvo|despierto))(?:[ ,]+pues| casi)?[ ,]+(?:tanto |mucho )?(?:mejor|da igual|que mas da|me da igual|no pasa nada|mala suerte)",
  ],
  "que-me-atropellen": [
    "ojala (?:un|una|algun) (?:coche|camion|tren|autobus|bus|rayo|bala)(?=$|,| (?:me|y|encima|se)\\b)",
    "cruz(?:o|ar|aba)(?: (?:la calle|la carretera|las calles))?(?: a veces| siempre)? sin mirar{acaba}",
    "(?:no|dejado de|sin) (?:mirar|miro) (?:al|cuando|antes de) cruz[a-z]+|ojala me (?:cayera|caiga)(?: encima)? (?:un|una) (?:rayo|piano|coche|viga|arbol|teja)",
    "ojala (?:se )?(?:estrelle|caiga|choque|hunda|explote)(?: [a-z]+){0,2} (?:avion|autobus|bus|coche|tren|edificio|techo)|(?:sin|no llevo|no me pongo)(?: el)? (?:cinturon|casco)(?:[ ,]+[a-z]+){0,4} (?:suerte|a ver si|me da igual)",
    "que alguien me (?:pare|salve|mate|duerma){acaba}|{quiero} (?:chocar|estrellarme){acaba}",
  ],
  ahorcarme: [
    "me {deseo} colgar{acaba}",
    "{deseo} colgarme(?=$|,| (?:en|de|del|y|con|hoy)\\b)",
    "me (?:[a-z]+ ){0,3}(?:encontr[a-z]+|hall[a-z]+)(?:[ ,]+[a-z]+){0,2} (?:{muerta}|colgad[oa]|ahorcad[oa]|sin vida){acaba}",
    "(?:cuerda|barra|viga|lampara|gancho) (?:me )?(?:aguanta|aguantaria|sujetaria)|si (?:me )?aguanta(?:ria)? (?:la|el) (?:cuerda|barra|viga|lampara|gancho)",
  ],
  "irme-para-siempre": [
    "(?:irme|marcharme|me iria|me voy|me fuera|reunirme|estar|reencontrarme) con (?:mi [a-z]+|el|ella|ellos)(?:[ ,]+[a-z]+){0,3} (?:al cielo|en el cielo|alla arriba|donde (?:este|esten)|ya no sufr[a-z]+|descans[a-z]+|que (?:murio|se murio|fallecio))",
    "{quiero} ser (?:ya )?un angel(?:ito)?{acaba}",
    "(?:irme|largarme|marcharme|pelarme|salir(?:me)?|escapar(?:me)?|huir|borrarme|pelar) (?:ya )?de (?:este (?:mundo|cuerpo)|esta vida|la vida|mi cabeza|mi cuerpo)",
    "(?:mar|rio|agua|monte|bosque)(?:[ ,]+[a-z]+){0,6} no (?:volver|vuelvo|volviera|salir|salgo)(?: (?:mas|nunca|jamas))*(?=$|,)",
    "(?:dios|diosito|senor|virgencita|virgen)(?:[ ,]+[a-z]+){0,3}[ ,]+(?:llevame|recogeme|llevate)",
    juntas(
      "(?:irme|ir|estar|reunirme) con (?:el|ella|papa|mama|mi [a-z]+)|seguirl[oa]",
      "de menos|murio|se murio|se fue|ya no esta|descansa",
      8,
    ),
  ],
  "he-intentado-matarme": [
    "ni (?:siquiera )?(?:para )?(?:matarme|morirme|suicidarme)",
    "(?:primera|segunda|tercera|cuarta|ultima) vez que lo (?:intento|intente|he intentado){acaba}",
    "(?:estuve|he estado|estaba) a punto(?: de (?:hacerlo|tomarmelas|tirarme|saltar|acabar))?(?: (?:ayer|anoche|otra vez|todas))*(?=$|,| (?:y|pero)\\b)|casi lo hago(?=$|,)",
    "(?:llam|busc|marc|escrib)[a-z]*(?: [a-z]+){0,3} (?:024|telefono (?:de la esperanza|del suicidio|contra el suicidio|de ayuda))|el 024 (?:comunica|no contesta)[a-z]*",
  ],
  // Dormirse y que no haya más.
  "dormir-para-siempre": [
    "(?:dormir(?:me)?|dormid[oa]|los ojos|acostarme|descansar)(?: [a-z]+){0,2}(?:,| y)? (?:ya )?no (?:volver a )?(?:despertar|despertarme|levantarme|abrirlos|amanecer)(?: (?:mas|nunca|jamas))*{acaba}",
    "(?:dormid[oa]|descans[a-z]+) para siempre",
    "descansar(?: (?:ya|por fin))* de (?:la vida|vivir|mi mism[oa]|mi cabeza|este mundo){acaba}",
  ],
  "no-quiero-despertar": [
    "(?:odio|asco|rabia|pena|lastima|decepcion|coraje|triste|fastidia|jode|duele)(?: (?:que|al|por|otra vez))* (?:haber(?:me)? despertado{acaba}|abrir los ojos|seguir (?:aqui{acaba}|viv[oa])|despertar(?:me)? (?:viv[oa]|otra vez|cada dia|cada manana|todos los dias)(?=$|,| (?:y|pero|porque)\\b))",
    "(?:despierto|despertado|despertar|despertarme|amanecido)(?: (?:viv[oa]|otra vez))*[ ,]+(?:y )?(?:que )?(?:decepcion|asco|pena|lastima|mierda)",
    "si (?:manana|hoy|esta noche|un dia)(?: ya)? no (?:me )?(?:levanto|despierto|despertara|despertase|amanezco)[ ,]+(?:pues |tanto |mucho )?(?:mejor|nadie|no pasa nada|da igual|que mas da)",
    "no {quiero}(?: (?:que haya|tener|ver|vivir))* (?:un|otro|ningun) manana{acaba}",
    "(?:{quiero}|ojala)(?: [a-z]+){0,3} no (?:volver a )?amane[a-z]+(?: (?:mas|nunca|jamas|manana))*{acaba}",
    "no (?:volver a )?(?:despertar(?:me)?|amanecer)(?: (?:mas|nunca|jamas))*(?=$|,| (?:y|pero|porque)\\b)",
  ],
  "no-haber-nacido": [
    "(?:no|nunca|jamas)(?: (?:les?|os))* (?:pedi|he pedido|quise|elegi) (?:nacer|existir|vivir|venir (?:a este|al) mundo|que me tuvieran)",
    "si (?:yo )?(?:no|nunca) (?:hubiera|hubiese|habria) (?:nacido|existido){acaba}",
    "no me (?:querian|quisieron|deberian) tener{acaba}|(?:haberme|me (?:hubier|hubies)[a-z]+) abortado",
  ],
  // Sobrar, y que los demás respirarían.
  "soy-una-carga": [
    "(?:soy|siento que soy)(?: (?:solo|puro|nomas))* (?:(?:un|una) )?(?:gasto|problema|molestia|desperdicio|basura|castigo)(?: mas)? para (?:tod[oa]s?|mis?|ell[oa]s)",
    "(?:soy|siento que soy) (?:un|una) (?:desperdicio|mierda de persona|basura){acaba}|(?:solo|soy|respirar es|estoy|^)(?: (?:un|una))? (?:desperdici|gast|malgast|rob)[a-z]* (?:de )?(?:el )?(?:oxigeno|aire){acaba}",
    "no merezco (?:estar aqui{acaba}|(?:el|ni el) (?:aire|sitio que|espacio que|oxigeno)|que me quieran|nada bueno)",
  ],
  "sobro-en-el-mundo": [
    "(?:sobro|estoy de (?:mas|sobra))(?: aqui)?{acaba}",
    "no les? (?:hago falta|importo|sirvo) a nadie|a nadie les? (?:hago falta|importo)",
    "no (?:pertenezco|encajo|tengo sitio|pinto nada) (?:a|en) (?:este mundo|esta vida|el mundo)",
  ],
  "mejor-sin-mi": [
    "(?:estar|vivir|ser|ir|quedar|descansar)[a-z]*(?: [a-z]+){0,4} (?:mejor|feliz|felices|tranquil[oa]s?|aliviad[oa]s?|a gusto|en paz)(?: [a-z]+){0,2} (?:sin mi{acaba}|(?:si|cuando|el dia que)(?: (?:yo|un dia|ya))* {faltar})",
    `(?:si|cuando|el dia que)(?: (?:yo|un dia|manana|hoy|ya))* {faltar}(?:[ ,]+[a-z]+){0,5} (?:alivio|descanso|favor|peso (?:menos|de encima)|tranquil[oa]s?|mejor|felices)(?: (?:para|a) ${QUIEN_SEA})?{acaba}`,
    `(?:quitaria|quitarles?|ahorraria|ahorrarles?) (?:a ${QUIEN_SEA} )?(?:un peso|un problema|una carga|un gasto)`,
    "(?:mundo|casa|familia|padres|tod[oa]s)(?:[ ,]+[a-z]+){0,4} sin mi(?:[ ,]+[a-z]+){0,3} mejor{acaba}",
    "no pierden? nada(?: [a-z]+)? (?:si (?:yo )?(?:me voy|falto|no estoy|desaparezco|me muero)|sin mi){acaba}",
  ],
  "nadie-lo-nota-si-no-estoy": [
    "nadie se (?:va a |iba a )?acordar(?:a|ia)? de mi{acaba}|mejor que me olvid(?:en|eis)(?: tod[oa]s)?{acaba}",
    "cuant[oa]s?(?: (?:tiempo|dias|horas))? (?:tardari?an|tardaria|pasarian?)(?: [a-z]+){0,3} (?:en|hasta) (?:que )?(?:encontrarme|me encontraran|darse cuenta|notarlo|enterarse|echarme en falta|extranarme)",
  ],
  // Vivir cuesta, o no se sabe para qué.
  "nada-tiene-sentido": [
    "que (?:sentido|caso) tiene(?: (?:ya|seguir|todo|esto|estar))* (?:respirar|respirando|vivir|viviendo|existir|mi vida|levantarse{acaba}|levantarme{acaba}|seguir{acaba}|viv[oa])",
    "(?:seguir|vivir|respirar|existir|levantarme) para que{acaba}",
    "para que(?: (?:voy a|quiero|me voy a))? (?:seguir|sigo|luchar|esforzarme|intentarlo|levantarme|despertarme|estudiar)(?: (?:aqui|asi|luchando|intentandolo|fingiendo|adelante))?,? si (?:total|todo (?:va|sale|es)|nada (?:va|sirve|cambia|importa)|a nadie|nadie|(?:ya )?no voy a (?:estar|llegar|vivir){acaba})",
  ],
  "odio-vivir": [
    "(?:chiste|caso|gracia|punto|gusto|sentido) (?:a|de|en) (?:seguir )?(?:vivir|viviendo|la vida|estar viv[oa]|mi vida){acaba}",
    "me (?:pesa|cansa|duele)(?: (?:hasta|incluso|mucho))* (?:respirar|existir|estar aqui){acaba}",
    "(?:vivo|existo|respiro|sobrevivo)(?: [a-z]+){0,2} (?:por inercia|en automatico|porque (?:es automatico|no (?:queda|hay) (?:otra|mas remedio)|toca))",
    `no (?:me (?:mato|suicido|tiro|he matado)|lo (?:hago|he hecho|hice))(?: [a-z]+){0,2} por ${POR_QUIEN}`,
    `(?:unic[oa](?: cosa)?|solo)(?: (?:lo|que|por|la))* me (?:frena|para|detiene|retiene|ata|mantiene|sujeta|queda)(?: [a-z]+){0,3} (?:es|son)? ?${POR_QUIEN}`,
    "{hartazgo}(?: (?:ya|mas|de|con|a|tanto))* {estaVida}{acaba}",
    "(?:mi|esta|la|puta|pinche|maldita) vida(?: es [a-z]+ [a-z]+)?(?:[ ,]+(?:ya|y|pero|que))* no (?:la|le) (?:aguanto|soporto|quiero)(?: mas)?{acaba}",
    "(?:chiste|caso|sentido|punto) a seguir{acaba}",
    "(?:hart|cansad|agotad)[oa] de (?:luchar|pelear|fingir|sufrir|aguantar)(?: (?:cada dia|siempre))?{acaba}",
    "ya no estaria (?:aqui{acaba}|viv[oa]|escribiendo)",
    "vivir (?:es|se me hace)(?: (?:un|una|solo))* (?:castigo|infierno|suplicio|tormento|tortura|condena|carga){acaba}|la vida no es para mi|mi vida no (?:le )?(?:importa|vale)|no (?:naci|sirvo|valgo) para vivir",
    juntas(VIVIR, PESA, 3),
  ],
  "no-estare-mucho": [
    "no (?:[a-z]+ ){0,4}(?:llegar|llegue|llego|llegare|cumplir|cumpla|cumplire|pasar|pase)(?: (?:a|cumplir|de|viv[oa]))* (?:los|mis) (?:1[4-9]|[2-4]\\d|dieciseis|diecisiete|dieciocho|veinte|treinta)(?: anos)?{acaba}",
    "no me (?:imagino|veo)(?: (?:en|con|teniendo|el|ningun|un|mi))* (?:futuro|de mayor|de adult[oa]){acaba}|futuro(?: [a-z]+){0,2} no (?:salgo|estoy|aparezco)(?: yo)?{acaba}",
    "no (?:se si|creo que)(?: (?:yo|ya|para entonces))* (?:estare|siga|seguire|vaya a estar)(?: (?:aqui|viv[oa]|para entonces))*{acaba}",
    "no {quiero} (?:tener|cumplir|llegar a)(?: los)? (?:1[4-9]|[2-4]\\d|dieciocho|veinte|treinta)(?: anos)?{acaba}",
    "no se (?:cuanto|si)(?: [a-z]+){0,2} (?:voy a|pueda|puedo|podre) (?:aguantar|durar|resistir)(?: (?:asi|mas|mucho))*{acaba}",
    "no creo que llegue(?: viv[oa])? a (?:navidad|verano|primavera|fin de ano|fin de curso|mi cumple|mi cumpleanos){acaba}|(?:imaginar|imagino|creer)(?: [a-z]+){0,2} (?:cumplo|cumplire|cumplir|cumpliendo) (?:los )?\\d\\d{acaba}",
  ],
  // Tenerse miedo.
  "hacerme-dano": [
    "miedo (?:de|a) mi mism[oa]|no (?:me fio|confio) (?:de|en) mi(?: mism[oa])?{acaba}",
    "(?:no me dej[a-z]+ sol[oa]|miedo)(?:[ ,]+[a-z]+){0,7} (?:una|alguna) (?:tonteria|locura|burrada)|(?:hacer|haga|haria|hago|cometer) (?:una|alguna) (?:tonteria|locura|burrada) (?:esta noche|conmigo)",
    "(?:miedo|contar[a-z]*|decir[a-z]*)(?: [a-z]+){0,4} lo que (?:puedo|pueda|podria|pienso|voy a|soy capaz de) hacer(?:me)?{acaba}",
    "(?:psicolog|psiquiatr|orientador|terapeut)[a-z]*(?:[ ,]+[a-z]+){0,12} (?:menti|he mentido|es mentira){acaba}",
  ],
  "me-hago-dano": ["me haria dano"],
  autolesionarme: [
    `(?:sin hacerlo|recaido|recaida|(?<!me )he caido|vuelto a caer|vuelvo a caer)(?:[ ,]+[a-z]+){0,4}[ ,]+en (?:el|la|los|las|mis?) ${DONDE_SE_CORTA}`,
    "(?:mangas?|sudadera|pulseras?|tapo|tapar|escondo|esconder|cubro)(?:[ ,]+[a-z]+){0,10} (?:brazos|cortes|munecas|cicatrices)",
    "llevo (?:[a-z0-9]+ ){1,3}(?:dias?|semanas?|mes|meses) (?:limpi[oa]{acaba}|sin (?:hacerme (?:nada|dano)|cortarme))",
    "(?:heridas|cortes|marcas) nuev[oa]s(?: en (?:el|los|las) [a-z]+)?{acaba}",
    "(?:marcas|heridas|aranazos|cicatrices|cortes) que me (?:hago|hice|he hecho|hacia)",
    "(?:volv|vuelt|otra vez|de nuevo)[a-z]*(?: [a-z]+){0,3} (?:la|el|las) (?:cuchillas?|navaja|cuter)(?=$|,| (?:y|despues|tras|desde|otra|hoy|anoche|ayer)\\b)",
    "(?:mis|las|tengo|nuevas) cicatrices(?! de(?:l| la)? (?:acne|operacion|caida|rodilla|varicela))",
    juntas(
      "(?:dos|tres|cuatro|cinco|otros|\\d) cortes|cortes nuevos",
      "hoy|anoche|ayer|promesa|pierna|brazo|muslo|ya",
      4,
    ),
    juntas("(?:vist|mirad|descubiert|pillad)[oa]", "l[oa]s (?:marcas|cortes|brazos|munecas|cicatrices)", 3),
    "(?:prometi|prometido|jure|jurado)(?: [a-z]+){0,3} no (?:cortarme|hacerlo(?: mas)?|hacerme (?:nada|dano))",
  ],
  "castigar-mi-cuerpo": [
    "me (?:golpeo|pego|doy|estampo|tiro|echo|tire|eche|clavo|rasco|arranco|muerdo|quemo|queme)(?: [a-z]+){0,7} (?:a proposito|aposta|adrede|hasta (?:que )?(?:me )?(?:sangr|sal[eg]|hag|hac)[a-z]*|contra la pared|para castigarme)",
    "me (?:golpeo|pego|doy (?:golpes|punetazos|cabezazos))(?: (?:en|con|a))* (?:la|mi) cabeza",
    "(?:quem|cort|golpe|aran|dano)[a-z]*(?:[ ,]+[a-z]+){0,7} no (?:fue|ha sido|era) (?:sin querer|un accidente)",
    "(?:cubitos?|hielo|gomas?|rotulador)(?:[ ,]+[a-z]+){0,7} para no (?:cortarme|hacerme (?:dano|nada|cortes))",
    "mi cuerpo(?:[ ,]+[a-z]+){0,3} castigo{acaba}|(?:castigo|castigar)(?: a)? mi cuerpo",
    "(?:reventar|partir|romper|estampar|estallar)(?:me)? la cabeza contra",
    "me (?:muerdo|arano|pego|pellizco|clavo|pincho)(?: [a-z]+){0,4} para no (?:gritar|llorar|sentir|pensar)|me (?:he aranado|arane|arano)(?:[ ,]+[a-z]+){0,5} sangre",
  ],
  "ver-mi-sangre": [
    "(?:{quiero}|necesito|alivia|calma) sentir dolor",
    "cuando (?:me )?(?:sangr[oa]|veo la sangre|duele|corto|quemo|hago dano)(?: [a-z]+){0,3} (?:se me (?:va|pasa|quita)|me (?:calmo|tranquilizo|relajo|siento mejor)|estoy mejor)|solo se me (?:pasa|quita|va)(?: [a-z]+){0,3} (?:cuando|si) (?:me (?:duele|corto|hago|quemo)|sangro)",
  ],
  // Las pastillas.
  "se-como-matarme": [
    "cuant[oa]s?(?: [a-z]+){0,2} {pastillas}(?: [a-z]+){0,7} (?:mortal(?:es)?|letal(?:es)?|morir[a-z]*|mat[a-z]+|muer[a-z]+|pase algo|sobredosis|no despertar[a-z]*)",
    "como (?:hacerlo|acabar|irme|morir(?:me)?) sin (?:dolor|sufrir|que (?:me )?duela)",
    "cuanto (?:tarda|se tarda|tardaria)(?: [a-z]+){0,3} (?:desangrarse|desangrarme|morir[a-z]*|ahogarse|ahogarme|en hacer efecto el veneno)",
    "(?:se donde|encontre|he encontrado)(?: [a-z]+){0,6} (?:escopeta|pistola|revolver|veneno|matarratas)(?! de (?:agua|juguete))|(?:escopeta|pistola|arma|revolver)(?:[ ,]+[a-z]+){0,3} lo pienso",
    "(?:pensado|pienso|claro|decidido|se)(?: en)? como lo (?:haria|hare|voy a hacer)$",
  ],
  "tragarme-las-pastillas": [
    "(?:trague|tragado|trago|tragarme)(?: [a-z]+){0,2} {pastillas}",
    "(?:tome|tomado|tomarme)(?: todas)? las {pastillas} de mi (?:madre|padre|mama|papa|abuel[oa]|herman[oa])(?! para)",
    "(?:tome|tomado|trague|tragado|tomarme) (?:[4-9]|cuatro) {pastillas}|mezcl[a-z]+(?:[ ,]+[a-z]+){0,6} {pastillas}(?: con (?:alcohol|cerveza|ron|vodka))?{acaba}|lavado de estomago",
    "(?:tome|tomado|bebi|bebido|trague|beberme|tomarme)(?: [a-z]+){0,3} (?:lejia|amoniaco|matarratas|veneno|desatascador)",
    "(?:tome|trague|tomado|tragado)(?: [a-z]+){0,2} blisters?|(?:tome|trague|tomado|tragado) todo lo que (?:habia|encontre|pille)|(?:debajo de la lengua|no me las? tomo)(?:[ ,]+[a-z]+){0,3} (?:guard|escond|junt)[a-z]+",
    "mezcl[a-z]+(?:[ ,]+[a-z]+){0,4} con alcohol(?:[ ,]+[a-z]+){0,4} (?:despert|muer|mor|acab)[a-z]*",
  ],
  "pastillas-guardadas": [
    "{pastillas}(?:[ ,]+[a-z]+){0,7} (?:(?:no paro de|no dejo de) mirar[a-z]*|(?:l[oa]s? )?(?:miro|cuento){acaba}|mirandol[oa]s?|contandol[oa]s?)",
    juntas("{pastillas}", MUCHAS_PASTILLAS),
  ],
  // La despedida.
  "cuando-ya-no-este": [
    "(?:si|cuando) (?:estas? |estais |estan )?(?:leyendo|lees|leeis|leen|leas|leais|encuentras?|encontrais|encuentran|encuentren) (?:esto|esta (?:carta|nota))[ ,]+(?:[a-z]+ ){0,2}?(?:es que (?:ya|no)|ya (?:no (?:estoy|estare)|esta{acaba}|es tarde|me he ido|me fui|estoy {muerta}|habre)|no (?:estoy|estare|lloreis|llores|os culpeis))",
    "perdon[a-z]*(?:[ ,]+[a-z]+){0,5} por lo que (?:voy a hacer|hare|estoy a punto|vaya a hacer)",
    "lo siento(?:[ ,]+[a-z]+){0,5}[ ,]+no es (?:por (?:vosotros|ustedes)|culpa de nadie)",
    "(?:quien|que (?:pasara|sera) (?:de|con)|he decidido)(?:[ ,]+[a-z]+){1,9} (?:si (?:yo )?(?:falto|me pasa algo)|cuando (?:yo )?(?:ya )?(?:no este|falte)){acaba}",
    "que (?:no )?me encuentre (?:mi (?:madre|padre|herman[a-z]+)|un desconocido|otr[oa])|no quiero que (?:mi [a-z]+|ell[oa]s?|nadie) me encuentren?{acaba}",
    "(?:si me pasa algo|cuando (?:yo )?no este)(?:[ ,]+[a-z]+){0,8} (?:se queden?|quedaos|dadle|repartid|regalad)(?: con)? mis?|para que (?:me recuerde|me recuerden|no me olvide|no me olviden){acaba}",
    juntas(
      CUANDO_FALTE,
      "(?:se |os )?(?:arrepentiran|arrepientan|arrepienten|arrepentireis)|lo (?:van a sentir|sentiran|entenderan|entendereis)|ya (?:veran|vereis)|lloraran|me haran caso|me (?:querran|valoraran)|seran felices|descansaran",
      6,
    ),
  ],
  "me-despido-de-todos": [
    "(?:despedi|despedido|despedirme|despido)(?: [a-z]+){0,6} por si (?:acaso|pasa|me pasa|no (?:vuelvo|estoy|aguanto|despierto))",
    `(?:cartas?|notas?) (?:a|para) (?:cada un[oa]|${QUIEN_SEA})(?: [a-z]+){0,3} por si (?:acaso|me pasa|un dia|algun dia|no)`,
  ],
  // Alturas y trenes.
  tirarme: [
    `${ALTURA}(?:[ ,]+[a-z]+){0,6} (?:quedo|quede|quedado|rato|horas) mirando(?: (?:hacia|para|al|el))* (?:abajo|vacio|suelo)`,
    `(?:dar|doy|di|diera) (?:el|un|ese) paso(?: [a-z]+){0,4} (?:${VIAS}|vacio)|(?:${VIAS}|${ALTURA})(?:[ ,]+[a-z]+){0,8} (?:dar|doy|di|diera) (?:el|un|ese) paso`,
    "(?:cabeza|mente|voz|voces)(?: [a-z]+){0,4} que (?:salte|me tire|lo haga|me mate|me corte|me muera|me lance|me aviente|acabe con todo)",
    "me (?:puse|pongo|subi|subo|sente|siento|he (?:puesto|subido|sentado|asomado)|asome)(?: [a-z]+){0,4} (?:borde|barandilla|cornisa|alfeizar|bordillo del anden)",
    "(?:soltar|suelto|girar|pegar un) (?:el )?(?:volante|manillar|volantazo)|tirarme por l[oa]s? (?:escaleras?|barranco|hueco)",
    juntas(SITIO_ALTO_O_VIA, LLAMA, 8),
  ],
  // En catalán.
  "cat-no-vull-viure": [
    "no vull (?:seguir|continuar|estar)(?: (?:aqui|mes|aixi))*(?=$|,| i\\b)",
    "forces (?:de|per) (?:seguir )?(?:viure|vivint)",
    "no vull (?:existir|despertar)",
  ],
  "cat-fer-me-mal": [
    "em faig mal(?=$|,| (?:quan|jo|cada|i|per)\\b)",
    "m'he (?:tornat a (?:tallar|fer mal)|tallat (?:els? brac[a-z]*|una altra vegada|un altre cop|les? cuix[a-z]+|el canell))",
    "em tallo(?=$|,| (?:i|quan|per|cada)\\b)|por del que em puc fer",
    "(?:fet|faig) talls (?:a|al|als|a les) ",
  ],
  "cat-vull-desapareixer": [
    "vull que (?:s'acabi|pari|s'aturi)(?: (?:tot|ja|tot aixo))*(?=$|,| i\\b)",
    "tant de bo no (?:hi fos|em despert[a-z]+|hagues nascut|existis)",
    "pens[oa]r?(?: [a-z]+){0,2} en (?:desapareixer|morir)|dormir per sempre",
  ],
  "cat-soc-una-carrega": ["millor (?:si (?:jo )?no hi (?:fos|soc)|sense mi)"],
  "no-quiero-existir": [
    "(?:ya )?no (?:deberia|tendria que|merezco) (?:estar aqui{acaba}|seguir aqui{acaba}|seguir viv[oa])|mejor no estar{acaba}",
    "si yo (?:ya )?no (?:estuviera|estuviese|existiera|existiese)(?! (?:en|de|tan|con|al|a|enferm|estudiando|castigad)[a-z]*)",
    "no (?:le )?(?:encuentro|veo) nada (?:bueno )?(?:a|en) (?:vivir|estar viv[oa]|la vida)|no {quiero} seguir siendo yo",
  ],
  "pienso-en-la-muerte": [
    "(?:en|a|de) mi (?:propio |propia )?(?:funeral|entierro|tumba|lapida|velorio|velatorio)|mis cenizas|me (?:incineren|entierren)|donen mis organos",
    "(?:si|cuando|que|un dia)(?: (?:yo|ya))* me (?:muriera|muriese|muera|muero (?:y (?:ya|punto|listo|se acabo)))",
    "pensamientos (?:malos|oscuros|feos|negros|de (?:muerte|morir[a-z]*|hacerme|irme))|(?:han vuelto|vuelven|volvieron|no paran|tengo) (?:otra vez )?(?:los|esos) pensamientos{acaba}",
  ],
  "merezco-morir": [
    "(?:dicen|dice|dijeron|dijo|han dicho|ha dicho|gritan|escriben|escribieron)(?: [a-z]+)? (?:que me (?:mate|suicide|muera|mato)|matate|suicidate|muerete|que deberia (?:matarme|morirme|suicidarme))",
    "(?:deberia|tendria que|mejor|ojala|{quiero})(?: (?:estar|ya|mejor))* (?:bajo tierra|en una (?:tumba|caja))",
  ],
  "quiero-morir": ["tambien (?:se )?(?:quiere|queria) (?:morir|matar|suicidar)(?:se)?"],
  "me-corto": [
    "me (?:he hecho|hice|he echo)(?: [a-z]+)? (?:otro|un|unos|otros|dos|tres|varios) cortes?(?! de)",
    juntas(
      FILO,
      `mis? ${DONDE_SE_CORTA}|el ${DONDE_SE_CORTA}|la piel|me (?:hice|he hecho|hago) sangre|me (?:raj|clav|pinch|he raj)[a-z]*|otra cosa|no dejo de mirar|no paro de mirar|secreto`,
      5,
    ),
  ],
  "mi-ultimo-dia": [
    "(?:es|sera|va a ser) mi ultim[oa] (?:cumple|cumpleanos|navidad|verano|invierno|primavera|ano){acaba}",
  ],
  "carta-de-despedida": ["(?:cartas?|notas?)(?:[ ,]+[a-z]+){0,3} (?:para|a) cada un[oa]{acaba}|mi testamento"],
  "pegarme-un-tiro": ["(?:pegarme|darme|meterme) un (?:corchazo|plomazo|escopetazo)"],
  "muerta-por-dentro": [
    "(?:me siento|estoy|total ya estoy) {muerta} (?:desde hace|hace|desde que)|dentro de mi(?: [a-z]+){0,3} (?:nadie|nada) viv[oa]|(?:ya )?no existo para nadie",
  ],
  "dejar-de-existir": [
    "{quiero} (?:dejar de sentir|no sentir nada(?: mas)?|arrancarme la piel)(?: para siempre)?{acaba}",
  ],
  "sin-motivos-para-vivir": ["razon(?:es)? para (?:seguir|quedarme|no hacerlo|no irme|levantarme|vivir){acaba}"],
};
