using Quarnby.Content;

namespace Quarnby.Staging;

/// <summary>The menu without anything to see, for stages that only pass through it: they get into the world as a player does.</summary>
internal sealed class StageDoor : SceneRecipe
{
    public const string SceneName = "StageDoor";

    private const string FirstSkin = "worker";

    public override string Name => SceneName;

    public override void Build(Scene scene) => MenuScene.AddServices(scene);

    /// <summary>Continues the saved game, or begins one as a worker.</summary>
    public static void Enter()
    {
        var menu = Scenes.Find<CharacterSelectBootstrap>()!;
        menu.MarkSlotsReady();
        var saved = CharacterSelectBootstrap.FindMainMeta(menu.GetSlotsMeta());
        var skin = Array.Find([saved?.selectedSkinId, saved?.skinId], static id => id is { Length: > 0 }) ?? FirstSkin;
        if (!(CharacterSelectBootstrap.HasSlotFiles ? menu.ContinueGame(skin) : menu.StartNewGame(FirstSkin, "")))
            throw new StageException("The menu refuses to enter the game; Stage.AtMenu shows why.");
    }

    /// <summary>Before the world's first frame: past the guide, and with nobody who leads or pays the first day's rewards unasked.</summary>
    public static void MakeGameFree()
    {
        FtueManager.Instance?.SetStepFromSave((int)FtueManager.Step.Done, completed: true, FtueManager.FtueVersion);
        GameIntroFTUE.Instance?.SetIntroCompleted(true);
        FtueMissionGuide.Instance?.Destroy();
        FtueNeedHints.Instance?.Destroy();
        Scenes.Find<CompetitorIntroBroadcaster>()?.Destroy();
    }
}
