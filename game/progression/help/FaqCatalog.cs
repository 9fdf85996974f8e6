namespace Quarnby;

/// <summary>The questions of the help, in the order in which they are shown. Their texts go by their ids.</summary>
public static class FaqCatalog
{
    public sealed record Question(string Id)
    {
        public Question(string id, MapPOIType mapTarget)
            : this(id) => (HasMapTarget, MapTarget) = (true, mapTarget);

        public string QuestionKey => "faq_q_" + Id;
        public string AnswerKey => "faq_a_" + Id;
        public bool HasMapTarget { get; }
        public MapPOIType MapTarget { get; } = MapPOIType.Custom;

        /// <summary>Of a place with a badge of its own, in place of a type.</summary>
        public string? PlaceName { get; init; }
    }

    /// <param name="Subject">The manager of what it explains, where a game may be without that.</param>
    public sealed record Category(string Id, Question[] Questions, Func<Component?>? Subject = null)
    {
        public string NameKey => "faq_cat_" + Id;
        public bool IsInGame => Subject is null || Subject() is not null;
    }

    public static readonly Category[] Categories =
    [
        new(
            "start",
            [
                new("start_goal"),
                new("start_money"),
                new("start_locked"),
                new("start_lost"),
                new("start_no_money"),
                new("start_no_resources"),
                new("start_no_orders"),
            ]
        ),
        new(
            "rigs",
            [
                new("rigs_how", MapPOIType.OilRig),
                new("rigs_stopped"),
                new("rigs_upgrade"),
                new("rigs_tier"),
                new("rigs_tank"),
                new("rigs_diesel"),
            ]
        ),
        new(
            "selling",
            [new("sell_where", MapPOIType.Refinery), new("sell_price"), new("sell_hype"), new("sell_timing"), new("sell_bonuses")]
        ),
        new(
            "craft",
            [
                new("craft_resources"),
                new("craft_materials"),
                new("craft_how") { PlaceName = "refinery_panel_title" },
                new("craft_locked"),
                new("craft_research"),
                new("craft_why"),
                new("craft_warehouse", MapPOIType.Warehouse),
            ]
        ),
        new(
            "harvest",
            [
                new("harvest_how"),
                new("harvest_permit"),
                new("harvest_carry"),
                new("harvest_stations", MapPOIType.PlayerBase),
                new("harvest_sell", MapPOIType.Market),
            ]
        ),
        new(
            "business",
            [
                new("biz_buy", MapPOIType.FuelStation),
                new("biz_gas"),
                new("biz_gas_income"),
                new("biz_gas_delivery", MapPOIType.FuelStation),
                new("biz_offline"),
                new("biz_where"),
            ]
        ),
        new(
            "staff",
            [
                new("staff_landman"),
                new("staff_driver"),
                new("staff_driver_refuses"),
                new("staff_financier"),
                new("staff_salary"),
                new("staff_manage", MapPOIType.Office),
            ],
            static () => StaffManager.Instance
        ),
        new(
            "contracts",
            [
                new("contracts_what"),
                new("contracts_where", MapPOIType.ContractNPC),
                new("contracts_complete"),
                new("contracts_cancel"),
                new("contracts_vs"),
            ],
            static () => ContractManager.Instance
        ),
        new("orders", [new("orders_what"), new("orders_use"), new("orders_why")], static () => ContractManager.Instance),
        new(
            "port",
            [new("port_what", MapPOIType.Port), new("port_unlock"), new("port_delivery"), new("city_levels")],
            static () => PortTradeManager.Instance
        ),
        new(
            "market",
            [new("market_what", MapPOIType.Market), new("market_levels"), new("market_deals")],
            static () => MarketDealManager.Instance
        ),
        new("base", [new("base_why", MapPOIType.PlayerBase), new("base_buildings"), new("base_house")]),
        new(
            "vehicles",
            [
                new("veh_buy", MapPOIType.CarDealership),
                new("veh_limit"),
                new("veh_wear"),
                new("veh_repair"),
                new("veh_sell"),
                new("veh_cargo"),
            ]
        ),
        new(
            "trailers",
            [
                new("trailer_what", MapPOIType.CarDealership),
                new("trailer_buy"),
                new("trailer_attach"),
                new("trailer_class"),
                new("trailer_cargo"),
                new("trailer_driver"),
                new("trailer_sell"),
            ]
        ),
        new("pet", [new("pet_get"), new("pet_treasure"), new("pet_name"), new("pet_hide")], static () => PetManager.Instance),
        new("progress", [new("prog_level"), new("prog_skills"), new("prog_networth"), new("prog_characters")]),
        new("offline", [new("off_works"), new("off_less"), new("off_daily")]),
        new(
            "online",
            [
                new("online_ghosts"),
                new("online_rating"),
                new("online_league"),
                new("online_friends"),
                new("online_ride"),
                new("online_give"),
                new("online_chat"),
                new("online_emotes"),
            ],
            static () => PartyManager.Instance
        ),
    ];

    public static Category? FindCategory(string? id) => Array.Find(Categories, category => category.Id == id);

    public static Question? FindQuestion(string? id, out Category? category)
    {
        category = Array.Find(Categories, one => Array.Exists(one.Questions, question => question.Id == id));
        return category?.Questions.First(question => question.Id == id);
    }
}
