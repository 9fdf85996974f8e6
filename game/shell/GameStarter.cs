/*
 * Loads the main save slot, or creates a new one with the starting skin when that fails, then
 * enters the game scene. Without a SaveManager it does nothing.
 */
namespace Quarnby;

/// <summary>Stands in for the main menu.</summary>
[Pending]
public sealed class GameStarter : Component
{
    public string gameScene = "Game";
    public string startingSkin = "worker";

    protected override void Started()
    {
        if (SaveManager.Instance is not { } save) return;
        if (!save.LoadSlot(SaveManager.MainSlotId)) save.CreateNewSlot(startingSkin, "");
        SceneTransition.Load(gameScene);
    }
}
