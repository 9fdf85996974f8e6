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

public sealed class BackupOfferWindow : WindowSample<BackupOfferUI>
{
    public override Func<Stage> OwnStage => static () => MenuPlay.Begin();

    public override void Open(Stage stage) => Panel.Open();
}

public sealed class AccountFormWindow : WindowSample<AccountFormUI>
{
    public override void Open(Stage stage)
    {
        Panel.Open();
        (Panel.nameInput.Text, Panel.passwordInput.Text) = ("Ada", Resident.Password);
        Panel.nameInput.Blur();
    }
}
