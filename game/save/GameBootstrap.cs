namespace Quarnby;

/// <summary>
/// Applies the save to the world when its scene starts: before every other component, so that each begins with the
/// player's progress in place.
/// </summary>
[CallOrder(-100)]
public sealed class GameBootstrap : Manager<GameBootstrap>
{
    public bool autoLoadOnStart = true;
    public bool deletesSaveOnStart;

    protected override void Created()
    {
        if (SaveManager.Instance is null)
            Node.Scene!.Add("SaveManager").Add<SaveManager>();
    }

    protected override void Started()
    {
        if (SaveManager.Instance is not { } save)
            return;
        if (deletesSaveOnStart)
            save.DeleteSave();
        if (save.IsSlotActive && save.CurrentData is not null)
            save.ApplyLoadedData();
        else if (autoLoadOnStart)
            save.Load();
    }
}
