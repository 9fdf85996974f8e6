/*
 * Holds the talent tables as plain data: the skills that take points, the milestones that offer
 * two choices in a branch, and the bonuses for pairs of branches. The tables do not refer to one
 * another; the profession given in each entry is what relates them. StagedTalents works on the
 * TalentNode type used here, reading an entry's id, profession and cap to decide how many points
 * it can still take. An id therefore has to be unique among the skills, since pending points are
 * stored under it.
 */
using static Quarnby.ProfessionType;
using static Quarnby.TalentEffect;

namespace Quarnby;

// The order of the entries is that of the panels and of the tree.
public static partial class TalentCatalog
{
    /// <summary>
    /// These constants are the ids of the milestone choices for Oil, Mine and Wood. Within a branch
    /// they follow the order of use in Milestones: the first two belong to the entry with 50, the
    /// last two to the one with 100. OilWide and OilDeep, for example, are the pair of "oil_50".
    /// The Farm choices have their ids written directly in the table.
    /// </summary>
    public const string OilWide = "oil_wide";
    public const string OilDeep = "oil_deep";
    public const string OilFountain = "oil_fountain";
    public const string OilDispatcher = "oil_dispatcher";
    public const string MineBlaster = "mine_blaster";
    public const string MineCart = "mine_cart";
    public const string MineGoldVein = "mine_goldvein";
    public const string MineArtel = "mine_artel";
    public const string WoodSeries = "wood_series";
    public const string WoodSkidder = "wood_skidder";
    public const string WoodFelling = "wood_felling";
    public const string WoodBrigade = "wood_brigade";

    /// <summary>
    /// The first number of an entry is its cap, the most points StagedTalents.RoomFor lets the
    /// skill hold; the second may be a fraction, as in "farm_grow". The caps of each branch add up
    /// to 100: for Oil 25 + 20 + 20 + 15 + 10 + 10, for Farm 25 + 20 + 25 + 15 + 10 + 5. That
    /// equals the higher milestone number, so a change to one cap needs a matching change elsewhere
    /// in the branch to keep the two level. Effects such as CarrySpeedPct and HarvestSpeedPct occur
    /// in several branches, so an effect identifies a skill only together with its profession.
    /// </summary>
    public static readonly TalentNode[] Nodes =
    [
        new("oil_speed", Oil, RigSpeedPct, 25, 1, "Форсированный насос", "Скорость добычи вышек +{0}%"),
        new("oil_wear", Oil, RigWearPct, 20, 1, "Смазчик", "Износ вышек −{0}%"),
        new("oil_double", Oil, DoubleBarrelPct, 20, 1, "Фонтанирующая скважина", "Шанс двух бочек за цикл {0}%"),
        new("oil_carry", Oil, CarrySpeedPct, 15, 1, "Грузчик", "Бег с бочкой +{0}%"),
        new("oil_fuel", Oil, RigFuelPct, 10, 2, "Экономный мотор", "Топливо вышек −{0}%"),
        new("oil_offline", Oil, OfflineCapMinutes, 10, 12, "Автономность", "Кап офлайн-дохода вышек +{0} мин"),
        new("mine_speed", Mine, HarvestSpeedPct, 25, 1, "Быстрая добыча", "Скорость добычи камня и руды +{0}%"),
        new("mine_wear", Mine, ToolWearPct, 20, 1, "Крепкая рука", "Износ кирки −{0}%"),
        new("mine_extra", Mine, ExtraPackPct, 20, 1, "Опытный добытчик", "Шанс лишнего пака {0}%"),
        new("mine_carry", Mine, CarrySpeedPct, 15, 1, "Тяжелоатлет", "Бег с валуном, рудой, камнем или металлом +{0}%"),
        new("mine_regrow", Mine, RespawnPct, 10, 2, "Богатая жила", "Жилы восстанавливаются быстрее на {0}%"),
        new("mine_gold", Mine, NuggetChancePct, 10, 1, "Горный промысел", "Шанс самородка +{0} п.п."),
        new("wood_speed", Wood, HarvestSpeedPct, 25, 1, "Быстрый топор", "Скорость рубки +{0}%"),
        new("wood_wear", Wood, ToolWearPct, 20, 1, "Экономный инструмент", "Износ топора −{0}%"),
        new("wood_extra", Wood, ExtraPackPct, 20, 1, "Бережная рубка", "Шанс лишнего бревна {0}%"),
        new("wood_carry", Wood, CarrySpeedPct, 15, 1, "Носильщик", "Бег с бревном или досками +{0}%"),
        new("wood_regrow", Wood, RespawnPct, 10, 2, "Обильный лес", "Деревья отрастают быстрее на {0}%"),
        new("wood_onehit", Wood, OneHitPct, 10, 1, "Мастер рубки", "Шанс срубить с одного удара {0}%"),
        new("farm_speed", Farm, HarvestSpeedPct, 25, 1, "Быстрая обработка", "Вспашка, посев и сбор быстрее на {0}%", implemented: false),
        new("farm_wear", Farm, ToolWearPct, 20, 1, "Бережная мотыга", "Износ мотыги −{0}%", implemented: false),
        new("farm_extra", Farm, ExtraPackPct, 25, 1, "Богатый урожай", "Шанс двойного урожая {0}%", implemented: false),
        new("farm_carry", Farm, CarrySpeedPct, 15, 1, "Крепкие руки", "Бег с урожаем +{0}%", implemented: false),
        new("farm_grow", Farm, RespawnPct, 10, 1.5f, "Плодородная земля", "Культуры растут быстрее на {0}%", implemented: false),
        new("farm_master", Farm, HarvestYieldThreshold, 5, 0, "Мастер урожая", "На 5 очках: +1 урожай с каждой грядки", implemented: false),
    ];

