namespace Quarnby;

public sealed class MiniFactoryJobSaveData
{
    public string recipeId = "";
    public int cyclesLeft;

    /// <summary>The ingredients of the running cycle are not in the stocks.</summary>
    public bool started;
    public float elapsed;
}
