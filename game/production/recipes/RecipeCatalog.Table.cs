/*
 * Holds the recipe tables and the helpers that turn a row into a RecipeDef. Part and Item pass
 * their rows on to Good, which calls the constructor, and the static constructor of the class then
 * indexes both tables. Ids must be unique across the two, since a duplicate makes that constructor
 * throw and the whole catalog unusable. Saves hold the ids and the text keys are built from them,
 * so a renamed id is dropped from a player's book at the next load. Row order matters too: it is
 * the order of the collected lists, and the first producer of a resource wins.
 */
using static Quarnby.RecipeTier;
using static Quarnby.ResourceType;
using Units = (Quarnby.ResourceType Resource, int Amount);

namespace Quarnby;

// A row: id, profession, tier, line, what goes in, what comes out, seconds, title, description.
public static partial class RecipeCatalog
{
    /// <summary>
    /// These names keep professions apart from resources. Through the static using, a bare Wood or
    /// Oil in a row is a ResourceType, and a constant of the same name in this class would hide it.
    /// So in the stool's row Woodman is the profession and Wood the material.
    /// </summary>
    private const ProfessionType Oilman = ProfessionType.Oil,
        Miner = ProfessionType.Mine,
        Woodman = ProfessionType.Wood;

    /// <summary>
    /// The last one can't be called plain Asphalt, for that would hide the resource which the
    /// asphalt row names as its output. That row reads AsphaltLine for where it is made and Asphalt
    /// for what comes out.
    /// </summary>
    private const MiniFactoryLine Forge = MiniFactoryLine.Forge,
        Joinery = MiniFactoryLine.Joinery,
        Chem = MiniFactoryLine.Chem,
        AsphaltLine = MiniFactoryLine.Asphalt;

    /// <summary>What has to be learned.</summary>
    // csharpier-ignore
    public static IReadOnlyList<RecipeDef> Recipes { get; } =
    [
        Good("fertilizer", Oilman, Simple, Chem, [(HeavyFuelOil, 1)], (Fertilizer, 2), 12,
            "Удобрение", "Контракт мэрии. С фермой — на грядку: урожай +1, рост −25%. Из мазута."),
        Good("grease", Oilman, Simple, Chem, [(Lubricants, 1)], (Grease, 5), 12,
            "Смазка", "Инструменту +50 прочности. Из масел."),
        Item("fuel_canister", Oilman, Simple, Chem, [(Gasoline, 1)], 12,
            "Канистра топлива", "Канистра появляется у точки выдачи завода: залить в машину или вышку. Из бензина."),
        Good("candles", Oilman, Simple, Chem, [(HeavyFuelOil, 1)], (Candles, 3), 12,
            "Свечи", "Товар для города и рынка. Из мазута."),
        Part("casing", Oilman, Craft, Chem, [(Plastic, 2)], (Casing, 1), 25,
            "Корпус", "Деталь бензопилы. Из пластика."),
        Part("hose", Oilman, Craft, Chem, [(Plastic, 1), (Lubricants, 1)], (Hose, 2), 25,
            "Шланг", "Деталь турбонасоса. Пластик и масла."),
        Good("asphalt", Oilman, Craft, AsphaltLine, [(Bitumen, 1), (Stone, 2)], (Asphalt, 3), 25,
            "Асфальт", "Уровни «Дорог»: рейсы водителей быстрее. Битум и камень."),
        Part("small_engine", Oilman, Master, Forge, [(Metal, 3), (Gears, 1), (Lubricants, 1)], (SmallEngine, 1), 75,
            "Малый двигатель", "Деталь турбонасоса, бензопилы и отбойного молотка."),
        Good("repair_kit", Oilman, Master, Forge, [(Lubricants, 1), (Metal, 2), (Plastic, 1)], (RepairKit, 5), 75,
            "Ремкомплект", "Полный ремонт вышки или машины без денег."),
        Good("turbo_pump", Oilman, Legendary, Forge, [(SmallEngine, 1), (Pipes, 2), (Hose, 1)], (TurboPump, 1), 120,
            "Турбонасос", "Ставится на вышку со склада (панель вышки): +25% скорости навсегда."),
        Item("tools", Miner, Simple, Forge, [(Metal, 2), (Wood, 1)], 12,
            "Инструменты", "Топор или кирка, прочность 100. Куются на минизаводе."),
        Good("pipes", Miner, Simple, Forge, [(Metal, 2)], (Pipes, 1), 12,
            "Трубы", "Сруб, турбонасос, город и рынок."),
        Part("nails", Miner, Simple, Forge, [(Metal, 1)], (Nails, 10), 12,
            "Гвозди", "Мебель и ящики."),
        Good("concrete_block", Miner, Simple, AsphaltLine, [(Stone, 3)], (ConcreteBlock, 2), 12,
            "Бетонный блок", "Сруб и город."),
        Part("gears", Miner, Craft, Forge, [(Metal, 2)], (Gears, 2), 25,
            "Шестерни", "Двигатель и отбойный молоток."),
        Part("saw_chain", Miner, Craft, Forge, [(Metal, 2)], (SawChain, 1), 25,
            "Пильная цепь", "Деталь бензопилы."),
        Good("tin_plate", Miner, Craft, Forge, [(Metal, 2)], (TinPlate, 3), 25,
            "Жесть", "Контракт прораба. С фермой — консервы."),
        Good("steel", Miner, Master, Forge, [(Metal, 2), (Charcoal, 1)], (Steel, 2), 75,
            "Сталь", "Стальные инструменты, город и рынок. Металл и уголь."),
        Item("steel_tools", Miner, Master, Forge, [(Steel, 2), (Handle, 1)], 75,
            "Стальные инструменты", "Прочность 250 и работа +10%."),
        Item("jackhammer", Miner, Legendary, Forge, [(SmallEngine, 1), (Gears, 2), (Handle, 1)], 120,
            "Отбойный молоток", "Добыча камня и руды ×2, тратит дизель со склада."),
        Good("stool", Woodman, Simple, Joinery, [(Wood, 4)], (Stool, 1), 12,
            "Табурет", "Город и рынок."),
        Part("handle", Woodman, Simple, Joinery, [(Wood, 1)], (Handle, 2), 12,
            "Рукоять", "Стальные инструменты, отбойник."),
        Good("charcoal", Woodman, Simple, Joinery, [(ResourceType.Log, 2)], (Charcoal, 1), 12,
            "Древесный уголь", "Сталь и рынок. Из брёвен."),
        Good("crate", Woodman, Simple, Joinery, [(Wood, 2), (Nails, 5)], (Crate, 1), 12,
            "Ящик", "Упаковка для заказов города: +50% очков."),
        Part("planed_board", Woodman, Craft, Joinery, [(Wood, 2)], (PlanedBoard, 1), 25,
            "Строганая доска", "Сруб и гарнитур."),
        Good("table", Woodman, Craft, Joinery, [(Wood, 6), (Nails, 10)], (Table, 1), 25,
            "Стол", "Город и рынок."),
        Good("frame", Woodman, Craft, Joinery, [(Wood, 4), (Metal, 2)], (Frame, 1), 25,
            "Рама", "Контракт прораба. С фермой — деталь культиватора."),
        Good("log_cabin", Woodman, Master, Joinery, [(PlanedBoard, 10), (ConcreteBlock, 5), (Pipes, 2)], (LogCabin, 1), 90,
            "Сруб", "Город — больше всего очков."),
        Good("furniture_set", Woodman, Master, Joinery, [(Table, 1), (Stool, 2), (PlanedBoard, 4)], (FurnitureSet, 1), 75,
            "Мебельный гарнитур", "Город; позже — обстановка квартиры."),
        Item("chainsaw", Woodman, Legendary, Forge, [(SmallEngine, 1), (SawChain, 1), (Casing, 1)], 120,
            "Бензопила", "Рубка ×2, тратит бензин со склада."),
    ];

