namespace Quarnby.Content;

/// <summary>What tells forest, quarry and mine apart. The id of the place is that of the plan; its seller's ends in "_seller".</summary>
internal sealed record HarvestSite(string PlaceId, string ZoneId, ResourceType Resource, string Permit, string Trade, PersonLook Seller)
{
    public static readonly HarvestSite[] All =
    [
        new(
            "forest",
            "lumber_camp_01",
            ResourceType.Log,
            SystemUnlockManager.LoggingPermit,
            "forester",
            new("worker", "shirt #B5382E, bib #3F5A3A, hair #7A4520", "hair_slick") { Helmet = false, Beard = true }
        )
        {
            PromptKey = "harvest_chop_prompt",
            Whole = NodeModels.Pines,
            Spent = NodeModels.Stump,
            Chips = NodeModels.Sawn.Color,
        },
        new(
            "quarry",
            "quarry_01",
            ResourceType.Boulder,
            SystemUnlockManager.QuarryPermit,
            "stonecutter",
            new("worker", "shirt #D8D0BC, bib #7A6A55, helmet #F2EEE4, hair #8B8680") { Glasses = true }
        )
        {
            PromptKey = "harvest_mine_prompt",
            Whole = NodeModels.Rocks,
            Spent = NodeModels.Rubble,
            Chips = NodeModels.Limestone.Color,
        },
        new(
            "mine",
            "mine_01",
            ResourceType.Ore,
            SystemUnlockManager.MinePermit,
            "miner",
            new("worker", "shirt #3A3D44, bib #E0752D, helmet #C8452F, hair #1E1816, skin #A9744F")
        )
        {
            PromptKey = "harvest_ore_prompt",
            Whole = NodeModels.OreRocks,
            Spent = NodeModels.OreRubble,
            Chips = NodeModels.Rust.Color,
        },
    ];

    public required string PromptKey { get; init; }
    public required Model[] Whole { get; init; }
    public required Model Spent { get; init; }
    public required Color Chips { get; init; }

    public bool IsWood => Resource == ResourceType.Log;
    public string Icon => IsWood ? "axe" : "pickaxe";
    public string NameKey => "harvest_site_" + PlaceId;

    public static HarvestSite Of(Place place) => All.First(site => place.Id.StartsWith(site.PlaceId, StringComparison.Ordinal));
}
