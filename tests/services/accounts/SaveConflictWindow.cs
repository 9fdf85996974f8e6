using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class SaveConflictWindow : WindowSample<SaveConflictUI>
{
    public override void Open(Stage stage) =>
        Panel.Open(
            new() { playerName = "Alexandra", timestamp = 1_800_000_000 },
            new()
            {
                playerName = "Alexandra",
                money = int.MaxValue,
                lifetimeEarnedMoney = 123_456_789_012,
            }
        );
}
