using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class PlayersWindow : WindowSample<RoomPlayersPanelUI>
{
    public override Func<Stage> OwnStage => static () => Stage.NewGame(online: true).InRoom();

    public override void Fill(Stage stage)
    {
        for (var i = 1; i < 14; i++)
            stage
                .Meeting.AddScripted($"Player {i}")
                .Set(
                    new()
                    {
                        [MultiplayerProps.Level] = i * 7,
                        [MultiplayerProps.Vip] = i % 3 == 0,
                        [MultiplayerProps.PartyProtocol] = MultiplayerConnector.PartyProtocolVersion,
                    }
                );
        stage.RunFrames(2);
    }

    public override void Open(Stage stage) => Panel.Open();
}
