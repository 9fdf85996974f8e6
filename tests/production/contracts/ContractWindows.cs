using Quarnby.Staging;
using static Quarnby.Tests.ContractPlay;

namespace Quarnby.Tests;

/// <summary>The board, each look in a game of its own, for they need the player's level and other contracts than the others.</summary>
public abstract class BoardSample : WindowSample<ContractDialogPanelUI>
{
    public override bool ListsFit => true;
    public override Func<Stage>? OwnStage => static () => Stage.NewGame();
}

public sealed class OffersOnTheBoard : BoardSample
{
    public override void Fill(Stage stage)
    {
        PlayerLevelSystem.Instance!.DebugRaiseTo(30);
        LoadRunning();
    }

    public override void Open(Stage stage) => Panel.OpenJournal("hotelier");
}

public sealed class RunningContractOnTheBoard : BoardSample
{
    public override void Fill(Stage stage) => LoadRunning(("builder", "builder_s2", 5));

    public override void Open(Stage stage) => Panel.OpenJournal("builder");
}

public sealed class RestingCustomerOnTheBoard : BoardSample
{
    public override void Fill(Stage stage) =>
        Contracts.LoadFromSave(
            new()
            {
                npcStates =
                [
                    new()
                    {
                        npcId = Buyer,
                        unlocked = true,
                        cooldownUntilUnix = GameClock.UtcNowUnix + 4000,
                    },
                ],
            }
        );

    public override void Open(Stage stage) => Panel.OpenJournal(Buyer);
}

public sealed class PlainContractList : WindowSample<ContractsPanelUI>
{
    public override bool ListsFit => true;

    public override void Fill(Stage stage) =>
        LoadRunning((Buyer, "npz_buyer_08", 1), ("farmer", "farmer_08", 0), ("builder", "builder_s2", 5));

    public override void Open(Stage stage) => Panel.OpenList();
}
