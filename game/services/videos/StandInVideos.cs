namespace Quarnby;

/// <summary>Stands in for a provider of videos with a card that counts down. It needs no network, and earns nothing.</summary>
public sealed class StandInVideos : IVideoService
{
    public event Action<string>? Initialized;
    public event Action<bool>? LoadEnded;
    public event Action<int>? RewardEarned;
    public event Action<int>? Closed;
    public event Action<int, string>? ShowFailed;
    public event Action<double, int, string>? ImpressionPaid
    {
        add { }
        remove { }
    }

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
