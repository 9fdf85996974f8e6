namespace Quarnby;

/// <summary>Stands in for the main menu: goes on with the saved game, or begins a new one.</summary>
[Pending]
public sealed class GameStarter : Component
{
    public string gameScene = "Game";
    public string startingSkin = "worker";

    /// <summary>Asks before a new game takes the place of a save that can't be read.</summary>
    public Node? unreadableNotice;

    protected override void Started()
    {
        if (SaveManager.Instance is not { } save)
            return;
        if (save.LoadSlot(SaveManager.MainSlotId))
            SceneTransition.Load(gameScene);
        else if (save.HasSlotSave(SaveManager.MainSlotId) && unreadableNotice.Live is { } notice)
            notice.IsActive = true;
        else
            StartNewGame();
    }

    public void StartNewGame()
    {
        try
        {
            SaveManager.Instance?.CreateNewSlot(startingSkin, "");
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // One can still play, and the next save may find room.
            Log.Error($"[GameStarter] The new game can't be saved yet: {failure.Message}");
        }
        SceneTransition.Load(gameScene);
    }
}
