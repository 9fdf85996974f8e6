using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class FriendsWindow : WindowSample<FriendsRoomPanelUI>
{
    public override Func<Stage> OwnStage => FriendsRoomTests.AtMenu;

    public override void Fill(Stage stage)
    {
        for (var i = 0; i < 8; i++)
            FriendsRoomTests.AddRoom(stage, $"FR-{i}", "Konstantin");
        PrivateRoomSession.StartHosting("Ada");
    }

    public override void Open(Stage stage)
    {
        Panel.Open();
        stage.RunUntil(static () => Panel.rows.Count > 0);
    }
}
