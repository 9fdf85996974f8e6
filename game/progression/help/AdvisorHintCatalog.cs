namespace Quarnby;

/// <summary>What the advisor has to say, the most urgent first.</summary>
public static class AdvisorHintCatalog
{
    /// <param name="Armed">An event makes it due; the others are due while their condition holds.</param>
    public sealed record Hint(string Id, string? FaqQuestionId, bool Armed)
    {
        public Hint(string id, string? faqQuestionId, bool armed, MapPOIType map)
            : this(id, faqQuestionId, armed) => (HasMapOverride, MapOverride) = (true, map);

        public string TextKey => "advisor_" + Id;

        /// <summary>Without one, the map shows the place of its question.</summary>
        public bool HasMapOverride { get; }
        public MapPOIType MapOverride { get; } = MapPOIType.Custom;

        /// <summary>Of a place with a name of its own, which goes before all types.</summary>
        public string? PlaceName { get; init; }
    }

    private const string ExportPier = "port_sign_title";

    public static readonly Hint[] Hints =
    [
        new("metal", "start_no_resources", armed: false, MapPOIType.ResourceTrader),
        new("materials", "start_no_resources", armed: false, MapPOIType.ContractNPC),
        new("warehouse_full", "sell_where", Armed: false),
        new("craft_gasoline", "craft_how", Armed: false),
        new("unlock_trader", "start_no_resources", armed: true, MapPOIType.ResourceTrader),
        new("unlock_contracts", "contracts_where", Armed: true),
        new("unlock_management", "staff_manage", Armed: true),
        new("unlock_market", "market_what", Armed: true),
        new("unlock_port", "port_what", Armed: true) { PlaceName = ExportPier },
        new("permit_harvest", "harvest_how", Armed: true),
        new("build_research", "craft_research", Armed: true),
        new("build_workstation", "harvest_stations", Armed: true),
        new("tractor_no_trailer", "trailer_buy", Armed: true),
        new("trailer_hitch", "trailer_attach", Armed: true),
        new("port_trade", "port_what", armed: false, MapPOIType.Port) { PlaceName = ExportPier },
        new("city_orders", null, Armed: false) { PlaceName = "sign_city_hall" },
        new("motel", null, Armed: false),
        new("mission_idle", "start_goal", Armed: false),
    ];

    public static Hint? Find(string? id) => Array.Find(Hints, hint => hint.Id == id);
}