    /// <summary>
    /// Each profession has two entries, one with 50 and one with 100, and each entry offers exactly
    /// two choices. An entry and its choices have separate ids: "mine_50" is the milestone,
    /// MineBlaster and MineCart are what it offers. The descriptions contain their figures as plain
    /// text, without the {0} that most skills have, so when an effect's strength or timing changes,
    /// its sentence must be edited by hand. The implemented flag is given on the choice, not on the
    /// milestone.
    /// </summary>
    public static readonly TalentMilestone[] Milestones =
    [
        new(
            "oil_50",
            Oil,
            50,
            new(OilWide, "Широкое бурение", "+1 к лимиту вышек; новая вышка на 20% дешевле и строится вдвое быстрее."),
            new(OilDeep, "Глубокое бурение", "Апгрейды и тиры вышек −20% денег и −30% материалов; вышки 4-го тира качают на 10% быстрее.")
        ),
        new(
            "oil_100",
            Oil,
            100,
            new(OilFountain, "Фонтан", "Раз в 10 минут одна работающая вышка бьёт фонтаном: 60 секунд добыча ×3, фонтан виден на карте."),
            new(OilDispatcher, "Диспетчер", "Вышки сами докупают топливо и чинятся при поломке, с наценкой 25%. Нужен лендмен.")
        ),
        new(
            "mine_50",
            Mine,
            50,
            new(MineBlaster, "Взрывник", "Кнопка «Взорвать» в зоне добычи: все жилы в 12 м сразу дают паки. Перезарядка 10 минут."),
            new(MineCart, "Вагонетка", "«Погрузить всё»: камень и руда в 8 м от машины — в кузов одной кнопкой.")
        ),
        new(
            "mine_100",
            Mine,
            100,
            new(MineGoldVein, "Золотая жила", "Раз в 10 минут одна жила светится: даёт 3 пака и двойной шанс самородка."),
            new(MineArtel, "Артель", "Наёмные горняки: +1 пак на склад каждые 5 минут, офлайн до 4 часов. 1 ордер за 5 паков.")
        ),
        new(
            "wood_50",
            Wood,
            50,
            new(WoodSeries, "Серия", "Каждое следующее дерево подряд рубится на 15% быстрее, до −60%."),
            new(WoodSkidder, "Трелёвщик", "«Погрузить всё»: брёвна и доски в 8 м от машины — в кузов одной кнопкой.")
        ),
        new(
            "wood_100",
            Wood,
            100,
            new(WoodFelling, "Лесоповал", "Каждое 5-е срубленное дерево даёт 3 бревна."),
            new(WoodBrigade, "Бригада", "Наёмные лесорубы: +1 бревно на склад каждые 5 минут, офлайн до 4 часов. 1 ордер за 5 брёвен.")
        ),
        new(
            "farm_50",
            Farm,
            50,
            new(
                "farm_tractorist",
                "Тракторист",
                "Трактор пашет и собирает полосой: все грядки под ним — за один проезд.",
                implemented: false
            ),
            new("farm_agronom", "Агроном", "Грядка даёт второй урожай без новой вспашки.", implemented: false)
        ),
        new(
            "farm_100",
            Farm,
            100,
            new("farm_goldenear", "Золотой колос", "Раз в 10 минут одна грядка созревает сразу и даёт тройной урожай.", implemented: false),
            new("farm_hands", "Батраки", "Созревшие грядки собираются сами в хранилище фермы, в том числе офлайн.", implemented: false)
        ),
    ];

    /// <summary>
    /// Four professions make six pairs, and each pair occurs once, with the professions in the
    /// order Oil, Mine, Wood, Farm. Code that looks for a pair must allow for that order: Farm with
    /// Oil is stored only as Oil, Farm. The implemented flag is set for each entry and does not
    /// follow from the professions: "of" and "mf" pass false, while "wf", which also includes Farm,
    /// leaves the flag at its default. Figures in these descriptions are fixed text as well.
    /// </summary>
    public static readonly TalentHybrid[] Hybrids =
    [
        new("om", Oil, Mine, "Промышленник", "Тирам, цистернам и апгрейдам вышек нужно на 40% меньше металла и камня."),
        new("ow", Oil, Wood, "Вышкомонтажник", "Апгрейды и тиры вышек без дерева; ремонт вышек −20%."),
        new(
            "of",
            Oil,
            Farm,
            "Агрохолдинг",
            "Трактор и культиватор тратят на 30% меньше топлива; удобрение даёт урожай +2 вместо +1.",
            implemented: false
        ),
        new("mw", Mine, Wood, "Стройподряд", "Дому, уровням зданий и местам гаража нужно на 30% меньше материалов."),
        new(
            "mf",
            Mine,
            Farm,
            "Сельский кузнец",
            "Инструменты в кузнице требуют на 30% меньше металла, мотыга и кирка служат на 30% дольше.",
            implemented: false
        ),
        new("wf", Wood, Farm, "Лесное хозяйство", "Деревья отрастают и культуры растут на 15% быстрее."),
    ];
}
