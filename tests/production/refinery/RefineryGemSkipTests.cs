using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class RefineryGemSkipTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static RefineryController Plant => RefineryController.All[0];

    public void Dispose() => _stage.Dispose();

    // Batches of 570 s and 600 s cost 10 ingots together, and the second alone 5.
    [Theory]
    [InlineData(1, false, GemSkipOutcome.Applied, 5, 44)]
    [InlineData(2, false, GemSkipOutcome.AlreadyDone, 0, 44)]
    [InlineData(0, true, GemSkipOutcome.Unavailable, 0, 0)]
    public void Only_what_is_left_to_skip_after_the_question_is_paid_for(int ended, bool boost, GemSkipOutcome outcome, int paid, int made)
    {
        Lab.Manager.MarkResearched(ResourceType.Diesel);
        SystemUnlockManager.Instance!.NotifyPermitBought(SystemUnlockManager.RefineryAccess);
        PlayerWallet.Instance!.SetGems(50);
        Plant.AddCrude(44);
        foreach (var line in Plant.Lines.Take(2))
            Plant.TrySetValve(line, open: true);
        _stage.Run(0.1);
        GemSkipOutcome? heard = null;
        Plant.RequestSkipBatchesForGems((how, _) => heard = how);

        foreach (var line in Plant.Lines.Take(ended))
            line.elapsedSeconds = Plant.GetCycleSeconds(line.recipe);
        if (boost)
            Plant.ApplyAdBoost();
        _stage.Run(1);
        _stage.Tap("Confirm");

        Assert.Equal(outcome, heard);
        Assert.Equal((50 - paid, made), (PlayerWallet.Instance.Gems, Plant.Lines.Sum(Plant.GetLineReadyUnits)));
        _stage.Kill();
        Assert.Equal(50 - paid, PlayerWallet.Instance!.Gems);
    }
}
