namespace Quarnby;

/// <summary>An entry of the <see cref="RecipeCatalog"/>. Its amounts are units for one cycle.</summary>
public sealed class RecipeDef(
    string id,
    ProfessionType profession,
    RecipeTier tier,
    MiniFactoryLine line,
    ResourceType[] inputs,
    int[] inputAmounts,
    ResourceType output,
    float craftSeconds,
    int outputAmount,
    bool available,
    string titleRu,
    string descRu,
    bool isItem,
    bool isPart
)
{
    public readonly string id = id;
    public readonly ProfessionType profession = profession;
    public readonly RecipeTier tier = tier;
    public readonly MiniFactoryLine line = line;
    public readonly ResourceType[] inputs = inputs;
    public readonly int[] inputAmounts = inputAmounts;

    /// <summary>Means nothing for an item.</summary>
    public readonly ResourceType output = output;
    public readonly int outputAmount = outputAmount;
    public readonly float craftSeconds = craftSeconds;
    public readonly bool available = available;

    /// <summary>It makes a tool or a fuel canister instead of a resource.</summary>
    public readonly bool isItem = isItem;

    /// <summary>What it makes stays in the factory, for later recipes.</summary>
    public readonly bool isPart = isPart;
    public readonly string titleRu = titleRu;
    public readonly string descRu = descRu;

    public string TitleKey { get; } = $"recipe_{id}_title";
    public string DescKey { get; } = $"recipe_{id}_desc";
}
