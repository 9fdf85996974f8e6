using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>In a game of its own, for VIP changes what all other windows offer.</summary>
public sealed class VipMemberWindow : WindowSample<VipPanelUI>
{
    public override Func<Stage>? OwnStage => static () => Stage.NewGame();

    public override void Open(Stage stage)
    {
        VipManager.OnStoreAnswer(true, GameClock.UtcNowUnix + 86_400, false, "test");
        Panel.Open();
    }
}
