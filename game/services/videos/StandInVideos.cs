namespace Quarnby;

/// <summary>Stands in for a provider of videos with a card that counts down. It needs no network, and earns nothing.</summary>
public sealed class StandInVideos : IVideoService
{
    public Signal<string> Initialized { get; } = new();
    public Signal<bool> LoadEnded { get; } = new();
    public Signal<int> RewardEarned { get; } = new();
    public Signal<int> Closed { get; } = new();
    public Signal<int, string> ShowFailed { get; } = new();
    public Signal<double, int, string> ImpressionPaid { get; } = new();

    public string Name => "stand_in";

    // A test makes it slow, unreachable or broken with these.
    public bool IsReady { get; set; } = true;
    public bool IsNetworkReachable { get; set; } = true;
    public bool FailsToShow { get; set; }

    public void Initialize() => Initialized.Raise("");

    public void Load() => LoadEnded.Raise(IsReady);

    public void Show(string placement, int number)
    {
        if (FailsToShow || VideoCardUI.Instance is not { } card)
        {
            ShowFailed.Raise(number, "nothing can be shown here");
            return;
        }
        card.Open(wasWatched =>
        {
            if (wasWatched)
                RewardEarned.Raise(number);
            Closed.Raise(number);
        });
    }
}
