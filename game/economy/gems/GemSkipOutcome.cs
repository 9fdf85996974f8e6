namespace Quarnby;

/// <summary>How the skipping of a timer ended.</summary>
public enum GemSkipOutcome
{
    /// <summary>Nothing was asked, and nothing charged.</summary>
    NotShown = 0,
    Applied = 1,

    /// <summary>The timer ran out while the dialog was open; the gems are back.</summary>
    AlreadyDone = 2,

    /// <summary>The timer changed, or can't be skipped any more; the gems are back.</summary>
    Unavailable = 3,
}
