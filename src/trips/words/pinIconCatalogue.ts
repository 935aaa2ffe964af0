/**
 * The icons that pins and places of one's own can have. A line each: its key, its picture, and its
 * name in English, Chinese, Spanish, French, Japanese, German, Korean and Arabic.
 */
export const PIN_ICON_CATALOGUE = {
  places: `
    meeting_point|📍|Meeting point|集合地点|Punto de encuentro|Point de rencontre|待ち合わせ場所|Treffpunkt|만남의 장소|نقطة لقاء
    star|⭐️|Favorite|最爱|Favorito|Favori|お気に入り|Favorit|즐겨찾기|مفضّلة
    heart|❤️|Loved it|喜欢|Me encantó|Coup de cœur|大好き|Lieblingsort|정말 좋았어요|أحببته
    camera|📷|Photo spot|拍照点|Lugar para fotos|Spot photo|撮影スポット|Fotospot|포토 스폿|مكان للتصوير
    viewpoint|🔭|Viewpoint|观景点|Mirador|Point de vue|展望スポット|Aussichtspunkt|전망대|مطلّ
    hotel|🏨|Hotel|酒店|Hotel|Hôtel|ホテル|Hotel|호텔|فندق
    house|🏠|House|房屋|Casa|Maison|家|Haus|집|منزل
    cabin|🏡|Cabin|小木屋|Cabaña|Chalet|コテージ|Ferienhütte|통나무집|كوخ خشبي
    hut|🛖|Hut|茅屋|Choza|Refuge|山小屋|Hütte|오두막|كوخ
    camping|⛺️|Tent|帐篷|Tienda de campaña|Tente|テント|Zelt|텐트|خيمة
    campsite|🏕️|Campsite|露营地|Camping|Camping|キャンプ場|Campingplatz|캠핑장|موقع تخييم
    campervan|🚐|Camper van|房车|Autocaravana|Camping-car|キャンピングカー|Wohnmobil|캠핑카|عربة تخييم
    parking|🅿️|Parking|停车场|Estacionamiento|Parking|駐車場|Parkplatz|주차장|موقف سيارات
    map|🗺️|Map|地图|Mapa|Carte|地図|Karte|지도|خريطة
    compass|🧭|Compass|指南针|Brújula|Boussole|コンパス|Kompass|나침반|بوصلة`,
  animals: `
    lion|🦁|Lion|狮子|León|Lion|ライオン|Löwe|사자|أسد
    leopard|🐆|Leopard|豹|Leopardo|Léopard|ヒョウ|Leopard|표범|نمر مرقّط
    elephant|🐘|Elephant|大象|Elefante|Éléphant|ゾウ|Elefant|코끼리|فيل
    rhino|🦏|Rhino|犀牛|Rinoceronte|Rhinocéros|サイ|Nashorn|코뿔소|وحيد القرن
    buffalo|🐃|Buffalo|水牛|Búfalo|Buffle|バッファロー|Büffel|버펄로|جاموس
    giraffe|🦒|Giraffe|长颈鹿|Jirafa|Girafe|キリン|Giraffe|기린|زرافة
    zebra|🦓|Zebra|斑马|Cebra|Zèbre|シマウマ|Zebra|얼룩말|حمار وحشي
    hippo|🦛|Hippo|河马|Hipopótamo|Hippopotame|カバ|Nilpferd|하마|فرس النهر
    tiger|🐅|Tiger|老虎|Tigre|Tigre|トラ|Tiger|호랑이|ببر
    monkey|🐒|Monkey|猴子|Mono|Singe|サル|Affe|원숭이|قرد
    gorilla|🦍|Gorilla|大猩猩|Gorila|Gorille|ゴリラ|Gorilla|고릴라|غوريلا
    orangutan|🦧|Orangutan|红毛猩猩|Orangután|Orang-outan|オランウータン|Orang-Utan|오랑우탄|إنسان الغاب
    panda|🐼|Panda|熊猫|Panda|Panda|パンダ|Panda|판다|باندا
    bear|🐻|Bear|熊|Oso|Ours|クマ|Bär|곰|دبّ
    polar_bear|🐻‍❄️|Polar bear|北极熊|Oso polar|Ours polaire|ホッキョクグマ|Eisbär|북극곰|دبّ قطبي
    koala|🐨|Koala|考拉|Koala|Koala|コアラ|Koala|코알라|كوالا
    kangaroo|🦘|Kangaroo|袋鼠|Canguro|Kangourou|カンガルー|Känguru|캥거루|كنغر
    wolf|🐺|Wolf|狼|Lobo|Loup|オオカミ|Wolf|늑대|ذئب
    fox|🦊|Fox|狐狸|Zorro|Renard|キツネ|Fuchs|여우|ثعلب
    deer|🦌|Deer|鹿|Ciervo|Cerf|シカ|Hirsch|사슴|غزال
    moose|🫎|Moose|驼鹿|Alce|Élan|ヘラジカ|Elch|무스|موظ
    bison|🦬|Bison|野牛|Bisonte|Bison|バイソン|Bison|들소|بيسون
    boar|🐗|Boar|野猪|Jabalí|Sanglier|イノシシ|Wildschwein|멧돼지|خنزير برّي
    horse|🐎|Horse|马|Caballo|Cheval|ウマ|Pferd|말|حصان
    llama|🦙|Llama|羊驼|Llama|Lama|ラマ|Lama|라마|لاما
    camel|🐫|Camel|骆驼|Camello|Chameau|ラクダ|Kamel|낙타|جمل
    sloth|🦥|Sloth|树懒|Perezoso|Paresseux|ナマケモノ|Faultier|나무늘보|كسلان
    raccoon|🦝|Raccoon|浣熊|Mapache|Raton laveur|アライグマ|Waschbär|라쿤|راكون
    hedgehog|🦔|Hedgehog|刺猬|Erizo|Hérisson|ハリネズミ|Igel|고슴도치|قنفذ
    squirrel|🐿️|Squirrel|松鼠|Ardilla|Écureuil|リス|Eichhörnchen|다람쥐|سنجاب
    rabbit|🐇|Rabbit|兔子|Conejo|Lapin|ウサギ|Kaninchen|토끼|أرنب
    bat|🦇|Bat|蝙蝠|Murciélago|Chauve-souris|コウモリ|Fledermaus|박쥐|خفّاش
    beaver|🦫|Beaver|河狸|Castor|Castor|ビーバー|Biber|비버|قندس
    otter|🦦|Otter|水獭|Nutria|Loutre|カワウソ|Otter|수달|ثعلب الماء
    seal|🦭|Seal|海豹|Foca|Phoque|アザラシ|Robbe|물개|فقمة
    penguin|🐧|Penguin|企鹅|Pingüino|Manchot|ペンギン|Pinguin|펭귄|بطريق
    owl|🦉|Owl|猫头鹰|Búho|Hibou|フクロウ|Eule|부엉이|بومة
    eagle|🦅|Eagle|鹰|Águila|Aigle|ワシ|Adler|독수리|نسر
    flamingo|🦩|Flamingo|火烈鸟|Flamenco|Flamant rose|フラミンゴ|Flamingo|플라밍고|فلامنغو
    peacock|🦚|Peacock|孔雀|Pavo real|Paon|クジャク|Pfau|공작|طاووس
    parrot|🦜|Parrot|鹦鹉|Loro|Perroquet|オウム|Papagei|앵무새|ببغاء
    swan|🦢|Swan|天鹅|Cisne|Cygne|ハクチョウ|Schwan|백조|بجعة
    duck|🦆|Duck|鸭子|Pato|Canard|カモ|Ente|오리|بطّة
    whale|🐋|Whale|鲸鱼|Ballena|Baleine|クジラ|Wal|고래|حوت
    dolphin|🐬|Dolphin|海豚|Delfín|Dauphin|イルカ|Delfin|돌고래|دلفين
    shark|🦈|Shark|鲨鱼|Tiburón|Requin|サメ|Hai|상어|قرش
    octopus|🐙|Octopus|章鱼|Pulpo|Poulpe|タコ|Krake|문어|أخطبوط
    crab|🦀|Crab|螃蟹|Cangrejo|Crabe|カニ|Krabbe|게|سلطعون
    tropical_fish|🐠|Tropical fish|热带鱼|Pez tropical|Poisson tropical|熱帯魚|Tropenfisch|열대어|سمكة استوائية
    crocodile|🐊|Crocodile|鳄鱼|Cocodrilo|Crocodile|ワニ|Krokodil|악어|تمساح
    turtle|🐢|Turtle|乌龟|Tortuga|Tortue|カメ|Schildkröte|거북이|سلحفاة
    snake|🐍|Snake|蛇|Serpiente|Serpent|ヘビ|Schlange|뱀|أفعى
    lizard|🦎|Lizard|蜥蜴|Lagarto|Lézard|トカゲ|Eidechse|도마뱀|سحلية
    frog|🐸|Frog|青蛙|Rana|Grenouille|カエル|Frosch|개구리|ضفدع
    butterfly|🦋|Butterfly|蝴蝶|Mariposa|Papillon|チョウ|Schmetterling|나비|فراشة
    bee|🐝|Bee|蜜蜂|Abeja|Abeille|ミツバチ|Biene|꿀벌|نحلة`,
  landmarks: `
    tower|🗼|Tower|塔楼|Torre|Tour|タワー|Turm|타워|برج
    castle|🏰|Castle|城堡|Castillo|Château|城|Schloss|성|قلعة
    japanese_castle|🏯|Japanese castle|日式城堡|Castillo japonés|Château japonais|日本の城|Japanische Burg|일본 성|قلعة يابانية
    old_town|🏘️|Old town|老城区|Casco antiguo|Vieille ville|旧市街|Altstadt|구시가지|مدينة قديمة
    ruins|🏚️|Ruins|遗迹|Ruinas|Ruines|遺跡|Ruinen|유적|أطلال
    museum|🏛️|Museum|博物馆|Museo|Musée|博物館|Museum|박물관|متحف
    gallery|🖼️|Art gallery|美术馆|Galería de arte|Galerie d’art|美術館|Kunstgalerie|미술관|معرض فني
    theater|🎭|Theater|剧院|Teatro|Théâtre|劇場|Theater|극장|مسرح
    church|⛪️|Church|教堂|Iglesia|Église|教会|Kirche|교회|كنيسة
    mosque|🕌|Mosque|清真寺|Mezquita|Mosquée|モスク|Moschee|모스크|مسجد
    synagogue|🕍|Synagogue|犹太教堂|Sinagoga|Synagogue|シナゴーグ|Synagoge|유대교 회당|كنيس
    temple|⛩️|Shrine|神社|Santuario|Sanctuaire|神社|Schrein|신사|مزار
    hindu_temple|🛕|Hindu temple|印度教寺庙|Templo hindú|Temple hindou|ヒンドゥー寺院|Hindutempel|힌두 사원|معبد هندوسي
    monument|🗽|Monument|纪念碑|Monumento|Monument|記念碑|Denkmal|기념물|نصب تذكاري
    statue|🗿|Statue|雕像|Estatua|Statue|彫像|Statue|조각상|تمثال
    fountain|⛲️|Fountain|喷泉|Fuente|Fontaine|噴水|Brunnen|분수|نافورة
    bridge|🌉|Bridge|桥|Puente|Pont|橋|Brücke|다리|جسر
    skyline|🏙️|Skyline|天际线|Horizonte urbano|Gratte-ciel|高層ビル群|Skyline|스카이라인|أفق المدينة
    night_city|🌃|City at night|城市夜景|Ciudad de noche|Ville de nuit|夜景|Stadt bei Nacht|도시 야경|المدينة ليلًا
    stadium|🏟️|Stadium|体育场|Estadio|Stade|スタジアム|Stadion|경기장|ملعب
    ferris_wheel|🎡|Ferris wheel|摩天轮|Noria|Grande roue|観覧車|Riesenrad|대관람차|عجلة دوّارة
    roller_coaster|🎢|Roller coaster|过山车|Montaña rusa|Montagnes russes|ジェットコースター|Achterbahn|롤러코스터|أفعوانية
    carousel|🎠|Carousel|旋转木马|Carrusel|Manège|メリーゴーランド|Karussell|회전목마|دوّامة الخيول
    circus|🎪|Circus|马戏团|Circo|Cirque|サーカス|Zirkus|서커스|سيرك`,
  nature: `
    mountain|⛰️|Mountain|山|Montaña|Montagne|山|Berg|산|جبل
    fuji|🗻|Mount Fuji|富士山|Monte Fuji|Mont Fuji|富士山|Fuji|후지산|جبل فوجي
    volcano|🌋|Volcano|火山|Volcán|Volcan|火山|Vulkan|화산|بركان
    glacier|🧊|Glacier|冰川|Glaciar|Glacier|氷河|Gletscher|빙하|نهر جليدي
    waterfall|💦|Waterfall|瀑布|Cascada|Cascade|滝|Wasserfall|폭포|شلال
    hot_spring|♨️|Hot spring|温泉|Aguas termales|Source chaude|温泉|Heiße Quelle|온천|ينبوع ساخن
    national_park|🏞️|National park|国家公园|Parque nacional|Parc national|国立公園|Nationalpark|국립공원|محمية طبيعية
    forest|🌲|Forest|森林|Bosque|Forêt|森|Wald|숲|غابة
    tree|🌳|Tree|树|Árbol|Arbre|木|Baum|나무|شجرة
    meadow|🌾|Meadow|草地|Pradera|Prairie|草原|Wiese|초원|مرج
    flower|🌸|Flower|花|Flor|Fleur|花|Blume|꽃|زهرة
    autumn_leaves|🍁|Autumn leaves|秋叶|Hojas de otoño|Feuilles d’automne|紅葉|Herbstlaub|단풍|أوراق الخريف
    beach|🏖️|Beach|海滩|Playa|Plage|ビーチ|Strand|해변|شاطئ
    palm_tree|🌴|Palm tree|棕榈树|Palmera|Palmier|ヤシの木|Palme|야자수|نخلة
    island|🏝️|Island|岛屿|Isla|Île|島|Insel|섬|جزيرة
    ocean|🌊|Ocean|大海|Océano|Océan|海|Meer|바다|محيط
    seashell|🐚|Seashell|贝壳|Concha|Coquillage|貝殻|Muschel|조개껍데기|صدفة
    desert|🏜️|Desert|沙漠|Desierto|Désert|砂漠|Wüste|사막|صحراء
    cactus|🌵|Cactus|仙人掌|Cactus|Cactus|サボテン|Kaktus|선인장|صبّار
    snow|❄️|Snow|雪|Nieve|Neige|雪|Schnee|눈|ثلج
    sunrise|🌅|Sunrise|日出|Amanecer|Lever de soleil|日の出|Sonnenaufgang|일출|شروق الشمس
    sunrise_mountains|🌄|Sunrise over mountains|山间日出|Amanecer en la montaña|Lever de soleil en montagne|山の日の出|Sonnenaufgang in den Bergen|산 위의 일출|شروق فوق الجبال
    sunset|🌇|Sunset|日落|Atardecer|Coucher de soleil|夕日|Sonnenuntergang|일몰|غروب الشمس
    rainbow|🌈|Rainbow|彩虹|Arcoíris|Arc-en-ciel|虹|Regenbogen|무지개|قوس قزح
    moon|🌙|Moon|月亮|Luna|Lune|月|Mond|달|قمر
    shooting_star|🌠|Shooting star|流星|Estrella fugaz|Étoile filante|流れ星|Sternschnuppe|별똥별|شهاب
    milky_way|🌌|Milky Way|银河|Vía Láctea|Voie lactée|天の川|Milchstraße|은하수|درب التبانة`,
  food_drink: `
    food|🍽️|Food|美食|Comida|Repas|食事|Essen|음식|طعام
    restaurant|🍴|Restaurant|餐厅|Restaurante|Restaurant|レストラン|Restaurant|음식점|مطعم
    street_food|🥙|Street food|街头小吃|Comida callejera|Cuisine de rue|屋台グルメ|Streetfood|길거리 음식|طعام الشارع
    market|🧺|Market|市场|Mercado|Marché|市場|Markt|시장|سوق
    cafe|☕️|Café|咖啡馆|Cafetería|Café|カフェ|Café|카페|مقهى
    coffee_beans|🫘|Coffee|咖啡|Café|Café en grains|コーヒー|Kaffee|커피|قهوة
    tea|🍵|Tea|茶|Té|Thé|お茶|Tee|차|شاي
    bakery|🥐|Bakery|面包店|Panadería|Boulangerie|ベーカリー|Bäckerei|빵집|مخبز
    dessert|🍰|Dessert|甜点|Postre|Dessert|デザート|Nachtisch|디저트|حلوى
    ice_cream|🍦|Ice cream|冰淇淋|Helado|Glace|アイスクリーム|Eis|아이스크림|آيس كريم
    fruit|🍉|Fruit|水果|Fruta|Fruits|フルーツ|Obst|과일|فاكهة
    pizza|🍕|Pizza|披萨|Pizza|Pizza|ピザ|Pizza|피자|بيتزا
    sushi|🍣|Sushi|寿司|Sushi|Sushis|寿司|Sushi|초밥|سوشي
    seafood|🦞|Seafood|海鲜|Marisco|Fruits de mer|シーフード|Meeresfrüchte|해산물|مأكولات بحرية
    spicy|🌶️|Spicy|辣味|Picante|Épicé|激辛|Scharf|매운맛|طعام حارّ
    beer|🍺|Beer|啤酒|Cerveza|Bière|ビール|Bier|맥주|بيرة
    wine|🍷|Wine|葡萄酒|Vino|Vin|ワイン|Wein|와인|نبيذ
    cocktail|🍹|Cocktail|鸡尾酒|Cóctel|Cocktail|カクテル|Cocktail|칵테일|كوكتيل`,
  transport: `
    airplane|✈️|Flight|航班|Vuelo|Vol|フライト|Flug|항공편|رحلة جوية
    train|🚆|Train|火车|Tren|Train|電車|Zug|기차|قطار
    metro|🚇|Metro|地铁|Metro|Métro|地下鉄|U-Bahn|지하철|مترو
    tram|🚊|Tram|有轨电车|Tranvía|Tramway|路面電車|Straßenbahn|트램|ترام
    bus|🚌|Bus|公交车|Autobús|Bus|バス|Bus|버스|حافلة
    taxi|🚕|Taxi|出租车|Taxi|Taxi|タクシー|Taxi|택시|سيارة أجرة
    car|🚗|Car|汽车|Auto|Voiture|車|Auto|자동차|سيارة
    scooter|🛵|Scooter|踏板车|Escúter|Scooter|スクーター|Roller|스쿠터|سكوتر
    motorbike|🏍️|Motorbike|摩托车|Moto|Moto|バイク|Motorrad|오토바이|دراجة نارية
    rickshaw|🛺|Tuk-tuk|嘟嘟车|Tuk-tuk|Tuk-tuk|トゥクトゥク|Tuk-Tuk|툭툭|توك توك
    bicycle|🚲|Bicycle|自行车|Bicicleta|Vélo|自転車|Fahrrad|자전거|دراجة
    ferry|⛴️|Ferry|渡轮|Ferri|Ferry|フェリー|Fähre|페리|عبّارة
    cruise|🛳️|Cruise ship|邮轮|Crucero|Paquebot|クルーズ船|Kreuzfahrtschiff|크루즈|سفينة سياحية
    sailboat|⛵️|Sailing|帆船|Vela|Voile|ヨット|Segeln|요트|إبحار شراعي
    cable_car|🚡|Cable car|缆车|Teleférico|Téléphérique|ロープウェイ|Seilbahn|케이블카|تلفريك
    helicopter|🚁|Helicopter|直升机|Helicóptero|Hélicoptère|ヘリコプター|Hubschrauber|헬리콥터|مروحية
    hot_air_balloon|🎈|Hot air balloon|热气球|Globo aerostático|Montgolfière|熱気球|Heißluftballon|열기구|منطاد
    luggage|🧳|Luggage|行李|Equipaje|Bagages|荷物|Gepäck|짐|أمتعة
    ticket|🎫|Ticket|票|Entrada|Billet|チケット|Ticket|티켓|تذكرة
    passport|🛂|Border crossing|过境口岸|Paso fronterizo|Passage de frontière|国境|Grenzübergang|국경|معبر حدودي`,
  moments: `
    hiking|🥾|Hiking|徒步|Senderismo|Randonnée|ハイキング|Wandern|하이킹|مشي في الطبيعة
    climbing|🧗|Climbing|攀岩|Escalada|Escalade|クライミング|Klettern|암벽 등반|تسلّق
    cycling|🚴|Cycling|骑行|Ciclismo|Cyclisme|サイクリング|Radfahren|자전거 타기|ركوب الدراجة
    horse_riding|🏇|Horse riding|骑马|Paseo a caballo|Équitation|乗馬|Reiten|승마|ركوب الخيل
    running|🏃|Running|跑步|Carrera|Course à pied|ランニング|Laufen|달리기|جري
    swimming|🏊|Swimming|游泳|Natación|Baignade|水泳|Schwimmen|수영|سباحة
    surfing|🏄|Surfing|冲浪|Surf|Surf|サーフィン|Surfen|서핑|ركوب الأمواج
    diving|🤿|Diving|潜水|Buceo|Plongée|ダイビング|Tauchen|다이빙|غوص
    canoe|🛶|Canoeing|独木舟|Piragüismo|Canoë|カヌー|Kanufahren|카누|تجديف
    fishing|🎣|Fishing|钓鱼|Pesca|Pêche|釣り|Angeln|낚시|صيد السمك
    skiing|⛷️|Skiing|滑雪|Esquí|Ski|スキー|Skifahren|스키|تزلّج
    snowboard|🏂|Snowboarding|单板滑雪|Snowboard|Snowboard|スノーボード|Snowboarden|스노보드|تزلّج على اللوح
    golf|⛳️|Golf|高尔夫|Golf|Golf|ゴルフ|Golf|골프|غولف
    spa|💆|Spa|水疗|Spa|Spa|スパ|Spa|스파|سبا
    yoga|🧘|Yoga|瑜伽|Yoga|Yoga|ヨガ|Yoga|요가|يوغا
    campfire|🔥|Campfire|篝火|Hoguera|Feu de camp|焚き火|Lagerfeuer|모닥불|نار المخيّم
    festival|🎉|Festival|节日|Fiesta|Fête|お祭り|Fest|축제|مهرجان
    live_music|🎶|Live music|现场音乐|Música en vivo|Concert|ライブ音楽|Livemusik|라이브 음악|موسيقى حيّة
    shopping|🛍️|Shopping|购物|Compras|Shopping|ショッピング|Einkaufen|쇼핑|تسوّق
    souvenir|🎁|Souvenir|纪念品|Recuerdo|Souvenir|お土産|Andenken|기념품|تذكار
    selfie|🤳|Selfie|自拍|Selfi|Selfie|自撮り|Selfie|셀카|سيلفي`,
} as const;
