namespace Quarnby;

/// <summary>A recipe of a belt machine or of the mini factory, counted in packs. Content fills it in; nothing changes it later.</summary>
public sealed class WorkstationRecipe
{
    /// <summary>The resource that holds the mini factory's recipes, as an array.</summary>
    public const string FactoryRecipes = "FactoryRecipes";

    /// <summary>Unique within one machine. Saves hold it.</summary>
    public string recipeId = "";

    /// <summary>The key of the title. Without one it is called after its product.</summary>
    public string displayName = "";

    /// <summary>One pack of it makes a cycle, unless there are <see cref="inputs"/>.</summary>
    public ResourceType inputResource = ResourceType.Log;
    public RecipeInput?[]? inputs;
    public ResourceType outputResource = ResourceType.Wood;
    public int outputAmount = 5;
    public float craftSeconds = 9;
    public int requiredPlayerLevel;

    /// <summary>The recipe of the book that the player must be able to use, if any.</summary>
    public string bookRecipeId = "";
    public string outputToolId = "";
    public bool outputCanister;

    /// <summary>Otherwise the experience goes by the product.</summary>
    public bool useXpProfession;
    public ProfessionType xpProfession = ProfessionType.Wood;

    /// <summary>Asked when it is shown, for a picture is only rendered then.</summary>
    public Func<Sprite>? icon;

    public bool HasInputList => inputs is { Length: > 0 };
    public int InputCount => HasInputList ? inputs!.Length : 1;
    public ResourceType PrimaryInput => LineAt(0)?.resource ?? inputResource;
    public int TotalInputPacks => HasInputList ? inputs!.Sum(static line => line is null ? 0 : PacksOf(line)) : 1;
    public bool IsToolOutput => !string.IsNullOrEmpty(outputToolId);
    public bool IsItemOutput => IsToolOutput || outputCanister;

    /// <summary><see cref="GetInput"/> for every index.</summary>
    public IEnumerable<(ResourceType Resource, int Amount)> InputLines => Enumerable.Range(0, InputCount).Select(InputAt);

    public void GetInput(int index, out ResourceType resource, out int amount) => (resource, amount) = InputAt(index);

    /// <summary>Several lines of one resource add up.</summary>
    public int RequiredAmount(ResourceType type)
    {
        if (!HasInputList)
            return type == inputResource ? 1 : 0;
        var packs = 0;
        foreach (var line in inputs!)
            if (line?.resource == type)
                packs += PacksOf(line);
        return packs;
    }

    public bool AcceptsInput(ResourceType type) => RequiredAmount(type) > 0;

    private static int PacksOf(RecipeInput line) => Math.Max(1, line.amount);

    private (ResourceType, int) InputAt(int index) => LineAt(index) is { } line ? (line.resource, PacksOf(line)) : (inputResource, 1);

    private RecipeInput? LineAt(int index) => inputs is not null && (uint)index < inputs.Length ? inputs[index] : null;
}
