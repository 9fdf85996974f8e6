namespace Quarnby;

/// <summary>
/// Plays videos for rewards. It loads one by itself when it has started and after each show. Its events may come from any
/// thread; those about a show carry that show's number, and the reward comes before the end.
/// </summary>
public interface IVideoService
{
    /// <summary>With an error, or an empty text.</summary>
    Signal<string> Initialized { get; }

    /// <summary>Whether a video came of it.</summary>
    Signal<bool> LoadEnded { get; }
    Signal<int> RewardEarned { get; }
    Signal<int> Closed { get; }
    Signal<int, string> ShowFailed { get; }

    /// <summary>Dollars, their precision (0 floor, 1 bid, 2 undisclosed), and the network that paid.</summary>
    Signal<double, int, string> ImpressionPaid { get; }

    string Name { get; }
    bool IsReady { get; }
    bool IsNetworkReachable { get; }

    void Initialize();

    void Load();

    void Show(string placement, int number);
}
