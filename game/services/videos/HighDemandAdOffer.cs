namespace Quarnby;

/// <summary>A surge of the oil price for a video.</summary>
[Pending]
public static class HighDemandAdOffer
{
    /// <summary>Shows the offer, or what is left of the surge. Returns the seconds it shows, −1 for none.</summary>
    public static int Apply(RewardedButtonUI? button, int shownSeconds)
    {
        button.Live?.SetHostVisible(false);
        return -1;
    }

    public static void Grant(string source) { }
}
