namespace Quarnby.Content;

/// <summary>A contract as the catalog writes it. Its pay follows from the prices: see <see cref="ContractCatalog"/>.</summary>
internal sealed record Errand(ContractRequirement[] Goods, int Level = 1, int Gems = 0, ContractRequirement? Gift = null)
{
    public static Errand Wants(ResourceType type, int amount) => new([new(type, amount)]);

    public Errand And(ResourceType type, int amount) => this with { Goods = [.. Goods, new(type, amount)] };

    public Errand From(int level) => this with { Level = level };

    public Errand Gives(ResourceType type, int amount) => this with { Gift = new(type, amount) };

    public Errand GivesGems(int gems) => this with { Gems = gems };
}
