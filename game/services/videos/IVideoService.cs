namespace Quarnby;

/// <summary>
/// Plays videos for rewards. It loads one by itself when it has started and after each show. Its events may come from any
/// thread; those about a show carry that show's number, and the reward comes before the end.
/// </summary>
public interface IVideoService
{
    /// <summary>With an error, or an empty text.</summary>
    event Action<string>? Initialized;

    /// <summary>Whether a video came of it.</summary>
    event Action<bool>? LoadEnded;
    event Action<int>? RewardEarned;
    event Action<int>? Closed;
    event Action<int, string>? ShowFailed;

    /// <summary>Dollars, their precision (0 floor, 1 bid, 2 undisclosed), and the network that paid.</summary>
    event Action<double, int, string>? ImpressionPaid;

    string Name { get; }
    bool IsReady { get; }
    bool IsNetworkReachable { get; }

    void Initialize();

    void Load();

    void Show(string placement, int number);
}