    /// <summary>What everybody knows.</summary>
    public static IReadOnlyList<RecipeDef> BaseMaterials { get; } =
    [Part("plastic", Oilman, Simple, Chem, [(Gasoline, 1)], (Plastic, 1), 10, "Пластик", "Базовый материал линии «Химия». Из бензина.")];

    /// <summary>
    /// Splits each input pair into two arrays of equal length, in which the same index means the
    /// same input. The crate's [(Wood, 2), (Nails, 5)] becomes [Wood, Nails] and [2, 5], and its
    /// output (Crate, 1) is split into output and outputAmount. FormatFormula zips the arrays
    /// together again, so they must stay in step. Mind the constructor's order: the seconds stand
    /// between the output and its amount. With neither flag set, the row is a plain product that
    /// gets a producer entry but no part flag.
    /// </summary>
    private static RecipeDef Good(
        string id,
        ProfessionType profession,
        RecipeTier tier,
        MiniFactoryLine line,
        Units[] inputs,
        Units output,
        float seconds,
        string title,
        string description,
        bool isItem = false,
        bool isPart = false
    ) =>
        new(
            id,
            profession,
            tier,
            line,
            Array.ConvertAll(inputs, static input => input.Resource),
            Array.ConvertAll(inputs, static input => input.Amount),
            output.Resource,
            seconds,
            output.Amount,
            available: true,
            title,
            description,
            isItem,
            isPart
        );

    /// <summary>
    /// The flag marks the output in s_partFlags, so IsPart(Nails) is true. A part still gets its
    /// producer entry, and it needs one: CanProduce finds the nails recipe that way when it checks
    /// whether a crate can be made.
    /// </summary>
    private static RecipeDef Part(
        string id,
        ProfessionType profession,
        RecipeTier tier,
        MiniFactoryLine line,
        Units[] inputs,
        Units output,
        float seconds,
        string title,
        string description
    ) => Good(id, profession, tier, line, inputs, output, seconds, title, description, isPart: true);

    /// <summary>
    /// An item's product is no resource, so the (Oil, 1) passed here must not be read as one. The
    /// isItem flag sees to that: the static constructor gives items no producer entry,
    /// FormatFormula shows their title instead of an amount, and RecipeIcons looks for a recipe's
    /// picture instead of the resource's. Code that reads output has to check isItem first.
    /// </summary>
    private static RecipeDef Item(
        string id,
        ProfessionType profession,
        RecipeTier tier,
        MiniFactoryLine line,
        Units[] inputs,
        float seconds,
        string title,
        string description
    ) => Good(id, profession, tier, line, inputs, (Oil, 1), seconds, title, description, isItem: true);
}
