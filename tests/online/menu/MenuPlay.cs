using Quarnby.Staging;

namespace Quarnby.Tests;

internal static class MenuPlay
{
    public static CharacterSelectUI Menu => Scenes.Find<CharacterSelectUI>()!;
    public static SlotMetaEntry Saved => SaveManager.Instance!.GetSlotsMeta().slots[0];

    /// <summary>The menu after its intro; with a skin, that of a second start with a saved game.</summary>
    public static Stage Begin(string? savedSkin = null, string name = "Ada")
    {
        var stage = Stage.AtMenu();
        if (savedSkin is not null)
        {
            SaveManager.Instance!.CreateNewSlot(savedSkin, name);
            stage.Restart();
        }
        stage.Run(2.5);
        return stage;
    }

    /// <summary>Each with time for a dialog to fade.</summary>
    public static void PressAll(this Stage stage, params Key[] keys)
    {
        foreach (var key in keys)
        {
            stage.Press(key);
            stage.Run(0.25);
        }
    }

    public static void AwaitScene(this Stage stage, string name)
    {
        stage.RunUntil(() => Scenes.Active.Name == name, within: 5);
        stage.Run(0.6);
    }
}
