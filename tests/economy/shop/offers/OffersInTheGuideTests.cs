using Quarnby.Staging;
using static Quarnby.Tests.StorePlay;

namespace Quarnby.Tests;

public sealed class OffersInTheGuideTests
{
    private const string Chip = "StarterOfferChip";

    private static StarterOfferSaveData Record => SaveManager.Instance!.CurrentData!.starterOffer;

    [Fact]
    public void The_offer_begins_with_the_first_sale_and_its_toast_waits_while_the_guide_has_more_to_say()
    {
        using var stage = Stage.AtIntro();
        stage.PressAll(Key.Enter);
        stage.Run(25);
        Assert.Equal(StarterOfferPhase.NotStarted, StarterPackManager.Instance!.Snapshot.phase);
        Assert.False(stage.Sees(Chip));

        stage.SkipTheGuide();
        Assert.Equal((true, false), (StarterPackManager.Instance.IsOfferActive, Record.startedOnLoad));
        stage.Run(25);
        Assert.False(stage.Sees(Chip));
        stage.Run(45);
        Assert.True(stage.Sees(Chip));
        Assert.False(Record.toastShown);
        Assert.Contains("ftue_done", Assert.Single(stage.Reported("starter_offer_start")));
    }
}
