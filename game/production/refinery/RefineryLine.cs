namespace Quarnby;

/// <summary>One product of a refinery: its valve, its batch and its store.</summary>
public sealed class RefineryLine(RefineryRecipe recipe)
{
    public readonly RefineryRecipe recipe = recipe;
    public bool valveOpen;

    /// <summary>The crude of a batch is paid. A closed valve pauses it.</summary>
    public bool cycleActive;
    public float elapsedSeconds;
    public int stored;

    /// <summary>Finished units that wait for room in the store, and hold up the line.</summary>
    public int pendingOutput;
    public int completedCycles;

    /// <summary>The batch keeps its boost, however late it ends.</summary>
    public bool boostPinned;
    public RefineryOutputPad? pad;

    /// <summary>Packs that belong on the pad while there is none.</summary>
    public int padPacksPending;

    public string RecipeId => recipe.recipeId;
    public ResourceType Product => recipe.outputResource;
    public int PadPackCount => pad.Live?.PackCount ?? padPacksPending;
    public bool IsBlockedByPending => pendingOutput > 0;
}
